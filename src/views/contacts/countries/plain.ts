import type { ContactCountry } from '../contact';
import { addressField, identificationAsText, numberField, plainAddress, plainNumber } from './shared';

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
  detail: { identity: plainNumber, address: plainAddress },
} satisfies ContactCountry;
