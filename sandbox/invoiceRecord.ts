/*
 * Turns a sent invoice into the record that is stored. `invoiceRecord` joins the sent lines with
 * those of the billed remissions, adds the country's tax fields, and carries over what the earlier
 * version had gathered, such as payments and stamp. It ends with `settled`, which derives the paid
 * amount, balance, status and instalments. These four are always recalculated from payments and
 * retentions, so change those and call `settled` again rather than editing the results.
 */
import type { Id } from '@/core/company';
import type { DocumentStamp, Invoice } from '@/views/invoices/invoicesService';
import type { Account } from './accounts';
import { costCenters } from './demo/lists';
import { type Fields, filled, idOf, meant, sum, textOf } from './records';
import { rounding, type SalesRecord, salesRecord, type SentSale } from './salesRecord';

/**
 * An instalment. `totalPayed` and `missingAmount` are overwritten by `settled`; the other fields
 * stay as sent.
 */
interface Quota {
  number: string;
  dueDate: string;
  amount: number;
  totalPayed: number;
  missingAmount: number;
}

interface Retention {
  id: Id;
  name: string;
  percentage: string;
  amount: number;
}

/**
 * `totalPaid`, `balance` and the open or closed state belong together and are valid only after
 * `settled`.
 */
export interface StoredInvoice extends SalesRecord, Pick<Invoice, 'attachments' | 'costCenter' | 'payments'> {
  status: Invoice['status'];
  totalPaid: number;
  balance: number;
  retentions?: Retention[];
  retentionsTotalInCurrecyInvoice?: number;
  /** Only of what the tax authority has got. */
  stamp?: DocumentStamp;
  quotas?: Quota[];
  /** The ids of what it was made from. */
  estimate?: string;
  remissions?: string[];
}

/** What each country's tax office wants to know, answered as it was sent. */
const countryFields = [
  ...['termsConditions', 'type', 'operationType', 'paymentType', 'paymentForm', 'paymentMethod'],
  ...['accountNumber', 'cfdiUse', 'regimeClient', 'deliveryTerm', 'contingency', 'economicActivity'],
  ...['saleCondition', 'saleConditionDescription', 'saleConcept', 'saleType', 'startDateService'],
  ...['endDateService', 'numberQuotas', 'periodicity'],
];

/** Costa Rica's conditions are sent by code and answered by name. */
const conditionsCRI: Record<string, string> = {
  '01': 'CASH',
  '02': 'CREDIT',
  '03': 'CONSIGNATION',
  '04': 'SEPARATED',
  '05': 'LEASING_WITH_PURCHASE_OPTION',
  '06': 'LEASING_IN_FINANTIAL_FUNCTION',
  '99': 'OTHER',
};

/**
 * Costa Rica's values are translated, the others' pass through. "02" becomes "CREDIT", an unknown
 * code stays as it is, and a payment method like "bank-transfer" becomes "BANK_TRANSFER".
 */
function countryValues({ company }: Account, sent: SentSale): Fields {
  const values: Fields = Object.fromEntries(countryFields.map((name) => [name, sent[name]]));
  if (company.applicationVersion !== 'costaRica') return values;
  const condition = textOf(values.saleCondition);
  return {
    ...values,
    saleCondition: conditionsCRI[condition] ?? condition,
    paymentMethod: textOf(values.paymentMethod).toUpperCase().replaceAll('-', '_'),
  };
}

/** What a remission holds is billed as it was delivered, in the invoice's currency. */
function deliveredLines(account: Account, remissions: SalesRecord[], sent: SentSale): SalesRecord['items'] {
  const round = rounding(account);
  const own = { code: account.company.currency?.code, exchangeRate: 1 };
  // A currency without a code counts as the company's own, with a rate of 1.
  const to = sent.currency?.code ? sent.currency : own;
  return remissions.flatMap(({ id, currency, items }) => {
    const from = currency ?? own;
    // Rates are relative to the company's currency. A line of 10 in a currency with rate 4000
    // costs 40000 on an invoice in the company's own; the other way round, 40000 becomes 10. With
    // equal codes the price isn't converted, even if the two rates differ.
    const rate = from.code === to.code ? 1 : Number(from.exchangeRate) / Number(to.exchangeRate);
    // The remission's id marks the line, so that `invoiceRecord` can recognize it when the invoice
    // is sent again.
    return items.map((line) => ({
      ...line,
      price: rate === 1 ? line.price : round(line.price * rate),
      remission: id,
    }));
  });
}

