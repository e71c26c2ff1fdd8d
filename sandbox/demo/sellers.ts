/*
 * Supplies an account's demo sellers: three fixed ones, or a generated list of 70 if its `records`
 * trait is 'many' or 'mostlyInactive'.
 */
import type { Seller as AppSeller } from '@/views/sellers/sellersService';
import type { AllFields } from '../fields';
import { collection, type Row } from '../store';
import { translatorFor } from './wording';

export type Seller = AppSeller & Row;

/**
 * Ten first names times seven last names make the 70 of `manyNames`. The last name changes
 * fastest, so the first seven are all called Adriana.
 */
const firstNames = 'Adriana Beatriz Camilo Daniela Esteban Gabriela Hernán Lucía Mateo Valentina'.split(' ');
const lastNames = 'Acosta Benítez Castaño Duarte Figueroa Lozano Paredes'.split(' ');

/** Names for lists with several pages. */
export const manyNames = firstNames.flatMap((first) => lastNames.map((last) => `${first} ${last}`));

export const sellers = collection<Seller>((account): AllFields<Seller>[] => {
  const translate = translatorFor(account);
  const { records } = account.traits;
  if (records === 'many' || records === 'mostlyInactive') {
    // With 'mostlyInactive', only the indexes divisible by 12 stay active: 0, 12, 24, 36, 48 and
    // 60, six of 70. The step of 7,919 keeps the identifications distinct: 52100347, then
    // 52108266.
    return manyNames.map((name, index) => ({
      id: String(index + 1),
      name,
      identification: String(52_100_347 + index * 7_919),
      observations: '',
      status: records === 'mostlyInactive' && index % 12 ? 'inactive' : 'active',
    }));
  }
  return [
    {
      id: '1',
      name: 'Camila Herrera',
      identification: '0520418833',
      observations: translate('Atiende el mostrador por las mañanas', 'At the counter in the mornings'),
      status: 'active',
    },
    { id: '2', name: 'Julián Vega', identification: '79551204', observations: '', status: 'active' },
    { id: '3', name: 'Sofía Marín', identification: '', observations: '', status: 'inactive' },
  ];
});
