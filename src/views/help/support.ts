/*
 * Works out the support a company is offered from its country and profile, and builds the URLs of
 * the help articles and the support page. The table of phone hours also decides which countries
 * have phone support, so an entry there changes the heading and the phone number as well as the
 * hours. Countries missing from the tables get default hours and the international help section.
 */
import type { CompanyDetails, CountryVersion } from '@/core/company';
import { countryFeatureFlags, type RemoteConfig, supportPhonesUrl } from '@/core/remoteConfig';
import { settings } from '@/core/settings';
import type { MessageKey } from '@/i18n';

interface Support {
  /** The support hours, and the heading above them. */
  hours: MessageKey;
  heading: MessageKey;
  /** The number of the phone support, from the company's settings. */
  phone?: string;
  hasChat: boolean;
}

const defaultHours = 'mondayToFridayFromAndSaturdaysFrom';

/** The support hours of countries with phone support. */
const phoneHours: Partial<Record<CountryVersion, MessageKey>> = {
  colombia: 'mondayToFridayFromAndSaturdaysFromCOL',
  mexico: 'mondayToFridayFromAndSaturdaysFromMEX',
  republicaDominicana: 'mondayToFridayFromAndSaturdaysFromDOM',
  costaRica: 'mondayToFridayFromAndSaturdaysFromCRI',
  peru: 'mondayToFridayFromAndSaturdaysFromPER',
  argentina: 'mondayToFridayFromAndSaturdaysFromARG',
  panama: defaultHours,
};

export function supportOf({
  applicationVersion: country,
  interfaceSettings,
  profile,
}: Pick<CompanyDetails, 'applicationVersion' | 'interfaceSettings' | 'profile'>): Support {
  // Undefined means no phone support, as for Spain. Panama's entry equals the default but is still
  // needed: without it, the heading would mention only the chat and the number would disappear.
  const hours = phoneHours[country];
  // Mexico keeps its phone hours and heading but gets no number. An empty number becomes
  // undefined, and a company without a profile has the chat.
  return {
    hours: hours ?? defaultHours,
    heading: hours ? 'hoursOfOperationforChatAndPhone' : 'hoursOfOperationforChat',
    phone: hours && country !== 'mexico' ? interfaceSettings?.supportPhone || undefined : undefined,
    hasChat: profile !== 'student',
  };
}

/** The part of the help site's URL for each country. */
const sections: Partial<Record<CountryVersion, string>> = {
  colombia: 'colombia',
  mexico: 'méxico',
  republicaDominicana: 'república-dominicana',
  costaRica: 'costa-rica',
  panama: 'panamá',
  peru: 'perú',
  argentina: 'argentina',
  spain: 'españa',
  chile: 'chile',
  usa: 'estados-unidos',
};

/**
 * Section names contain accents, so they are encoded: "panamá" becomes "panam%C3%A1".
 */
export const helpArticlesUrl = (country: CountryVersion): string =>
  `${settings.helpSiteUrl}/es/${encodeURIComponent(sections[country] ?? 'internacional')}`;

/**
 * With `||`, an empty `urlSupport` also leads to the general page of phone numbers.
 */
export const supportPageUrl = (remoteConfig: RemoteConfig | undefined, country: CountryVersion): string =>
  countryFeatureFlags(remoteConfig, country).urlSupport || supportPhonesUrl(remoteConfig);
