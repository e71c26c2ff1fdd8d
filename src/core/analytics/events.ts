/*
 * Gives the app's events their names and fields and hands them to one of four senders. Company and
 * analytics events are queued and are dropped if no company is stored at the time of the call;
 * anonymous ones are queued too, but carry no company; events before the sign-in go out at once.
 * Fields are built in callbacks, which for queued events run after the call has returned, so an
 * invoice or error object must not be changed afterwards. Nothing is returned, so a caller can't
 * wait for an event or learn that it was lost.
 */
import { isIos } from '@/device/platform';
import type { CountryVersion, Id } from '../company';
import type { EventFields } from './eventData';
import { sendAnalyticsEvent, sendAnonymousEvent, sendCompanyEvent, sendPreLoginEvent } from './send';

// These functions never throw.
// `error` is an empty text after a success, otherwise the response's body or a text.

type Text = string | null | undefined;

/** The fields of a sales invoice that events contain. */
interface ReportedInvoice {
  /**
   * Everything is optional, since a rejected invoice is reported without any invoice data.
   */
  id?: Id | null;
  saleCondition?: Text;
  paymentMethod?: Text;
  paymentType?: Text;
  status?: Text;
  stamp?: { legalStatus?: Text } | null;
  type?: Text;
  operationType?: Text;
}

type ReportedTaxes = { type?: Text }[] | null | undefined;
type SharingMethod = 'email' | 'whatsapp';
type ExpenseSource = 'OCR' | 'Tradicional';
type SignInMethod = 'traditional' | 'googleAuth';
type SignInSource = 'login' | 'register';

/**
 * Read once when the module loads, so a later change of `isIos` has no effect.
 */
const platform = isIos ? 'ios' : 'android';
/** Events of the phone app have the same key as those of the web app. */
const productKey = 'ledmor-web';

/** Removes the token of a magic link, because anybody could sign in with it. */
const withoutToken = (location: string): string => location.replace(/(\/login-with-magic-link).*/, '$1');

/**
 * The first group must match the whole path: "/login" is a sign-in page, "/login/x" and
 * "/login?a=1" aren't. The magic link part matches anywhere, with or without its token.
 */
const isSignInPage = (path: string): boolean =>
  /^\/(login|signup|magic-link|remember-password|change-password)$|\/login-with-magic-link/.test(path);

/**
 * Each field gets a fallback, so the event has the same keys with or without an invoice. An id of
 * "42" becomes 42; a missing one is parsed from the text "undefined", which gives NaN and then 0.
 * `paymentType` wins over `paymentMethod`, so CREDIT with CASH is reported as CREDIT. Missing
 * taxes become an empty list.
 */
const invoiceFields = (
  invoice: ReportedInvoice | null | undefined,
  typeInvoice: string,
  error: unknown,
  taxes: ReportedTaxes,
): EventFields => ({
  error,
  platform,
  typeInvoice,
  id: parseInt(String(invoice?.id), 10) || 0,
  saleCondition: invoice?.saleCondition || '',
  paymentMethod: invoice?.paymentType || invoice?.paymentMethod || '',
  status: invoice?.status || '',
  emissionStatus: invoice?.stamp?.legalStatus || '',
  invoicetype: invoice?.type || '',
  operationtype: invoice?.operationType || '',
  retention: false,
  taxes: taxes?.map(({ type }) => type) ?? [],
});

/** Where the user requested a magic link. `kind` is "login" or "signup". */
const originOf = (kind: Text): SignInSource => (!kind || kind === 'login' ? 'login' : 'register');

// Events with all fields in `company`

export const trackPageViewed = (location: string): void =>
  sendCompanyEvent('page-viewed', () => {
    // Both fields are made from the shortened address, so the token can't get into either of them.
    const url = withoutToken(location);
    // Dropping slashes and digits gives all invoices one page name: "/invoices/5/detailPayment"
    // becomes "invoicesdetailPayment". The id remains visible in `url`.
    return { pageVisited: url.replace(/[/\d]/g, ''), url };
  });
export const trackAddContactsFromPhoneIntegrationUsed = (): void =>
  sendCompanyEvent('add-contacts-from-phone-integration-used');
export const trackWhatsappInvoiceUsed = (): void => sendCompanyEvent('whatsapp-invoice-used');
/**
 * The company must be stored before this is called, or the event is dropped. An unknown method or
 * source is sent as an empty text, so both keys are present.
 */
