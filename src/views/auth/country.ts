import { openModal } from '@/components/openModal';
import type { CountryVersion } from '@/core/company';
import { label, type MessageKey } from '@/i18n';

/** The countries that a new company can choose, in the order shown. */
export const countries: { value: CountryVersion; name: MessageKey }[] = [
  { value: 'colombia', name: 'countryColombia' },
  { value: 'republicaDominicana', name: 'countryRepublicaDominicana' },
  { value: 'peru', name: 'countryPeru' },
  { value: 'panama', name: 'countryPanama' },
  { value: 'mexico', name: 'countryMexico' },
  { value: 'spain', name: 'countrySpain' },
  { value: 'chile', name: 'countryChile' },
  { value: 'costaRica', name: 'countryCostaRica' },
  { value: 'argentina', name: 'countryArgentina' },
  { value: 'other', name: 'countryOther' },
];

/** Doesn't guess an unknown country, because a company can't move to another one later. */
export const askCountryUnlessKnown = async (
  known: CountryVersion | '' | null | undefined,
): Promise<CountryVersion | undefined> =>
  known ||
  openModal<CountryVersion>(() => import('./CountryModal.vue'), {}, { name: label('chooseYourCountry') });
