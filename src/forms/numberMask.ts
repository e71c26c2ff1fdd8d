import type { MaskitoOptions } from '@maskito/core';
import { maskitoNumber } from '@maskito/kit';
import { type CompanyDetails, getDecimalPrecision } from '@/core/company';

export type NumberKind = 'price' | 'discount' | 'quantity' | 'itemPrice';

/** Companies that calculate with six decimals type with these; the others with their own precision. */
const fineDecimals: Record<NumberKind, number> = { price: 6, itemPrice: 6, discount: 1, quantity: 4 };

/** How many decimals a field takes. An item's sale price always takes them all. */
export const decimalsFor = (kind: NumberKind, company: CompanyDetails | null): number =>
  kind === 'itemPrice' || company?.calculationScale === '6'
    ? fineDecimals[kind]
    : getDecimalPrecision(company);

/** Whether the phone's language writes a decimal comma: its number keys may have no point then. */
const hasDecimalComma = (): boolean => (1.5).toLocaleString().includes(',');

/** "1,234.5", as long as it is being typed. */
export const numberMask = (decimals: number, decimalComma = hasDecimalComma()): MaskitoOptions => {
  const mask = maskitoNumber({
    min: 0,
    maximumFractionDigits: decimals,
    decimalSeparator: '.',
    thousandSeparator: ',',
  });
  return {
    ...mask,
    preprocessors: [
      ({ elementState, data }) => ({ elementState, data: decimalComma && data === ',' ? '.' : data }),
      ...mask.preprocessors,
    ],
    // They would correct a number that was only looked at.
    plugins: [],
  };
};

/** All decimals that the number has, however few may be typed. */
export const writeNumber = (value: number | null | undefined): string =>
  value?.toLocaleString('en-US', { maximumFractionDigits: 20 }) ?? '';

export const readNumber = (text: string): number | null => {
  const digits = text.replaceAll(',', '');
  return digits ? Number(digits) : null;
};
