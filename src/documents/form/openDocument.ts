import { markRaw, reactive, shallowRef } from 'vue';
import { fetchCompanyDetails, getApplicationVersion, getCompanyDetails, type Id } from '@/core/company';
import { presentAlert } from '@/core/dialogs';
import { loadReference, silently } from '@/core/failures';
import { currentVisit, type Visit } from '@/core/visit';
import { loadLists } from '@/forms/countries';
import { isSameChoice } from '@/forms/fields';
import { label } from '@/i18n';
import { getCurrencies } from '@/services/currencies';
import { getCustomFields } from '@/services/customFields';
import { getPriceLists } from '@/services/priceLists';
import { getTaxes } from '@/services/taxes';
import { getWarehouses } from '@/services/warehouses';
import { getItemById } from '@/views/items/itemsService';
import { clientChosen, reprice } from '../changes';
import { countryLines } from '../countryLines';
import { currencyChoices } from '../currency';
import {
  type DocumentContext,
  type DocumentLists,
  draftOf,
  isActive,
  moneyOf,
  newDraft,
  ownCurrency,
  withoutLines,
} from '../document';
import { type DocumentKind, type DocumentName, kindOf } from '../kinds';
import { type DocumentLine, lineOf } from '../line';
import { withEntered } from '../pricing';
import type { StoredDocument } from '../stored';
import { stockAnswer } from './lineChecks';

const shortStock = 'someOfYourItemsAreBeingInvoicedWithQuantitiesLowerThanThoseAvailableInInventory';

/** What a new document takes over from the one that it is made from. */
export type Source = Partial<StoredDocument>;

interface Opened {
  /** The document to change. */
  stored?: Promise<StoredDocument>;
  /** What a new one is made from. */
  source?: Promise<Source>;
}

async function listsOf(
  { hasPriceLists, hasWarehouse }: DocumentKind,
  hasImportNumbers: boolean,
  visit: Visit,
): Promise<DocumentLists> {
  const loaded = await Promise.all([
    loadLists<DocumentLists>({ taxes: getTaxes }, { otherwise: 'silent', visit }),
    loadLists<DocumentLists>(
      {
        priceLists: hasPriceLists ? getPriceLists : undefined,
        currencies: getCurrencies,
        warehouses: hasWarehouse ? getWarehouses : undefined,
      },
      { ...silently, visit },
    ),
    loadLists<DocumentLists>(hasImportNumbers ? { customFields: getCustomFields } : {}, { visit }),
  ]);
  const none = { taxes: [], priceLists: [], currencies: [], warehouses: [], customFields: [] };
  const lists: DocumentLists = Object.assign(none, ...loaded);
  return { ...lists, taxes: lists.taxes.filter(isActive) };
}

/** The lines with what their items cost and have in stock now. Each item is read once; a line does without, too. */
async function linesOf(document: Source, kind: DocumentKind, visit: Visit): Promise<DocumentLine[]> {
  const lines = kind.storedLines(document);
  const ids = kind.hasPriceLists ? [...new Set(lines.map(({ id }) => String(id)))] : [];
  const read = async (id: Id) => [id, await loadReference(getItemById(id), { ...silently, visit })] as const;
  const items = new Map(await Promise.all(ids.map(read)));
  return lines.map((line) => lineOf(line, items.get(String(line.id))));
}

/** Fills in what was agreed with the client, and over it what the source says. */
function takeOver(context: DocumentContext, source: Source): void {
  const { record, lists } = context;
  record.client = source.client;
  clientChosen(context);
  const said = Object.entries(withoutLines(source)).filter(([, value]) => value != null);
  const priceList = lists.priceLists.find((list) => isSameChoice(list, source.priceList)) ?? record.priceList;
  Object.assign(record, Object.fromEntries(said), { priceList });
  reprice(context);
}

const isShort = (context: DocumentContext): boolean =>
  context.record.lines.some((record) => stockAnswer({ record, document: context }) === 'refuse');

/**
 * Everything that the form needs for a new document, for one made from another, or for a stored one.
 * What prices follow comes before the lines, so that nothing of what was stored or quoted changes.
 */
export async function openDocument(
  name: DocumentName,
  { stored: reading, source: taking }: Opened = {},
): Promise<DocumentContext> {
  const visit = currentVisit();
  const version = getApplicationVersion();
  const kind = kindOf(name, reading ? 'edit' : 'new');
  const [stored, source, refreshed, loaded] = await Promise.all([
    reading,
    taking,
    loadReference(fetchCompanyDetails(), { ...silently, visit }),
    listsOf(kind, kind.isTaxDocument && Boolean(countryLines(version).importNumber), visit),
  ]);
  const origin = stored ?? source ?? {};
  const company = refreshed ?? getCompanyDetails();
  const currencies = currencyChoices(loaded.currencies, ownCurrency(company), origin.currency);
  const lists = markRaw({ ...loaded, currencies });
  const opening = { stored: stored && markRaw(stored), kind: markRaw(kind), lists, version, company };

  const draft = stored ? draftOf(stored, opening) : newDraft(opening);
  // The lines are watched as one value: each edit brings a new list.
  const record = { ...draft, lines: shallowRef(draft.lines) };
  const money = moneyOf({ ...opening, record: draft });
  const context = reactive({ ...opening, record, money }) as DocumentContext;
  if (source) takeOver(context, source);

  const lines = await linesOf(origin, kind, visit);
  context.record.lines = lines.map((line) => withEntered(line, context.money));
  if (source && isShort(context)) {
    context.record.lines = [];
    if (visit.current) await presentAlert(label(shortStock));
  }
  return context;
}
