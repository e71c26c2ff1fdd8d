import type { CountryVersion } from '@/core/company';
import { label, type MessageKey } from '@/i18n';
import { addressField, identificationNumberField } from '@/parties/party';
import type { ContactCountryRules } from '../contact';
import { addressRow, numberRow } from './shared';

/** What a country calls its largest divisions, if not provinces. */
const divisionLabels: Partial<Record<CountryVersion, MessageKey>> = { usa: 'state', nigeria: 'state' };

/** For all countries without a file of their own. */
export default {
  fields: {
    identification: [identificationNumberField()],
    address: [
      addressField('address.address', 'address'),
      addressField('address.city', 'city'),
      addressField('address.province', ({ country }) => label(divisionLabels[country] ?? 'province')),
      addressField('address.country', 'country'),
      addressField('address.zipCode', 'zipCode'),
    ],
  },
  detail: { identity: numberRow, address: addressRow },
} satisfies ContactCountryRules;
