/*
 * Turns a bill sent by the app into the stored record, and recalculates what is still owed on it.
 * `billRecord` replaces references with full records, builds the lines and picks the number. It
 * then passes the result through `withBillBalance`, which derives the totals and the status from
 * the payments and retentions. Payments are taken from the earlier record, so saving a bill
 * doesn't change them.
 */
import type { Id } from '@/core/company';
import type { Bill } from '@/views/bills/billsService';
import type { Contact } from '@/views/contacts/contactsService';
import type { Account } from '../accounts';
import { contacts } from '../demo/contacts';
import { warehouses } from '../demo/lists';
import { numberTemplates } from '../demo/numberTemplates';
import { retentions } from '../demo/taxes';
import { findReferenced, type JsonObject, omitEmpty, stripFloatError, sum, textOf } from '../fields';
import { badRequest } from '../httpError';
import type { Row } from '../store';
import type { PaymentEntry } from './paymentRecord';
import {
  amountOf,
  currencyOf,
  dayOf,
  findOrKeep,
  type Line,
  lineOf,
  nonNegativeNumber,
  rounding,
} from './salesRecord';

/**
 * A bill line can hold a whole discount record where a sales line holds just the value.
 */
interface BillLine extends Omit<Line, 'discount'> {
  discount: Line['discount'] | object;
}

interface BillNumber {
  /** The number template of bills from informal providers: the company numbers these itself. */
  id?: string;
  prefix: string;
  number: string;
  informalProvider: boolean;
}

interface BillRetention {
  id: Id;
  amount: number;
}

export interface StoredBill extends Row, Pick<Bill, 'warehouse' | 'currency' | 'termsConditions'> {
  date: string;
  dueDate: string;
  status: Bill['status'];
  provider: Contact;
  numberTemplate: BillNumber;
  subjectToProportionality: 'yes' | 'no' | null;
  observations?: string;
  purchases: { items: BillLine[]; categories: BillLine[] };
  payments?: PaymentEntry[];
  /** Only the bill's retentions. `totalPaid` includes those of its payments. */
  retentions?: BillRetention[];
  retentionsTotal: number;
  total: number;
  totalPaid: number;
  balance: number;
}

export type SentBill = Partial<Omit<Bill, 'numberTemplate' | 'subjectToProportionality'>> & JsonObject;

/**
 * Passed to `amountOf` so that line totals keep their fractions. Only the bill's total is rounded.
 */
const unrounded = (value: number): number => value;

function billLine(account: Account, sent: Parameters<typeof lineOf>[1]): BillLine {
  const { discountObject, ...line } = lineOf(account, sent);
  // The text of a bill line is kept in `observations`, so `description` is blanked after the
  // spread.
  const billFields = {
    ...line,
    description: undefined,
    observations: textOf(sent.observations),
    total: amountOf(line, unrounded),
  };
  const hasReason = account.company.applicationVersion === 'costaRica' && discountObject;
  // The discount is set after `omitEmpty`, so it is present whatever its value. In Costa Rica, a
  // sent discount record takes the place of the number.
  return {
    ...(omitEmpty(billFields) as typeof billFields),
    discount: hasReason ? discountObject : line.discount,
  };
}

/** The provider's number, as the user has typed it. Informal providers have none, so the company numbers their bills. */
function billNumberOf(account: Account, sent: SentBill, provider: Contact, before?: BillNumber): BillNumber {
  if (!sent.informalProvider) {
    // A prefix from an informal bill came from the company's own template, so it is dropped when
    // the bill gets a provider's number. Otherwise the earlier prefix stays.
    const prefix = before?.informalProvider ? '' : (before?.prefix ?? '');
    return { prefix, number: textOf(sent.number), informalProvider: false };
  }
  // A number that the company has already given is kept, so editing the bill doesn't take a new
  // one.
  if (before?.informalProvider && before.number) return before;
  const template = numberTemplates(account).rows.find(({ documentType }) => documentType === 'bill');
  // The template is used only if the provider has an identification. Without it, the bill is still
  // informal but has no id, and its prefix and number are empty.
  const { id, prefix = '', number = '' } = (provider.identification && template) || {};
  // A number is padded to eight digits, so "12" becomes "00000012". An empty one stays empty
  // instead of turning into eight zeros.
  return { prefix, number: number && number.padStart(8, '0'), informalProvider: true, id };
}

