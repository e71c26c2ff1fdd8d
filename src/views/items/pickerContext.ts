import { getCompanyDetails, type Id } from '@/core/company';
import { storage } from '@/core/storage';
import type { Currency } from '@/services/currencies';

/** The documents whose lines are chosen from the items. */
export type ItemsFor = 'invoice' | 'estimate' | 'remission' | 'bill' | 'transportationReceipt';

/** What such a document says of prices and stock. */
export interface PickerHost {
  warehouse?: { id: Id } | null;
  priceList?: { id: Id } | null;
  currency?: Currency | null;
}

/** The same, as the list of items reads it. */
export interface PickerContext {
  /** None asks for the items as they are, 0 for all warehouses together. */
  idWarehouse?: Id;
  priceList?: { id: Id } | null;
  /** The company's units for one of the document's currency. */
  rate?: number;
}

/** Stored in place of what a document doesn't have. */
export const nothing = 'null';

export const isForeign = (currency?: Currency | null): currency is Currency =>
  Boolean(currency && currency.code !== getCompanyDetails()?.currency?.code);

export function storeContext({ warehouse, priceList = null, currency }: PickerHost): void {
  storage.write('warehouseId', String(warehouse?.id ?? nothing));
  storage.write('pricelist', priceList);
  storage.write('otherCurrency', currency ? String(isForeign(currency)) : nothing);
  storage.write('exchangeRate', isForeign(currency) ? String(currency.exchangeRate) : nothing);
}

export function storedContext(): PickerContext {
  const idWarehouse = storage.read('warehouseId');
  return {
    idWarehouse: idWarehouse && idWarehouse !== nothing ? idWarehouse : undefined,
    priceList: storage.read('pricelist'),
    rate: storage.read('otherCurrency') === 'true' ? Number(storage.read('exchangeRate')) : undefined,
  };
}
