import { documentFields, warehousesOf } from '@/documents/form/documentFields';
import { isRequired } from '@/forms/checks';
import type { BillCheck, BillCountryRules, BillField } from './bill';

const { client, date, dueDate, warehouse, currency, rate } = documentFields;

/** The form's fields above the lines. */
export const fieldsOf = ({ fields, numberLabel }: BillCountryRules): BillField[] => [
  client,
  {
    kind: 'text',
    path: 'number',
    label: numberLabel ? () => numberLabel : 'invoiceNumber',
    when: ({ record }) => !record.informalProvider,
  },
  ...(fields.afterNumber ?? []),
  { ...date, showAsRequired: () => true },
  { ...dueDate, label: 'expirationDate', showAsRequired: () => true },
  {
    ...warehouse,
    showAsRequired: ({ country }) => country !== 'costaRica',
    // In a stored bill, this field is only useful if there are several warehouses, or if the bill lacks one although it
    // is required.
    when(context) {
      const { stored } = context;
      if (!stored) return warehouse.when(context);
      const warehouses = warehousesOf(context);
      const isMissing = !stored.warehouse && isRequired(context, checksOf(context), 'warehouse');
      return isMissing || !warehouses || warehouses.length > 1;
    },
  },
  ...(fields.afterWarehouse ?? []),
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

/** Only the first check that fails shows its message. */
export const checksOf = ({ countryRules }: { countryRules: BillCountryRules }): BillCheck[] => [
  ...checks,
  ...(countryRules.checks ?? []),
];
