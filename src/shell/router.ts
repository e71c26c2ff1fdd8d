/*
 * Connects each screen's path with a page component that is loaded when needed, and decides where
 * a navigation may go. `routeOf` combines `paths`, `screens` and `screenProps` into one route per
 * screen; its component comes from `fetchScreen`, with `loadFailedPage` as the last resort. `/`
 * and unknown paths redirect to `startPage`, which picks a page from what `storage` holds. Before
 * a navigation, a guard checks the session and then asks `confirmLeave`; after a successful one,
 * the page's overlays are closed.
 */
import { createRouter } from '@ionic/vue-router';
import type { HistoryState, RouteParamsRawGeneric, Router, RouteRecordRaw } from 'vue-router';
import { closePageOverlays } from '@/core/dialogs';
import { confirmLeave } from '@/core/leaveGuard';
import { withLoading } from '@/core/loading';
import { paths, type ScreenName, type ScreenPath } from '@/core/paths';
import { storage } from '@/core/storage';
import { history } from './history';
import { guardBackAndForward, isSessionMissing, leavesSession, shownEntry } from './steps';

/** Preloaded by `main.ts`, because it is shown when code can't be loaded. */
export const loadFailedPage = () => import('./LoadFailedPage.vue');

type LazyComponent = () => Promise<{ default: object }>;