export const trackAccountCreated = (
  creationMethod: SignInMethod | '' = '',
  registerSource: SignInSource | '' = '',
): void => sendCompanyEvent('account-created', () => ({ creationMethod, registerSource }));
export const trackUserLoggedIn = (
  loginMethod: SignInMethod | '' = '',
  loginSource: SignInSource | '' = '',
): void => sendCompanyEvent('user-logged-in', () => ({ loginMethod, loginSource }));
export const trackAcTwoStepAuthenticationUsed = (): void =>
  sendCompanyEvent('ac-two-step-authentication-used');
/**
 * Spreading undefined adds nothing, so an argument that is left out leaves no key behind: with
 * "leave" alone, the only field added is `action`.
 */
export const trackEcoTwoStepAuthenticationConfigured = (
  action?: 'activate' | 'desactivate' | 'leave',
  status?: 'successful' | 'error',
): void =>
  sendCompanyEvent('eco-two-step-authentication-configured', () => ({
    ...(action && { action }),
    ...(status && { status }),
  }));

// Events with `companyProperties` and `eventProperties`

export const trackAppOnboardingStarted = (): void =>
  sendAnalyticsEvent('app-onboarding-started', ({ appVersion }) => ({ productKey, platform, appVersion }));
/**
 * The country isn't an argument. It comes from the company that was stored when the event was
 * tracked.
 */
export const trackAppRoleSelected = (profile: string): void =>
  sendAnalyticsEvent('app-role-selected', ({ appVersion }) => ({
    selectedCountry: appVersion,
    productKey,
    profile,
    platform,
  }));
export const trackAppAccountInformationVisited = (): void =>
  sendAnalyticsEvent('app-account-information-visited', () => ({ productKey, platform }));
export const trackAppSectorSelected = (sector: string): void =>
  sendAnalyticsEvent('app-sector-selected', () => ({ sectoInfo: sector, productKey, platform }));
export const trackAppAccountInformationFilled = (error: unknown, province: string): void =>
  sendAnalyticsEvent('app-account-information-filled', () => ({ error, productKey, province, platform }));

export const trackAppNewInvoiceVisited = (error: unknown): void =>
  sendAnalyticsEvent('app-new-invoice-visited', () => ({ productKey, error, platform }));
/**
 * `earlierInvoiceCount` must not include the new invoice: 0 makes it the first, 30 doesn't. It may
 * be a promise, so that the caller needn't wait for the count. Until it settles, this event and
 * the queued ones behind it are held back. If it fails, only this event is lost and the queue goes
 * on.
 */
export const trackAppInvoiceCreated = (
  typeInvoice: string,
  error: unknown,
  earlierInvoiceCount: number | Promise<number>,
  invoice?: ReportedInvoice | null,
  taxes?: ReportedTaxes,
): void =>
  sendAnalyticsEvent('app-invoice-created', async ({ appVersion }) => ({
    ...invoiceFields(invoice, typeInvoice, error, taxes),
    appVersion,
    first: (await earlierInvoiceCount) < 1,
  }));
/**
 * Takes the arguments of `invoiceFields` in the same order: invoice, type, error, taxes.
 * `trackAppInvoiceCreated` starts with the type and the error instead, so calls can't be copied
 * from one to the other. A new parameter of `invoiceFields` changes this signature and that of
 * `trackAppInvoicePaid` too.
 */
export const trackAppInvoiceUpdated = (...invoice: Parameters<typeof invoiceFields>): void =>
  sendAnalyticsEvent('app-invoice-updated', () => ({ ...invoiceFields(...invoice), productKey }));
export const trackAppInvoiceShared = (
  invoice: ReportedInvoice | null | undefined,
  typeInvoice: string,
  error: unknown,
  taxes: ReportedTaxes,
  sharingMethod: SharingMethod,
): void =>
  sendAnalyticsEvent('app-invoice-shared', () => ({
    ...invoiceFields(invoice, typeInvoice, error, taxes),
    productKey,
    sharingMethod,
  }));
export const trackAppInvoicePaid = (...invoice: Parameters<typeof invoiceFields>): void =>
  sendAnalyticsEvent('app-invoice-paid', () => ({ ...invoiceFields(...invoice), productKey }));

/**
 * Without a callback, the event still carries its time and the fields that `eventProperties` adds.
 */
export const trackAppNewEstimateVisited = (): void => sendAnalyticsEvent('app-new-estimate-visited');
export const trackAppEstimateCreated = (error: unknown): void =>
  sendAnalyticsEvent('app-estimate-created', () => ({ platform, error }));
/**
 * Unlike the event for a new estimate, this one has no `platform`. The same holds for remisions,
 * contacts, items and expenses.
 */
