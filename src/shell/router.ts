import { createRouter, createWebHistory } from '@ionic/vue-router';
import type { RouteRecordRaw } from 'vue-router';
import { closeWithPage, cover, withLoading } from '@/core/dialogs';
import { mayLeave } from '@/core/leaving';
import { storage } from '@/core/storage';

/** Fetched ahead of time: once it is needed, nothing can be. */
export const loadFailedPage = () => import('./LoadFailedPage.vue');

type Screen = () => Promise<{ default: object }>;

/**
 * A screen gets what its path names as properties, beside those that its route alone has.
 * One whose code can't be fetched gives way to a page that offers to try again.
 */
const screen = (name: string, path: string, load: Screen, own?: object): RouteRecordRaw => ({
  name,
  path,
  props: ({ params }) => ({ ...params, ...own }),
  component: () => withLoading('loading', load).catch(loadFailedPage),
});

function startPage(): string {
  if (storage.has('ledmor_authHeader')) return '/dashboard';
  return storage.has('slidesViewed') ? '/login' : '/slides';
}

const history = createWebHistory('/');

export const router = createRouter({
  history,
  routes: [
    // The token of a sign-in link doesn't stay in the address.
    { path: '/', redirect: () => ({ path: startPage(), query: {} }) },
    screen('slides', '/slides', () => import('@/views/auth/SlidesPage.vue')),
    screen('login', '/login', () => import('@/views/auth/LoginPage.vue')),
    screen(
      'loginWithMagicLink',
      '/login-with-magic-link/:ledmorUrlToken',
      () => import('@/views/auth/LoginPage.vue'),
    ),
    screen('signup', '/signup', () => import('@/views/auth/SignupPage.vue')),
    screen('remember-password', '/remember-password', () => import('@/views/auth/RememberPasswordPage.vue')),
    screen('change-password', '/change-password', () => import('@/views/auth/ChangePasswordPage.vue')),
    screen('magic-link', '/magic-link', () => import('@/views/auth/MagicLinkPage.vue')),
    screen('wizardOnboarding', '/wizard-onboarding', () => import('@/views/auth/WizardOnboardingPage.vue')),
    screen('dashboard', '/dashboard', () => import('@/views/dashboard/DashboardPage.vue')),
    screen('contacts', '/contacts', () => import('@/views/contacts/ContactsPage.vue')),
    screen('contactsDetail', '/contacts-detail/:id', () => import('@/views/contacts/ContactsDetailPage.vue')),
    screen('contactsImport', '/contacts-import', () => import('@/views/contacts/ContactsImportPage.vue')),
    screen('contactsCreate', '/contacts-create', () => import('@/views/contacts/ContactFormPage.vue')),
    screen('contactsEdit', '/contacts-edit/:id', () => import('@/views/contacts/ContactFormPage.vue')),
    screen('invoices', '/invoices', () => import('@/views/invoices/InvoicesPage.vue')),
    screen('invoicesDetail', '/invoices-detail/:id', () => import('@/views/invoices/InvoicesDetailPage.vue')),
    screen('email', '/email/:id', () => import('@/views/invoices/EmailPage.vue')),
    screen('invoicesCreate', '/invoices-create', () => import('@/views/invoices/InvoiceFormPage.vue')),
    screen('invoicesEdit', '/invoices-edit/:id', () => import('@/views/invoices/InvoiceFormPage.vue')),
    screen(
      'estimatesConvertInvoice',
      '/estimate/convert/invoice/:estimateId',
      () => import('@/views/invoices/InvoiceFormPage.vue'),
    ),
    screen(
      'remissionConvertInvoice',
      '/remission/convert/invoice/:remissionId',
      () => import('@/views/invoices/InvoiceFormPage.vue'),
    ),
    screen('estimates', '/estimates', () => import('@/views/estimates/EstimatesPage.vue')),
    screen(
      'estimatesDetail',
      '/estimates-detail/:id',
      () => import('@/views/estimates/EstimatesDetailPage.vue'),
    ),
    screen('estimatesCreate', '/estimates-create', () => import('@/views/estimates/EstimateFormPage.vue')),
    screen('estimatesEdit', '/estimates-edit/:id', () => import('@/views/estimates/EstimateFormPage.vue')),
    screen('remissions', '/remissions', () => import('@/views/remissions/RemissionsPage.vue')),
    screen(
      'remissionsDetail',
      '/remissions-detail/:id',
      () => import('@/views/remissions/RemissionsDetailPage.vue'),
    ),
    screen(
      'remissionsCreate',
      '/remissions-create',
      () => import('@/views/remissions/RemissionFormPage.vue'),
    ),
    screen(
      'remissionsEdit',
      '/remissions-edit/:id',
      () => import('@/views/remissions/RemissionFormPage.vue'),
    ),
    screen('bills', '/bills', () => import('@/views/bills/BillsPage.vue')),
    screen('billsDetail', '/bills-detail/:id', () => import('@/views/bills/BillsDetailPage.vue')),
    screen('billsCreate', '/bills-create', () => import('@/views/bills/BillFormPage.vue')),
    screen('billsEdit', '/bills-edit/:id', () => import('@/views/bills/BillFormPage.vue')),
    screen('expenses', '/expenses', () => import('@/views/expenses/ExpensesPage.vue')),
    screen('expensesDetail', '/expenses-detail/:id', () => import('@/views/expenses/ExpensesDetailPage.vue')),
    screen('expensesCreate', '/expenses-create/:type', () => import('@/views/expenses/ExpenseFormPage.vue')),
    screen('expensesEdit', '/expenses-edit/:id', () => import('@/views/expenses/ExpenseFormPage.vue')),
    screen('invoicesPayment', '/invoices/:id/payment', () => import('@/views/payments/PaymentFormPage.vue'), {
      direction: 'received',
    }),
    screen(
      'invoicesPaymentEdit',
      '/invoices/:paymentId/paymentEdit',
      () => import('@/views/payments/PaymentFormPage.vue'),
      { direction: 'received' },
    ),
    screen(
      'invoicesPaymentDetail',
      '/invoices/:paymentId/detailPayment',
      () => import('@/views/payments/PaymentsDetailPage.vue'),
      { direction: 'received' },
    ),
    screen('billsPayment', '/bills/:id/payment', () => import('@/views/payments/PaymentFormPage.vue'), {
      direction: 'made',
    }),
    screen(
      'billsPaymentEdit',
      '/bills/:paymentId/paymentEdit',
      () => import('@/views/payments/PaymentFormPage.vue'),
      { direction: 'made' },
    ),
    screen(
      'billsPaymentDetail',
      '/bills/:paymentId/detailPayment',
      () => import('@/views/payments/PaymentsDetailPage.vue'),
      { direction: 'made' },
    ),
    screen('items', '/items', () => import('@/views/items/ItemsPage.vue')),
    screen('itemsDetail', '/items-detail/:id', () => import('@/views/items/ItemsDetailPage.vue')),
    screen('itemsCreate', '/items-create', () => import('@/views/items/ItemFormPage.vue')),
    screen('itemsEdit', '/items-edit/:id', () => import('@/views/items/ItemFormPage.vue')),
    screen(
      'transportationReceipts',
      '/transportation-receipts',
      () => import('@/views/transportation-receipts/ReceiptsPage.vue'),
    ),
    screen(
      'transportationReceiptsCreate',
      '/transportation-receipts-create',
      () => import('@/views/transportation-receipts/ReceiptFormPage.vue'),
      { mode: 'new' },
    ),
    screen(
      'invoiceConverttransportationReceipts',
      '/invoice/convert/transportation-receipts/:invoiceId',
      () => import('@/views/transportation-receipts/ReceiptFormPage.vue'),
      { mode: 'new' },
    ),
    screen(
      'transportationReceiptsDetail',
      '/transportation-receipts-detail/:id',
      () => import('@/views/transportation-receipts/ReceiptFormPage.vue'),
      { mode: 'detail' },
    ),
    screen(
      'transportationReceiptsEdit',
      '/transportation-receipts-edit/:id',
      () => import('@/views/transportation-receipts/ReceiptFormPage.vue'),
      { mode: 'edit' },
    ),
    screen('sellers', '/sellers', () => import('@/views/sellers/SellersPage.vue')),
    screen('sellersCreate', '/sellers-create', () => import('@/views/sellers/SellerFormPage.vue')),
    screen('sellersDetail', '/sellers-detail/:id', () => import('@/views/sellers/SellersDetailPage.vue')),
    screen('sellersEdit', '/sellers-edit/:id', () => import('@/views/sellers/SellerFormPage.vue')),
    screen('numberTemplates', '/numberTemplates', () => import('@/views/numberings/NumberingsPage.vue')),
    screen(
      'numberTemplatesCreate',
      '/numberTemplates-create',
      () => import('@/views/numberings/NumberingFormPage.vue'),
    ),
    screen(
      'numberTemplatesDetail',
      '/numberTemplates-detail/:id',
      () => import('@/views/numberings/NumberingsDetailPage.vue'),
    ),
    screen(
      'numberTemplatesEdit',
      '/numberTemplates-edit/:id',
      () => import('@/views/numberings/NumberingFormPage.vue'),
    ),
    screen(
      'pointSalesCAEACreate',
      '/pointSalesCAEA-create',
      () => import('@/views/numberings/CaeaFormPage.vue'),
    ),
    screen(
      'pointSalesCAEADetail',
      '/pointSalesCAEA-detail/:id',
      () => import('@/views/numberings/NumberingsDetailPage.vue'),
      { caea: true },
    ),
    screen(
      'pointSalesCAEAEdit',
      '/pointSalesCAEA-edit/:id',
      () => import('@/views/numberings/CaeaFormPage.vue'),
    ),
    screen('settings', '/settings', () => import('@/views/settings/SettingsPage.vue')),
    screen('settings-company', '/settings-company', () => import('@/views/company/CompanyFormPage.vue')),
    screen('profile', '/profile', () => import('@/views/settings/ProfilePage.vue')),
    screen('security', '/security', () => import('@/views/security/SecurityPage.vue')),
    screen('reports', '/reports', () => import('@/views/reports/ReportsPage.vue')),
    screen(
      'reportsAccountsReceivable',
      '/report-accountsReceivable',
      () => import('@/views/reports/OpenBalancesPage.vue'),
      { report: 'receivable' },
    ),
    screen(
      'reportsAccountsPayable',
      '/report-accountsPayable',
      () => import('@/views/reports/OpenBalancesPage.vue'),
      { report: 'payable' },
    ),
    screen('notifications', '/notifications', () => import('@/views/notifications/NotificationsPage.vue')),
    screen('helpcenter', '/helpcenter', () => import('@/views/help/HelpcenterPage.vue')),
    screen('livechat', '/livechat', () => import('@/views/help/LivechatPage.vue')),
    { path: '/:unknown(.*)*', redirect: '/' },
  ],
});

