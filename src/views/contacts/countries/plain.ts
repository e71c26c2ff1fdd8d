import type { CountryVersion } from '@/core/company';
import { label, type MessageKey } from '@/i18n';
import { addressField, identificationNumberField } from '@/parties/party';
import type { ContactCountryRules } from '../contact';
import { plainAddress, plainNumber } from './shared';

/** The name of a country's largest division, if it isn't a province. */
const divisions: Partial<Record<CountryVersion, MessageKey>> = { usa: 'state', nigeria: 'state' };

/** For all countries without a file of their own. */
export default {
  fields: {
    identification: [identificationNumberField()],
    address: [
      addressField('address.address', 'address'),
      addressField('address.city', 'city'),
      addressField('address.province', ({ country }) => label(divisions[country] ?? 'province')),
      addressField('address.country', 'country'),
      addressField('address.zipCode', 'zipCode'),
    ],
  },
  detail: { identity: plainNumber, address: plainAddress },
} satisfies ContactCountryRules;
