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
const hasDecimalComma = (1.5).toLocaleString().includes(',');

/**
 * A number as people and other programs write it ("S/. 1,500", "1.500,75"), in digits with a decimal point.
 * Before three digits a comma parts thousands; a point does where it can't begin decimals.
 */
function plainNumber(text: string, pointParts: boolean): string {
  // From the first digit to the last: the points of "S/.5" and of a sentence's end are no signs of the number.
  const [number = ''] = /(?:(?:^|[^\w/])[.,])?\d(?:.*\d)?/.exec(text) ?? [];
  const digits = number.replace(/[^\d.,]/g, '');
  const [, whole = digits, sign = '', rest = ''] = /(.*)([.,])(.*)/.exec(digits) ?? [];
  const parts = pointParts ? /^[1-9]\d{0,2}[.,]\d{3}$/ : /^[1-9]\d{0,2},\d{3}$/;
  const isDecimal = sign && !whole.includes(sign) && !parts.test(digits);
  return `${whole.replace(/\D/g, '')}${isDecimal ? '.' : ''}${rest}`;
}

interface MaskOptions {
  /** Lets a minus through. */
  negative?: boolean;
  decimalComma?: boolean;
}

/** "1,234.5", as long as it is being typed. */
export const numberMask = (
  decimals: number,
  { negative, decimalComma = hasDecimalComma }: MaskOptions = {},
): MaskitoOptions => {
  const mask = maskitoNumber({
    min: negative ? undefined : 0,
    minusSign: '-',
    maximumFractionDigits: decimals || 1,
    decimalSeparator: '.',
    thousandSeparator: ',',
  });
  return {
    ...mask,
    // Whole numbers keep a typed point until the field is left, or the digits after it would join them.
    mask: decimals ? mask.mask : negative ? /^-?[\d,]*\.?$/ : /^[\d,]*\.?$/,
    preprocessors: [
      ({ elementState, data }) => {
        if (data.length < 2) return { elementState, data: decimalComma && data === ',' ? '.' : data };
        const { value, selection } = elementState;
        const kept = value.slice(0, selection[0]) + value.slice(selection[1]);
        const takesDecimals = decimals > 0 && !kept.includes('.');
        const sign = negative && /^\s*[-−]/.test(data) ? '-' : '';
        const number = sign + plainNumber(data, decimalComma && decimals < 3);
        return { elementState, data: takesDecimals ? number : number.replace(/\..*/, '') };
      },
      ...mask.preprocessors,
    ],
    // Those of Maskito rewrite a number when its field is left, even if nobody has changed it.
    plugins: [],
  };
};

const format = new Intl.NumberFormat('en-US', { maximumFractionDigits: 20 });

/** All decimals that the number has, however few may be typed. */
export const writeNumber = (value: number | null | undefined): string =>
  value == null ? '' : format.format(value);

/**
 * One more or one less, but nothing below 0, nor 0 itself where there has to be something.
 * Binary fractions leave no trace: 2.3 gives 1.3.
 */
export function stepped(
  value: number | null | undefined,
  step: 1 | -1,
  { positive = false } = {},
): number | null {
  const next = Number(((value ?? 0) + step).toPrecision(15));
  return next < 0 || (positive && next === 0) ? (value ?? null) : next;
}

export const readNumber = (text: string): number | null => {
  const number = parseFloat(text.replaceAll(',', ''));
  return Number.isNaN(number) ? null : number;
};
