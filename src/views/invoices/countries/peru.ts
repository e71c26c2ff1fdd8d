/*
 * Rules for a Peruvian invoice form, where the user chooses between an invoice and a sale ticket,
 * and an invoice can be paid in instalments. Fields, checks and the sent body read the same record
 * through isTicket and paysInInstalments, so a change of document type or payment method switches
 * them together. The instalments live in record.quotas: a new total splits them again, a check
 * compares their sum with the total, and body decides at the end what is sent. The date rule
 * serves both a check before saving and a dialog when the date changes.
 */
import { codeSets } from '@/codes/sets';
import { labeledValue, namedValue } from '@/components/details';
import { filters } from '@/core/filters';
import { countryFeatureFlags } from '@/core/remoteConfig';
import { totalsOf } from '@/documents/document';
import { roundings } from '@/documents/money';
import { codeChoices } from '@/forms/fields';
import { addsUp, paysInInstalments, splitTotal } from '../instalments';
import InstalmentsCard from '../InstalmentsCard.vue';
import { type InvoiceCheck, type InvoiceContext, type InvoiceCountryRules, willBeStamped } from '../invoice';
import { numberTemplateFields } from '../invoiceFields';
import { findDefaultOrFirst } from '../numberTemplateRules';
import { explainStampDeadline, isStampPeriodOpen } from '../stampDeadline';
import {
  certificationMessage,
  invoiceOrTicketField,
  isTicket,
  loadRemoteConfig,
  readInvoiceOrTicket,
} from './shared';

/**
 * Any value other than 'saleTicket' counts as an invoice, also a record whose document type isn't
 * set yet.
 */
const isInvoice = (context: InvoiceContext): boolean => !isTicket(context);

/** Whether the invoice's date is too early or too late for the tax authority. */
const isOutsideStampPeriod = ({ record, lists, country }: InvoiceContext): boolean =>
  Boolean(countryFeatureFlags(lists.remoteConfig, country).activateConditionNotificationFE) &&
  Boolean(record.numberTemplate?.isElectronic) &&
  !isStampPeriodOpen(record.date);

const fields: InvoiceCountryRules['fields'] = {
  top: [invoiceOrTicketField, ...numberTemplateFields],
  afterWarehouse: [
    {
      kind: 'select',
      path: 'operationType',
      label: 'operationType',
      // If a stored invoice has no operation type, the user must choose one.
      locked: ({ company, stored }) =>
        company?.settings?.ublVersion === '2.0' && (!stored || Boolean(stored.operationType)),
      options: () => codeChoices(codeSets.operationTypePER),
    },
  ],
  afterCurrency: [
    {
      kind: 'select',
      path: 'paymentMethod',
      label: () => 'Forma de pago',
      when: isInvoice,
      options: () => codeChoices(codeSets.paymentFormPER),
    },
  ],
};

const checks: InvoiceCheck[] = [
  { required: 'operationType', message: () => 'Recuerda que el tipo de operación es obligatorio' },
  {
    path: 'date',
    // A stored invoice, or a new one whose stamp checkbox is hidden or not ticked, can keep a date
    // outside the period.
    when: (context) => isInvoice(context) && willBeStamped(context),
    isInvalid: isOutsideStampPeriod,
    message: 'changeTheSaleDateOfYourInvoice',
    showDialog: explainStampDeadline,
  },
  {
    required: 'paymentMethod',
    when: isInvoice,
    message: () => 'Recuerda que la forma de pago es obligatoria',
  },
  {
    required: 'numberQuotas',
    when: paysInInstalments,
    message: () => 'Recuerda que si la forma de pago es crédito debes seleccionar el número de cuotas',
  },
  {
    required: 'periodicity',
    when: paysInInstalments,
    message: () =>
      'Recuerda que si la forma de pago es crédito debes seleccionar la Periodicidad de las cuotas',
  },
  {
    path: 'quotas',
    when: paysInInstalments,
    // Missing instalments count as an empty list, which fails for a total of 100. Amounts of 50,
    // 30 and 19.99 fail too if the company calculates with two decimals, because 99.99 isn't 100.
    isInvalid: (context) =>
      !addsUp(
        context.record.quotas ?? [],
        totalsOf(context).total,
        roundings.calculationScale(context.company),
      ),
    message: () => 'Recuerda que la suma total de las cuotas debe ser igual al total de la venta',
  },
];

