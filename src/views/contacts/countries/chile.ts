import type { ContactCountry } from '../contact';
import { addressField, identificationAsText, levelField, numberField } from './shared';

export default {
  fields: {
    identification: [numberField()],
    address: [
      addressField('address.description', 'address'),
      levelField('address.regionTemp', 'region', 0),
      levelField('address.communeTemp', 'commune', 1),
      addressField('address.city', 'city'),
    ],
  },
  body: identificationAsText,
  unmatched: 'empty',
  street: 'description',
} satisfies ContactCountry as ContactCountry;