/** The component of each screen, loaded when the screen is opened. */
const screens: Record<ScreenName, LazyComponent> = {
  // The `Record` type demands an entry for each `ScreenName`. The file names are written out in
  // full, because the bundler splits the code by the `import()` calls it can read.
  slides: () => import('@/views/auth/SlidesPage.vue'),
  login: () => import('@/views/auth/LoginPage.vue'),
  loginWithMagicLink: () => import('@/views/auth/LoginPage.vue'),
  signup: () => import('@/views/auth/SignupPage.vue'),
  'remember-password': () => import('@/views/auth/RememberPasswordPage.vue'),
  'change-password': () => import('@/views/auth/ChangePasswordPage.vue'),
  'magic-link': () => import('@/views/auth/MagicLinkPage.vue'),
  wizardOnboarding: () => import('@/views/auth/WizardOnboardingPage.vue'),
  // `preloadDashboard` imports the same module, so that it is already loaded when the user has
  // signed in. If this file name changes, it has to change there too.
  dashboard: () => import('@/views/dashboard/DashboardPage.vue'),
  contacts: () => import('@/views/contacts/ContactsPage.vue'),
  contactsDetail: () => import('@/views/contacts/ContactsDetailPage.vue'),
  contactsImport: () => import('@/views/contacts/ContactsImportPage.vue'),
  contactsCreate: () => import('@/views/contacts/ContactFormPage.vue'),
  contactsEdit: () => import('@/views/contacts/ContactFormPage.vue'),
  invoices: () => import('@/views/invoices/InvoicesPage.vue'),
  invoicesDetail: () => import('@/views/invoices/InvoicesDetailPage.vue'),
  email: () => import('@/views/invoices/EmailPage.vue'),
  invoicesCreate: () => import('@/views/invoices/InvoiceFormPage.vue'),
  invoicesEdit: () => import('@/views/invoices/InvoiceFormPage.vue'),
  estimatesConvertInvoice: () => import('@/views/invoices/InvoiceFormPage.vue'),
  remissionConvertInvoice: () => import('@/views/invoices/InvoiceFormPage.vue'),
  estimates: () => import('@/views/estimates/EstimatesPage.vue'),
  estimatesDetail: () => import('@/views/estimates/EstimatesDetailPage.vue'),
  estimatesCreate: () => import('@/views/estimates/EstimateFormPage.vue'),
  estimatesEdit: () => import('@/views/estimates/EstimateFormPage.vue'),
  remissions: () => import('@/views/remissions/RemissionsPage.vue'),
  remissionsDetail: () => import('@/views/remissions/RemissionsDetailPage.vue'),
  remissionsCreate: () => import('@/views/remissions/RemissionFormPage.vue'),
  remissionsEdit: () => import('@/views/remissions/RemissionFormPage.vue'),
  bills: () => import('@/views/bills/BillsPage.vue'),
  billsDetail: () => import('@/views/bills/BillsDetailPage.vue'),
  billsCreate: () => import('@/views/bills/BillFormPage.vue'),
  billsEdit: () => import('@/views/bills/BillFormPage.vue'),
  expenses: () => import('@/views/expenses/ExpensesPage.vue'),
  expensesDetail: () => import('@/views/expenses/ExpensesDetailPage.vue'),
  expensesCreate: () => import('@/views/expenses/ExpenseFormPage.vue'),
  expensesEdit: () => import('@/views/expenses/ExpenseFormPage.vue'),
  // Payments received and made share their pages. `screenProps` tells them apart:
  // `invoicesPayment` passes `direction: 'received'`, and `billsPayment` passes `'made'`.
  invoicesPayment: () => import('@/views/payments/PaymentFormPage.vue'),
  invoicesPaymentEdit: () => import('@/views/payments/PaymentFormPage.vue'),
  invoicesPaymentDetail: () => import('@/views/payments/PaymentsDetailPage.vue'),
  billsPayment: () => import('@/views/payments/PaymentFormPage.vue'),
  billsPaymentEdit: () => import('@/views/payments/PaymentFormPage.vue'),
  billsPaymentDetail: () => import('@/views/payments/PaymentsDetailPage.vue'),
  items: () => import('@/views/items/ItemsPage.vue'),
  itemsDetail: () => import('@/views/items/ItemsDetailPage.vue'),
  itemsCreate: () => import('@/views/items/ItemFormPage.vue'),
  itemsEdit: () => import('@/views/items/ItemFormPage.vue'),
  transportationReceipts: () => import('@/views/transportation-receipts/ReceiptsPage.vue'),
  transportationReceiptsCreate: () => import('@/views/transportation-receipts/ReceiptFormPage.vue'),
  invoiceConverttransportationReceipts: () => import('@/views/transportation-receipts/ReceiptFormPage.vue'),
  // Showing a receipt uses the form too, with `mode: 'detail'` from `screenProps`.
  transportationReceiptsDetail: () => import('@/views/transportation-receipts/ReceiptFormPage.vue'),
  transportationReceiptsEdit: () => import('@/views/transportation-receipts/ReceiptFormPage.vue'),
  sellers: () => import('@/views/sellers/SellersPage.vue'),
  sellersCreate: () => import('@/views/sellers/SellerFormPage.vue'),
  sellersDetail: () => import('@/views/sellers/SellersDetailPage.vue'),
  sellersEdit: () => import('@/views/sellers/SellerFormPage.vue'),
  numberTemplates: () => import('@/views/numberings/NumberingsPage.vue'),
  numberTemplatesCreate: () => import('@/views/numberings/NumberingFormPage.vue'),
  numberTemplatesDetail: () => import('@/views/numberings/NumberingsDetailPage.vue'),
  numberTemplatesEdit: () => import('@/views/numberings/NumberingFormPage.vue'),
  pointSalesCAEACreate: () => import('@/views/numberings/CaeaFormPage.vue'),
  pointSalesCAEADetail: () => import('@/views/numberings/NumberingsDetailPage.vue'),
  pointSalesCAEAEdit: () => import('@/views/numberings/CaeaFormPage.vue'),
  settings: () => import('@/views/settings/SettingsPage.vue'),
  'settings-company': () => import('@/views/company/CompanyFormPage.vue'),
  profile: () => import('@/views/settings/ProfilePage.vue'),
  security: () => import('@/views/security/SecurityPage.vue'),
  reports: () => import('@/views/reports/ReportsPage.vue'),
  reportsAccountsReceivable: () => import('@/views/reports/OpenBalancesPage.vue'),
  reportsAccountsPayable: () => import('@/views/reports/OpenBalancesPage.vue'),
  notifications: () => import('@/views/notifications/NotificationsPage.vue'),
  helpcenter: () => import('@/views/help/HelpcenterPage.vue'),
  livechat: () => import('@/views/help/LivechatPage.vue'),
};

/** Props of a screen that aren't in its path. */
const screenProps: { [Name in ScreenName]?: object } = {
  invoicesPayment: { direction: 'received' },
  invoicesPaymentEdit: { direction: 'received' },
  invoicesPaymentDetail: { direction: 'received' },
  billsPayment: { direction: 'made' },
  billsPaymentEdit: { direction: 'made' },
  billsPaymentDetail: { direction: 'made' },
  transportationReceiptsCreate: { mode: 'new' },
  invoiceConverttransportationReceipts: { mode: 'new' },
  transportationReceiptsDetail: { mode: 'detail' },
  transportationReceiptsEdit: { mode: 'edit' },
  pointSalesCAEADetail: { caea: true },
  reportsAccountsReceivable: { report: 'receivable' },
  reportsAccountsPayable: { report: 'payable' },
};

