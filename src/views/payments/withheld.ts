import type { CountryVersion } from '@/core/company';
import { isActive } from '@/documents/document';
import { lineOf } from '@/documents/line';
import { roundToCompanyDecimals } from '@/documents/money';
import type { StoredDocument } from '@/documents/stored';
import { sum, sumLines } from '@/documents/totals';
import type { Retention } from '@/services/retentions';
import type { Tax } from '@/services/taxes';

/** The invoice's subtotal after discounts, and its taxes. Nothing is rounded. */
function baseOf({ items = [] }: Pick<StoredDocument, 'items'>) {
  const lines = items.map((line) => lineOf(line));
  const { subtotal, invoiceDiscounts, invoiceTaxes } = sumLines(lines, { round: (amount) => amount });
  return { subtotal: subtotal - invoiceDiscounts, taxes: invoiceTaxes };
}

/** The types of an invoice's taxes. Two rates of one type count once. */
export function taxTypesOf(invoice: Pick<StoredDocument, 'items'>): Pick<Tax, 'type'>[] {
  const types = new Set(baseOf(invoice).taxes.map(({ type }) => type));
  return [...types].map((type) => ({ type }));
}

interface Rules {
  /** The company's taxes. A retention with the type of an active tax is a part of that tax. Default: the invoice's taxes. */
  taxes?: readonly Tax[];
  country: CountryVersion;
}

/** Mexico: two thirds of the VAT of 16 % are given as 10.66 % of the price. */
const isPartOfPrice = ({ type, percentage }: Retention, country: CountryVersion): boolean =>
  country === 'mexico' && type === 'IVA' && Number(percentage) === 10.66;

/** The suggested amount that a client withholds from an invoice. For purchases, see `documents/retentions.ts`. */
export function withheldAmount(
  retention: Retention,
  invoice: Pick<StoredDocument, 'items'>,
  { taxes, country }: Rules,
): number {
  const { type, percentage } = retention;
  const base = baseOf(invoice);
  const knownTaxes = taxes?.filter(isActive) ?? base.taxes;
  const isPartOfTax =
    type && knownTaxes.some((tax) => tax.type === type) && !isPartOfPrice(retention, country);
  const matchingTaxes = base.taxes.filter((tax) => tax.type === type);
  const amount = isPartOfTax ? sum(matchingTaxes.map(({ value }) => value)) : base.subtotal;
  return roundToCompanyDecimals((amount * Number(percentage)) / 100);
}
