/*
 * Defines the Panamanian part of the invoice form: the client's tax number and phone, the choices
 * that classify a sale, their checks and the texts shown afterwards. Two fields depend on others:
 * the type of sale on the operation type, and the description on the payment method. Their
 * `onChange` handlers clear the dependent value in the record, so nothing hidden is sent. The
 * checks apply only to companies with electronic invoicing.
 */
import { codeSets } from '@/codes/sets';
import { namedValue } from '@/components/details';
import { hasElectronicInvoicing } from '@/core/company';
import { filters } from '@/core/filters';
import { codeChoices, filterChoices } from '@/forms/fields';
import { clientOf, type InvoiceCheck, type InvoiceContext, type InvoiceCountryRules } from '../invoice';
import { always, certificationMessage, datesShownAsRequired } from './shared';

const isSale = ({ record }: InvoiceContext): boolean => record.operationType === 'SALE';
const hasOtherCondition = ({ record }: InvoiceContext): boolean => record.saleCondition === 'OTHER';

/** The client's tax number with its check digit. */
function taxNumber(context: InvoiceContext): string {
  const { number, dv } = clientOf(context)?.identificationObject ?? {};
  // The number 8-123 with the check digit 45 becomes "8-123 DV: 45". A missing part is left out,
  // and with neither part the result is an empty string, which `isFilledOrLoading` takes as not
  // filled.
  return [number, dv && `DV: ${dv}`].filter(Boolean).join(' ');
}

const phone = (context: InvoiceContext): string => clientOf(context)?.phonePrimary ?? '';

/** A stored invoice's contact may load after the form. Until then, these fields are visible, so that nothing moves. */
const isFilledOrLoading =
  (text: (context: InvoiceContext) => string) =>
  (context: InvoiceContext): boolean =>
    text(context) !== '' || Boolean(context.stored && context.contact === undefined);

const fields: InvoiceCountryRules['fields'] = {
  afterClient: [
    { kind: 'info', label: 'identification', when: isFilledOrLoading(taxNumber), text: taxNumber },
    { kind: 'info', label: 'phone', when: isFilledOrLoading(phone), text: phone },
  ],
  afterWarehouse: [
    {
      kind: 'select',
      path: 'type',
      label: () => 'Tipo de factura',
      // Compares with the stored invoice, not the record: an invoice saved as an export can return
      // to EXPORT after the user has tried another type, but other invoices can't be switched to
      // it.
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
      // Follows the same rule as the invoice type, with the stored operation type.
      options: ({ record, stored }) =>
        filterChoices(
          codeChoices(codeSets.operationTypesPAN),
          record.operationType,
          (type) => type !== 'EXPORTATION' || type === stored?.operationType,
        ),
      // The type of sale is hidden for other operations, so an old value would otherwise be sent
      // without the user seeing it.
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
      // The description belongs to OTHER only; choosing VOUCHER, for example, removes it.
      onChange(context) {
        if (!hasOtherCondition(context)) context.record.saleConditionDescription = undefined;
      },
    },
    {
      kind: 'multiline',
      path: 'saleConditionDescription',
      label: () => 'Descripción de la forma de pago',
      when: hasOtherCondition,
      showAsRequired: always,
    },
  ],
};

/**
 * Listed in the order of the form, as the first failing check supplies the message.
 */
const checks: InvoiceCheck[] = [
  { required: 'type', message: () => 'Recuerda que el tipo de factura es obligatorio' },
  { required: 'operationType', message: () => 'Recuerda que el tipo de operación es obligatorio' },
  { required: 'saleType', when: isSale, message: () => 'Recuerda que el tipo de Venta es obligatorio' },
  { required: 'saleCondition', message: () => 'Recuerda que la forma de pago es obligatoria' },
  {
    required: 'saleConditionDescription',
    when: hasOtherCondition,
    message: () => 'Recuerda que la descripción de la forma de pago es obligatoria',
  },
];

export default {
  fields,
  showAsRequired: { ...datesShownAsRequired, warehouse: always },
  checks: checks.map((check) => ({
    ...check,
    // Puts the company's condition before each check's own one. A check without `when` counts as
    // applicable, while a `when` that returns false stays false, since `??` replaces only null and
    // undefined.
    when: (context) => hasElectronicInvoicing(context) && (check.when?.(context) ?? true),
  })),
  // Only a new invoice that came back with a stamp announces the certification; saving an edited
  // one shows no message from here.
  successMessage: ({ stamp }, { stored }) => (stamp && !stored ? certificationMessage('DGI') : undefined),
  detail: {
    legalStatusText: filters.legalStatusPAN,
    extraTexts: ({ type, operationType, saleType, saleCondition }) => [
      namedValue('Tipo de factura', filters.invoiceTypesPAN(type)),
      namedValue('Tipo de operación', filters.operationTypesPAN(operationType)),
      namedValue('Tipo de venta', filters.saleTypesPAN(saleType)),
      namedValue('Forma de pago', filters.saleConditionsPAN(saleCondition)),
    ],
  },
} satisfies InvoiceCountryRules as InvoiceCountryRules;
