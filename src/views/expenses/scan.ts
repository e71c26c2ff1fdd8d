import dayjs from 'dayjs';
import type { CountryVersion } from '@/core/company';
import { type DocumentLine, lineOf } from '@/documents/line';
import { rememberEnteredPrice } from '@/documents/pricing';
import type { ExpenseContext, ExpenseDraft } from './expense';
import type { OcrDetection } from './expensesService';

/** What a receipt says; empty or 0 where nothing could be read. */
export interface Scanned {
  name: string;
  /** "YYYY-MM-DD" */
  date: string;
  total: number;
}

const sign = '[$€£]?';
const moneyText = new RegExp(
  `^${sign}\\s?\\d{1,3}(?:(?:,?\\d{3})*(?:\\.\\d{2})?|(?:\\.?\\d{3})*(?:,\\d{2})?)${sign}$`,
);

/** Whether a text looks like a sum of money: of several, the first that does is taken. */
export const isCurrencyAmountText = (text: string): boolean => moneyText.test(text);

/** Only two last digits are cents; every other sign between digits parts thousands. The rest is text. */
export function amountIn(text: string): number {
  const digits = text.replace(/^\D+|\D+$|[^\d.,]/g, '');
  if (/,\d\d$/.test(digits)) return Number(digits.replace(/[.,]/g, '')) / 100;
  const plain = digits.replaceAll(',', '');
  return /\.\d\d$/.test(plain) ? parseFloat(plain) : Number(plain.replaceAll('.', ''));
}

/** The text that tells the amount: one that is both paid and a total, if there is such a one. */
function amountText(paid: string[], totals: string[]): string | undefined {
  if (paid.length && totals.length) return paid.find((text) => totals.includes(text)) ?? paid[0];
  const texts = paid.length ? paid : totals;
  return texts.length > 1 ? texts.find(isCurrencyAmountText) : texts[0];
}

const months = 'january february march april may june july august september october november december';
const monthOf = (text = ''): number =>
  Number(text) || months.split(' ').findIndex((name) => name.startsWith(text.toLowerCase())) + 1;

const day = '(?<day>\\d{1,2})';
const month = '(?<month>\\d{1,2})';
const name = '(?<month>[a-z]{3,9})';
const year = '(?<year>\\d{4}|\\d{2})';

const inOrder = (...parts: string[]): RegExp =>
  new RegExp(`(?<![a-z\\d])${parts.join('[^a-z\\d]+')}(?![\\da-z])`, 'i');

const dayFirst = inOrder(day, month, year);
const monthFirst = inOrder(month, day, year);
const others = [inOrder('(?<year>\\d{4})', month, day), inOrder(day, name, year), inOrder(name, day, year)];

const timeText = /T?(?<!\d)\d{1,2}:\d{2}(?::\d{2})?/i;

/** The day on a receipt. One that has only a time is of today. */
function dateIn(text: string, country: CountryVersion): string {
  const written = text.replace(timeText, ' ');
  if (written !== text && !/\d/.test(written)) return dayjs().format('YYYY-MM-DD');
  const numbers = country === 'usa' ? [monthFirst, dayFirst] : [dayFirst, monthFirst];
  for (const order of [...others, ...numbers]) {
    const { year = '', month, day = '' } = order.exec(written)?.groups ?? {};
    const parts = [year.padStart(4, '20'), String(monthOf(month)).padStart(2, '0'), day.padStart(2, '0')];
    const date = parts.join('-');
    if (dayjs(date).format('YYYY-MM-DD') === date) return date;
  }
  return '';
}

/** Makes sense of the texts on a receipt. */
export function readScan(texts: readonly OcrDetection[], country: CountryVersion): Scanned {
  const saidOf = (...types: string[]): string[] =>
    texts.filter(({ typeText }) => types.includes(typeText)).map((text) => text.valueDetectionText);
  const [who = ''] = saidOf('NAME', 'VENDOR_NAME');
  const [when = ''] = saidOf('INVOICE_RECEIPT_DATE');
  const amount = amountText(saidOf('AMOUNT_PAID'), saidOf('TOTAL'));
  return { name: who.trim(), date: dateIn(when, country), total: amountIn(amount ?? '') || 0 };
}

/** The account that every receipt is booked to. */
const general = { id: '5074', name: 'Gastos generales', typeItem: 'category' };

/** All that somebody has entered. The price by itself also follows the currency. */
const enteredIn = (line: DocumentLine): string => JSON.stringify({ ...line, price: undefined });

/** What a receipt has put into the form. */
export interface FromReceipt extends Partial<Pick<ExpenseDraft, 'client'>> {
  line?: DocumentLine;
}

/**
 * What a receipt puts in place of what stood in the form. What it doesn't tell stays, but for what a former receipt has
 * put there: nobody has touched that, and it isn't of this one.
 */
export function withScan(
  { record, lists, pricing }: Pick<ExpenseContext, 'record' | 'lists' | 'pricing'>,
  { date, total, client }: Scanned & Pick<FromReceipt, 'client'>,
  { line: formerLine, client: formerClient }: FromReceipt = {},
): Partial<ExpenseDraft> & Pick<ExpenseDraft, 'lines'> {
  const texts = { description: '', observations: '' };
  const line = lineOf({ ...general, ...texts, price: pricing.round(total), quantity: 1, tax: [] });
  const kept = total
    ? []
    : record.lines.filter((one) => !formerLine || enteredIn(one) !== enteredIn(formerLine));
  return {
    date,
    client: client ?? (record.client === formerClient ? null : record.client),
    paymentMethod: 'cash',
    bankAccount: lists.bankAccounts?.find(({ name }) => name === 'Banco 1'),
    lines: total ? [rememberEnteredPrice(line, pricing)] : kept,
    // They were withheld of the whole expense.
    retentions: kept.length < record.lines.length ? [] : record.retentions,
  };
}
