import { getCompanyDetails, type Id } from '@/core/company';
import { storage } from '@/core/storage';
import type { Currency } from '@/services/currencies';

export type ItemDocumentKind = 'invoice' | 'estimate' | 'remission' | 'bill' | 'transportationReceipt';

/** The fields of a document that decide on prices and stock in the item list. */
export interface PickerDocument {
  warehouse?: { id: Id } | null;
  priceList?: { id: Id } | null;
  currency?: Currency | null;
}

/** A `PickerDocument`, converted for the item list. */
export interface PickerContext {
  idWarehouse?: Id;
  priceList?: { id: Id } | null;
  /** How much of the company's currency one unit of the document's currency costs. */
  rate?: number;
}

/** The stored text for a missing value. */
export const noValue = 'null';

export const isForeign = (currency?: Currency | null): currency is Currency =>
  Boolean(currency && currency.code !== getCompanyDetails()?.currency?.code);

export function storeContext({ warehouse, priceList = null, currency }: PickerDocument): void {
  storage.write('warehouseId', String(warehouse?.id ?? noValue));
  storage.write('pricelist', priceList);
  storage.write('otherCurrency', currency ? String(isForeign(currency)) : noValue);
  storage.write('exchangeRate', isForeign(currency) ? String(currency.exchangeRate) : noValue);
}

export function readContext(): PickerContext {
  const idWarehouse = storage.read('warehouseId');
  return {
    idWarehouse: idWarehouse && idWarehouse !== noValue ? idWarehouse : undefined,
    priceList: storage.read('pricelist'),
    rate: storage.read('otherCurrency') === 'true' ? Number(storage.read('exchangeRate')) : undefined,
  };
}
