import dayjs from 'dayjs';
import type { CountryVersion } from '@/core/company';
import { type DocumentLine, lineOf } from '@/documents/line';
import { withEnteredPrice } from '@/documents/pricing';
import type { ExpenseContext, ExpenseDraft } from './expense';
import type { OcrDetection } from './expensesService';

/** The data on a receipt. Unreadable texts are empty, an unreadable total is 0. */
export interface ScannedReceipt {
  vendorName: string;
  /** "YYYY-MM-DD" */
  date: string;
  total: number;
}

const currencySymbol = '[$€£]?';
const moneyText = new RegExp(
  `^${currencySymbol}\\s?\\d{1,3}(?:(?:,?\\d{3})*(?:\\.\\d{2})?|(?:\\.?\\d{3})*(?:,\\d{2})?)${currencySymbol}$`,
);

export const isCurrencyAmountText = (text: string): boolean => moneyText.test(text);

/**
 * Two digits after the last separator are cents. All other separators are thousands separators: "1.250,75€" is 1250.75,
 * "$ 23.750" is 23750.
 */
export function parseAmount(text: string): number {
  const digits = text.replace(/^\D+|\D+$|[^\d.,]/g, '');
  if (/,\d\d$/.test(digits)) return Number(digits.replace(/[.,]/g, '')) / 100;
  const plain = digits.replaceAll(',', '');
  return /\.\d\d$/.test(plain) ? parseFloat(plain) : Number(plain.replaceAll('.', ''));
}

/** Prefers an amount that is both the amount paid and a total. */
function selectAmountText(paid: string[], totals: string[]): string | undefined {
  if (paid.length && totals.length) return paid.find((text) => totals.includes(text)) ?? paid[0];
  const texts = paid.length ? paid : totals;
  return texts.length > 1 ? texts.find(isCurrencyAmountText) : texts[0];
}

const months = 'january february march april may june july august september october november december';
const monthOf = (text = ''): number =>
  Number(text) || months.split(' ').findIndex((name) => name.startsWith(text.toLowerCase())) + 1;

const day = '(?<day>\\d{1,2})';
const month = '(?<month>\\d{1,2})';
const monthName = '(?<month>[a-z]{3,9})';
const year = '(?<year>\\d{4}|\\d{2})';

const datePattern = (...parts: string[]): RegExp =>
  new RegExp(`(?<![a-z\\d])${parts.join('[^a-z\\d]+')}(?![\\da-z])`, 'i');

const dayFirst = datePattern(day, month, year);
const monthFirst = datePattern(month, day, year);
const unambiguousPatterns = [
  datePattern('(?<year>\\d{4})', month, day),
  datePattern(day, monthName, year),
  datePattern(monthName, day, year),
];

const timeText = /T?(?<!\d)\d{1,2}:\d{2}(?::\d{2})?/i;

/** The date on a receipt as "YYYY-MM-DD", or "". A receipt that has only a time is from today. */
function parseDate(text: string, country: CountryVersion): string {
  const dateText = text.replace(timeText, ' ');
  if (dateText !== text && !/\d/.test(dateText)) return dayjs().format('YYYY-MM-DD');
  const numericPatterns = country === 'usa' ? [monthFirst, dayFirst] : [dayFirst, monthFirst];
  for (const pattern of [...unambiguousPatterns, ...numericPatterns]) {
    const { year = '', month, day = '' } = pattern.exec(dateText)?.groups ?? {};
    const parts = [year.padStart(4, '20'), String(monthOf(month)).padStart(2, '0'), day.padStart(2, '0')];
    const date = parts.join('-');
    if (dayjs(date).format('YYYY-MM-DD') === date) return date;
  }
  return '';
}

export function readScan(texts: readonly OcrDetection[], country: CountryVersion): ScannedReceipt {
  const textsOfType = (...types: string[]): string[] =>
    texts.filter(({ typeText }) => types.includes(typeText)).map((text) => text.valueDetectionText);
  const [vendorName = ''] = textsOfType('NAME', 'VENDOR_NAME');
  const [date = ''] = textsOfType('INVOICE_RECEIPT_DATE');
  const amount = selectAmountText(textsOfType('AMOUNT_PAID'), textsOfType('TOTAL'));
  return {
    vendorName: vendorName.trim(),
    date: parseDate(date, country),
    total: parseAmount(amount ?? '') || 0,
  };
}

/** The accounting category of every scanned receipt. */
const generalExpenses = { id: '5074', name: 'Gastos generales', typeItem: 'category' };

/** Leaves out `price`, because it changes with the currency. A typed price is also in `enteredPrice`. */
const enteredDataOf = (line: DocumentLine): string => JSON.stringify({ ...line, price: undefined });

export interface FilledByScan extends Partial<Pick<ExpenseDraft, 'client'>> {
  line?: DocumentLine;
}

/**
 * The form's values after a scan. If the receipt has no client or no total, the form keeps its client or its lines,
 * except for those that come from the previous scan and are unchanged: they belong to another receipt.
 */
export function valuesFromScan(
  { record, lists, pricing }: Pick<ExpenseContext, 'record' | 'lists' | 'pricing'>,
  { date, total, client }: ScannedReceipt & Pick<FilledByScan, 'client'>,
  previous: FilledByScan = {},
): Partial<ExpenseDraft> & Pick<ExpenseDraft, 'lines'> {
  const emptyTexts = { description: '', observations: '' };
  const line = lineOf({
    ...generalExpenses,
    ...emptyTexts,
    price: pricing.round(total),
    quantity: 1,
    tax: [],
  });
  const isFromPreviousScan = (other: DocumentLine): boolean =>
    previous.line !== undefined && enteredDataOf(other) === enteredDataOf(previous.line);
  const keptLines = total ? [] : record.lines.filter((other) => !isFromPreviousScan(other));
  return {
    date,
    client: client ?? (record.client === previous.client ? null : record.client),
    paymentMethod: 'cash',
    // If the company has no "Banco 1", the user has to choose a bank account.
    bankAccount: lists.bankAccounts?.find(({ name }) => name === 'Banco 1'),
    lines: total ? [withEnteredPrice(line, pricing)] : keptLines,
    // Retentions are calculated from all lines, so they are removed if any line is.
    retentions: keptLines.length < record.lines.length ? [] : record.retentions,
  };
}
