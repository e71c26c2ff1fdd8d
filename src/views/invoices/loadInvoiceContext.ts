/*
 * Gathers what the invoice form needs into one reactive context: the document, the country's rules
 * and the option lists. The document comes from a stored invoice, an estimate, a remission or
 * nothing. These parts load in parallel, and the client's contact is added later, whenever it
 * arrives.
 */
import { markRaw, reactive } from 'vue';
import { getCompanyCountry, type Id } from '@/core/company';
import { reportOnly, tryLoad } from '@/core/failures';
import { currentVisit, type ScreenVisit } from '@/core/visit';
import { loadDocumentContext } from '@/documents/form/loadDocumentContext';
import { loadLists } from '@/forms/optionLists';
import { getCostCenters } from '@/services/costCenters';
import { getNumberTemplates } from '@/services/numberTemplates';
import { getTerms } from '@/services/terms';
import { getContactById } from '@/views/contacts/contactsService';
import { fromEstimate, fromRemission } from './conversions';
import { loadInvoiceRules } from './countries';
import { addInvoiceFields, type InvoiceContext, type InvoiceLists, type InvoiceSource } from './invoice';
import { getInvoiceById } from './invoicesService';

interface LoadOptions {
  /** Missing for a new invoice, which can be made from an estimate or a remission. */
  id?: Id;
  estimateId?: Id;
  remissionId?: Id;
}

function sourceOf({ estimateId, remissionId }: LoadOptions): Promise<InvoiceSource> | undefined {
  // Compares with undefined, so an id of 0 still counts. If both ids are given, the estimate wins.
  if (estimateId !== undefined) return fromEstimate(estimateId);
  return remissionId === undefined ? undefined : fromRemission(remissionId);
}

/** A stored invoice and its client's current contact record. The form doesn't wait for the contact. */
function loadStored(id: Id, visit: ScreenVisit) {
  const invoice = getInvoiceById(id);
  // If the invoice fails, the contact just stays undefined. The failure itself travels on through
  // `invoice`, so it isn't raised twice.
  const contact = invoice.then(
    ({ client }) => client && tryLoad(getContactById(client.id), { ...reportOnly, visit }),
    () => undefined,
  );
  return { invoice, contact };
}

export async function loadInvoiceContext({ id, ...sourceIds }: LoadOptions = {}): Promise<InvoiceContext> {
  // Read before the first `await`, while the screen that asked for the invoice is still the
  // current one.
  const visit = currentVisit();
  const rulesPromise = loadInvoiceRules(getCompanyCountry());
  const stored = id === undefined ? undefined : loadStored(id, visit);
  // The country's lists need its rules, so they chain on the same promise rather than wait for the
  // document.
  const [countryRules, document, lists, countryLists] = await Promise.all([
    rulesPromise,
    loadDocumentContext('invoice', {
      stored: stored?.invoice,
      source: sourceOf(sourceIds),
    }),
    loadLists<InvoiceLists>(
      { numberTemplates: getNumberTemplates, terms: getTerms, costCenters: getCostCenters },
      { ...reportOnly, visit },
    ),
    rulesPromise.then(({ lists: requests = {} }) => loadLists<InvoiceLists>(requests, { visit })),
  ]);
  // `markRaw` keeps Vue from making the rules and lists reactive. A country's list replaces a
  // general one with the same name.
  const context = reactive({
    ...document,
    record: Object.assign(document.record, { documentInvoice: 'invoice' } as const),
    countryRules: markRaw(countryRules),
    lists: markRaw({ ...document.lists, ...lists, ...countryLists }),
  }) as InvoiceContext;
  // Assigned through the reactive object, so the form notices the late contact. Null stands for a
  // contact that couldn't be loaded.
  void stored?.contact.then((contact = null) => (context.contact = contact));
  // Only if the user is still on the page, because `addInvoiceFields` may show a message.
  if (visit.isActive) addInvoiceFields(context);
  return context;
}
