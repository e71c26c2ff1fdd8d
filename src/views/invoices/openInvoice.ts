import { markRaw } from 'vue';
import type { Id } from '@/core/company';
import { silently } from '@/core/failures';
import { currentVisit } from '@/core/visit';
import { openDocument } from '@/documents/openDocument';
import { loadLists } from '@/forms/countries';
import { getNumberTemplates } from '@/services/numberTemplates';
import { getTerms } from '@/services/terms';
import { conversions } from './conversions';
import { draftOf, type InvoiceContext, type InvoiceLists, newDraft } from './invoice';
import { getInvoiceById } from './invoicesService';

interface Opening {
  id?: Id;
  /** What a new invoice is made from. */
  from?: { kind: keyof typeof conversions; id: Id };
}

/** Everything that the form needs for a new invoice, or for the one with this id. */
export async function openInvoice({ id, from }: Opening = {}): Promise<InvoiceContext> {
  const visit = currentVisit();
  const [document, lists] = await Promise.all([
    openDocument('invoice', {
      stored: id === undefined ? undefined : getInvoiceById(id),
      source: from && conversions[from.kind](from.id),
    }),
    loadLists<InvoiceLists>({ numberings: getNumberTemplates, terms: getTerms }, { ...silently, visit }),
  ]);
  const context = document as InvoiceContext;
  context.lists = markRaw({ ...document.lists, numberings: [], terms: [], ...lists });
  Object.assign(context.record, context.stored ? draftOf(context) : newDraft(context));
  return context;
}