/** Whether the phone's or the browser's back has led here, and no screen. */
let isStep = false;
history.listen(() => (isStep = true));

/** The screens for whoever isn't signed in. */
const waysIn = 'slides login loginWithMagicLink signup remember-password change-password magic-link'.split(
  ' ',
);

/** A page that is left before it is on show would stay there: Ionic takes the one below it for the newer. */
async function lastPageShown(): Promise<void> {
  for (let frames = 60; frames && document.querySelector('ion-router-outlet > .ion-page-invisible'); frames--)
    await new Promise(requestAnimationFrame);
}

router.beforeEach(async (to, from) => {
  const wasStep = isStep;
  isStep = false;
  // A step that was held back returns here.
  if (to.path === from.path) return true;
  if (wasStep && cover.isUp) return false;
  if (wasStep) await lastPageShown();
  // Back after signing out leads nowhere; an address that was opened leads to the way in.
  if (!waysIn.includes(String(to.name)) && !storage.has('ledmor_authHeader')) return !wasStep && startPage();
  return mayLeave();
});

router.afterEach((_to, _from, failure) => {
  if (!failure) closeWithPage();
});

/** For whoever is about to sign in: on a slow network its code comes while they type. */
export const fetchFirstPage = (): void =>
  void Promise.all([
    import('@/views/dashboard/DashboardPage.vue'),
    import('@/views/dashboard/LineChart.vue'),
  ]).catch(() => undefined);

/** Entries that lead to a screen show once it exists. */
export const hasScreen = (name: string): boolean => router.hasRoute(name);
