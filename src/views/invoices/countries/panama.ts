import { codeSets } from '@/codes/sets';
import { namedValue } from '@/components/details';
import { invoicesElectronically } from '@/core/company';
import { filters } from '@/core/filters';
import { codeChoices, filterChoices } from '@/forms/fields';
import { clientOf, type InvoiceCheck, type InvoiceContext, type InvoiceCountryRules } from '../invoice';
import { always, stars, updatedMessage } from './shared';

const isSale = ({ record }: InvoiceContext): boolean => record.operationType === 'SALE';
const paysOtherwise = ({ record }: InvoiceContext): boolean => record.saleCondition === 'OTHER';

/** The client's number, with the check digit that goes with it. */
function taxNumber(context: InvoiceContext): string {
  const { number, dv } = clientOf(context)?.identificationObject ?? {};
  return [number, dv && `DV: ${dv}`].filter(Boolean).join(' ');
}

const phone = (context: InvoiceContext): string => clientOf(context)?.phonePrimary ?? '';

/** A stored invoice's client may come later than the form: until then its rows keep their place. */
const shows =
  (text: (context: InvoiceContext) => string) =>
  (context: InvoiceContext): boolean =>
    text(context) !== '' || Boolean(context.stored && context.contact === undefined);

const fields: InvoiceCountryRules['fields'] = {
  client: [
    { kind: 'info', label: 'identification', when: shows(taxNumber), text: taxNumber },
    { kind: 'info', label: 'phone', when: shows(phone), text: phone },
  ],
  operation: [
    {
      kind: 'select',
      path: 'type',
      label: () => 'Tipo de factura',
      options: ({ record, stored }) =>
        filterChoices(
          codeChoices(codeSets.invoiceTypesPAN),
          record.type,
          (type) => type !== 'EXPORT' || type === stored?.type,
        ),
    },
    {
      kind: 'select',
      path: 'operationType',
      label: 'operationType',
      options: ({ record, stored }) =>
        filterChoices(
          codeChoices(codeSets.operationTypesPAN),
          record.operationType,
          (type) => type !== 'EXPORTATION' || type === stored?.operationType,
        ),
      onChange(context) {
        if (!isSale(context)) context.record.saleType = undefined;
      },
    },
    {
      kind: 'select',
      path: 'saleType',
      label: () => 'Tipo de Venta',
      when: isSale,
      options: () => codeChoices(codeSets.saleTypesPAN),
    },
    {
      kind: 'select',
      path: 'saleCondition',
      label: () => 'Forma de pago',
      options: () => codeChoices(codeSets.saleConditionsPAN),
      onChange(context) {
        if (!paysOtherwise(context)) context.record.saleConditionDescription = undefined;
      },
    },
    {
      kind: 'multiline',
      path: 'saleConditionDescription',
      label: () => 'Descripción de la forma de pago',
      when: paysOtherwise,
      showAsRequired: always,
    },
  ],
};

const checks: InvoiceCheck[] = [
  { required: 'type', message: () => 'Recuerda que el tipo de factura es obligatorio' },
  { required: 'operationType', message: () => 'Recuerda que el tipo de operación es obligatorio' },
  { required: 'saleType', when: isSale, message: () => 'Recuerda que el tipo de Venta es obligatorio' },
  { required: 'saleCondition', message: () => 'Recuerda que la forma de pago es obligatoria' },
  {
    required: 'saleConditionDescription',
    when: paysOtherwise,
    message: () => 'Recuerda que la descripción de la forma de pago es obligatoria',
  },
];

export default {
  fields,
  showAsRequired: { ...stars, warehouse: always },
  checks: checks.map((check) => ({
    ...check,
    when: (context) => invoicesElectronically(context) && (check.when?.(context) ?? true),
  })),
  confirmation: ({ stamp }, { stored }) => (stamp && !stored ? updatedMessage('DGI') : undefined),
  detail: {
    legalState: filters.legalStatusPAN,
    facts: ({ type, operationType, saleType, saleCondition }) => [
      namedValue('Tipo de factura', filters.invoiceTypesPAN(type)),
      namedValue('Tipo de operación', filters.operationTypesPAN(operationType)),
      namedValue('Tipo de venta', filters.saleTypesPAN(saleType)),
      namedValue('Forma de pago', filters.saleConditionsPAN(saleCondition)),
    ],
  },
} satisfies InvoiceCountryRules as InvoiceCountryRules;
