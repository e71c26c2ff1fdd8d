import type { ContactCountry } from '../contact';
import { addressField, identificationAsText, numberField } from './shared';

/** The countries without rules of their own. */
export default {
  fields: {
    identification: [numberField()],
    address: [
      addressField('address.address', 'address'),
      addressField('address.city', 'city'),
      addressField('address.province', 'province'),
      addressField('address.country', 'country'),
      addressField('address.zipCode', 'zipCode'),
    ],
  },
  body: identificationAsText,
} satisfies ContactCountry;
