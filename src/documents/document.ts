import dayjs from 'dayjs';
import type { CompanyDetails, CountryVersion } from '@/core/company';
import { findInList, isSameRecord } from '@/forms/fields';
import type { ListDefaults } from '@/forms/optionLists';
import type { Currency } from '@/services/currencies';
import type { CustomField } from '@/services/customFields';
import type { PriceList } from '@/services/priceLists';
import type { Retention } from '@/services/retentions';
import type { Tax } from '@/services/taxes';
import type { Warehouse } from '@/services/warehouses';
import type { AutoValue } from './autoValue';
import type { DocumentKind } from './kinds';
import { type DocumentLine, type EnteredPrice, lineBody, type Product } from './line';
import { type Pricing, roundings } from './money';
import type { DocumentRetention } from './retentions';
import type { StoredDocument, StoredLines } from './stored';
import { type DocumentTotals, sumLines } from './totals';

/** A document as its form holds it, in every kind: other records whole, and all else that was read. */
export interface DocumentDraft extends Partial<
  Omit<StoredDocument, keyof StoredLines | 'date' | 'currency' | 'comments' | 'total'>
> {
  date: string;
  /** The days of the chosen term, unless the user sets the day by hand. */
  term?: number | 'manual';
  /** The chosen currency, also where it is the company's own. */
  currencyTemp: Currency;
  lines: readonly DocumentLine[];
  /** Null once the user has taken it off. */
  priceList?: StoredDocument['priceList'];
  /** What is withheld of a purchase. */
  retentions?: DocumentRetention[];
  /** A comment to add, and the stored ones that stay. */
  commentTemp?: string;
  commentsTemp?: string[];
  /** Argentina: what the sale is about. */
  saleConcept?: string;
  /** What an invoice is, where there are sale tickets, too. */
  documentInvoice?: string;
}

/** What the fields offer; a list that couldn't be read is missing. */
export interface DocumentLists {
  /** All of them: lines keep a tax that is out of force by now. */
  taxes?: Tax[];
  priceLists?: PriceList[];
  /** The document's own and the company's among them. */
  currencies?: Currency[];
  /** All of them. */
  warehouses?: Warehouse[];
  /** Only where lines have import numbers. */
  customFields?: CustomField[];
}

/** A stored document in its form, which adds up the lines itself: an expense has no total. */
export type OpenedDocument = Omit<StoredDocument, 'total'>;

export interface DocumentContext {
  record: DocumentDraft;
  /** The document as the service gave it; a new one has none. */
  stored?: OpenedDocument;
  /** What a new one is made from. */
  source?: Partial<StoredDocument>;
  kind: DocumentKind;
  /** What the lines are priced by now. Whoever sets another currency or price list calls `reprice`, which renews it. */
  pricing: Pricing;
  /** The due date that follows from the document's date or the client's term. */
  autoDueDate?: AutoValue<string | undefined>;
  lists: DocumentLists;
  country: CountryVersion;
  company: CompanyDetails | null;
  /** What a product costs that no price list has, such as what was paid for it last. */
  propose?: (product: Product, pricing: Pricing) => Promise<EnteredPrice | undefined>;
  /** The lines that were removed because the user chose another warehouse, until new ones are entered. */
  removedLines?: Pick<DocumentDraft, 'warehouse' | 'lines'> & Pick<DocumentContext, 'pricing'>;
}

/** Bills and expenses also offer what can be withheld of them. */
export interface PurchaseContext extends DocumentContext {
  lists: DocumentLists & { retentions?: Retention[] };
}

/** A document before it has its record. */
type Opening = Omit<DocumentContext, 'record' | 'pricing'>;

export const isActive = ({ status }: { status?: string }): boolean => status === 'active';

export const dayAfter = (date: string, days: number): string =>
  dayjs(date).add(days, 'day').format('YYYY-MM-DD');

export const companyCurrencyOf = (company: CompanyDetails | null): Currency => ({
  code: '',
  ...company?.currency,
});

/** What a document is written in. */
export const currencyOf = (
  { currency }: Pick<StoredDocument, 'currency'>,
  company: CompanyDetails | null,
): Currency => {
  const companyCurrency = companyCurrencyOf(company);
  return currency && currency.code !== companyCurrency.code ? currency : companyCurrency;
};

