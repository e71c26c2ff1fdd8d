/**
 * Resolves the build's `VITE_` variables once, when the module loads, and gives each one that is
 * unset or empty a fallback. Most fallbacks lie under `/sandbox` on the app's own origin, so a
 * build without variables uses the simulated service. Some values depend on others: the units URL
 * builds on the config host, and the sandbox flag is read off the final main host.
 */
const env = import.meta.env as unknown as Record<string, string | undefined>;

/** The simulated service, which runs on the app's own host. */
const sandbox = `${location.origin}/sandbox`;

/**
 * `||` and not `??`: a variable that is listed but left empty, as in `VITE_NEWS_URL=`, also gets
 * the fallback. So an empty entry can't be used to switch a link off.
 */
const setting = (name: string, fallback: string): string => env[name] || fallback;

/** Removes a slash at the end, because paths are appended to the URL. */
const host = (name: string, fallback: string): string => setting(name, fallback).replace(/\/+$/, '');

/**
 * Resolved before the object, because `isSandbox` compares its end. The slash is already gone by
 * then, so a host given as `/sandbox/main/` counts as the sandbox, too.
 */
const apiHost = host('VITE_API_HOST', `${sandbox}/main`);
/**
 * Shared with `unitsUrl`: if only `VITE_CONFIG_HOST` is set, the units come from that host, too.
 * `VITE_UNITS_URL` replaces the whole address, including `/api/v2/units`.
 */
const configHost = host('VITE_CONFIG_HOST', `${sandbox}/config`);

/** Hosts, keys and identifiers of this build; `.env.example` explains each of them. */
export const settings = {
  apiHost,
  isSandbox: apiHost.endsWith('/sandbox/main'),
  webAppHost: host('VITE_WEB_APP_HOST', `${sandbox}/web`),
  accountHost: host('VITE_ACCOUNT_HOST', `${sandbox}/eco`),
  configHost,
  unitsUrl: setting('VITE_UNITS_URL', `${configHost}/api/v2/units`),
  receiptReaderHost: host('VITE_RECEIPT_READER_HOST', `${sandbox}/receipts`),
  notificationCenterUrl: host('VITE_NOTIFICATION_CENTER_URL', `${sandbox}/notifications`),
  crmBridgeUrl: host('VITE_CRM_BRIDGE_URL', `${sandbox}/crm`),
  crmBridgeToken: setting('VITE_CRM_BRIDGE_TOKEN', 'sandbox-crm-token'),
  contactsLookupUrl: host('VITE_CONTACTS_LOOKUP_URL', `${sandbox}/lookup`),
  contactsLookupAccessKey: setting('VITE_CONTACTS_LOOKUP_ACCESS_KEY', 'sandbox-lookup-key'),
  googleClientId: setting('VITE_GOOGLE_CLIENT_ID', ''),
  googleIosClientId: setting('VITE_GOOGLE_IOS_CLIENT_ID', ''),
  termsUrl: setting('VITE_TERMS_URL', `${sandbox}/pages/terms`),
  personalDataUrl: setting('VITE_PERSONAL_DATA_URL', `${sandbox}/pages/personal-data`),
  passwordChangeSupportFormUrl: setting(
    'VITE_PASSWORD_CHANGE_SUPPORT_FORM_URL',
    `${sandbox}/pages/support-form`,
  ),
  passwordChangeSupportCallUrl: setting('VITE_PASSWORD_CHANGE_SUPPORT_CALL_URL', `${sandbox}/pages/support`),
  helpSiteUrl: host('VITE_HELP_SITE_URL', `${sandbox}/pages/help`),
  appQuestionsUrl: {
    es: setting('VITE_APP_QUESTIONS_URL', `${sandbox}/pages/app-questions-es`),
    en: setting('VITE_APP_QUESTIONS_ENGLISH_URL', `${sandbox}/pages/app-questions-en`),
  },
  newsUrl: setting('VITE_NEWS_URL', `${sandbox}/pages/news`),
  feedbackUrl: setting('VITE_FEEDBACK_URL', `${sandbox}/pages/feedback`),
  twoStepHelpUrl: setting('VITE_TWO_STEP_HELP_URL', `${sandbox}/pages/two-step`),
  chatPageUrl: setting('VITE_CHAT_PAGE_URL', `${sandbox}/pages/chat`),
  caeaVideoUrl: setting('VITE_CAEA_VIDEO_URL', `${sandbox}/pages/caea-video`),
  caeaGuideUrl: setting('VITE_CAEA_GUIDE_URL', `${sandbox}/pages/caea-guide`),
  issueDateRuleUrl: setting('VITE_ISSUE_DATE_RULE_URL', `${sandbox}/files/sample/resolution.pdf`),
  mailLabel: setting('VITE_MAIL_LABEL', 'ledmor'),
  mailboxUrl: setting('VITE_MAILBOX_URL', `${sandbox}/mailbox`),
  pdfReaderPage: setting(
    'VITE_PDF_READER_PAGE',
    'https://play.google.com/store/apps/details?id=com.adobe.reader',
  ),
  iosStorePage: setting('VITE_IOS_STORE_PAGE', `${sandbox}/pages/store`),
  androidStorePage: setting('VITE_ANDROID_STORE_PAGE', `${sandbox}/pages/store`),
  /** Off by default: without a Firebase file, the Android app would crash when the phone registers. */
  isPushEnabled: setting('VITE_PUSH_NOTIFICATIONS', 'off') === 'on',
};
