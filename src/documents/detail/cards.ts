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
  /** Grey text after the title. */
  aside?: string | null;
  /** Texts below the title. */
  lines: DetailLine[];
  amount?: string;
  /** Below the amount. */
  date?: string;
  balance?: AmountRow;
  state?: DetailLine;
  /** Before the state. */
  icon?: string;
  /** Further amounts, below one another. */
  sums?: AmountRow[];
  open?: () => unknown;
}

/** The texts of a document's detail page, from top to bottom. */
export interface DocumentCards {
  title: string;
  date: string;
  summary: DocumentRow;
  /** The status at the tax authority. */
  stamp?: string;
  notes: DetailRow[];
  /** The document's lines, its payments, and the documents that belong to it. */
  lists: { heading: string; rows: DocumentRow[] }[];
  amountGroups: AmountRow[][];
}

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

/** A document or payment that belongs to the shown document. */
interface LinkedDocument {
  date?: string;
  number?: NumberLike | null;
  observations?: string | null;
  paymentMethod?: string;
  total?: NumberLike;
  /** The total of a payment. */
  amount?: NumberLike;
}

export function linkRow(
  typeName: string,
  linked: LinkedDocument,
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
    title: `${typeName}: #${number ?? ''}`,
    lines: lines.filter(isNonEmptyText),
    amount: filters.currency(total ?? amount, currencySymbol),
    open,
  };
}

/** Returns a tap handler that opens the screen. */
export const openScreen =
  (name: ScreenName, params: Record<string, Id>): (() => unknown) =>
  () =>
    router.push({ name, params });

const labeledName = (key: MessageKey, record?: { name?: string } | null): OptionalText =>
  labeledValue(key, record?.name && ucfirst(record.name));

/** The lines below the client's name. Only some documents have an `extraLine`. */
export function summaryLines(document: StoredDocument, extraLine?: string): DetailLine[] {
  const { seller, dueDate, warehouse, priceList, currency } = document;
  const companyCurrency = companyCurrencyOf(getCompanyDetails()).code;
  const isForeign = currency && currency.code !== companyCurrency;
  const due = { text: `${label('due')}: ${filters.dateFormat(dueDate)}`, tone: 'danger' } as const;
  return [
    ...[labeledName('seller', seller)].filter(isNonEmptyText),
    ...(dueDate ? [due] : []),
    ...[
      labeledName('warehouse', warehouse),
      labeledName('priceList', priceList),
      extraLine,
      currency && `${label('currency')}: ${currency.code}`,
      isForeign && `${label('rate')} 1 ${currency.code} = ${currency.exchangeRate} ${companyCurrency}`,
    ].filter(isNonEmptyText),
  ];
}

export const notesOf = ({ anotation, observations, comments = [] }: Partial<StoredDocument>): DetailRow[] => [
  ...optionalRow(label('notes'), anotation),
  ...optionalRow(label('observations'), observations),
  ...optionalRow(label('comments'), ...comments.map(({ comment }) => `- ${comment}`)),
];

/** The currency and pricing for a stored document's totals, with its stored exchange rate. */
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
    round: roundings.decimalPrecision(company),
  };
  return { currencyTemp, pricing };
}

/** The totals of a stored document, added up from its lines. Only `total` is shown as it was stored. */
export function sumsOf(
  name: DocumentName,
  document: StoredDocument,
  company: CompanyDetails | null = getCompanyDetails(),
): AmountRow[] {
  const { storedLines, detailRounding } = kindOf(name, 'stored');
  const lines = storedLines(document).map((line) => lineOf(line));
  const { currencyTemp, pricing } = storedPricing(document, company);
  const totals = sumLines(lines, { round: roundings[detailRounding](company) });
  return totalRows(
    { record: { lines, currencyTemp }, pricing },
    { ...totals, total: Number(document.total) },
  );
}

interface PaidDocument extends Pick<StoredDocument, 'currency' | 'total'> {
  retentions?: unknown[];
  retentionsTotalInCurrecyInvoice?: NumberLike;
  totalPaid?: NumberLike;
  balance?: NumberLike;
}

/** The rows from the stored total down to the balance. */
export function balanceRows(
  document: PaidDocument,
  withheld = document.retentions?.length ? document.retentionsTotalInCurrecyInvoice : undefined,
): AmountRow[] {
  const { total, totalPaid, balance } = document;
  const format = (amount?: NumberLike) => filters.currency(amount, documentCurrencySymbol(document));
  return [
    { label: label('total'), amount: format(total) },
    ...(withheld === undefined ? [] : [{ label: label('valueRetained'), amount: `- ${format(withheld)}` }]),
    { label: label('payments'), amount: `- ${format(totalPaid)}` },
    { label: label('toPay'), amount: format(balance) },
  ];
}
