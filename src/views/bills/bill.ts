/*
 * Converts bills between three shapes: the stored bill, the record that the form edits, and the
 * body of a request. `draftOf` or `newDraft` supplies the fields that a general document lacks,
 * and `bodyOf` turns the edited record back into what the service expects. The provider is called
 * `client` while it is edited, so both directions rename it. The rules of a country travel in the
 * context and have the last word on the body.
 */
import {
  bodyOf as documentBody,
  type DocumentContext,
  type DocumentDraft,
  type DocumentLists,
} from '@/documents/document';
import type { DocumentLine } from '@/documents/line';
import { withEnteredAmount } from '@/documents/retentions';
import type { Check } from '@/forms/checks';
import type { CountryForm } from '@/forms/countries';
import type { Field } from '@/forms/fields';
import type { Retention } from '@/services/retentions';
import type { Bill } from './billsService';

export interface BillDraft extends DocumentDraft {
  /** The number that the provider has printed on the bill. */
  number: string;
  /** Dominican Republic: the provider's bills have no number, so the service assigns one. */
  informalProvider: boolean;
  /** Dominican Republic. `null` if it wasn't stored. */
  subjectToProportionality: boolean | null;
}

interface BillLists extends DocumentLists {
  /** Including inactive ones. */
  retentions?: Retention[];
}

export interface BillContext extends DocumentContext {
  record: BillDraft;
  /**
   * Missing for a new bill. The form uses this to tell creating from editing.
   */
  stored?: Bill;
  lists: BillLists;
  countryRules: BillCountryRules;
}

export type BillField = Field<BillContext>;
export type BillCheck = Check<BillContext>;

/**
 * `body` returns only the fields that differ; they replace those of the general body.
 */
export interface BillCountryRules extends Pick<CountryForm<BillContext, object, object>, 'checks' | 'body'> {
  /** Further fields below the number and below the warehouse. */
  fields: { afterNumber?: BillField[]; afterWarehouse?: BillField[] };
  /** The label of the number. Default: "invoiceNumber". */
  numberLabel?: string;
}

/** The initial values that only bills have. */
export const newDraft = () => ({
  number: '',
  informalProvider: false,
  subjectToProportionality: false,
  retentions: [],
});

const yesOrNo = { yes: true, no: false };

/**
 * Returns only the bill's own fields, to be laid over the record of the general document. A
 * missing number becomes '', and a missing answer about proportionality becomes `null` rather than
 * `false`. Retention amounts may be stored as text, so they are converted before the entered
 * amount is derived from them.
 */
export function draftOf({ stored, pricing }: Pick<BillContext, 'pricing'> & { stored: Bill }) {
  const { provider, numberTemplate, subjectToProportionality, retentions } = stored;
  return {
    client: provider,
    number: String(numberTemplate?.number ?? ''),
    informalProvider: Boolean(numberTemplate?.informalProvider),
    subjectToProportionality: subjectToProportionality ? yesOrNo[subjectToProportionality] : null,
    retentions: retentions?.map((retention) =>
      withEnteredAmount({ ...retention, amount: Number(retention.amount) }, pricing),
    ),
  };
}

/** Lines of categories are sent with their entered price and its currency. */
function withInitialPrice(line: DocumentLine, { lists, record }: BillContext): DocumentLine {
  const { typeItem, enteredPrice } = line;
  // Items have no `typeItem` and pass unchanged, as do categories without an entered price.
  if (!typeItem || !enteredPrice) return line;
  // Without a list of currencies, the bill's own currency is the only candidate. If no code
  // matches, the currency is `undefined`. For example, 8000 entered with the code 'COP' gives
  // `initialPriceCategory: 8000` and the whole peso object as its currency.
  const { currencies = [record.currencyTemp] } = lists;
  const currency = currencies.find(({ code }) => code === enteredPrice.code);
  const initialPrice = { initialPriceCategory: enteredPrice.price, initialPriceCategoryCurrency: currency };
  return { ...line, ...initialPrice };
}

export function bodyOf(context: BillContext) {
  const { record, countryRules } = context;
  // The prices go into copies of the lines, so that sending a bill doesn't change the form's
  // record.
  const lines = record.lines.map((line) => withInitialPrice(line, context));
  // The general body is used just for `currency` and `purchases`; the other fields are composed
  // below.
  const { currency, purchases }: { currency?: object; purchases?: object } = documentBody({
    ...context,
    record: { ...record, lines },
  });
  const { id, date, dueDate, observations, number, client, warehouse, retentions } = record;
  const { informalProvider, subjectToProportionality } = record;
  // The country's fields are spread last, so they can replace a general value or remove it with
  // `undefined`. `enteredAmount` is removed from retentions in the same way, as it serves only the
  // form.
  return {
    id,
    date,
    dueDate,
    observations,
    currency,
    number,
    // "prexif" is the service's spelling.
    numberTemplate: { number, prexif: null, informalProvider },
    subjectToProportionality,
    informalProvider,
    provider: { id: client?.id },
    warehouse: warehouse ? { id: warehouse.id } : undefined,
    purchases,
    retentions: retentions?.map((retention) => ({ ...retention, enteredAmount: undefined })),
    ...countryRules.body?.(context),
  };
}

export type BillAction = 'edit' | 'payment';

/**
 * A legal status blocks editing but not payment, so an open bill with one still offers 'payment'.
 * Closed and void bills get an empty list.
 */
export function actionsOf({ status, stamp }: Pick<Bill, 'status' | 'stamp'>): BillAction[] {
  const isOpen = status === 'open';
  const isEditable = (isOpen || status === 'draft') && !stamp?.legalStatus;
  return [...(isEditable ? (['edit'] as const) : []), ...(isOpen ? (['payment'] as const) : [])];
}