export const trackAppEstimateUpdated = (error: unknown): void =>
  sendAnalyticsEvent('app-estimate-updated', () => ({ error }));
export const trackAppEstimateShared = (sharingMethod: SharingMethod, error: unknown): void =>
  sendAnalyticsEvent('app-estimate-shared', () => ({ sharingMethod, error }));
export const trackAppEstimateConverted = (): void => sendAnalyticsEvent('app-estimate-converted');

export const trackAppNewRemisionVisited = (): void => sendAnalyticsEvent('app-new-remision-visited');
export const trackAppRemisionCreated = (error: unknown): void =>
  sendAnalyticsEvent('app-remision-created', () => ({ platform, error }));
export const trackAppRemisionUpdated = (error: unknown): void =>
  sendAnalyticsEvent('app-remision-updated', () => ({ error }));
export const trackAppRemisionConverted = (): void => sendAnalyticsEvent('app-remision-converted');

export const trackAppNewContactVisited = (): void => sendAnalyticsEvent('app-new-contact-visited');
export const trackAppContactCreated = (error: unknown): void =>
  sendAnalyticsEvent('app-contact-created', () => ({ platform, error }));
export const trackAppContactUpdated = (error: unknown): void =>
  sendAnalyticsEvent('app-contact-updated', () => ({ error }));
export const trackAppContactImported = (error: unknown): void =>
  sendAnalyticsEvent('app-contact-imported', () => ({ error }));

export const trackAppNewItemVisited = (): void => sendAnalyticsEvent('app-new-item-visited');
export const trackAppItemCreated = (isInventorable: boolean, error: unknown): void =>
  sendAnalyticsEvent('app-item-created', () => ({ platform, isInventorable, error }));
export const trackAppItemUpdated = (error: unknown): void =>
  sendAnalyticsEvent('app-item-updated', () => ({ error }));

export const trackAppExpenseHomeVisited = (expenseCount: number): void =>
  sendAnalyticsEvent('app-expense-home-visited', () => ({ platform, expenseCount }));
export const trackAppExpenseNewAttempted = (): void => sendAnalyticsEvent('app-expense-new-attempted');
export const trackAppExpenseNewSelected = (name: ExpenseSource): void =>
  sendAnalyticsEvent('app-expense-new-selected', () => ({ name }));
export const trackAppNewExpenseVisited = (source: ExpenseSource, error: unknown, infoMessage: string): void =>
  sendAnalyticsEvent('app-new-expense-visited', () => ({ source, error, infoMessage }));
export const trackAppExpenseDocumentLimitSeen = (): void =>
  sendAnalyticsEvent('app-expense-document-limit-seen');
export const trackAppExpenseCreatedAttempted = (action: 'Verify' | 'Confirm'): void =>
  sendAnalyticsEvent('app-expense-created-attempted', () => ({ action }));
/**
 * Only the mode "scanDocument" counts as OCR. Any other mode, null or none at all is reported as
 * "Tradicional".
 */
export const trackAppExpenseCreated = (hasAttachment: boolean, error: unknown, mode?: Text): void =>
  sendAnalyticsEvent('app-expense-created', () => ({
    platform,
    hasAttachment,
    error,
    source: mode === 'scanDocument' ? 'OCR' : 'Tradicional',
  }));
export const trackAppExpenseUpdated = (error: unknown): void =>
  sendAnalyticsEvent('app-expense-updated', () => ({ error }));

export const trackAppReportVisited = (): void =>
  sendAnalyticsEvent('app-report-visited', () => ({ platform }));
export const trackAppAccountsReceivableVisited = (): void =>
  sendAnalyticsEvent('app-accounts-receivable-visited', () => ({ platform }));
export const trackAppAccountsPayableVisited = (): void =>
  sendAnalyticsEvent('app-accounts-payable-visited', () => ({ platform }));
export const trackAppReportsFiltersConfigured = (): void =>
  sendAnalyticsEvent('app-reports-filters-configured', () => ({ platform }));

export const trackAppProfileVisited = (): void => sendAnalyticsEvent('app-profile-visited');
export const trackAppFieldsUpdate = (
  modifiedField: 'vendedores' | 'perfil' | 'empresa' | 'numeracion',
  error: unknown,
): void => sendAnalyticsEvent('app-fields-update', () => ({ modifiedField, error }));
export const trackAppNumberingCreated = (error: unknown): void =>
  sendAnalyticsEvent('app-numbering-created', () => ({ error }));