/** What is still owed, and the state that follows from it: for after every save and every payment. */
export function settled<T extends Omit<StoredInvoice, 'id'>>(account: Account, invoice: T): T {
  const { total, status, payments = [], retentions = [], quotas } = invoice;
  const round = rounding(account);
  const totalPaid = round(sum(payments.map(({ amount }) => Number(amount))));
  const withheld = round(sum(retentions.map(({ amount }) => amount)));
  // With a total of 100, payments of 30 and retentions of 10, the balance is 60. Paying too much
  // gives 0, not a negative balance, and a void invoice owes nothing.
  const balance = status === 'void' ? 0 : Math.max(0, round(total - totalPaid - withheld));
  let left = totalPaid;
  // Void and draft are kept; any other status follows from the balance, so removing a payment
  // opens a closed invoice again.
  return {
    ...invoice,
    totalPaid,
    balance,
    status: status === 'void' || status === 'draft' ? status : balance ? 'open' : 'closed',
    retentionsTotalInCurrecyInvoice: retentions.length ? withheld : undefined,
    quotas: quotas?.map(({ number, dueDate, amount }) => {
      // Payments fill the instalments in list order. With 30 paid on two of 50, the first has 30
      // paid and 20 missing, the second 0 and 50. Retentions don't count here, so the missing
      // amounts can add up to more than the balance.
      const totalPayed = Math.min(left, amount);
      left -= totalPayed;
      return { number, dueDate, amount, totalPayed, missingAmount: amount - totalPayed };
    }),
  };
}

/** Whether the tax authority is to get it now. */
export const isToBeStamped = (
  { company }: Account,
  { status, numberTemplate }: Omit<StoredInvoice, 'id'>,
  sent: SentSale,
): boolean =>
  Boolean(sent.stamp?.generateStamp && company.settings?.canStampInvoices) &&
  status !== 'draft' &&
  numberTemplate.isElectronic;

/** What the service makes of an invoice that was sent, with the remissions that it bills. */
export function invoiceRecord(
  account: Account,
  sent: SentSale,
  remissions: SalesRecord[] = [],
  before: Partial<StoredInvoice> = {},
): Omit<StoredInvoice, 'id'> {
  // Lines marked with a remission are dropped and built anew from `remissions`; otherwise saving
  // an invoice again would bill them twice.
  const lines = (sent.items ?? []).filter(({ remission }) => !remission);
  const items = [...lines, ...deliveredLines(account, remissions, sent)];
  const costCenter = meant(costCenters(account).rows, sent.costCenter);
  const country = countryValues(account, sent);
  // Instalments that are sent with another payment method are ignored.
  const isOnInstalments = country.paymentMethod === 'CREDIT' && Array.isArray(sent.quotas);
  const { payments, retentions, attachments, stamp } = before;
  // Later spreads win: the sales record overrides country fields of the same name, and payments,
  // retentions, attachments and stamp come from the version before, never from the request. 'open'
  // is provisional until `settled` decides.
  const record = {
    ...filled(country),
    ...salesRecord(account, { ...sent, items }, before),
    status: before.status === 'void' ? 'void' : sent.status === 'draft' ? 'draft' : 'open',
    costCenter: costCenter && { id: costCenter.id, name: costCenter.name },
    quotas: isOnInstalments ? (sent.quotas as Quota[]) : undefined,
    estimate: String(idOf(sent.estimate)) || undefined,
    remissions: remissions.length ? remissions.map(({ id }) => id) : undefined,
    ...{ payments, retentions, attachments, stamp },
  } as Omit<StoredInvoice, 'id'>;
  // An invoice that already has a stamp isn't sent to the tax authority again, and one whose
  // client has no identification isn't sent at all.
  if (!stamp && record.client.identification && isToBeStamped(account, record, sent)) {
    const { version } = sent.stamp ?? {};
    record.stamp = { version, generateStamp: true, legalStatus: 'STAMPED_AND_WAITING_RESPONSE' };
  }
  // Has to come last, as it reads the total, payments, retentions and instalments of the finished
  // record.
  return settled(account, record);
}
