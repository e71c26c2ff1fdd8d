import { markRaw } from 'vue';
import { getApplicationVersion, type Id } from '@/core/company';
import { silently } from '@/core/failures';
import { currentVisit } from '@/core/visit';
import { openDocument } from '@/documents/form/openDocument';
import { loadLists } from '@/forms/countries';
import { getCostCenters } from '@/services/costCenters';
import { getNumberTemplates } from '@/services/numberTemplates';
import { getTerms } from '@/services/terms';
import { fromEstimate, fromRemission } from './conversions';
import { invoiceCountry } from './countries';
import { fillIn, type InvoiceContext, type InvoiceLists, type InvoiceSource } from './invoice';
import { getInvoiceById } from './invoicesService';

interface Opening {
  id?: Id;
  /** What a new invoice is made from. */
  estimateId?: Id;
  remissionId?: Id;
}

function sourceOf({ estimateId, remissionId }: Opening): Promise<InvoiceSource> | undefined {
  if (estimateId !== undefined) return fromEstimate(estimateId);
  return remissionId === undefined ? undefined : fromRemission(remissionId);
}

/** Everything that the form needs for a new invoice, or for the one with this id. */
export async function openInvoice({ id, ...source }: Opening = {}): Promise<InvoiceContext> {
  const visit = currentVisit();
  const file = invoiceCountry(getApplicationVersion());
  const [country, document, lists, own] = await Promise.all([
    file,
    openDocument('invoice', {
      stored: id === undefined ? undefined : getInvoiceById(id),
      source: sourceOf(source),
    }),
    loadLists<InvoiceLists>(
      { numberings: getNumberTemplates, terms: getTerms, costCenters: getCostCenters },
      { ...silently, visit },
    ),
    file.then(({ lists: calls = {} }) => loadLists<InvoiceLists>(calls, { visit })),
  ]);
  const context: InvoiceContext = {
    ...document,
    record: Object.assign(document.record, { documentInvoice: 'invoice' } as const),
    country: markRaw(country),
    lists: markRaw({ ...document.lists, ...lists, ...own }),
  };
  // This may tell the user something, which is only for those who still wait for the form.
  if (visit.current) fillIn(context);
  return context;
}
