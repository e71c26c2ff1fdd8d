import { markRaw, reactive } from 'vue';
import { getCompanyCountry, type Id } from '@/core/company';
import { reportOnly, tryLoad } from '@/core/failures';
import { currentVisit, type ScreenVisit } from '@/core/visit';
import { openDocument } from '@/documents/form/openDocument';
import { loadLists } from '@/forms/optionLists';
import { getCostCenters } from '@/services/costCenters';
import { getNumberTemplates } from '@/services/numberTemplates';
import { getTerms } from '@/services/terms';
import { getContactById } from '@/views/contacts/contactsService';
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

/** A stored invoice, and its client as the contacts have it. The form waits only for the first. */
function readStored(id: Id, visit: ScreenVisit) {
  const invoice = getInvoiceById(id);
  const contact = invoice.then(
    ({ client }) => client && tryLoad(getContactById(client.id), { ...reportOnly, visit }),
    () => undefined,
  );
  return { invoice, contact };
}

/** Everything that the form needs for a new invoice, or for the one with this id. */
export async function openInvoice({ id, ...source }: Opening = {}): Promise<InvoiceContext> {
  const visit = currentVisit();
  const file = invoiceCountry(getCompanyCountry());
  const reading = id === undefined ? undefined : readStored(id, visit);
  const [countryRules, document, lists, countryLists] = await Promise.all([
    file,
    openDocument('invoice', {
      stored: reading?.invoice,
      source: sourceOf(source),
    }),
    loadLists<InvoiceLists>(
      { numberings: getNumberTemplates, terms: getTerms, costCenters: getCostCenters },
      { ...reportOnly, visit },
    ),
    file.then(({ lists: calls = {} }) => loadLists<InvoiceLists>(calls, { visit })),
  ]);
  const context = reactive({
    ...document,
    record: Object.assign(document.record, { documentInvoice: 'invoice' } as const),
    countryRules: markRaw(countryRules),
    lists: markRaw({ ...document.lists, ...lists, ...countryLists }),
  }) as InvoiceContext;
  void reading?.contact.then((contact = null) => (context.contact = contact));
  // This may tell the user something, which is only for those who still wait for the form.
  if (visit.isActive) fillIn(context);
  return context;
}
