import { may } from '@/core/company';
import type { MessageKey } from '@/i18n';
import { pickCategory } from '@/lists/pickCategory';
import type { ItemInventory } from '@/views/items/itemsService';
import { type PickerDocument, pickItem } from '@/views/items/pickers';
import type { DocumentDraft } from './document';
import type { Product, SentLine } from './line';
import type { roundings } from './money';
import type { StoredLine, StoredLines } from './stored';

export type DocumentName = 'invoice' | 'estimate' | 'remission' | 'bill' | 'expense';

/** "ask": without enough stock, the user decides whether to add the line. */
export type StockCheckResult = 'enough' | 'ask' | 'refuse';

type Note = 'anotation' | 'observations' | 'comments' | 'storedComments';

type Rounding = keyof typeof roundings;

/**
 * Documents of all kinds share the cards of their form and their detail page. These settings are the differences: for
 * example, a new estimate is due after 30 days, a new invoice on the same day.
 */
export interface DocumentKind {
  // --- Lines

  labels: { lines: MessageKey; line: MessageKey };
  /** Lets the user choose the product of a line. */
  openPicker: (document: PickerDocument) => Promise<Product | undefined>;
  /** The field of the line that gets the product's description. */
  descriptionField: 'description' | 'observations';
  /** Lines of a sale have a description and a reference, lines of a purchase have observations. */
  isSale: boolean;
  canEditPrice: () => boolean;
  canEditDiscount: () => boolean;
  /** Colombia: on a day without VAT, VAT-free items get their usual tax, a VAT of 0 %, or no tax. */
  vatFreeTax: 'itemTax' | 'zero' | 'none';
  /** Mexico: lines of imported goods have an import number, for the tax authority. */
  hasImportNumbers: boolean;

  // --- Warehouse and stock

  hasWarehouse: boolean;
  /** Choosing another warehouse removes the lines. */
  linesDependOnWarehouse: boolean;
  onInsufficientStock: (stock: ItemInventory) => StockCheckResult;
  /** Issuing the document takes its items out of the stock. */
  deductsStock: boolean;

  // --- Prices and totals

  /** Without price lists, an entered price is converted when the currency changes, so that it keeps its value. */
  hasPriceLists: boolean;
  /** If the price list of the client or of the stored document isn't offered: keep the current one, or select none. */
  unavailablePriceList: 'keep' | 'empty';
  /** Editing the exchange rate recalculates the prices. */
  repricesOnRateChange: boolean;
  /** The rounding of converted prices, of the form's totals, and of those on the detail page. */
  priceRounding: Rounding;
  totalRounding: Rounding;
  detailRounding: Rounding;

  // --- Client and due date

  copiedFromClient: readonly ('priceList' | 'seller' | 'term')[];
  /** Days until a new document is due. */
  defaultDueDays?: number;
  /** Days until a document with a new date or term is due. `undefined` keeps the due date, unless the date is later. */
  dueDaysOnDateChange?: (record: DocumentDraft) => number | undefined;

  // --- Notes

  startsWithCompanyNotes: boolean;
  notes: readonly Note[];
  /** The notes are open at first if a stored document has observations. */
  unfoldsStoredNotes: boolean;

  // --- Responses and requests

  /** The lines in a response. Their field depends on the kind. */
  storedLines: (stored: StoredLines) => readonly StoredLine[];
  sentLines: (lines: readonly SentLine[]) => object;
  /** The price list and the warehouse's id for a stored document without them. */
  storedDefaults: { priceList?: 'first'; warehouse?: string };
  /** What to send as `currency` if it is the company's: nothing, or an empty list. */
  sentCompanyCurrency?: [];
}

const sale = {
  labels: { lines: 'productsAndServices', line: 'productAndService' },
  descriptionField: 'description',
  isSale: true,
  vatFreeTax: 'itemTax',
  hasWarehouse: true,
  linesDependOnWarehouse: true,
  hasPriceLists: true,
  repricesOnRateChange: true,
  priceRounding: 'calculationScale',
  totalRounding: 'calculationScale',
  detailRounding: 'exact',
  unfoldsStoredNotes: false,
  storedLines: ({ items = [] }) => items,
  sentLines: (items) => ({ items }),
  storedDefaults: {},
} satisfies Partial<DocumentKind>;

