import { may } from '@/core/company';
import type { MessageKey } from '@/i18n';
import { pickCategory } from '@/lists/pickCategory';
import type { ItemInventory } from '@/views/items/itemsService';
import { pickItem, type PickerHost } from '@/views/items/pickers';
import type { DocumentDraft } from './document';
import type { Product, SentLine } from './line';
import type { roundings } from './money';
import type { StoredLine, StoredLines } from './stored';

export type DocumentName = 'invoice' | 'estimate' | 'remission' | 'bill' | 'expense';

/** What becomes of a line that takes more than there is. */
export type StockCheckResult = 'enough' | 'ask' | 'refuse';

/** What can be written below a document. */
type Note = 'anotation' | 'observations' | 'comments' | 'storedComments';

type Rounding = keyof typeof roundings;

/** How documents of one kind differ from those of another. */
export interface DocumentKind {
  /** What the list of lines is called, and a single line. */
  labels: { lines: MessageKey; line: MessageKey };
  /** Opens the list that a line is chosen from. */
  openPicker: (host: PickerHost) => Promise<Product | undefined>;
  /** The field that takes the product's description. */
  descriptionField: 'description' | 'observations';
  /** The lines of a sale have a description and a reference to edit, those of a purchase observations. */
  isSale: boolean;
  /** Whether the user may change them on a line. */
  canEditPrice: () => boolean;
  canEditDiscount: () => boolean;
  onInsufficientStock: (stock: ItemInventory) => StockCheckResult;
  /** Whether a stored document has taken its items out of the stock. */
  deductsStock: boolean;
  /** What Colombia's marked items are taxed with on a day without VAT: their own tax, the one of 0 %, or none. */
  vatFreeTax: 'own' | 'zero' | 'none';
  /** For the tax authority: Mexico wants import numbers then, and Argentina lines that suit the sale's concept. */
  isTaxDocument: boolean;

  /** Without price lists, a price keeps the worth that it was entered with, also in another currency. */
  hasPriceLists: boolean;
  /** Whether the prices follow an edited rate. */
  repricesOnRateChange: boolean;
  /** How sums are rounded, and how converted prices are. */
  totalRounding: Rounding;
  priceRounding: Rounding;
  /** How the sums on a detail are rounded. */
  detailRounding: Rounding;

  /** How many days after its date a new document is due. */
  defaultDueDays?: number;
  /** The same once it gets another date. Where this gives nothing, the due date stays unless the date passes it. */
  dueDaysOnDateChange?: (record: DocumentDraft) => number | undefined;
  copiedFromClient: readonly ('priceList' | 'seller' | 'term')[];
  /** Where the client's price list, or the stored one, isn't offered: whether the list before stays, or none. */
  unavailablePriceList: 'keep' | 'empty';
  /** The price list and the warehouse's id for a stored document that has none. */
  storedDefaults: { priceList?: 'first'; warehouse?: string };
  hasWarehouse: boolean;
  /** Whether another warehouse takes the lines away. */
  linesNeedWarehouse: boolean;

  /** Where a stored document has its lines, and where they are sent. */
  storedLines: (stored: StoredLines) => readonly StoredLine[];
  sentLines: (lines: readonly SentLine[]) => object;
  /** What is sent in place of the company's own currency. */
  ownCurrency?: [];

  /** Whether a new one starts with the company's notes. */
  companyNotes: boolean;
  notes: readonly Note[];
  /** Whether the notes are on show from the start where a stored document has observations. */
  showsNotes: boolean;
}

const sale = {
  labels: { lines: 'productsAndServices', line: 'productAndService' },
  descriptionField: 'description',
  isSale: true,
  vatFreeTax: 'own',
  hasPriceLists: true,
  repricesOnRateChange: true,
  totalRounding: 'scale',
  priceRounding: 'scale',
  detailRounding: 'exact',
  hasWarehouse: true,
  linesNeedWarehouse: true,
  storedLines: ({ items = [] }) => items,
  sentLines: (items) => ({ items }),
  storedDefaults: {},
  showsNotes: false,
} satisfies Partial<DocumentKind>;