export const trackAppTwoStepAuthenticationConfigured = (): void =>
  sendAnalyticsEvent('app-two-step-authentication-configured', () => ({ platform }));
export const trackAppSearchEngineUsed = (): void => sendAnalyticsEvent('app-search-engine-used');

/**
 * In this event and the next three, `appVersion` is the company's country, such as "colombia". The
 * number of the installed app is sent only with failed requests, as `appVersionCode`.
 */
export const trackAppSupportRequested = (): void =>
  sendAnalyticsEvent('app-support-requested', ({ appVersion }) => ({ platform, appVersion }));
export const trackAppHelpArticlesVisited = (): void =>
  sendAnalyticsEvent('app-help-articles-visited', ({ appVersion }) => ({ platform, appVersion }));
export const trackAppNewsVisited = (): void =>
  sendAnalyticsEvent('app-news-visited', ({ appVersion }) => ({ platform, appVersion }));
export const trackAppSendSuggestions = (): void =>
  sendAnalyticsEvent('app-send-suggestions', ({ appVersion }) => ({ platform, appVersion }));

/** Tracks a failed request: its URL, the response's body and the path of the screen. */
export function trackAppErrorTriggered(service: string, error: unknown, location: string): void {
  // Shortened before anything else, because the result both selects the sender and is sent.
  const contextError = withoutToken(location);
  // On the sign-in pages there may be no company, and `sendAnalyticsEvent` would then drop the
  // error. The anonymous sender reports it anyway, and it leaves out the company even if one is
  // still stored.
  const send = isSignInPage(contextError) ? sendAnonymousEvent : sendAnalyticsEvent;
  // The error is sent as JSON, so the text No arrives with quotation marks around it. An empty
  // text is passed on unchanged, as it would otherwise become a pair of quotation marks. An error
  // that can't be turned into JSON throws in this callback, where the sender catches it.
  send('app-error-triggered', ({ appVersionCode }) => ({
    error: error === '' ? '' : JSON.stringify(error),
    platform,
    appVersionCode,
    service,
    contextError,
  }));
}

// Events before the sign-in

export const trackAppUserLoggedIn = (methodLogin: 'email' | 'google' | 'magicLink', error: unknown): void =>
  sendPreLoginEvent('app-user-logged-in', () => ({ methodLogin, platform, productKey, error }));
/**
 * The country is an argument here, because `sendPreLoginEvent` reads no company. Its callbacks
 * must return their fields directly: it doesn't wait, and spreading a promise would add no fields.
 */
export const trackAppRegisterVisited = (appVersion: CountryVersion | ''): void =>
  sendPreLoginEvent('app-register-visited', () => ({ productKey, appVersion, platform }));
export const trackAppAccountCreated = (selectedCountry: CountryVersion | '', error: unknown): void =>
  sendPreLoginEvent('app-account-created', () => ({
    selectedCountry,
    error,
    productKey,
    expSecurityLevel: '',
    platform,
  }));
export const trackAppGoogleAccountCreated = (selectedCountry: CountryVersion | '', error: unknown): void =>
  sendPreLoginEvent('app-google-account-created', () => ({ selectedCountry, error, productKey, platform }));
export const trackAppMagicLinkAccountCreated = (selectedCountry: CountryVersion | '', error: unknown): void =>
  sendPreLoginEvent('app-magic-link-account-created', () => ({
    selectedCountry,
    error,
    productKey,
    platform,
  }));
/**
 * "signup" is reported as "register". "login", an empty kind and null all give "login".
 */
export const trackAppMagicLinkForwarded = (kind: Text, error: unknown): void =>
  sendPreLoginEvent('app-magic-link-forwarded', () => ({
    origin: originOf(kind),
    error,
    productKey,
    platform,
  }));
export const trackAppMagicLinkEmailVisited = (kind: Text, error: unknown): void =>
  sendPreLoginEvent('app-magic-link-email-visited', () => ({
    origin: originOf(kind),
    error,
    productKey,
    platform,
  }));
/**
 * Needs no stored company, unlike `trackAcTwoStepAuthenticationUsed`, whose event is dropped
 * without one.
 */
export const trackAppTwoStepAuthenticationUsed = (error: unknown): void =>
  sendPreLoginEvent('app-two-step-authentication-used', () => ({ productKey, platform, error }));
/**
 * Pushed during the call, so it can arrive before events that were tracked earlier and are still
 * queued.
 */
export const trackAppPasswordUpdateSeen = (): void =>
  sendPreLoginEvent('app-password-update-seen', () => ({ productKey, origin: 'login', platform }));