const purchase = {
  labels: { lines: 'categoryTitle', line: 'categoryTitle' },
  descriptionField: 'observations',
  isSale: false,
  canEditPrice: () => true,
  canEditDiscount: () => true,
  vatFreeTax: 'itemTax',
  hasImportNumbers: false,
  hasWarehouse: true,
  linesDependOnWarehouse: false,
  onInsufficientStock: () => 'enough',
  deductsStock: false,
  hasPriceLists: false,
  unavailablePriceList: 'keep',
  repricesOnRateChange: true,
  copiedFromClient: [],
  startsWithCompanyNotes: false,
  unfoldsStoredNotes: true,
  storedDefaults: {},
} satisfies Partial<DocumentKind>;

const kinds: Record<DocumentName, DocumentKind> = {
  invoice: {
    ...sale,
    openPicker: (document) => pickItem({ for: 'invoice', ...document }),
    canEditPrice: () => may('invoices', 'edit-items-prices'),
    canEditDiscount: () => may('invoices', 'edit-discount'),
    vatFreeTax: 'zero',
    hasImportNumbers: true,
    onInsufficientStock: ({ negativeSale }) => (negativeSale ? 'ask' : 'refuse'),
    deductsStock: true,
    unavailablePriceList: 'keep',
    copiedFromClient: ['priceList', 'seller', 'term'],
    defaultDueDays: 0,
    dueDaysOnDateChange: ({ term }) => (term === 'manual' ? undefined : term),
    startsWithCompanyNotes: true,
    notes: ['anotation', 'observations', 'comments', 'storedComments'],
    // `items` has no lines of remissions, because the service adds them itself.
    sentLines: (lines) => ({ items: lines.filter(({ remission }) => !remission), itemsTemp: lines }),
  },
  estimate: {
    ...sale,
    openPicker: (document) => pickItem({ for: 'estimate', ...document }),
    canEditPrice: () => may('estimates', 'edit-items-prices'),
    canEditDiscount: () => may('estimates', 'edit-discount'),
    hasImportNumbers: false,
    onInsufficientStock: () => 'ask',
    deductsStock: false,
    unavailablePriceList: 'empty',
    copiedFromClient: ['priceList', 'seller', 'term'],
    defaultDueDays: 30,
    dueDaysOnDateChange: () => 30,
    startsWithCompanyNotes: false,
    notes: ['anotation', 'observations', 'comments'],
  },
  remission: {
    ...sale,
    openPicker: (document) => pickItem({ for: 'remission', ...document }),
    canEditPrice: () => may('remissions', 'edit-items-prices'),
    canEditDiscount: () => true,
    vatFreeTax: 'none',
    hasImportNumbers: false,
    onInsufficientStock: () => 'ask',
    deductsStock: false,
    unavailablePriceList: 'keep',
    copiedFromClient: ['priceList', 'seller'],
    defaultDueDays: 0,
    startsWithCompanyNotes: true,
    notes: ['anotation', 'observations', 'comments'],
  },
  bill: {
    ...purchase,
    openPicker: (document) => pickItem({ for: 'bill', ...document }),
    priceRounding: 'calculationScale',
    totalRounding: 'exact',
    detailRounding: 'exact',
    defaultDueDays: 0,
    notes: ['observations'],
    storedLines: ({ purchases: { items = [], categories = [] } = {} }) => [
      ...items,
      ...categories.map((category) => ({ ...category, typeItem: 'category' })),
    ],
    sentLines: (lines) => ({
      purchases: {
        items: lines.filter(({ typeItem }) => !typeItem),
        categories: lines.filter(({ typeItem }) => typeItem),
      },
    }),
  },
  expense: {
    ...purchase,
    openPicker: async () => {
      const category = await pickCategory({}, 'categoryTitle');
      return category && { ...category, isACategory: true };
    },
    descriptionField: 'description',
    hasWarehouse: false,
    priceRounding: 'decimalPrecision',
    totalRounding: 'decimalPrecision',
    detailRounding: 'decimalPrecision',
    notes: [],
    storedLines: ({ categories = [] }) =>
      categories.map((category) => ({ ...category, typeItem: 'category' })),
    sentLines: (categories) => ({ categories }),
  },
};

/** The settings that differ for a stored document. */
const storedDifferences: Partial<Record<DocumentName, Partial<DocumentKind>>> = {
  invoice: { vatFreeTax: 'none' },
  estimate: { storedDefaults: { priceList: 'first', warehouse: '1' }, sentCompanyCurrency: [] },
  remission: {
    unavailablePriceList: 'empty',
    repricesOnRateChange: false,
    storedDefaults: { priceList: 'first' },
    sentCompanyCurrency: [],
  },
};

export const kindOf = (name: DocumentName, state: 'new' | 'stored'): DocumentKind => ({
  ...kinds[name],
  ...(state === 'stored' && storedDifferences[name]),
});
