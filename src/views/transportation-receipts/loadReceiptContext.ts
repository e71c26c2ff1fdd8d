/*
 * Gathers everything the receipt page needs into one reactive context. The receipt or source
 * invoice, the option lists and the company are requested in parallel; then the draft is built and
 * the lists are made to fit it. A receipt or invoice that fails to load rejects the whole call,
 * while missing lists are only accepted on the detail page. That page's source invoice follows
 * later, in the background.
 */
import { markRaw, reactive } from 'vue';
import { ServiceError } from '@/core/api';
import { getCompanyCountry, getCompanyDetails, type Id } from '@/core/company';
import { type FailureRules, tryLoad } from '@/core/failures';
import { isActive } from '@/documents/document';
import { choices, includeStored } from '@/forms/fields';
import { loadLists } from '@/forms/optionLists';
import { fetchCompanyDetailsWithSector } from '@/services/company';
import { type City, getAllCities } from '@/services/lookups';
import { getNumberTemplates, type NumberTemplate } from '@/services/numberTemplates';
import { getWarehouses, type Warehouse } from '@/services/warehouses';
import { getInvoiceById } from '@/views/invoices/invoicesService';
import {
  districtName,
  draftOf,
  fromInvoice,
  newDraft,
  numberTemplateFor,
  type ReceiptContext,
  type ReceiptDraft,
  type ReceiptMode,
} from './receipt';
import { getTransportationReceiptById } from './receiptsService';

interface LoadOptions {
  mode: ReceiptMode;
  id?: Id;
  /** The invoice that a new receipt is made from. */
  invoiceId?: Id;
}

/** The page shows what couldn't be loaded. Only a 429 (too many requests) also shows a message. */
export const failuresShownByPage: FailureRules = { on401: 'keepSession', otherwise: 'silent' };

/**
 * The warehouses arrive without the inactive ones, so the places that the draft already uses are
 * passed to `includeStored` separately.
 */
function listsFor(
  { originTemp, destinationTemp, route }: ReceiptDraft,
  warehouses: Pick<Warehouse, 'id' | 'name'>[],
  cities?: City[],
): ReceiptContext['lists'] {
  const districts = includeStored(cities, route.districtOrigin, route.districtDestination);
  // `markRaw` keeps Vue from making thousands of districts reactive.
  return markRaw({
    warehouses: choices(includeStored(warehouses, originTemp, destinationTemp), 'name'),
    districts: choices(districts, (city) => districtName(city) ?? ''),
  });
}

/**
 * `context` has to be the reactive object, or the page wouldn't notice that the invoice has
 * arrived.
 */
async function loadSourceInvoice(context: ReceiptContext, id: Id): Promise<void> {
  context.sourceInvoice = 'loading';
  context.sourceInvoice = await tryLoad(getInvoiceById(id), failuresShownByPage);
}

export async function loadReceiptContext({ mode, id, invoiceId }: LoadOptions): Promise<ReceiptContext> {
  const isNew = mode === 'new';
  // The default for `company` applies only if the request gives `undefined`; the details already
  // known are used then.
  const [stored, invoice, lists, company = getCompanyDetails()] = await Promise.all([
    id === undefined ? undefined : getTransportationReceiptById(id),
    invoiceId === undefined ? undefined : getInvoiceById(invoiceId),
    loadLists<{ warehouses: Warehouse[]; cities: City[]; numberTemplates: NumberTemplate[] }>(
      {
        warehouses: getWarehouses,
        cities: () => getAllCities(getCompanyCountry()),
        numberTemplates: isNew ? getNumberTemplates : undefined,
      },
      failuresShownByPage,
    ),
    tryLoad(fetchCompanyDetailsWithSector(), failuresShownByPage),
  ]);
  // An empty list counts as loaded. Missing number templates matter only for a new receipt:
  // `undefined ?? !isNew` is false there, but true for an edit.
  const { warehouses, cities, numberTemplates } = lists;
  // The form needs all of these lists. Without a status, this error isn't reported: the failed requests already are.
  if (mode !== 'detail' && !(warehouses && cities && (numberTemplates ?? !isNew))) throw new ServiceError('');

  // A stored receipt takes precedence over an invoice. In a new one, the invoice's values must
  // come after those of `newDraft`, whose empty `items` would otherwise replace the copied ones.
  const record = stored
    ? draftOf(stored, { warehouses: warehouses ?? [], cities: cities ?? [] })
    : {
        ...newDraft(),
        ...(invoice && fromInvoice(invoice)),
        numberTemplate: numberTemplateFor(numberTemplates ?? [], company?.settings?.electronicInvoicing),
      };
  // The draft was built from all warehouses, but only active ones are offered as choices.
  const context = reactive({
    record,
    stored: stored && markRaw(stored),
    company,
    lists: listsFor(record, (warehouses ?? []).filter(isActive), cities),
  }) as ReceiptContext;
  // Not awaited, so the page can appear while `sourceInvoice` is still "loading".
  if (mode === 'detail' && stored?.invoice) void loadSourceInvoice(context, stored.invoice.id);
  return context;
}
