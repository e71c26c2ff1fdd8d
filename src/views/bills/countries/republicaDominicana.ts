/*
 * Adds two checkboxes, three required fields and a different body to the general bill form.
 */
import { sentence, t } from '@/i18n';
import type { BillCountryRules } from '../bill';

/** Bills have the number of a tax voucher (NCF). For an informal provider, the service assigns it. */
export default {
  numberLabel: 'NCF',
  fields: {
    afterNumber: [
      { kind: 'checkbox', path: 'informalProvider', label: () => 'Asignar NCF de proveedor informal' },
    ],
    afterWarehouse: [
      {
        kind: 'checkbox',
        path: 'subjectToProportionality',
        label: () => 'Operación sujeta a proporcionalidad',
      },
    ],
  },
  checks: [
    { required: 'date', message: 'RememberToSelectACreationDate' },
    { required: 'dueDate', message: 'RememberToSelectADueDate' },
    {
      required: 'warehouse',
      // As a function, the message is translated when it is needed, not when the module loads.
      message: () => sentence(t('RememberToSelect'), t('aWarehouse'), t('warehouse')),
    },
  ],
  // Replaces `numberTemplate` as a whole, because its general version contains the number too.
  body: ({ record: { informalProvider } }) =>
    informalProvider ? { number: undefined, numberTemplate: { prexif: null, informalProvider } } : {},
} satisfies BillCountryRules as BillCountryRules;
