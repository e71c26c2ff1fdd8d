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
export type StockAnswer = 'enough' | 'ask' | 'refuse';

/** What can be written below a document. */
type Note = 'anotation' | 'observations' | 'comments' | 'storedComments';

type Rounding = keyof typeof roundings;

/** How documents of one kind differ from those of another. */
export interface DocumentKind {
  /** What the list of lines is called, and a single line. */
  words: { lines: MessageKey; line: MessageKey };
  /** Opens the list that a line is chosen from. */
  pick: (host: PickerHost) => Promise<Product | undefined>;
  /** The field that takes the product's description. */
  lineText: 'description' | 'observations';
  /** The lines of a sale have a description and a reference to edit, those of a purchase observations. */
  isSale: boolean;
  /** Whether the user may change them on a line. */
  mayPrice: () => boolean;
  mayDiscount: () => boolean;
  shortStock: (stock: ItemInventory) => StockAnswer;
  /** Whether a stored document has taken its items out of the stock. */
  movesStock: boolean;
  /** What Colombia's marked items are taxed with on a day without VAT: their own tax, the one of 0 %, or none. */
  vatFreeTax: 'own' | 'zero' | 'none';
  /** For the tax authority: Mexico wants import numbers then, and Argentina lines that suit the sale's concept. */
  isTaxDocument: boolean;

  /** Without price lists, a price keeps the worth that it was entered with, also in another currency. */
  hasPriceLists: boolean;
  /** Whether the prices follow an edited rate. */
  followsRate: boolean;
  /** How sums are rounded, and how converted prices are. */
  sums: Rounding;
  prices: Rounding;
  /** How the sums on a detail are rounded. */
  shownSums: Rounding;

  /** How many days after its date a new document is due. */
  dueAfter?: number;
  /** The same once it gets another date. Where this gives nothing, the due date stays unless the date passes it. */
  movedDueAfter?: (record: DocumentDraft) => number | undefined;
  clientBrings: readonly ('priceList' | 'seller' | 'term')[];
  /** Where the client's price list, or the stored one, isn't offered: whether the list before stays, or none. */
  lostPriceList: 'keep' | 'empty';
  /** The price list and the warehouse's id for a stored document that has none. */
  standIns: { priceList?: 'first'; warehouse?: string };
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
  words: { lines: 'productsAndServices', line: 'productAndService' },
  lineText: 'description',
  isSale: true,
  vatFreeTax: 'own',
  hasPriceLists: true,
  followsRate: true,
  sums: 'scale',
  prices: 'scale',
  shownSums: 'exact',
  hasWarehouse: true,
  linesNeedWarehouse: true,
  storedLines: ({ items = [] }) => items,
  sentLines: (items) => ({ items }),
  standIns: {},
  showsNotes: false,
} satisfies Partial<DocumentKind>;

const purchase = {
  words: { lines: 'categoryTitle', line: 'categoryTitle' },
  lineText: 'observations',
  isSale: false,
  vatFreeTax: 'own',
  mayPrice: () => true,
  mayDiscount: () => true,
  shortStock: () => 'enough',
  movesStock: false,
  isTaxDocument: false,
  hasPriceLists: false,
  followsRate: true,
  clientBrings: [],
  lostPriceList: 'keep',
  standIns: {},
  hasWarehouse: true,
  linesNeedWarehouse: false,
  companyNotes: false,
  showsNotes: true,
} satisfies Partial<DocumentKind>;

const kinds: Record<DocumentName, DocumentKind> = {
  invoice: {
    ...sale,
    pick: (host) => pickItem({ for: 'invoice', ...host }),
    mayPrice: () => may('invoices', 'edit-items-prices'),
    mayDiscount: () => may('invoices', 'edit-discount'),
    shortStock: ({ negativeSale }) => (negativeSale ? 'ask' : 'refuse'),
    movesStock: true,
    vatFreeTax: 'zero',
    isTaxDocument: true,
    dueAfter: 0,
    movedDueAfter: ({ term }) => (term === 'manual' ? undefined : term),
    clientBrings: ['priceList', 'seller', 'term'],
    lostPriceList: 'keep',
    // The service adds the lines of a remission by itself.
    sentLines: (lines) => ({ items: lines.filter(({ remission }) => !remission), itemsTemp: lines }),
    companyNotes: true,
    notes: ['anotation', 'observations', 'comments', 'storedComments'],
  },
  estimate: {
    ...sale,
    pick: (host) => pickItem({ for: 'estimate', ...host }),
    mayPrice: () => may('estimates', 'edit-items-prices'),
    mayDiscount: () => may('estimates', 'edit-discount'),
    shortStock: () => 'ask',
    movesStock: false,
    isTaxDocument: false,
    dueAfter: 30,
    movedDueAfter: () => 30,
    clientBrings: ['priceList', 'seller', 'term'],
    lostPriceList: 'empty',
    companyNotes: false,
    notes: ['anotation', 'observations', 'comments'],
  },
  remission: {
    ...sale,
    pick: (host) => pickItem({ for: 'remission', ...host }),
    mayPrice: () => may('remissions', 'edit-items-prices'),
    mayDiscount: () => true,
    shortStock: () => 'ask',
    movesStock: false,
    vatFreeTax: 'none',
    isTaxDocument: false,
    dueAfter: 0,
    clientBrings: ['priceList', 'seller'],
    lostPriceList: 'keep',
    companyNotes: true,
    notes: ['anotation', 'observations', 'comments'],
  },
  bill: {
    ...purchase,
    pick: (host) => pickItem({ for: 'bill', ...host }),
    sums: 'exact',
    prices: 'scale',
    shownSums: 'exact',
    dueAfter: 0,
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
    lineText: 'description',
    hasWarehouse: false,
    pick: async () => {
      const category = await pickCategory({}, 'categoryTitle');
      return category && { ...category, isACategory: true };
    },
    sums: 'decimals',
    prices: 'decimals',
    shownSums: 'decimals',
    storedLines: ({ categories = [] }) => categories.map((account) => ({ ...account, typeItem: 'category' })),
    sentLines: (categories) => ({ categories }),
    notes: [],
  },
};

/** What differs once a document is stored. */
const onceStored: Partial<Record<DocumentName, Partial<DocumentKind>>> = {
  invoice: { vatFreeTax: 'none' },
  estimate: { standIns: { priceList: 'first', warehouse: '1' }, ownCurrency: [] },
  remission: {
    standIns: { priceList: 'first' },
    followsRate: false,
    lostPriceList: 'empty',
    ownCurrency: [],
  },
};

export const kindOf = (name: DocumentName, mode: 'new' | 'edit'): DocumentKind => ({
  ...kinds[name],
  ...(mode === 'edit' && onceStored[name]),
});