/** The one that a document is about, or what it starts with. That of a source may have closed since. */
function warehouseOf({ stored, source, kind, lists: { warehouses } }: Opening): DocumentDraft['warehouse'] {
  if (stored)
    return stored.warehouse ?? warehouses?.find((one) => isSameRecord(one, kind.storedDefaults.warehouse));
  const open = warehouses?.filter(isActive);
  return findInList(open, source?.warehouse) ?? open?.[0];
}

/** What was agreed with a client, as long as it is offered. List 1 is the general one. */
export const agreedPriceList = (
  client: DocumentDraft['client'],
  { priceLists }: DocumentLists,
): DocumentDraft['priceList'] =>
  client ? findInList(priceLists, { id: 1, ...client.priceList }) : undefined;

/** The price list that a document starts with. */
function firstPriceList({ stored, source, kind, lists }: Opening): DocumentDraft['priceList'] {
  const { priceLists } = lists;
  if (!stored) return findInList(priceLists, source?.priceList) ?? agreedPriceList(source?.client, lists);
  const { priceList } = stored;
  if (!priceList) return kind.storedDefaults.priceList && priceLists?.[0];
  return kind.unavailablePriceList === 'keep' || findInList(priceLists, priceList) ? priceList : undefined;
}

/** The price list of a document whose client may be another one by now. */
function priceListOf(context: DocumentContext): DocumentDraft['priceList'] {
  const { record, stored, source = stored, kind, lists } = context;
  const first = firstPriceList(context);
  if (isSameRecord(record.client ?? '', source?.client ?? '')) return first;
  return agreedPriceList(record.client, lists) ?? (kind.unavailablePriceList === 'keep' ? first : undefined);
}

/** What the lists decide that documents of every kind offer. */
export const listRules: ListDefaults<DocumentContext> = { warehouse: warehouseOf, priceList: priceListOf };

export const newDraft = ({ kind, company }: Opening): DocumentDraft => {
  const date = dayjs().format('YYYY-MM-DD');
  return {
    date,
    dueDate: kind.defaultDueDays === undefined ? undefined : dayAfter(date, kind.defaultDueDays),
    term: 'manual',
    client: null,
    seller: null,
    currencyTemp: companyCurrencyOf(company),
    lines: [],
    anotation: kind.companyNotes ? company?.invoicePreferences?.defaultAnotation : undefined,
  };
};

const noLines = {
  items: undefined,
  purchases: undefined,
  categories: undefined,
} satisfies Record<keyof StoredLines, undefined>;

/** The form holds the lines in one place, whatever the kind. */
export const withoutLines = <Document extends StoredLines>(document: Document) => ({
  ...document,
  ...noLines,
});

/** A loaded document as the form holds it, but for its lines. */
export function draftOf(stored: OpenedDocument, { kind, company }: Opening): DocumentDraft {
  const comments = stored.comments?.map(({ comment }) => comment);
  return {
    ...withoutLines(stored),
    term: 'manual',
    currencyTemp: currencyOf(stored, company),
    commentsTemp: kind.notes.includes('storedComments') ? comments : undefined,
    lines: [],
  };
}

/** All that its lines are priced by. Without a price list, the one before goes on counting. */
export const pricingOf = (
  { record, kind, lists, company }: Opening & Pick<DocumentContext, 'record'>,
  before?: Pick<Pricing, 'priceList'>,
): Pricing => {
  const companyCurrency = companyCurrencyOf(company).code;
  const { currencies = [record.currencyTemp] } = lists;
  const rates = currencies.map(({ code, exchangeRate }) => [code, Number(exchangeRate)] as const);
  return {
    companyCurrency,
    documentCurrency: record.currencyTemp.code,
    rates: { ...Object.fromEntries(rates), [companyCurrency]: 1 },
    priceList: record.priceList ?? before?.priceList,
    round: roundings[kind.priceRounding](company),
  };
};

export const totalsOf = ({ record, kind, company }: DocumentContext): DocumentTotals =>
  sumLines(record.lines, { round: roundings[kind.totalRounding](company) });

export function bodyOf(context: DocumentContext) {
  const { record, kind, pricing, stored } = context;
  const { currencyTemp, commentTemp, commentsTemp = stored?.comments, priceList } = record;
  return {
    ...record,
    term: undefined,
    priceList: priceList === null ? '' : priceList,
    currency: currencyTemp.code === pricing.companyCurrency ? kind.ownCurrency : currencyTemp,
    comments: commentTemp ? [commentTemp] : commentsTemp,
    lines: undefined,
    ...kind.sentLines(record.lines.map((line) => lineBody(line, context))),
  };
}
