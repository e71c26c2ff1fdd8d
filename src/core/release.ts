import { apiConfig, request } from './api';
import type { CountryVersion } from './company';
import { delay } from './delay';
import { settings } from './settings';
import { storage } from './storage';

/** Switches of one country, set from afar. Whatever is absent is off. */
export interface CountryReleaseSettings {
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

/** The current build and what is switched on, without a new build. */
export interface ReleaseSettings {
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
    country?: Partial<Record<CountryVersion, CountryReleaseSettings>>;
  };
}

/** As they were last read. */
export let knownRelease: ReleaseSettings | undefined;

export async function getReleaseSettings(): Promise<ReleaseSettings> {
  const release = await request<ReleaseSettings>('GET', 'releases-app-mobile', { base: apiConfig.configUrl });
  for (const key of ['quotasPERActivated', 'surveyFirstInvoiceOn'] as const)
    storage.write(key, release.settings?.[key] ?? false);
  return (knownRelease = release);
}

/** For pages that can do without them: what comes later still counts, but nobody is held up for it. */
export const waitBriefly = (reading: Promise<unknown>): Promise<unknown> =>
  Promise.race([reading, delay(3000)]);

/** Where the support's telephone numbers stand. */
export const supportNumbersPage = (release: ReleaseSettings | undefined): string =>
  release?.settings?.urlPasswordChangeSupportCall || settings.passwordChangeSupportCallUrl;

/** One country's switches; an empty record when it has none or the settings couldn't be read. */
export const countrySwitches = (
  release: ReleaseSettings | undefined,
  country: CountryVersion | '',
): CountryReleaseSettings => (country && release?.settings?.country?.[country]) || {};
