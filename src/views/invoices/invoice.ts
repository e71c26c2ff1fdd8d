import dayjs from 'dayjs';
import type { Id } from '@/core/company';
import {
  bodyOf as documentBody,
  type DocumentContext,
  type DocumentDraft,
  type DocumentLists,
  totalsOf,
} from '@/documents/document';
import type { StoredDocument } from '@/documents/stored';
import { isSameChoice } from '@/forms/fields';
import type { NumberTemplate } from '@/services/numberTemplates';
import type { Term } from '@/services/terms';
import type { DocumentStamp, Invoice, InvoiceNumbering } from './invoicesService';
import { documentOf, firstNumbering, type Numbered, numberingsFor, storedNumbering } from './numberings';

/** What an invoice was made from goes along with it. */
interface Origin {
  estimate?: Invoice['estimate'] | Id;
  estimateTemp?: object[];
  /** The remissions that it bills. */
  remissionsTemp?: { id: Id }[];
}

export type InvoiceSource = Partial<StoredDocument> & Origin;

export interface InvoiceDraft extends DocumentDraft, Numbered, Origin {
  numberTemplate?: InvoiceNumbering | null;
  stamp?: DocumentStamp | null;
  costCenter?: Id;
  termsConditions?: string | null;
}

export interface InvoiceLists extends DocumentLists {
  numberings: NumberTemplate[];
  terms: Term[];
}

export interface InvoiceContext extends DocumentContext {
  record: InvoiceDraft;
  stored?: Invoice;
  lists: InvoiceLists;
}

/** The term that leads from one day to the other. */
function termOf({ date, dueDate }: InvoiceDraft, terms: readonly Term[]): InvoiceDraft['term'] {
  const days = dayjs(dueDate).diff(date, 'day');
  return terms.some((term) => Number(term.days) === days) ? days : 'manual';
}

/** What a new invoice has beside what all documents do. */
export function newDraft({ record, lists, company, version }: InvoiceContext): Partial<InvoiceDraft> {
  const document: Numbered = { documentInvoice: 'invoice' };
  return {
    ...document,
    status: 'open',
    // The dates of an estimate stay, whatever was agreed with the client.
    term: record.estimate ? termOf(record, lists.terms) : record.term,
    numberTemplate: firstNumbering(numberingsFor(lists.numberings, document, version), version),
    stamp: company?.settings?.canStampInvoices ? { generateStamp: true } : undefined,
  };
}

/** The same of a loaded one. */
export function draftOf({ record, stored, lists, version }: InvoiceContext): Partial<InvoiceDraft> {
  const { numberTemplate, remissions, costCenter } = stored!;
  const series = storedNumbering(numberTemplate, lists.numberings);
  return {
    ...documentOf(series, version),
    term: termOf(record, lists.terms),
    numberTemplate: series,
    costCenter: costCenter?.id,
    remissionsTemp: remissions?.length ? remissions : undefined,
  };
}

/** The request's body: always a new object, so that a refused save can be tried again. */
export function bodyOf(context: InvoiceContext) {
  const { record, stored } = context;
  const billed = record.remissionsTemp?.filter((remission) =>
    record.lines.some((line) => isSameChoice(line.remission, remission)),
  );
  return {
    ...documentBody(context),
    datetime: dayjs().format('YYYY-MM-DD HH:mm:ss'),
    total: stored && totalsOf(context).total,
    remissionsTemp: billed,
    remissions: billed?.map(({ id }) => Number(id)),
    documentInvoice: undefined,
    invoiceTypeCRI: undefined,
  };
}
