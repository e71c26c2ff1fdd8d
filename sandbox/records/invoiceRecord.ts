/*
 * Builds the stored form of an invoice and keeps its balance, status and instalments in step with
 * its payments. `invoiceRecord` joins the invoice's own lines with those of the remissions that it
 * bills, lets `salesRecord` work out the document, and then checks instalments and stamping
 * against the result. `withInvoiceBalance` comes last because it needs the final total. Payments,
 * retentions and attachments come from the earlier record, not from the request.
 */
import type { Id } from '@/core/company';
import type { StoredLine } from '@/documents/stored';
import type { DocumentStamp, Invoice } from '@/views/invoices/invoicesService';
import type { Account } from '../accounts';
import { costCenters } from '../demo/lists';
import { findReferenced, idOf, stripFloatError, sum } from '../fields';
import { badRequest } from '../httpError';
import type { PaymentEntry } from './paymentRecord';
import { amountOf, lineOf, rounding, type SalesRecord, salesRecord, type SentSale } from './salesRecord';
import { checkInstalments, taxFields } from './taxFields';

/**
 * `totalPayed` and `missingAmount` are recalculated from the payments on each pass through
 * `withInvoiceBalance`, so sent values for them don't last.
 */
interface Instalment {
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
  /** Only for invoices that were sent to the tax authority. */
  stamp?: DocumentStamp;
  quotas?: Instalment[];
  /** The ids of the documents that the invoice bills. */
  estimate?: string;
  remissions?: string[];
}

/** The remissions' lines as they were delivered, with prices in the invoice's currency. */
function deliveredLines(account: Account, remissions: SalesRecord[], sent: SentSale): SalesRecord['items'] {
  const round = rounding(account);
  const companyCurrency = { code: account.company.currency?.code, exchangeRate: 1 };
  // An invoice without a currency code is in the company's currency, which has the rate 1.
  const invoiceCurrency = sent.currency?.code ? sent.currency : companyCurrency;
  return remissions.flatMap(({ id, currency, items }) => {
    const remissionCurrency = currency ?? companyCurrency;
    // Rates are relative to the company's currency. A remission at rate 4000 on an invoice in
    // company currency gives 4000 / 1, so a price of 5 becomes 20000. Equal codes give 1 even if
    // the two documents have different rates, and the price then stays unrounded.
    const rate =
      remissionCurrency.code === invoiceCurrency.code
        ? 1
        : Number(remissionCurrency.exchangeRate) / Number(invoiceCurrency.exchangeRate);
    // The remission's id marks the line as delivered. `invoiceRecord` drops sent lines with this
    // mark and takes them from the remissions again.
    return items.map((line) => ({
      ...line,
      price: rate === 1 ? line.price : round(line.price * rate),
      remission: id,
    }));
  });
}

/** Whether `lines` already include the delivered ones: only then do they add up to the sent total. */
function includesDeliveredLines(account: Account, lines: StoredLine[], total: unknown): boolean {
  const round = rounding(account);
  // Sent lines go through `lineOf` first, so the amounts are worked out as for a stored document.
  const amounts = lines.map((line) => amountOf(lineOf(account, line), round));
  return round(sum(amounts)) === round(Number(total));
}

/** Payments without an instalment are spread over the instalments in order. */
function instalmentsWithPayments(quotas: Instalment[], payments: PaymentEntry[]): Instalment[] {
  const assigned = payments.flatMap((payment) => payment.quotas ?? []);
  // Amounts that payments name for an instalment, capped at its size. Any excess goes back to the
  // unassigned part below.
  const assignedAmounts = quotas.map(({ number, amount }) => {
    const ofInstalment = assigned.filter((entry) => entry.number === String(number));
    return Math.min(Number(amount), sum(ofInstalment.map((entry) => entry.amount)));
  });
  // For three instalments of 100 and a payment of 150 that names 30 for the first, this leaves
  // 120. The first takes 70 of it, the second 50 and the third nothing, so they end with 100, 50
  // and 0 paid.
  let unassigned = sum(payments.map(({ amount }) => amount)) - sum(assignedAmounts);
  return quotas.map(({ number, dueDate, amount }, index) => {
    const share = Math.min(unassigned, Number(amount) - assignedAmounts[index]!);
    // Each instalment reduces what the next ones can take, so the list must be walked in order.
    unassigned -= share;
    const totalPayed = assignedAmounts[index]! + share;
    // An unpaid instalment keeps its exact amount, such as 100 / 3.
    const missingAmount = totalPayed ? stripFloatError(Number(amount) - totalPayed) : Number(amount);
    return { number, dueDate, amount, totalPayed, missingAmount };
  });
}

