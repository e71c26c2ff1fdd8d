import { markRaw, reactive, shallowRef } from 'vue';
import { getCompanyCountry, getCompanyDetails, type Id } from '@/core/company';
import { presentAlert } from '@/core/dialogs';
import { reportOnly, tryLoad } from '@/core/failures';
import { currentVisit, type ScreenVisit } from '@/core/visit';
import { applyListDefaults } from '@/forms/optionLists';
import { label } from '@/i18n';
import { getCompanyDetailsWithSector } from '@/services/company';
import { getItemById } from '@/views/items/itemsService';
import { clientChosen } from '../changes';
import { currencyChoices } from '../currency';
import {
  companyCurrencyOf,
  currencyOf,
  type DocumentContext,
  draftOf,
  listRules,
  newDraft,
  type OpenedDocument,
  pricingOf,
  withoutLines,
} from '../document';
import { type DocumentKind, type DocumentName, kindOf } from '../kinds';
import { type DocumentLine, lineOf } from '../line';
import { rememberEnteredPrice } from '../pricing';
import type { StoredDocument } from '../stored';
import { readLists } from './documentLists';
import { checkStock } from './lineChecks';

const shortStock = 'someOfYourItemsAreBeingInvoicedWithQuantitiesLowerThanThoseAvailableInInventory';

/** What a new document takes over from the one that it is made from. */
export type Source = Partial<StoredDocument>;

interface Opened<Stored> {
  /** The document to change. */
  stored?: Promise<Stored>;
  /** What a new one is made from. */
  source?: Promise<Source>;
}

/** The lines with what their items cost and have in stock now. Each item is read once; a line does without, too. */
async function linesOf(document: Source, kind: DocumentKind, visit: ScreenVisit): Promise<DocumentLine[]> {
  const lines = kind.storedLines(document);
  const ids = kind.hasPriceLists ? [...new Set(lines.map(({ id }) => String(id)))] : [];
  const read = async (id: Id) => [id, await tryLoad(getItemById(id), { ...reportOnly, visit })] as const;
  const items = new Map(await Promise.all(ids.map(read)));
  return lines.map((line) => lineOf(line, items.get(String(line.id))));
}

/** Fills in what was agreed with the client, and over it what the source says. */
function takeOver(context: DocumentContext, source: Source): void {
  const { record, company } = context;
  record.client = source.client;
  record.currencyTemp = currencyOf(source, company);
  clientChosen(context);
  const said = Object.entries(withoutLines(source)).filter(([, value]) => value != null);
  Object.assign(record, Object.fromEntries(said));
  // Its own due date stays with another client, also where this one's term leads to the same day.
  if (source.dueDate) context.autoDueDate = undefined;
}

const isShort = (context: DocumentContext): boolean =>
  context.record.lines.some((record) => checkStock({ record, document: context }) === 'refuse');

/**
 * Everything that the form needs for a new document, for one made from another, or for a stored one.
 * What prices follow comes before the lines, so that nothing of what was stored or quoted changes.
 */
export async function openDocument<Stored extends OpenedDocument>(
  name: DocumentName,
  { stored: reading, source: taking }: Opened<Stored> = {},
): Promise<DocumentContext & { stored?: Stored }> {
  const visit = currentVisit();
  const country = getCompanyCountry();
  const kind = kindOf(name, reading ? 'edit' : 'new');
  const [stored, source, refreshed, loaded] = await Promise.all([
    reading,
    taking,
    tryLoad(getCompanyDetailsWithSector(), { ...reportOnly, visit }),
    readLists({ kind, country }, visit),
  ]);
  const origin = stored ?? source ?? {};
  const company = refreshed ?? getCompanyDetails();
  const currencies =
    loaded.currencies && currencyChoices(loaded.currencies, companyCurrencyOf(company), origin.currency);
  const lists = markRaw({ ...loaded, currencies });
  const origins = { stored: stored && markRaw(stored), source: source && markRaw(source) };
  const opening = { ...origins, kind: markRaw(kind), lists, country, company };

  const draft = stored ? draftOf(stored, opening) : newDraft(opening);
  // The lines are watched as one value: each edit brings a new list.
  const record = { ...draft, lines: shallowRef(draft.lines) };
  const pricing = pricingOf({ ...opening, record: draft });
  const context = reactive({ ...opening, record, pricing }) as DocumentContext & { stored?: Stored };
  if (source) takeOver(context, source);
  applyListDefaults(context, listRules);
  context.pricing = pricingOf(context);

  const lines = await linesOf(origin, kind, visit);
  context.record.lines = lines.map((line) => rememberEnteredPrice(line, context.pricing));
  if (source && isShort(context)) {
    context.record.lines = [];
    if (visit.isActive) await presentAlert(label(shortStock));
  }
  return context;
}