/** A sale ticket is paid at once. A stored invoice that isn't on credit any more keeps its stored instalments. */
function body(context: InvoiceContext): object {
  // bodyOf spreads this result last, so a key with the value undefined replaces what the common
  // body has, while a key that is left out keeps it.
  const { record, stored } = context;
  if (isTicket(context)) {
    // The form may still hold a payment method and instalments from before the user switched to a
    // ticket, so they are cleared here.
    return { paymentMethod: undefined, numberQuotas: undefined, periodicity: undefined, quotas: undefined };
  }
  if (!paysInInstalments(context)) {
    // These values come from the stored invoice and not from the record, which may still hold an
    // edited plan. A new invoice has nothing stored, so all three become undefined.
    const { numberQuotas, periodicity, quotas } = stored ?? {};
    return { numberQuotas, periodicity, quotas };
  }
  // The instalments are copied, so the form's own list stays as it is. The number '2' with the
  // amount '33.5' gets the id 2 and the amount 33.5; an empty amount becomes 0.
  return {
    quotas: record.quotas?.map((instalment) => ({
      ...instalment,
      id: Number(instalment.number),
      dateToshow: instalment.dueDate,
      amount: Number(instalment.amount),
    })),
  };
}

export default {
  lists: { remoteConfig: loadRemoteConfig },
  // Used for new invoices. With the UBL version '2.0' the field is locked for them, so without
  // this value the user couldn't satisfy the required check.
  initialValues: () => ({ operationType: 'INTERNAL_SALE' }),
  fields,
  hidden: { seller: (context) => Boolean(context.stored) && isTicket(context) },
  // Unlike the check on the date, this doesn't ask whether the invoice will be stamped, so the
  // dialog can also open for a stored invoice.
  onDateChange: (context) => (isOutsideStampPeriod(context) ? explainStampDeadline() : undefined),
  // If the total of three instalments changes from 100 to 90, each becomes 30, and typed amounts
  // are lost. Without instalments, the value stays undefined.
  onTotalChange(context) {
    const { record } = context;
    record.quotas = record.quotas && splitTotal(record.quotas, totalsOf(context).total);
  },
  card: InstalmentsCard,
  checks,
  body,
  // Without a legal status the result is undefined, and the default message stays.
  successMessage: ({ stamp }) =>
    stamp?.legalStatus ? certificationMessage('SUNAT', 'Hemos registrado tu factura y') : undefined,
  numberTemplateRules: {
    selectDefault: findDefaultOrFirst,
    readInvoiceType: readInvoiceOrTicket,
    canEditInactiveManualNumbers: true,
  },
  actions: {
    // A missing stamp or legal status doesn't prevent stamping. If there is a stamp deadline, the
    // number template must also be electronic.
    canStampOpenInvoice: ({ numberTemplate, stamp }, { hasStampDeadline }) =>
      !stamp?.legalStatus?.includes('ACCEPTED') &&
      (!hasStampDeadline || Boolean(numberTemplate.isElectronic)),
    // Sale tickets can always be paid.
    isPayable: ({ numberTemplate, status, stamp }) =>
      numberTemplate.documentType !== 'invoice' || (status === 'open' && Boolean(stamp)),
    offersTransportationReceipts: true,
  },
  detail: {
    // Other document types give undefined, so the detail view gets just the two types that the
    // form offers.
    invoiceOrTicket: (type) => (type === 'invoice' || type === 'saleTicket' ? type : undefined),
    extraTexts: ({ operationType, paymentMethod }) => [
      labeledValue('operationType', filters.operationTypePER(operationType)),
      namedValue('Forma de pago', filters.paymentFormPER(paymentMethod)),
    ],
  },
} satisfies InvoiceCountryRules as InvoiceCountryRules;
