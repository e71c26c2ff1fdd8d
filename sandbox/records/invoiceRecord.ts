import type { Id } from '@/core/company';
import type { StoredLine } from '@/documents/stored';
import type { DocumentStamp, Invoice } from '@/views/invoices/invoicesService';
import type { Account } from '../accounts';
import { costCenters } from '../demo/lists';
import { findReferenced, idOf, stripFloatError, sum } from '../fields';
import { badRequest } from '../httpError';
import type { PaymentEntry } from './paymentRecord';
import { amountOf, lineOf, rounding, type SalesRecord, salesRecord, type SentSale } from './salesRecord';
import { checkQuotas, taxFields } from './taxFields';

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

export interface StoredInvoice extends SalesRecord, Pick<Invoice, 'attachments' | 'costCenter'> {
  status: Invoice['status'];
  payments?: PaymentEntry[];
  totalPaid: number;
  balance: number;
  retentions?: Retention[];
  retentionsTotal?: number;
  retentionsTotalInCurrecyInvoice?: number;
  /** Only of what the tax authority has got. */
  stamp?: DocumentStamp;
  quotas?: Quota[];
  /** The ids of what it was made from. */
  estimate?: string;
  remissions?: string[];
}

/** What a remission holds is billed as it was delivered, in the invoice's currency. */
function deliveredLines(account: Account, remissions: SalesRecord[], sent: SentSale): SalesRecord['items'] {
  const round = rounding(account);
  const companyCurrency = { code: account.company.currency?.code, exchangeRate: 1 };
  const to = sent.currency?.code ? sent.currency : companyCurrency;
  return remissions.flatMap(({ id, currency, items }) => {
    const from = currency ?? companyCurrency;
    const rate = from.code === to.code ? 1 : Number(from.exchangeRate) / Number(to.exchangeRate);
    return items.map((line) => ({
      ...line,
      price: rate === 1 ? line.price : round(line.price * rate),
      remission: id,
    }));
  });
}

/** Whoever isn't told which lines were delivered sends them among the others: those make up the total already. */
function isWhole(account: Account, lines: StoredLine[], total: unknown): boolean {
  const round = rounding(account);
  const amounts = lines.map((line) => amountOf(lineOf(account, line), round));
  return round(sum(amounts)) === round(Number(total));
}

/** Instalments get what was paid for them, and in their order what was paid for none. */
function settledQuotas(quotas: Quota[], payments: PaymentEntry[]): Quota[] {
  const named = payments.flatMap((payment) => payment.quotas ?? []);
  const paid = quotas.map(({ number, amount }) => {
    const ofInstalment = named.filter((entry) => entry.number === String(number));
    return Math.min(Number(amount), sum(ofInstalment.map((entry) => entry.amount)));
  });
  let left = sum(payments.map(({ amount }) => amount)) - sum(paid);
  return quotas.map(({ number, dueDate, amount }, index) => {
    const more = Math.min(left, Number(amount) - paid[index]!);
    left -= more;
    const totalPayed = paid[index]! + more;
    // A third of a sum stays one as long as nothing is paid of it.
    const missingAmount = totalPayed ? stripFloatError(Number(amount) - totalPayed) : Number(amount);
    return { number, dueDate, amount, totalPayed, missingAmount };
  });
}

/** What is still owed, and the state that follows from it: for after every save and every payment. */
export function settled<T extends Omit<StoredInvoice, 'id'>>(account: Account, invoice: T): T {
  const { total, status, payments = [], retentions = [], quotas } = invoice;
  const totalPaid = sum(payments.map(({ amount }) => amount));
  const withheld = sum(retentions.map(({ amount }) => amount));
  const left = stripFloatError(total - totalPaid - withheld);
  // Nobody can pay less than the smallest coin.
  const isPaid = Number(left.toFixed(Number(account.company.decimalPrecision))) <= 0;
  const balance = isPaid || status === 'void' ? 0 : left;
  return {
    ...invoice,
    totalPaid,
    balance,
    status: status === 'void' || status === 'draft' ? status : balance ? 'open' : 'closed',
    retentionsTotal: withheld,
    retentionsTotalInCurrecyInvoice: retentions.length ? withheld : undefined,
    quotas: quotas && settledQuotas(quotas, payments),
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
  const lines = (sent.items ?? []).filter(({ remission }) => !remission);
  const isSent = before.items && isWhole(account, lines, sent.total);
  const items = isSent ? lines : [...lines, ...deliveredLines(account, remissions, sent)];
  const costCenter = findReferenced(costCenters(account).rows, sent.costCenter);
  const country = taxFields(account, sent);
  const isOnInstalments = country.paymentMethod === 'CREDIT' && Array.isArray(sent.quotas);
  const { payments, retentions, attachments, stamp } = before;
  const record = {
    ...country,
    ...salesRecord(account, { ...sent, items }, before),
    status: before.status === 'void' ? 'void' : sent.status === 'draft' ? 'draft' : 'open',
    costCenter: costCenter && { id: costCenter.id, name: costCenter.name },
    quotas: isOnInstalments ? (sent.quotas as Quota[]) : undefined,
    estimate: String(idOf(sent.estimate)) || undefined,
    remissions: remissions.length ? remissions.map(({ id }) => id) : undefined,
    payments,
    retentions,
    attachments,
    stamp,
  } as Omit<StoredInvoice, 'id'>;
  checkQuotas(record.quotas, record.total, rounding(account));
  if (account.traits.noCertificate && isToBeStamped(account, record, sent)) {
    badRequest('La empresa no tiene certificado de sello digital', 3030);
  }
  if (!stamp && record.client.identification && isToBeStamped(account, record, sent)) {
    const { version } = sent.stamp ?? {};
    record.stamp = { version, generateStamp: true, legalStatus: 'STAMPED_AND_WAITING_RESPONSE' };
  }
  return settled(account, record);
}
