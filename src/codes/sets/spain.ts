/*
 * Holds the Spanish identification types, four codes with their labels, in one object.
 */
import { codes } from '@/codes/labelOf';

export const spain = {
  identificationTypesSPA: codes({
    DNI: 'Documento nacional de identidad',
    NIF: 'Número de identificación fiscal',
    NIE: 'Número de identificación extranjero',
    EXT: 'Extranjero',
  }),
};