/** The bill with its new balance and status. Needed after each save and payment. */
export function withBillBalance<T extends Omit<StoredBill, 'id'>>({ company }: Account, bill: T): T {
  const { total, status, payments = [], retentions = [] } = bill;
  const amountsOf = (rows: { amount: number }[]) => sum(rows.map(({ amount }) => amount));
  // Retentions made within a payment settle the bill too. A payment of 60 with a retention of 30
  // counts as 90.
  const totalPaid = amountsOf([...payments, ...payments.flatMap((payment) => payment.retentions ?? [])]);
  const retentionsTotal = amountsOf(retentions);
  // With a total of 100, a retention of 10 on the bill and 90 paid, nothing is open and the bill
  // closes. An overpaid bill gives a negative amount here, which also ends as closed with a
  // balance of 0.
  const openAmount = stripFloatError(total - retentionsTotal - totalPaid);
  // An amount below the smallest coin can't be paid, so it isn't open.
  const isPaid = Number(openAmount.toFixed(Number(company.decimalPrecision))) <= 0;
  // Void bills and drafts don't become open or closed through payments. A void bill has no
  // balance, but a draft shows its open amount.
  const keepsStatus = status === 'void' || status === 'draft';
  return {
    ...bill,
    totalPaid,
    retentionsTotal,
    balance: isPaid || status === 'void' ? 0 : openAmount,
    status: keepsStatus ? status : isPaid ? 'closed' : 'open',
  };
}

export function billRecord(account: Account, sent: SentBill, before?: StoredBill): Omit<StoredBill, 'id'> {
  const { items = [], categories = [] } = sent.purchases ?? {};
  if (!items.length && !categories.length) badRequest('La factura debe tener al menos un concepto');
  const provider =
    findOrKeep(contacts(account).rows, sent.provider, before?.provider) ??
    badRequest('El proveedor es obligatorio');
  const purchases = {
    items: items.map((line) => billLine(account, line)),
    categories: categories.map((line) => billLine(account, line)),
  };
  const round = rounding(account);
  const isDominican = account.company.applicationVersion === 'republicaDominicana';
  const { subjectToProportionality: isProportional } = sent;
  const optional = {
    warehouse: findOrKeep(warehouses(account).rows, sent.warehouse, before?.warehouse),
    currency: currencyOf(account, sent.currency),
    observations: textOf(sent.observations),
    payments: before?.payments,
    termsConditions: before?.termsConditions,
    retentions: sent.retentions?.map((entry) => ({
      ...(findReferenced(retentions(account).rows, entry) ?? badRequest('Falta la retención')),
      amount: nonNegativeNumber(entry.amount, 'El valor de la retención'),
    })),
  };
  // The zeros for the paid amount, balance and retentions are placeholders that `withBillBalance`
  // replaces. The status also passes through it, so an earlier "closed" can turn back into "open"
  // if the new total is higher. `total` is rounded once over all lines: with two decimals, three
  // lines of 0.004 add up to 0.01, not to 0.
  return withBillBalance(account, {
    ...omitEmpty(optional),
    date: dayOf(sent.date),
    dueDate: dayOf(sent.dueDate),
    status: before?.status ?? 'open',
    provider,
    numberTemplate: billNumberOf(account, sent, provider, before?.numberTemplate),
    subjectToProportionality:
      isDominican && typeof isProportional === 'boolean' ? (isProportional ? 'yes' : 'no') : null,
    purchases,
    retentionsTotal: 0,
    total: round(sum([...purchases.items, ...purchases.categories].map(({ total }) => Number(total)))),
    totalPaid: 0,
    balance: 0,
  });
}
