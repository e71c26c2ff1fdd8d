import type { Id } from '@/core/company';
import type { Currency } from '@/services/currencies';
import type { PriceList } from '@/services/priceLists';
import type { Tax } from '@/services/taxes';
import type { Warehouse } from '@/services/warehouses';
import type { Contact } from '@/views/contacts/contactsService';
import type { ItemReference } from '@/views/items/itemsService';
import type { Seller } from '@/views/sellers/sellersService';

/** A number, which the service may write as a text. */
export type NumberLike = number | string;

/** Costa Rica wants a reason for each discount. */
export interface ReasonedDiscount {
  discount?: NumberLike | null;
  nature?: string;
}

/** A line in a response. */
export interface StoredLine {
  id: Id;
  name: string;
  description?: string | null;
  reference?: string | ItemReference | null;
  price: NumberLike;
  quantity: NumberLike;
  /** In percent. */
  discount?: NumberLike | ReasonedDiscount | null;
  /** Costa Rica: the same with its reason. */
  discountObject?: ReasonedDiscount | null;
  tax?: (Tax | null)[] | Tax;
  /** With the taxes. */
  total?: NumberLike;
  /** The remission that an invoice's line comes from. */
  remission?: Id;
  /** Mexico. */
  productKey?: string;
  importRequest?: string | null;
  /** Colombia: free of VAT on certain days. */
  hasNoIvaDays?: boolean;
  noIvaDaysCategory?: string;
  /** "category" for an account of a bill. */
  typeItem?: string;
  /** The text of a purchase's line. */
  observations?: string | null;
}

/** Each kind keeps its lines in a place of its own. */
export interface StoredLines {
  items?: StoredLine[];
  purchases?: { items?: StoredLine[]; categories?: StoredLine[] };
  categories?: StoredLine[];
}

/** A document of any kind in a response. */
export interface StoredDocument extends StoredLines {
  id: Id;
  date: string;
  dueDate?: string;
  client?: Contact | null;
  seller?: Seller | null;
  warehouse?: Warehouse | null;
  priceList?: (Pick<PriceList, 'id'> & Partial<PriceList>) | null;
  /** Only of documents in another currency than the company's, with the rate that they were written at. */
  currency?: Currency | null;
  total: NumberLike;
  anotation?: string | null;
  observations?: string | null;
  comments?: { id: Id; comment: string }[];
  status?: string;
}
