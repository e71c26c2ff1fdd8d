import {
  type AmountRow,
  type DetailLine,
  type DetailRow,
  isNonEmptyText,
  labeledValue,
  optionalRow,
  type OptionalText,
} from '@/components/details';
import { type CompanyDetails, getCompanyDetails, type Id } from '@/core/company';
import { filters } from '@/core/filters';
import type { ScreenName } from '@/core/paths';
import { label, type MessageKey, ucfirst } from '@/i18n';
import type { Currency } from '@/services/currencies';
import { router } from '@/shell/router';
import { companyCurrencyOf } from '../document';
import { type DocumentName, kindOf } from '../kinds';
import { lineOf } from '../line';
import { type Pricing, roundings } from '../money';
import { paymentMethodLabel } from '../paymentMethodLabel';
import { currencySymbolOf, lineTexts, totalRows } from '../rows';
import type { NumberLike, StoredDocument, StoredLine } from '../stored';
import { sumLines } from '../totals';

/** A document, a line or a payment, in a list or on a card. */
export interface DocumentRow {
  title: string;
  /** Stands behind the title, muted. */
  aside?: string | null;
  lines: DetailLine[];
  amount?: string;
  /** Stands below the amount. */
  date?: string;
  /** What is left of the amount, under its word. */
  balance?: AmountRow;
  state?: DetailLine;
  /** Stands before the state's word. */
  icon?: string;
  /** Further amounts, below one another. */
  sums?: AmountRow[];
  open?: () => unknown;
}

/** What the detail of a document tells, from top to bottom. */
export interface DocumentCards {
  title: string;
  date: string;
  summary: DocumentRow;
  /** What the tax authority says. */
  stamp?: string;
  notes: DetailRow[];
  /** The document's lines, its payments, and the documents that belong to it. */
  lists: { heading: string; rows: DocumentRow[] }[];
  sums: AmountRow[][];
}

/** What stands before the amounts of a stored document. */
export const documentCurrencySymbol = ({ currency }: Pick<StoredDocument, 'currency'>): string =>
  currencySymbolOf(currency ?? companyCurrencyOf(getCompanyDetails()));

export function lineRow(line: StoredLine, currencySymbol: string): DocumentRow {
  const description = line.description ?? line.observations;
  const { name, reference, texts } = lineTexts(lineOf({ ...line, description }), currencySymbol);
  return {
    title: name,
    aside: reference,
    lines: texts,
    amount: filters.currency(line.total, currencySymbol),
  };
}

/** What is known of another document or of a payment that belongs to the one on show. */
interface Linked {
  date?: string;
  number?: NumberLike | null;
  observations?: string | null;
  paymentMethod?: string;
  total?: NumberLike;
  /** Of a payment. */
  amount?: NumberLike;
}

export function linkRow(
  word: string,
  linked: Linked,
  currencySymbol: string,
  open?: () => unknown,
): DocumentRow {
  const { date, number, observations, paymentMethod, total, amount } = linked;
  const lines: OptionalText[] = [
    `${label('date')}: ${filters.dateFormat(date)}`,
    paymentMethod && `${label('paymentMethod')}: ${paymentMethodLabel(paymentMethod)}`,
    labeledValue('observations', observations),
  ];
  return {
    title: `${word}: #${number ?? ''}`,
    lines: lines.filter(isNonEmptyText),
    amount: filters.currency(total ?? amount, currencySymbol),
    open,
  };
}

/** What a tap on another record opens. */
export const openScreen =
  (name: ScreenName, params: Record<string, Id>): (() => unknown) =>
  () =>
    router.push({ name, params });

const labeledName = (word: MessageKey, record?: { name?: string } | null): OptionalText =>
  labeledValue(word, record?.name && ucfirst(record.name));

/** What documents of every kind tell below the name of whoever they are for. A kind's own fact stands among it. */
export function summaryLines(document: StoredDocument, fact?: string): DetailLine[] {
  const { seller, dueDate, warehouse, priceList, currency } = document;
  const companyCurrency = companyCurrencyOf(getCompanyDetails()).code;
  const isOther = currency && currency.code !== companyCurrency;
  const due = { text: `${label('due')}: ${filters.dateFormat(dueDate)}`, tone: 'danger' } as const;
  return [
    ...[labeledName('seller', seller)].filter(isNonEmptyText),
    ...(dueDate ? [due] : []),
    ...[
      labeledName('warehouse', warehouse),
      labeledName('priceList', priceList),
      fact,
      currency && `${label('currency')}: ${currency.code}`,
      isOther && `${label('rate')} 1 ${currency.code} = ${currency.exchangeRate} ${companyCurrency}`,
    ].filter(isNonEmptyText),
  ];
}

export const notesOf = ({ anotation, observations, comments = [] }: Partial<StoredDocument>): DetailRow[] => [
  ...optionalRow(label('notes'), anotation),
  ...optionalRow(label('observations'), observations),
  ...optionalRow(label('comments'), ...comments.map(({ comment }) => `- ${comment}`)),
];

/** What the sums of a stored document are shown in, at the rate that it was written at. */
export function storedPricing(
  { currency }: Pick<StoredDocument, 'currency'>,
  company: CompanyDetails | null = getCompanyDetails(),
): { currencyTemp: Currency; pricing: Pricing } {
  const companyCurrency = companyCurrencyOf(company);
  const currencyTemp = currency ?? companyCurrency;
  const pricing = {
    companyCurrency: companyCurrency.code,
    documentCurrency: company?.multicurrency ? currencyTemp.code : companyCurrency.code,
    rates: { [currencyTemp.code]: Number(currencyTemp.exchangeRate) },
    round: roundings.decimals(company),
  };
  return { currencyTemp, pricing };
}

/** What the lines of a stored document come to. Its total is shown as it was stored. */
export function sumsOf(
  name: DocumentName,
  document: StoredDocument,
  company: CompanyDetails | null = getCompanyDetails(),
): AmountRow[] {
  const { storedLines, detailRounding } = kindOf(name, 'edit');
  const lines = storedLines(document).map((line) => lineOf(line));
  const { currencyTemp, pricing } = storedPricing(document, company);
  const totals = sumLines(lines, { round: roundings[detailRounding](company) });
  return totalRows(
    { record: { lines, currencyTemp }, pricing },
    { ...totals, total: Number(document.total) },
  );
}

interface Settled extends Pick<StoredDocument, 'currency' | 'total'> {
  retentions?: unknown[];
  retentionsTotalInCurrecyInvoice?: NumberLike;
  totalPaid?: NumberLike;
  balance?: NumberLike;
}

/** What was taken off a stored document's total, and what is still to pay. */
export function balanceRows(
  document: Settled,
  retained = document.retentions?.length ? document.retentionsTotalInCurrecyInvoice : undefined,
): AmountRow[] {
  const { total, totalPaid, balance } = document;
  const show = (amount?: NumberLike) => filters.currency(amount, documentCurrencySymbol(document));
  return [
    { label: label('total'), amount: show(total) },
    ...(retained === undefined ? [] : [{ label: label('valueRetained'), amount: `- ${show(retained)}` }]),
    { label: label('payments'), amount: `- ${show(totalPaid)}` },
    { label: label('toPay'), amount: show(balance) },
  ];
}
