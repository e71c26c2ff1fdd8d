import { markRaw, reactive, shallowRef } from 'vue';
import { getCompanyCountry, getCompanyDetails, type Id } from '@/core/company';
import { presentAlert } from '@/core/dialogs';
import { reportOnly, tryLoad } from '@/core/failures';
import { currentVisit, type ScreenVisit } from '@/core/visit';
import { applyListDefaults } from '@/forms/optionLists';
import { label } from '@/i18n';
import { fetchCompanyDetailsWithSector } from '@/services/company';
import { getItemById } from '@/views/items/itemsService';
import { copyFromClient } from '../changes';
import { currencyChoices } from '../currency';
import {
  companyCurrencyOf,
  currencyOf,
  type DocumentContext,
  draftOf,
  listDefaults,
  type LoadedDocument,
  newDraft,
  pricingOf,
  withoutLines,
} from '../document';
import { type DocumentKind, type DocumentName, kindOf } from '../kinds';
import { type DocumentLine, lineOf } from '../line';
import { withEnteredPrice } from '../pricing';
import type { StoredDocument } from '../stored';
import { loadDocumentLists } from './documentLists';
import { checkStock } from './lineChecks';

const insufficientStockText =
  'someOfYourItemsAreBeingInvoicedWithQuantitiesLowerThanThoseAvailableInInventory';

/** The document that a new one is made from. */
export type Source = Partial<StoredDocument>;

interface LoadOptions<Stored> {
  /** The document to edit. */
  stored?: Promise<Stored>;
  source?: Promise<Source>;
}

/** Lines of sales also get the current price lists and stock of their items, if these can be loaded. */
async function loadLines(document: Source, kind: DocumentKind, visit: ScreenVisit): Promise<DocumentLine[]> {
  const lines = kind.storedLines(document);
  const ids = kind.hasPriceLists ? [...new Set(lines.map(({ id }) => String(id)))] : [];
  const loadItem = async (id: Id) => [id, await tryLoad(getItemById(id), { ...reportOnly, visit })] as const;
  const items = new Map(await Promise.all(ids.map(loadItem)));
  return lines.map((line) => lineOf(line, items.get(String(line.id))));
}

/** Copies the source. Its values take precedence over its client's. */
function copyFromSource(context: DocumentContext, source: Source): void {
  const { record, company } = context;
  record.client = source.client;
  record.currencyTemp = currencyOf(source, company);
  copyFromClient(context);
  const values = Object.entries(withoutLines(source)).filter(([, value]) => value != null);
  Object.assign(record, Object.fromEntries(values));
  // The due date is the source's: keep it, even if it equals the automatic one.
  if (source.dueDate) context.autoDueDate = undefined;
}

const hasInsufficientStock = (context: DocumentContext): boolean =>
  context.record.lines.some((record) => checkStock({ record, document: context }) === 'refuse');

/**
 * Everything that the form needs for a new document, for one made from another, or for a stored one.
 * The lines are added last, because copying the client's price list would recalculate their prices.
 */
export async function loadDocumentContext<Stored extends LoadedDocument>(
  name: DocumentName,
  { stored: storedRequest, source: sourceRequest }: LoadOptions<Stored> = {},
): Promise<DocumentContext & { stored?: Stored }> {
  const visit = currentVisit();
  const country = getCompanyCountry();
  const kind = kindOf(name, storedRequest ? 'stored' : 'new');
  const [stored, source, newestCompany, loadedLists] = await Promise.all([
    storedRequest,
    sourceRequest,
    tryLoad(fetchCompanyDetailsWithSector(), { ...reportOnly, visit }),
    loadDocumentLists({ kind, country }, visit),
  ]);
  const origin = stored ?? source ?? {};
  const company = newestCompany ?? getCompanyDetails();
  const currencies =
    loadedLists.currencies &&
    currencyChoices(loadedLists.currencies, companyCurrencyOf(company), origin.currency);
  const lists = markRaw({ ...loadedLists, currencies });
  const initialContext = {
    stored: stored && markRaw(stored),
    source: source && markRaw(source),
    kind: markRaw(kind),
    lists,
    country,
    company,
  };

  const draft = stored ? draftOf(stored, initialContext) : newDraft(initialContext);
  // Vue only watches the list, not each line, because each edit replaces the list.
  const record = { ...draft, lines: shallowRef(draft.lines) };
  const pricing = pricingOf({ ...initialContext, record: draft });
  const context = reactive({ ...initialContext, record, pricing }) as DocumentContext & { stored?: Stored };
  if (source) copyFromSource(context, source);
  applyListDefaults(context, listDefaults);
  context.pricing = pricingOf(context);

  const lines = await loadLines(origin, kind, visit);
  // Otherwise a change of currency wouldn't convert stored prices.
  context.record.lines = lines.map((line) => withEnteredPrice(line, context.pricing));
  if (source && hasInsufficientStock(context)) {
    context.record.lines = [];
    if (visit.isActive) await presentAlert(label(insufficientStockText));
  }
  return context;
}