const purchase = {
  labels: { lines: 'categoryTitle', line: 'categoryTitle' },
  descriptionField: 'observations',
  isSale: false,
  vatFreeTax: 'own',
  canEditPrice: () => true,
  canEditDiscount: () => true,
  onInsufficientStock: () => 'enough',
  deductsStock: false,
  isTaxDocument: false,
  hasPriceLists: false,
  repricesOnRateChange: true,
  copiedFromClient: [],
  unavailablePriceList: 'keep',
  storedDefaults: {},
  hasWarehouse: true,
  linesNeedWarehouse: false,
  companyNotes: false,
  showsNotes: true,
} satisfies Partial<DocumentKind>;

const kinds: Record<DocumentName, DocumentKind> = {
  invoice: {
    ...sale,
    openPicker: (host) => pickItem({ for: 'invoice', ...host }),
    canEditPrice: () => may('invoices', 'edit-items-prices'),
    canEditDiscount: () => may('invoices', 'edit-discount'),
    onInsufficientStock: ({ negativeSale }) => (negativeSale ? 'ask' : 'refuse'),
    deductsStock: true,
    vatFreeTax: 'zero',
    isTaxDocument: true,
    defaultDueDays: 0,
    dueDaysOnDateChange: ({ term }) => (term === 'manual' ? undefined : term),
    copiedFromClient: ['priceList', 'seller', 'term'],
    unavailablePriceList: 'keep',
    // The service adds the lines of a remission by itself.
    sentLines: (lines) => ({ items: lines.filter(({ remission }) => !remission), itemsTemp: lines }),
    companyNotes: true,
    notes: ['anotation', 'observations', 'comments', 'storedComments'],
  },
  estimate: {
    ...sale,
    openPicker: (host) => pickItem({ for: 'estimate', ...host }),
    canEditPrice: () => may('estimates', 'edit-items-prices'),
    canEditDiscount: () => may('estimates', 'edit-discount'),
    onInsufficientStock: () => 'ask',
    deductsStock: false,
    isTaxDocument: false,
    defaultDueDays: 30,
    dueDaysOnDateChange: () => 30,
    copiedFromClient: ['priceList', 'seller', 'term'],
    unavailablePriceList: 'empty',
    companyNotes: false,
    notes: ['anotation', 'observations', 'comments'],
  },
  remission: {
    ...sale,
    openPicker: (host) => pickItem({ for: 'remission', ...host }),
    canEditPrice: () => may('remissions', 'edit-items-prices'),
    canEditDiscount: () => true,
    onInsufficientStock: () => 'ask',
    deductsStock: false,
    vatFreeTax: 'none',
    isTaxDocument: false,
    defaultDueDays: 0,
    copiedFromClient: ['priceList', 'seller'],
    unavailablePriceList: 'keep',
    companyNotes: true,
    notes: ['anotation', 'observations', 'comments'],
  },
  bill: {
    ...purchase,
    openPicker: (host) => pickItem({ for: 'bill', ...host }),
    totalRounding: 'exact',
    priceRounding: 'scale',
    detailRounding: 'exact',
    defaultDueDays: 0,
    storedLines: ({ purchases: { items = [], categories = [] } = {} }) => [
      ...items,
      ...categories.map((account) => ({ ...account, typeItem: 'category' })),
    ],
    sentLines: (lines) => ({
      purchases: {
        items: lines.filter(({ typeItem }) => !typeItem),
        categories: lines.filter(({ typeItem }) => typeItem),
      },
    }),
    notes: ['observations'],
  },
  expense: {
    ...purchase,
    descriptionField: 'description',
    hasWarehouse: false,
    openPicker: async () => {
      const category = await pickCategory({}, 'categoryTitle');
      return category && { ...category, isACategory: true };
    },
    totalRounding: 'decimals',
    priceRounding: 'decimals',
    detailRounding: 'decimals',
    storedLines: ({ categories = [] }) => categories.map((account) => ({ ...account, typeItem: 'category' })),
    sentLines: (categories) => ({ categories }),
    notes: [],
  },
};

/** What differs once a document is stored. */
const onceStored: Partial<Record<DocumentName, Partial<DocumentKind>>> = {
  invoice: { vatFreeTax: 'none' },
  estimate: { storedDefaults: { priceList: 'first', warehouse: '1' }, ownCurrency: [] },
  remission: {
    storedDefaults: { priceList: 'first' },
    repricesOnRateChange: false,
    unavailablePriceList: 'empty',
    ownCurrency: [],
  },
};

export const kindOf = (name: DocumentName, mode: 'new' | 'edit'): DocumentKind => ({
  ...kinds[name],
  ...(mode === 'edit' && onceStored[name]),
});
