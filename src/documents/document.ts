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

/** The data of a document's form: related records as whole objects, other fields as in the response. */
export interface DocumentDraft extends Partial<
  Omit<StoredDocument, keyof StoredLines | 'date' | 'currency' | 'comments' | 'total'>
> {
  date: string;
  /** Days until the document is due, or "manual" if the user sets the due date. */
  term?: number | 'manual';
  /** The selected currency. Always set, unlike a stored `currency`. */
  currencyTemp: Currency;
  lines: readonly DocumentLine[];
  /** `null` if the user has cleared it. */
  priceList?: StoredDocument['priceList'];
  /** Only for bills and expenses. */
  retentions?: DocumentRetention[];
  /** A new comment. */
  commentTemp?: string;
  /** The stored comments, without removed ones. */
  commentsTemp?: string[];
  /** Argentina: "PRODUCTS", "SERVICES" or "PRODUCTS_SERVICES". */
  saleConcept?: string;
  /** Only for invoices: "invoice", "saleTicket" or "provisionalDocument". */
  documentInvoice?: string;
}

/** The options of the selects. A list that couldn't be loaded is `undefined`. */
export interface DocumentLists {
  /** Including inactive ones, because stored lines may have them. */
  taxes?: Tax[];
  priceLists?: PriceList[];
  /** Including the document's and the company's. */
  currencies?: Currency[];
  /** Including inactive ones. */
  warehouses?: Warehouse[];
  /** Loaded only if lines can have import numbers. */
  customFields?: CustomField[];
}

/** A stored document in a form. Without `total`: expenses have none, and forms add up the lines. */
export type LoadedDocument = Omit<StoredDocument, 'total'>;

export interface DocumentContext {
  record: DocumentDraft;
  /** The document as it was loaded. */
  stored?: LoadedDocument;
  /** The document that a new one is made from. */
  source?: Partial<StoredDocument>;
  kind: DocumentKind;
  /** The basis of the current prices. `reprice` replaces it. */
  pricing: Pricing;
  /** The due date that follows from the document's date or the client's term. */
  autoDueDate?: AutoValue<string | undefined>;
  lists: DocumentLists;
  country: CountryVersion;
  company: CompanyDetails | null;
  /** Only without price lists: suggests a price, such as the latest purchase price. */
  suggestPrice?: (product: Product, pricing: Pricing) => Promise<EnteredPrice | undefined>;
  /** The lines that a change of warehouse has removed, kept until the user enters new ones. */
  removedLines?: Pick<DocumentDraft, 'warehouse' | 'lines'> & Pick<DocumentContext, 'pricing'>;
}

/** The context of a bill or an expense. */
export interface PurchaseContext extends DocumentContext {
  lists: DocumentLists & { retentions?: Retention[] };
}

/** The context before the draft exists. */
type InitialContext = Omit<DocumentContext, 'record' | 'pricing'>;

export const isActive = ({ status }: { status?: string }): boolean => status === 'active';

export const addDays = (date: string, days: number): string =>
  dayjs(date).add(days, 'day').format('YYYY-MM-DD');

export const companyCurrencyOf = (company: CompanyDetails | null): Currency => ({
  code: '',
  ...company?.currency,
});

/** The document's currency, or else the company's. */
export const currencyOf = (
  { currency }: Pick<StoredDocument, 'currency'>,
  company: CompanyDetails | null,
): Currency => {
  const companyCurrency = companyCurrencyOf(company);
  return currency && currency.code !== companyCurrency.code ? currency : companyCurrency;
};

/** The stored warehouse. For a new document, the source's if it is still active, or else the first active one. */
function warehouseOf({
  stored,
  source,
  kind,
  lists: { warehouses },
}: InitialContext): DocumentDraft['warehouse'] {
  if (stored)
    return (
      stored.warehouse ??
      warehouses?.find((warehouse) => isSameRecord(warehouse, kind.storedDefaults.warehouse))
    );
  const active = warehouses?.filter(isActive);
  return findInList(active, source?.warehouse) ?? active?.[0];
}

/** The client's price list, if it is still offered. The default is list 1. */
export const clientPriceList = (
  client: DocumentDraft['client'],
  { priceLists }: DocumentLists,
): DocumentDraft['priceList'] =>
  client ? findInList(priceLists, { id: 1, ...client.priceList }) : undefined;

function initialPriceList({ stored, source, kind, lists }: InitialContext): DocumentDraft['priceList'] {
  const { priceLists } = lists;
  if (!stored) return findInList(priceLists, source?.priceList) ?? clientPriceList(source?.client, lists);
  const { priceList } = stored;
  if (!priceList) return kind.storedDefaults.priceList && priceLists?.[0];
  return kind.unavailablePriceList === 'keep' || findInList(priceLists, priceList) ? priceList : undefined;
}

/** The initial price list, or the client's if the user has chosen another client before the lists were loaded. */
function priceListOf(context: DocumentContext): DocumentDraft['priceList'] {
  const { record, stored, source = stored, kind, lists } = context;
  const initial = initialPriceList(context);
  if (isSameRecord(record.client ?? '', source?.client ?? '')) return initial;
  return (
    clientPriceList(record.client, lists) ?? (kind.unavailablePriceList === 'keep' ? initial : undefined)
  );
}

/** The default warehouse and price list, which depend on the loaded lists. */
export const listDefaults: ListDefaults<DocumentContext> = { warehouse: warehouseOf, priceList: priceListOf };

export const newDraft = ({ kind, company }: InitialContext): DocumentDraft => {
  const date = dayjs().format('YYYY-MM-DD');
  return {
    date,
    dueDate: kind.defaultDueDays === undefined ? undefined : addDays(date, kind.defaultDueDays),
    term: 'manual',
    client: null,
    seller: null,
    currencyTemp: companyCurrencyOf(company),
    lines: [],
    anotation: kind.startsWithCompanyNotes ? company?.invoicePreferences?.defaultAnotation : undefined,
  };
};

const noLines = {
  items: undefined,
  purchases: undefined,
  categories: undefined,
} satisfies Record<keyof StoredLines, undefined>;

/** Removes the stored lines, because the form has them in `lines`. */
export const withoutLines = <Document extends StoredLines>(document: Document) => ({
  ...document,
  ...noLines,
});

/** The form's data for a stored document, still without lines. */
export function draftOf(stored: LoadedDocument, { kind, company }: InitialContext): DocumentDraft {
  const comments = stored.comments?.map(({ comment }) => comment);
  return {
    ...withoutLines(stored),
    term: 'manual',
    currencyTemp: currencyOf(stored, company),
    commentsTemp: kind.notes.includes('storedComments') ? comments : undefined,
    lines: [],
  };
}

/** Everything that the line prices depend on. If the user clears the price list, the previous one still applies. */
export const pricingOf = (
  { record, kind, lists, company }: InitialContext & Pick<DocumentContext, 'record'>,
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
    currency: currencyTemp.code === pricing.companyCurrency ? kind.sentCompanyCurrency : currencyTemp,
    // The service adds a new comment to the stored ones.
    comments: commentTemp ? [commentTemp] : commentsTemp,
    lines: undefined,
    ...kind.sentLines(record.lines.map((line) => lineBody(line, context))),
  };
}
