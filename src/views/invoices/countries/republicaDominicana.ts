/*
 * Rules for Dominican invoices, whose payment fields depend on electronic invoicing and on a
 * number template with an NCF code. A client can bring its own default template, which in turn
 * decides whether those fields are shown, checked and sent. What the client's template replaced is
 * remembered in context.numberTemplateFromClient, so that it can return for the next client.
 * Because templates may load after the client is chosen, the same selection runs from both events.
 */
import { paymentMethodListDOM, paymentTypeListDOM } from '@/codes/sets/republicaDominicana';
import { hasElectronicInvoicing } from '@/core/company';
import { filters } from '@/core/filters';
import { withoutAutoValue } from '@/documents/autoValue';
import { codeChoices, isSameRecord } from '@/forms/fields';
import type { InvoiceCheck, InvoiceContext, InvoiceCountryRules } from '../invoice';
import { availableNumberTemplates } from '../invoiceFields';
import { withNextNumber } from '../numberTemplateRules';
import { certificationMessage } from './shared';

/** Whether the invoice is a fiscal receipt: the subtype of its number template has an NCF code. */
function isFiscal({ record }: InvoiceContext): boolean {
  // The subtype isn't necessarily an object. The type of null is also 'object', so the code is
  // read with a null check; an empty code isn't fiscal.
  const subtype = record.numberTemplate?.subDocumentType;
  return typeof subtype === 'object' && Boolean(subtype?.code);
}

const hasPaymentFields = (context: InvoiceContext): boolean =>
  hasElectronicInvoicing(context) && isFiscal(context);

const paysAtOnce = (context: InvoiceContext): boolean =>
  hasPaymentFields(context) && context.record.paymentType === 'CASH';

/** Selects the client's default number template. If the next client has none, the previous template returns. */
function selectClientNumberTemplate(context: InvoiceContext): void {
  const { record, stored, numberTemplateFromClient } = context;
  // A default template that isn't available for this invoice counts as none.
  const current = availableNumberTemplates(context).find((template) =>
    isSameRecord(template, record.client?.defaultInvoiceResolution),
  );
  // This must be read before the next line overwrites the remembered pair. If the record still has
  // the last client's template, the one before it is meant: with default 1 and clients with 2, 3
  // and none, template 1 returns. A template that the user chose meanwhile is kept.
  const previous = withoutAutoValue(record.numberTemplate, numberTemplateFromClient, isSameRecord);
  // Without a match this becomes undefined, so the restored template no longer counts as the
  // client's.
  context.numberTemplateFromClient = current && { current, previous };
  // If the client's template is already selected, the record isn't touched and keeps its number. A
  // stored invoice needs a number with its new template, so it gets the next one.
  if (!current) record.numberTemplate = previous;
  else if (!isSameRecord(current, record.numberTemplate))
    record.numberTemplate = stored ? withNextNumber(current) : current;
}

const fields: InvoiceCountryRules['fields'] = {
  afterDate: [
    {
      kind: 'select',
      path: 'paymentType',
      label: () => 'Tipo de pago',
      clearable: true,
      when: hasPaymentFields,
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
    when: hasPaymentFields,
    message: () => 'Recuerda que el tipo de pago es obligatorio',
  },
  {
    required: 'paymentMethod',
    when: paysAtOnce,
    message: () => 'Recuerda que el método de pago es obligatorio',
  },
  {
    path: 'anotation',
    // 250 characters pass and 251 fail. Missing notes have the length 0. The limit is repeated in
    // maxLengths and in the message, so change them together.
    isInvalid: ({ record }) => (record.anotation?.length ?? 0) > 250,
    message: () => 'Recuerda que las notas no pueden superar los 250 caracteres',
  },
];

export default {
  fields,
  maxLengths: { anotation: 250 },
  onClientChange: selectClientNumberTemplate,
  /** A stored invoice keeps its number template until the user chooses another client. */
  onNumberTemplatesLoaded(context) {
    // A new invoice has no stored client, so a client chosen before the list arrived gets its
    // template now.
    if (!isSameRecord(context.record.client, context.stored?.client)) selectClientNumberTemplate(context);
  },
  checks,
  /** Only fiscal receipts have payment fields. Stored values stay until the number template changes. */
  body(context) {
    const { record, stored } = context;
    const hasStoredTemplate = isSameRecord(record.numberTemplate, stored?.numberTemplate);
    // An empty object leaves the values of the common body; undefined removes them. Electronic
    // invoicing isn't considered here, so a fiscal receipt keeps its values without it.
    return isFiscal(context) || hasStoredTemplate ? {} : { paymentType: undefined, paymentMethod: undefined };
  },
  // After a change to a stored invoice, undefined leaves the default message.
  successMessage: ({ stamp }, { stored }) =>
    stamp?.legalStatus && !stored ? certificationMessage('DGII') : undefined,
  detail: { legalStatusText: filters.legalStatusDOM },
} satisfies InvoiceCountryRules as InvoiceCountryRules;