/**
 * The first screen needs no loading overlay, because there is nothing to tap yet. Loading is tried twice, because the
 * browser's back button cancels it, even if the app then keeps the user on the page.
 */
function fetchScreen(name: ScreenName) {
  // `catch` calls the import a second time after a failure. If that fails as well, the error
  // reaches `routeOf`, which shows `loadFailedPage`.
  const load = () => screens[name]().catch(screens[name]);
  // Until the first navigation has finished, the current route has no name, so the overlay is left
  // out.
  return router.currentRoute.value.name ? withLoading('loading', load) : load();
}

/** If a screen's code can't be loaded, a page that offers to try again takes its place. */
const routeOf = (name: ScreenName): RouteRecordRaw => ({
  name,
  path: paths[name],
  // The fixed props come last and win over a path parameter of the same name. For `billsPayment`
  // with a parameter `id` of `5`, the page gets `{ id: '5', direction: 'made' }`.
  props: ({ params }) => ({ ...params, ...screenProps[name] }),
  // `fetchScreen` runs when Vue Router needs the component, not when the routes are created, so it
  // can use `router`, which is declared later.
  component: () => fetchScreen(name).catch(loadFailedPage),
});

/**
 * The session counts first, so a signed-in user isn't sent to the slides. Without a session,
 * `slidesViewed` decides: `/slides` before it is stored, `/login` afterwards.
 */
function startPage(): ScreenPath {
  if (storage.has('ledmor_authHeader')) return '/dashboard';
  return storage.has('slidesViewed') ? '/login' : '/slides';
}

/**
 * `resetsStack` reaches `history.push` or `history.replace` through Vue Router and makes Ionic's
 * router begin a new stack.
 */
type Destination =
  | ScreenPath
  | '/'
  | { name: ScreenName; params?: RouteParamsRawGeneric; state?: { resetsStack: true } }
  | { path: ScreenPath; state?: HistoryState };

/** Only accepts screens and paths of the app. */
interface ScreenRouter extends Omit<Router, 'push' | 'replace'> {
  push(to: Destination): ReturnType<Router['push']>;
  replace(to: Destination): ReturnType<Router['replace']>;
}

/**
 * `history.ts` has replaced `listen`, `push` and `replace` by now, so the listeners of both
 * routers end up in its list. An unknown path takes two redirects: with a session, `/nothing`
 * leads to `/` and then to `/dashboard`. The redirect of `/` is a function, so that it reads
 * `storage` at each navigation.
 */
export const router: ScreenRouter = createRouter({
  history,
  routes: [
    // Removes the query, because a sign-in link's token must not stay in the URL.
    { path: '/', redirect: () => ({ path: startPage(), query: {} }) },
    ...(Object.keys(paths) as ScreenName[]).map(routeOf),
    { path: '/:unknown(.*)*', redirect: '/' },
  ],
});
guardBackAndForward(router);

/** The path of the previous page; `undefined` if going back would leave the app or the session. */
export function previousPath(): string | undefined {
  const { back } = shownEntry;
  if (!back) return undefined;
  // `leavesSession` compares route names, so `resolve` first finds the name for the path; it
  // doesn't navigate.
  return leavesSession(router.resolve(back).name, router.currentRoute.value.name) ? undefined : back;
}

// A returned path redirects, and this guard then runs again for it, so `isSessionMissing` has to
// be false for `/login` and `/slides`; otherwise the redirects would never end. `confirmLeave` is
// only asked if the session isn't missing, so it can't hold back a user who is sent to the start
// page.
router.beforeEach((to) => (isSessionMissing(to.name) ? startPage() : confirmLeave()));

// A navigation that was cancelled, aborted or led to the current page has a `failure`; the page
// stays, and so do its overlays.
router.afterEach((_to, _from, failure) => {
  if (!failure) closePageOverlays();
});

/** Runs while the user signs in, so that the first page also opens quickly on a slow network. */
export const preloadDashboard = (): void =>
  void Promise.all([
    import('@/views/dashboard/DashboardPage.vue'),
    import('@/views/dashboard/LineChart.vue'),
  ]).catch(() => undefined);
