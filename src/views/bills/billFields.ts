import { documentFields, warehousesOf } from '@/documents/form/documentFields';
import { isRequired } from '@/forms/checks';
import type { BillCheck, BillCountryRules, BillField } from './bill';

const { client, date, dueDate, warehouse, currency, rate } = documentFields;

/** The rows above the lines. */
export const fieldsOf = ({ fields, numberLabel }: BillCountryRules): BillField[] => [
  client,
  {
    kind: 'text',
    path: 'number',
    label: numberLabel ? () => numberLabel : 'invoiceNumber',
    when: ({ record }) => !record.informalProvider,
  },
  ...(fields.number ?? []),
  { ...date, showAsRequired: () => true },
  { ...dueDate, label: 'expirationDate', showAsRequired: () => true },
  {
    ...warehouse,
    showAsRequired: ({ country }) => country !== 'costaRica',
    // A stored bill has its warehouse: there is a choice only among several, or where it lacks one that it needs.
    when(context) {
      const { stored } = context;
      if (!stored) return warehouse.when(context);
      const open = warehousesOf(context);
      const isMissing = !stored.warehouse && isRequired(context, checksOf(context), 'warehouse');
      return isMissing || !open || open.length > 1;
    },
  },
  ...(fields.warehouse ?? []),
  currency,
  rate,
];

const checks: BillCheck[] = [
  { required: 'client', message: 'rememberToChooseAClient' },
  {
    path: 'lines',
    isInvalid: ({ record }) => !record.lines.length,
    message: 'RememberToAddAtLeastOneProductOrServiceToYourBill',
  },
];

/** In the order in which they speak. */
export const checksOf = ({ countryRules }: { countryRules: BillCountryRules }): BillCheck[] => [
  ...checks,
  ...(countryRules.checks ?? []),
];
