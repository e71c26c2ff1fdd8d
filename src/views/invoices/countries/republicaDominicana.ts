import { paymentMethodListDOM, paymentTypeListDOM } from '@/codes/sets/republicaDominicana';
import { invoicesElectronically } from '@/core/company';
import { filters } from '@/core/filters';
import { withoutAutoValue } from '@/documents/autoValue';
import { codeChoices, isSameRecord } from '@/forms/fields';
import type { InvoiceCheck, InvoiceContext, InvoiceCountryRules } from '../invoice';
import { seriesOf } from '../invoiceFields';
import { withNextNumber } from '../numberings';
import { updatedMessage } from './shared';

/** Whether the series gives fiscal receipts: its kind has an NCF code then. */
function isFiscal({ record }: InvoiceContext): boolean {
  const kind = record.numberTemplate?.subDocumentType;
  return typeof kind === 'object' && Boolean(kind?.code);
}

const tellsPayment = (context: InvoiceContext): boolean =>
  invoicesElectronically(context) && isFiscal(context);

const paysAtOnce = (context: InvoiceContext): boolean =>
  tellsPayment(context) && context.record.paymentType === 'CASH';

/** Clients can have a series of their own. After one of those, the series before it comes back. */
function clientChosen(context: InvoiceContext): void {
  const { record, stored, numberTemplateFromClient } = context;
  const current = seriesOf(context).find((series) =>
    isSameRecord(series, record.client?.defaultInvoiceResolution),
  );
  const previous = withoutAutoValue(record.numberTemplate, numberTemplateFromClient, isSameRecord);
  context.numberTemplateFromClient = current && { current, previous };
  if (!current) record.numberTemplate = previous;
  else if (!isSameRecord(current, record.numberTemplate))
    record.numberTemplate = stored ? withNextNumber(current) : current;
}

const fields: InvoiceCountryRules['fields'] = {
  terms: [
    {
      kind: 'select',
      path: 'paymentType',
      label: () => 'Tipo de pago',
      clearable: true,
      when: tellsPayment,
      options: () => codeChoices(paymentTypeListDOM),
    },
    {
      kind: 'select',
      path: 'paymentMethod',
      label: 'paymentMethod',
      clearable: true,
      when: paysAtOnce,
      options: () => codeChoices(paymentMethodListDOM),
    },
  ],
};

const checks: InvoiceCheck[] = [
  {
    required: 'paymentType',
    when: tellsPayment,
    message: () => 'Recuerda que el tipo de pago es obligatorio',
  },
  {
    required: 'paymentMethod',
    when: paysAtOnce,
    message: () => 'Recuerda que el método de pago es obligatorio',
  },
  {
    path: 'anotation',
    isInvalid: ({ record }) => (record.anotation?.length ?? 0) > 250,
    message: () => 'Recuerda las notas no pueden superar los 250 caracteres',
  },
];

export default {
  fields,
  limits: { anotation: 250 },
  onClientChange: clientChosen,
  /** A stored invoice keeps its series until it gets another client. */
  onNumberTemplatesLoaded(context) {
    if (!isSameRecord(context.record.client, context.stored?.client)) clientChosen(context);
  },
  checks,
  /** What was chosen for a fiscal receipt isn't sent with another document. */
  body(context) {
    const { record, stored } = context;
    const isAsStored = isSameRecord(record.numberTemplate, stored?.numberTemplate);
    return isFiscal(context) || isAsStored ? {} : { paymentType: undefined, paymentMethod: undefined };
  },
  confirmation: ({ stamp }, { stored }) =>
    stamp?.legalStatus && !stored ? updatedMessage('DGII') : undefined,
  detail: { legalState: filters.legalStatusDOM },
} satisfies InvoiceCountryRules as InvoiceCountryRules;
