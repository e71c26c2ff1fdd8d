import { openModal } from '@/components/openModal';
import type { CountryVersion } from '@/core/company';
import { label, type MessageKey } from '@/i18n';

/** Where a new company can be, in the order on offer. */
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

/** Nobody can move a company to another country later: where it isn't known, the user is asked. */
export const countryOrAsk = async (
  known: CountryVersion | '' | null | undefined,
): Promise<CountryVersion | undefined> =>
  known ||
  openModal<CountryVersion>(() => import('./CountryModal.vue'), {}, { name: label('chooseYourCountry') });
