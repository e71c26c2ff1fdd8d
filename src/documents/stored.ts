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

/** Costa Rica: `nature` is the reason. */
export interface DiscountWithReason {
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
  discount?: NumberLike | DiscountWithReason | null;
  /** Only in Costa Rica. */
  discountObject?: DiscountWithReason | null;
  tax?: (Tax | null)[] | Tax;
  /** Including taxes. */
  total?: NumberLike;
  /** The remission that an invoice's line comes from. */
  remission?: Id;
  /** Only in Mexico, like `importRequest`. */
  productKey?: string;
  importRequest?: string | null;
  /** Colombia: free of VAT on certain days. */
  hasNoIvaDays?: boolean;
  noIvaDaysCategory?: string;
  /** "category" for an accounting category. */
  typeItem?: string;
  /** Only for lines of purchases. */
  observations?: string | null;
}

/** The lines are in different fields, depending on the kind of document. */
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
  /** Only if it isn't the company's. It has the exchange rate of the document. */
  currency?: Currency | null;
  total: NumberLike;
  anotation?: string | null;
  observations?: string | null;
  comments?: { id: Id; comment: string }[];
  status?: string;
}
