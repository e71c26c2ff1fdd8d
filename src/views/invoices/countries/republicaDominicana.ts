import { paymentMethodListDOM, paymentTypeListDOM } from '@/codes/sets/republicaDominicana';
import { codeChoices, isSameChoice } from '@/forms/fields';
import type { InvoiceCheck, InvoiceContext, InvoiceCountry } from '../invoice';
import { seriesOf } from '../invoiceFields';
import { withNextNumber } from '../numberings';
import { invoicesElectronically, updated } from './shared';

/** Whether the series gives fiscal receipts: its kind has an NCF code then. */
function isFiscal({ record }: InvoiceContext): boolean {
  const kind = record.numberTemplate?.subDocumentType;
  return typeof kind === 'object' && Boolean(kind?.code);
}

const tellsPayment = (context: InvoiceContext): boolean =>
  invoicesElectronically(context) && isFiscal(context);

const paysAtOnce = (context: InvoiceContext): boolean =>
  tellsPayment(context) && context.record.paymentType === 'CASH';

/** Clients can have a series of their own. */
function clientChosen(context: InvoiceContext): void {
  const { record, stored } = context;
  const own = seriesOf(context).find((series) =>
    isSameChoice(series, record.client?.defaultInvoiceResolution),
  );
  if (!own || isSameChoice(own, record.numberTemplate)) return;
  record.numberTemplate = stored ? withNextNumber(own) : own;
}

const fields: InvoiceCountry['fields'] = {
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
  { needs: 'paymentType', when: tellsPayment, says: () => 'Recuerda que el tipo de pago es obligatorio' },
  { needs: 'paymentMethod', when: paysAtOnce, says: () => 'Recuerda que el método de pago es obligatorio' },
  {
    at: 'anotation',
    fails: ({ record }) => (record.anotation?.length ?? 0) > 250,
    says: () => 'Recuerda las notas no pueden superar los 250 caracteres',
  },
];

export default {
  fields,
  limits: { anotation: 250 },
  clientChosen,
  checks,
  /** What was chosen for a fiscal receipt isn't sent with another document. */
  body(context) {
    const { record, stored } = context;
    const isAsStored = isSameChoice(record.numberTemplate, stored?.numberTemplate);
    return isFiscal(context) || isAsStored ? {} : { paymentType: undefined, paymentMethod: undefined };
  },
  confirmation: ({ stamp }, { stored }) => (stamp?.legalStatus && !stored ? updated() : undefined),
} satisfies InvoiceCountry as InvoiceCountry;
