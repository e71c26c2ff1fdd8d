import type { MaskitoOptions } from '@maskito/core';
import { maskitoEventHandler, maskitoNumber } from '@maskito/kit';
import { type CompanyDetails, getDecimalPrecision } from '@/core/company';

/** An item's figures are its stock and whatever the company's own fields measure. */
export type NumberKind = 'price' | 'discount' | 'quantity' | 'itemPrice' | 'itemFigure';

/** Companies that calculate with six decimals type with these; the others with their own precision. */
const fineDecimals: Record<NumberKind, number> = {
  price: 6,
  discount: 1,
  quantity: 4,
  itemPrice: 6,
  itemFigure: 6,
};

/** How many decimals a field takes. An item's prices and figures always take them all. */
export const decimalsFor = (kind: NumberKind, company: CompanyDetails | null): number =>
  kind === 'itemPrice' || kind === 'itemFigure' || company?.calculationScale === '6'
    ? fineDecimals[kind]
    : getDecimalPrecision(company);

export const isMoney = (kind: NumberKind): boolean => kind === 'price' || kind === 'itemPrice';

/** Whether the phone's language writes a decimal comma: its number keys may have no point then. */
const hasDecimalComma = (1.5).toLocaleString().includes(',');

/**
 * A number as people and other programs write it ("S/. 1,500", "1.500,75"), in digits with a decimal point.
 * Before three digits a comma parts thousands, and so does a point where it may.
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

/** Thousands parted by points, and the decimals behind them. */
const groups = /^(-?[1-9]\d{0,2}(?:\.\d{3,})+)([.,]\d*)?$/;
/** Where three decimals fit, only a 0 in third place parts thousands, until another digit follows: "1.480", not "3.459". */
const fineDecimal = /^-?\d+\.(?!\d\d0+$)\d+$/;

/** A number as it was typed where people write "1.500,75", in digits with a decimal point. */
const typedNumber = (text: string, decimals: number): string =>
  (decimals >= 3 && fineDecimal.test(text)
    ? text
    : text.replace(groups, (_, whole: string, rest = '') => whole.replaceAll('.', '') + rest)
  ).replace(',', '.');

interface MaskOptions {
  /** Lets a minus through. */
  negative?: boolean;
  /** A "." may part thousands where the phone writes a decimal comma. A quantity of "1.500" is one and a half. */
  money?: boolean;
  decimalComma?: boolean;
}

/** "1,234.5", as long as it is being typed. */
export const numberMask = (
  decimals: number,
  { negative, money, decimalComma = hasDecimalComma }: MaskOptions = {},
): MaskitoOptions => {
  const pointParts = Boolean(money) && decimalComma;
  const mask = maskitoNumber({
    min: negative ? undefined : 0,
    minusSign: '-',
    maximumFractionDigits: decimals || 1,
    decimalSeparator: '.',
    thousandSeparator: ',',
  });
  /** How each number in the field was typed since it was entered: 1500 as "1500" or as "1.500". */
  const typed = new Map<string, string>();

  /** What one more key at its end makes of a number. */
  function withKey(number: string, key: string): string {
    const text = (typed.get(number) ?? number.replace('.', ',')) + key;
    const next = typedNumber(text, decimals);
    // Decimals that don't fit aren't shown, but count: the third one may tell that they are none.
    const shown = next.replace(new RegExp(`(\\.\\d{${decimals}}).*`), '$1');
    // A second point is refused.
    if (!Number.isNaN(Number(next))) typed.set(shown, text);
    return next;
  }

  return {
    ...mask,
    // Whole numbers keep a typed point until the field is left, or the digits after it would join them.
    mask: decimals ? mask.mask : negative ? /^-?[\d,]*\.?$/ : /^[\d,]*\.?$/,
    preprocessors: [
      ({ elementState, data }) => {
        const { value, selection } = elementState;
        if (data.length < 2) {
          const number = value.slice(0, selection[0]).replaceAll(',', '');
          const isAtEnd = selection[1] === value.length;
          const next = pointParts && isAtEnd && /[\d.,]/.test(data) ? withKey(number, data) : number;
          // The key says that a sign before it was another one.
          if (!next.startsWith(number)) return { elementState: { value: '', selection: [0, 0] }, data: next };
          return { elementState, data: decimalComma && data === ',' ? '.' : data };
        }
        const kept = value.slice(0, selection[0]) + value.slice(selection[1]);
        const takesDecimals = decimals > 0 && !kept.includes('.');
        const sign = negative && /^\s*[-−]/.test(data) ? '-' : '';
        const number = sign + plainNumber(data, pointParts && (decimals < 3 || /0\D*$/.test(data)));
        return { elementState, data: takesDecimals ? number : number.replace(/\..*/, '') };
      },
      ...mask.preprocessors,
    ],
    // Without those of Maskito, which rewrite a number when its field is left, even if nobody has changed it.
    plugins: [maskitoEventHandler('blur', () => typed.clear())],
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
