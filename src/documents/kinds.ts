import { may } from '@/core/company';
import type { Tax } from '@/services/taxes';
import type { ItemInventory } from '@/views/items/itemsService';
import type { DocumentDraft } from './document';
import type { SentLine } from './line';
import type { roundings } from './money';
import type { StoredLine, StoredLines } from './stored';

export type DocumentName = 'invoice' | 'estimate' | 'remission' | 'bill' | 'expense';

/** What becomes of a line that takes more than there is. */
export type StockAnswer = 'enough' | 'ask' | 'refuse';

type MoreOption = 'anotation' | 'observations' | 'comments' | 'storedComments' | 'termsConditions' | 'draft';

type Rounding = keyof typeof roundings;

/** All that documents of one kind do otherwise than those of another. */
export interface DocumentKind {
  /** What can be picked for a line, and the field that takes its description. */
  pickable: readonly ('item' | 'account')[];
  lineText: 'description' | 'observations';
  /** Whether the user may change them on a line. */
  mayPrice: () => boolean;
  mayDiscount: () => boolean;
  shortStock: (stock: ItemInventory) => StockAnswer;
  /** Whether what is in a stored one has left the stock. */
  movesStock: boolean;
  /** The tax of a marked item on a day without VAT. It keeps its own where nothing is said. */
  vatFreeTax?: (taxes: readonly Tax[]) => Tax | undefined;
  /** Then Mexico wants import numbers, and Argentina lines that suit the sale's concept. */
  isTaxDocument: boolean;

  /** Otherwise a price stays what it was entered as, also in another currency. */
  hasPriceLists: boolean;
  /** Whether the prices follow an edited rate. */
  followsRate: boolean;
  /** How sums are rounded, and how converted prices are. */
  sums: Rounding;
  prices: Rounding;

  /** How many days after its date a new one is due. */
  dueAfter?: number;
  /** The same for one that gets another date. The day stays where nothing is given. */
  movedDueAfter?: (record: DocumentDraft) => number | undefined;
  clientBrings: readonly ('priceList' | 'seller' | 'term')[];
  /** What a client's price list that isn't offered leaves behind: the one before, or none. */
  lostPriceList: 'keep' | 'empty';
  /** What a stored one gets where it has none. */
  standIns: { priceList?: 'first'; warehouse?: string };
  /** Whether another warehouse takes the lines away. */
  linesNeedWarehouse: boolean;

  /** Where a stored one has its lines, and where they are sent. */
  storedLines: (stored: StoredLines) => readonly StoredLine[];
  sentLines: (lines: readonly SentLine[]) => object;
  /** What is sent in place of the company's own currency. */
  ownCurrency?: [];

  /** Whether a new one starts with the company's notes. */
  companyNotes: boolean;
  moreOptions: readonly MoreOption[];
  cards: readonly ('retentions' | 'files')[];
}

const isZeroVat = ({ type, percentage }: Tax): boolean => type === 'IVA' && Number(percentage) === 0;

const sale = {
  pickable: ['item'],
  lineText: 'description',
  hasPriceLists: true,
  followsRate: true,
  sums: 'scale',
  prices: 'scale',
  linesNeedWarehouse: true,
  storedLines: ({ items = [] }) => items,
  sentLines: (items) => ({ items }),
  standIns: {},
} satisfies Partial<DocumentKind>;

const purchase = {
  lineText: 'observations',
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
  linesNeedWarehouse: false,
  companyNotes: false,
} satisfies Partial<DocumentKind>;

const kinds: Record<DocumentName, DocumentKind> = {
  invoice: {
    ...sale,
    mayPrice: () => may('invoices', 'edit-items-prices'),
    mayDiscount: () => may('invoices', 'edit-discount'),
    shortStock: ({ negativeSale }) => (negativeSale ? 'ask' : 'refuse'),
    movesStock: true,
    vatFreeTax: (taxes) => taxes.find(isZeroVat),
    isTaxDocument: true,
    dueAfter: 0,
    movedDueAfter: ({ term }) => (term === 'manual' ? undefined : term),
    clientBrings: ['priceList', 'seller', 'term'],
    lostPriceList: 'keep',
    // The service adds the lines of a remission by itself.
    sentLines: (lines) => ({ items: lines.filter(({ remission }) => !remission), itemsTemp: lines }),
    companyNotes: true,
    moreOptions: ['anotation', 'observations', 'comments', 'storedComments', 'termsConditions', 'draft'],
    cards: ['files'],
  },
  estimate: {
    ...sale,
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
    moreOptions: ['anotation', 'observations', 'comments'],
    cards: [],
  },
  remission: {
    ...sale,
    mayPrice: () => may('remissions', 'edit-items-prices'),
    mayDiscount: () => true,
    shortStock: () => 'ask',
    movesStock: false,
    vatFreeTax: () => undefined,
    isTaxDocument: false,
    dueAfter: 0,
    clientBrings: ['priceList', 'seller'],
    lostPriceList: 'keep',
    companyNotes: true,
    moreOptions: ['anotation', 'observations', 'comments'],
    cards: [],
  },
  bill: {
    ...purchase,
    pickable: ['item', 'account'],
    sums: 'exact',
    prices: 'scale',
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
    moreOptions: ['observations'],
    cards: ['retentions'],
  },
  expense: {
    ...purchase,
    pickable: ['account'],
    sums: 'decimals',
    prices: 'decimals',
    storedLines: ({ categories = [] }) => categories,
    sentLines: (categories) => ({ categories }),
    moreOptions: [],
    cards: ['retentions', 'files'],
  },
};

/** What is otherwise in one that is stored already. */
const onceStored: Partial<Record<DocumentName, Partial<DocumentKind>>> = {
  invoice: { vatFreeTax: () => undefined },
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
