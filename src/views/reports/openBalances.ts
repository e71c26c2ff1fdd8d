/*
 * Describes the two reports on open balances, for invoices and for bills, and works out their rows
 * and totals. An entry of `reports` holds what differs between the two: requests, texts, paths and
 * tracking. The other functions work on `OpenDocument`, which fits both kinds. Rows and totals get
 * their amounts from `amountOwed`, so they convert currencies in the same way, but only the total
 * leaves out documents with a future date.
 */
import dayjs from 'dayjs';
import { trackAppAccountsPayableVisited, trackAppAccountsReceivableVisited } from '@/core/analytics';
import { getCompanyDetails, type Id } from '@/core/company';
import { filters } from '@/core/filters';
import type { ScreenPath } from '@/core/paths';
import type { DocumentRow } from '@/documents/detail/cards';
import { companyCurrencyOf } from '@/documents/document';
import { documentNumber } from '@/documents/documentNumber';
import { roundWithMathRound } from '@/documents/money';
import { searchFieldsFor } from '@/documents/searchFields';
import type { NumberLike } from '@/documents/stored';
import { sum } from '@/documents/totals';
import { typeAndNumber } from '@/documents/typeAndNumber';
import type { Field } from '@/forms/fields';
import { label, type MessageKey } from '@/i18n';
import { getOpenBills, searchOpenBills } from '@/views/bills/billsService';
import {
  getOpenInvoices,
  type InvoiceNumberTemplate,
  type InvoiceSearchFilter,
  type PagedList,
  searchOpenInvoices,
} from '@/views/invoices/invoicesService';

/** The fields of an invoice or a bill that the reports need. */
export interface OpenDocument {
  id: Id;
  date: string;
  /**
   * May be a number or a text such as "12.5", so it is parsed before any arithmetic.
   */
  balance?: NumberLike;
  /**
   * Missing or null means the company's own currency.
   */
  currency?: { code: string; exchangeRate?: NumberLike } | null;
  numberTemplate?: Partial<InvoiceNumberTemplate> | null;
  client?: { name?: string } | null;
  provider?: { name?: string } | null;
}

type Filters = Field<{ record: InvoiceSearchFilter }>[];

interface Report {
  title: MessageKey;
  fetchPage: (start: number, limit: number) => Promise<PagedList<OpenDocument>>;
  search: (filter: InvoiceSearchFilter) => Promise<PagedList<OpenDocument>>;
  partyFilterLabel: MessageKey;
  /**
   * `undefined` leaves the line out of the row.
   */
  numberText: (document: OpenDocument, options: { isSearchResult: boolean }) => string | undefined;
  detailPath: (id: Id) => ScreenPath;
  onView: () => void;
}

/**
 * `satisfies` checks the entries but keeps their keys, so that `ReportName` is 'receivable' or
 * 'payable' and not any string.
 */
export const reports = {
  receivable: {
    title: 'accountsReceivable',
    fetchPage: getOpenInvoices,
    search: searchOpenInvoices,
    partyFilterLabel: 'client',
    numberText: ({ numberTemplate }, options) =>
      typeAndNumber({ numberTemplate: numberTemplate ?? {} }, options),
    detailPath: (id) => `/invoices-detail/${id}`,
    onView: trackAppAccountsReceivableVisited,
  },
  payable: {
    title: 'accountsPayable',
    fetchPage: getOpenBills,
    search: searchOpenBills,
    partyFilterLabel: 'supplier',
    // A bill without a number gets no text at all, not a label with nothing after it. The search
    // option makes no difference here.
    numberText: ({ numberTemplate }) =>
      numberTemplate?.number
        ? `${label('bill')}: ${documentNumber(numberTemplate, { padded: false })}`
        : undefined,
    detailPath: (id) => `/bills-detail/${id}`,
    onView: trackAppAccountsPayableVisited,
  },
} satisfies Record<string, Report>;

export type ReportName = keyof typeof reports;

export const filtersOf = ({ partyFilterLabel }: Report): Filters => [
  { kind: 'text', path: 'number', label: 'number' },
  ...searchFieldsFor(partyFilterLabel),
];

/**
 * Comparing texts works because both dates have the form YYYY-MM-DD, where alphabetical order is
 * the order of time. A document dated today is already owed.
 */
export const isAlreadyOwed = ({ date }: OpenDocument): boolean => date <= dayjs().format('YYYY-MM-DD');

const isForeign = ({ currency }: OpenDocument): boolean =>
  Boolean(currency) && currency?.code !== companyCurrencyOf(getCompanyDetails()).code;

/** The balance in the company's currency. `NaN` if that needs an exchange rate and the document has none. */
export function amountOwed(document: OpenDocument): number {
  // `String` lets `parseFloat` take numbers and texts alike. A missing balance becomes `NaN`.
  const balance = parseFloat(String(document.balance));
  if (!isForeign(document)) return balance;
  const rate = parseFloat(String(document.currency?.exchangeRate));
  // The comparison is also false for `NaN`, so a missing, unreadable, zero or negative rate gives
  // `NaN` instead of a wrong amount. One such document that is already owed makes the whole total
  // `NaN`.
  return rate > 0 ? balance * rate : NaN;
}

/** Converted balances are rounded to cents before they are added, because each is paid by itself. */
export const totalOf = (documents: OpenDocument[]): number =>
  sum(
    documents
      .filter(isAlreadyOwed)
      .map((document) =>
        isForeign(document) ? roundWithMathRound(amountOwed(document), 2) : amountOwed(document),
      ),
  );

/**
 * Invoices name a client and bills a provider, so the title takes whichever party is there, or
 * stays empty. The amount isn't rounded here before it is formatted.
 */
export const openBalanceRow = (
  report: Report,
  document: OpenDocument,
  isSearchResult: boolean,
): DocumentRow => ({
  title: (document.client ?? document.provider)?.name ?? '',
  lines: [report.numberText(document, { isSearchResult }), filters.dateFormat(document.date)].filter(
    (line) => line !== undefined,
  ),
  amount: filters.currency(amountOwed(document)),
});
