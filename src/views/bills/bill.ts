import {
  bodyOf as documentBody,
  type DocumentContext,
  type DocumentDraft,
  type DocumentLists,
} from '@/documents/document';
import type { DocumentLine } from '@/documents/line';
import { rememberEnteredAmount } from '@/documents/retentions';
import type { Check } from '@/forms/checks';
import type { CountryForm } from '@/forms/countries';
import type { Field } from '@/forms/fields';
import type { Retention } from '@/services/retentions';
import type { Bill } from './billsService';

export interface BillDraft extends DocumentDraft {
  /** The provider's own, as it stands on the paper. */
  number: string;
  /** Dominican Republic: such a provider writes no number. */
  informalProvider: boolean;
  /** Dominican Republic; nothing while nobody has said. */
  subjectToProportionality: boolean | null;
}

interface BillLists extends DocumentLists {
  /** Inactive ones, too. */
  retentions?: Retention[];
}

export interface BillContext extends DocumentContext {
  record: BillDraft;
  stored?: Bill;
  lists: BillLists;
  countryRules: BillCountryRules;
}

export type BillField = Field<BillContext>;
export type BillCheck = Check<BillContext>;

/** What is a country's own about bills. */
export interface BillCountryRules extends Pick<CountryForm<BillContext, object, object>, 'checks' | 'body'> {
  /** Its rows below the number, and below the warehouse. */
  fields: { number?: BillField[]; warehouse?: BillField[] };
  /** What the number is called, if not as usual. */
  numberLabel?: string;
}

/** What a new bill has beside what all documents do. */
export const newDraft = () => ({
  number: '',
  informalProvider: false,
  subjectToProportionality: false,
  retentions: [],
});

const answers = { yes: true, no: false };

/** What a stored bill has beside what all documents do. */
export function draftOf({ stored, pricing }: Pick<BillContext, 'pricing'> & { stored: Bill }) {
  const { provider, numberTemplate, subjectToProportionality: answer, retentions } = stored;
  return {
    client: provider,
    number: String(numberTemplate?.number ?? ''),
    informalProvider: Boolean(numberTemplate?.informalProvider),
    subjectToProportionality: answer ? answers[answer] : null,
    retentions: retentions?.map((one) =>
      rememberEnteredAmount({ ...one, amount: Number(one.amount) }, pricing),
    ),
  };
}

/** An account also says what it was entered with, in the service's own names. */
function withOrigin(line: DocumentLine, { lists, record }: BillContext): DocumentLine {
  const { typeItem, enteredPrice } = line;
  if (!typeItem || !enteredPrice) return line;
  const { currencies = [record.currencyTemp] } = lists;
  const currency = currencies.find(({ code }) => code === enteredPrice.code);
  const origin = { initialPriceCategory: enteredPrice.price, initialPriceCategoryCurrency: currency };
  return { ...line, ...origin };
}

export function bodyOf(context: BillContext) {
  const { record, countryRules } = context;
  const lines = record.lines.map((line) => withOrigin(line, context));
  const { currency, purchases }: { currency?: object; purchases?: object } = documentBody({
    ...context,
    record: { ...record, lines },
  });
  const { id, date, dueDate, observations, number, client, warehouse, retentions } = record;
  const { informalProvider, subjectToProportionality } = record;
  return {
    id,
    date,
    dueDate,
    observations,
    currency,
    number,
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

/** What can be done with a stored bill. */
export function actionsOf({ status, stamp }: Pick<Bill, 'status' | 'stamp'>): BillAction[] {
  const isOpen = status === 'open';
  const isEditable = (isOpen || status === 'draft') && !stamp?.legalStatus;
  return [...(isEditable ? (['edit'] as const) : []), ...(isOpen ? (['payment'] as const) : [])];
}
