import { apiConfig, request } from './api';
import type { CountryVersion } from './company';
import { delay } from './delay';
import { settings } from './settings';
import { storage } from './storage';

/** The feature flags of one country. A missing flag is off. */
export interface CountryFeatureFlags {
  activateA2F?: boolean;
  showMagicLinkButton?: boolean;
  activateSecureView?: boolean;
  urlSupport?: string;
  optionHelpCenterModuleVersion?: 'first' | 'second';
  ocrFunctions?: { expenseDocummentActivated?: boolean };
  noIvaDays?: { AmountsCategoriesNoIvaDays?: Record<string, number> };
  activateModalUpdateDataDianFE?: boolean;
  activateKindofPersonNationalityFE?: boolean;
  activatedFE4_0?: boolean;
  activateConditionNotificationFE?: boolean;
}

/** The newest version of the app, and settings that change without an update. */
export interface RemoteConfig {
  os?: 'Both' | 'iOS' | 'Android';
  number?: number;
  version?: string;
  type?: string;
  numberTestiOS?: number;
  settings?: {
    showGoogleButton?: boolean;
    showGoogleButtonOniOS?: boolean;
    endPointProdForA2F?: boolean;
    quotasPERActivated?: boolean;
    surveyFirstInvoiceOn?: boolean;
    urlPasswordChangeSupportForm?: string;
    urlPasswordChangeSupportCall?: string;
    downloadXmlFilesActivated?: boolean;
    country?: Partial<Record<CountryVersion, CountryFeatureFlags>>;
  };
}

export let lastRemoteConfig: RemoteConfig | undefined;

export async function getRemoteConfig(): Promise<RemoteConfig> {
  const remoteConfig = await request<RemoteConfig>('GET', 'releases-app-mobile', {
    base: apiConfig.configUrl,
  });
  for (const key of ['quotasPERActivated', 'surveyFirstInvoiceOn'] as const)
    storage.write(key, remoteConfig.settings?.[key] ?? false);
  return (lastRemoteConfig = remoteConfig);
}

/** Waits at most 3 seconds for data that a page can do without. */
export const waitBriefly = (loading: Promise<unknown>): Promise<unknown> =>
  Promise.race([loading, delay(3000)]);

export const supportPhonesUrl = (remoteConfig: RemoteConfig | undefined): string =>
  remoteConfig?.settings?.urlPasswordChangeSupportCall || settings.passwordChangeSupportCallUrl;

/** An empty object if the country has no flags or the remote config couldn't be loaded. */
export const countryFeatureFlags = (
  remoteConfig: RemoteConfig | undefined,
  country: CountryVersion | '',
): CountryFeatureFlags => (country && remoteConfig?.settings?.country?.[country]) || {};