/** The invoice with its new balance and status. Needed after each save and payment. */
export function withInvoiceBalance<T extends Omit<StoredInvoice, 'id'>>(account: Account, invoice: T): T {
  const { total, status, payments = [], retentions = [], quotas } = invoice;
  const totalPaid = sum(payments.map(({ amount }) => amount));
  const retentionsTotal = sum(retentions.map(({ amount }) => amount));
  // Retentions reduce the open amount but aren't part of `totalPaid`.
  const openAmount = stripFloatError(total - totalPaid - retentionsTotal);
  // An amount below the smallest coin can't be paid, so it isn't open.
  const isPaid = Number(openAmount.toFixed(Number(account.company.decimalPrecision))) <= 0;
  const balance = isPaid || status === 'void' ? 0 : openAmount;
  // The status follows from the balance, so an invoice with a total of 0 is closed at once. Void
  // and draft invoices keep their status, though a draft still shows an open balance.
  return {
    ...invoice,
    totalPaid,
    balance,
    status: status === 'void' || status === 'draft' ? status : balance ? 'open' : 'closed',
    retentionsTotal,
    retentionsTotalInCurrecyInvoice: retentions.length ? retentionsTotal : undefined,
    quotas: quotas && instalmentsWithPayments(quotas, payments),
  };
}

/** Whether the invoice goes to the tax authority now. */
export const isToBeStamped = (
  { company }: Account,
  { status, numberTemplate }: Omit<StoredInvoice, 'id'>,
  sent: SentSale,
): boolean =>
  Boolean(sent.stamp?.generateStamp && company.settings?.canStampInvoices) &&
  status !== 'draft' &&
  numberTemplate.isElectronic;

/** The invoice as the service stores it, with the lines of the remissions that it bills. */
export function invoiceRecord(
  account: Account,
  sent: SentSale,
  remissions: SalesRecord[] = [],
  before: Partial<StoredInvoice> = {},
): Omit<StoredInvoice, 'id'> {
  const lines = (sent.items ?? []).filter(({ remission }) => !remission);
  // Only an edited invoice can already include the delivered lines without their mark, and the
  // sent total tells. If own lines make 100 and delivered ones 50, a total of 150 with lines that
  // add up to 100 means that the delivered ones must be added.
  const hasDeliveredLines = before.items && includesDeliveredLines(account, lines, sent.total);
  const items = hasDeliveredLines ? lines : [...lines, ...deliveredLines(account, remissions, sent)];
  const costCenter = findReferenced(costCenters(account).rows, sent.costCenter);
  const countryFields = taxFields(account, sent);
  const hasInstalments = countryFields.paymentMethod === 'CREDIT' && Array.isArray(sent.quotas);
  const { payments, retentions, attachments, stamp } = before;
  // Later entries win: the document fields replace country fields of the same name, and the status
  // set here replaces both. A void invoice stays void. Otherwise it is a draft only if sent as
  // one, and "open" is provisional until the balance is known.
  const record = {
    ...countryFields,
    ...salesRecord(account, { ...sent, items }, before),
    status: before.status === 'void' ? 'void' : sent.status === 'draft' ? 'draft' : 'open',
    costCenter: costCenter && { id: costCenter.id, name: costCenter.name },
    quotas: hasInstalments ? (sent.quotas as Instalment[]) : undefined,
    estimate: String(idOf(sent.estimate)) || undefined,
    remissions: remissions.length ? remissions.map(({ id }) => id) : undefined,
    payments,
    retentions,
    attachments,
    stamp,
  } as Omit<StoredInvoice, 'id'>;
  // Checked against the total calculated here, not the one that the app sent.
  checkInstalments(record.quotas, record.total, rounding(account));
  if (account.traits.noCertificate && isToBeStamped(account, record, sent)) {
    badRequest('La empresa no tiene certificado de sello digital', 3030);
  }
  // An existing stamp is never replaced, so saving again doesn't send the invoice a second time. A
  // client without an identification gets no stamp, but the invoice is still saved.
  if (!stamp && record.client.identification && isToBeStamped(account, record, sent)) {
    const { version } = sent.stamp ?? {};
    record.stamp = { version, generateStamp: true, legalStatus: 'STAMPED_AND_WAITING_RESPONSE' };
  }
  return withInvoiceBalance(account, record);
}
