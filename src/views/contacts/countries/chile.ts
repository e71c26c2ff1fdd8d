/*
 * Lists the fields and detail rows for a Chilean contact, whose street is kept in `description`
 * both when typed and when filled from a phone contact. The object has no checks, so nothing here
 * makes a field required.
 */
import { optionalRow } from '@/components/details';
import { label } from '@/i18n';
import { addressField, identificationNumberField, levelField } from '@/parties/party';
import type { ContactCountryRules } from '../contact';
import { addressLines, numberRow } from './shared';

/**
 * `satisfies` checks the object literal, and the cast after it gives importers the general type,
 * with the optional members that are left out here.
 */
export default {
  fields: {
    identification: [identificationNumberField()],
    address: [
      addressField('address.description', 'address'),
      levelField('address.regionTemp', 'region', 0),
      levelField('address.communeTemp', 'commune', 1),
      addressField('address.city', 'city'),
    ],
  },
  unmatched: 'empty',
  streetField: 'description',
  detail: {
    identity: numberRow,
    address: (address) =>
      optionalRow(
        label('address'),
        address.description,
        ...addressLines(address, 'region', 'commune', 'city'),
      ),
  },
} satisfies ContactCountryRules as ContactCountryRules;
