import { codeSets } from '@/codes/sets';
import { labeledValue, namedValue } from '@/components/details';
import { filters } from '@/core/filters';
import { countrySwitches } from '@/core/release';
import { totalsOf } from '@/documents/document';
import { roundings } from '@/documents/money';
import { codeChoices } from '@/forms/fields';
import { addsUp, paysInInstalments, withTotal } from '../instalments';
import InstalmentsCard from '../InstalmentsCard.vue';
import { type InvoiceCheck, type InvoiceContext, type InvoiceCountryRules, willBeStamped } from '../invoice';
import { numberingFields } from '../invoiceFields';
import { mayIssue, tellIssueDate } from '../issueDate';
import { defaultOrFirst } from '../numberings';
import { certificationMessage, invoiceOrTicket, isTicket, readDocument, readRelease } from './shared';

const isInvoice = (context: InvoiceContext): boolean => !isTicket(context);

/** The tax office doesn't take an electronic invoice of that day any more, or not yet. */
const isOutOfTime = ({ record, lists, country }: InvoiceContext): boolean =>
  Boolean(countrySwitches(lists.release, country).activateConditionNotificationFE) &&
  Boolean(record.numberTemplate?.isElectronic) &&
  !mayIssue(record.date);

const fields: InvoiceCountryRules['fields'] = {
  top: [invoiceOrTicket, ...numberingFields],
  operation: [
    {
      kind: 'select',
      path: 'operationType',
      label: 'operationType',
      // A stored invoice may lack the type that it needs.
      locked: ({ company, stored }) =>
        company?.settings?.ublVersion === '2.0' && (!stored || Boolean(stored.operationType)),
      options: () => codeChoices(codeSets.operationTypePER),
    },
  ],
  closing: [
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
  { required: 'operationType', message: () => 'Recuerda el tipo de operación es obligatorio' },
  {
    path: 'date',
    when: (context) => isInvoice(context) && willBeStamped(context),
    isInvalid: isOutOfTime,
    message: 'changeTheSaleDateOfYourInvoice',
    showDialog: tellIssueDate,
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
    isInvalid: (context) =>
      !addsUp(context.record.quotas ?? [], totalsOf(context).total, roundings.scale(context.company)),
    message: () => 'Recuerda que la suma total de las cuotas debe ser igual al total de la venta',
  },
];

/** A ticket is paid at once. A stored invoice that isn't on credit any more keeps what was agreed. */
function body(context: InvoiceContext): object {
  const { record, stored } = context;
  if (isTicket(context)) {
    return { paymentMethod: undefined, numberQuotas: undefined, periodicity: undefined, quotas: undefined };
  }
  if (!paysInInstalments(context)) {
    const { numberQuotas, periodicity, quotas } = stored ?? {};
    return { numberQuotas, periodicity, quotas };
  }
  return {
    quotas: record.quotas?.map((row) => ({
      ...row,
      id: Number(row.number),
      dateToshow: row.dueDate,
      amount: Number(row.amount),
    })),
  };
}

export default {
  lists: { release: readRelease },
  start: () => ({ operationType: 'INTERNAL_SALE' }),
  fields,
  hidden: { seller: (context) => Boolean(context.stored) && isTicket(context) },
  onDateChange: (context) => (isOutOfTime(context) ? tellIssueDate() : undefined),
  onTotalChange(context) {
    const { record } = context;
    record.quotas = record.quotas && withTotal(record.quotas, totalsOf(context).total);
  },
  card: InstalmentsCard,
  checks,
  body,
  confirmation: ({ stamp }) =>
    stamp?.legalStatus ? certificationMessage('Hemos registrado tu factura y', 'SUNAT') : undefined,
  numberTemplateRules: {
    selectDefault: defaultOrFirst,
    readInvoiceType: readDocument,
    canEditInactiveManualNumbers: true,
  },
  actions: {
    issuesLate: ({ numberTemplate, stamp }, { issueDateRule }) =>
      !stamp?.legalStatus?.includes('ACCEPTED') && (!issueDateRule || Boolean(numberTemplate.isElectronic)),
    isPayable: ({ numberTemplate, status, stamp }) =>
      numberTemplate.documentType !== 'invoice' || (status === 'open' && Boolean(stamp)),
    hasReceipts: true,
  },
  detail: {
    kindOf: (type) => (type === 'invoice' || type === 'saleTicket' ? type : undefined),
    facts: ({ operationType, paymentMethod }) => [
      labeledValue('operationType', filters.operationTypePER(operationType)),
      namedValue('Forma de pago', filters.paymentFormPER(paymentMethod)),
    ],
  },
} satisfies InvoiceCountryRules as InvoiceCountryRules;
