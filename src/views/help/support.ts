import type { CompanyDetails, CountryVersion } from '@/core/company';
import { countrySwitches, type ReleaseSettings, supportNumbersPage } from '@/core/release';
import { settings } from '@/core/settings';
import type { MessageKey } from '@/i18n';

interface Support {
  /** When somebody answers, and what says so. */
  hours: MessageKey;
  heading: MessageKey;
  /** The number to call, as the company's record writes it. */
  phone?: string;
  /** Whether an advisor chats with this company. */
  chat: boolean;
}

const usualHours = 'mondayToFridayFromAndSaturdaysFrom';

/** The countries whose support has a telephone. */
const phoneHours: Partial<Record<CountryVersion, MessageKey>> = {
  colombia: 'mondayToFridayFromAndSaturdaysFromCOL',
  mexico: 'mondayToFridayFromAndSaturdaysFromMEX',
  republicaDominicana: 'mondayToFridayFromAndSaturdaysFromDOM',
  costaRica: 'mondayToFridayFromAndSaturdaysFromCRI',
  peru: 'mondayToFridayFromAndSaturdaysFromPER',
  argentina: 'mondayToFridayFromAndSaturdaysFromARG',
  panama: usualHours,
};

export function supportOf({
  applicationVersion: country,
  interfaceSettings,
  profile,
}: Pick<CompanyDetails, 'applicationVersion' | 'interfaceSettings' | 'profile'>): Support {
  const hours = phoneHours[country];
  return {
    hours: hours ?? usualHours,
    heading: hours ? 'hoursOfOperationforChatAndPhone' : 'hoursOfOperationforChat',
    // Mexico's number isn't given out in the app.
    phone: hours && country !== 'mexico' ? interfaceSettings?.supportPhone || undefined : undefined,
    chat: profile !== 'student',
  };
}

/** The help site's sections, as their addresses write them. */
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

export const helpArticles = (country: CountryVersion): string =>
  `${settings.helpSiteUrl}/es/${encodeURIComponent(sections[country] ?? 'internacional')}`;

export const contactPage = (release: ReleaseSettings | undefined, country: CountryVersion): string =>
  countrySwitches(release, country).urlSupport || supportNumbersPage(release);
