import {
  type MaskitoOptions,
  type MaskitoPreprocessor,
  maskitoTransform,
  maskitoUpdateElement,
} from '@maskito/core';
import { maskitoEventHandler, maskitoNumber } from '@maskito/kit';
import {
  type CompanyDetails,
  type CountryVersion,
  getCompanyDetails,
  getDecimalPrecision,
} from '@/core/company';
import { stripInvisibleCharacters } from '@/core/invisibleCharacters';
import { decimalComma } from './decimalComma';
import { createTypedNumber } from './typedNumber';

export type NumberKind = 'price' | 'discount' | 'quantity' | 'itemPrice' | 'stockOrCustomField';

const maxDecimals: Record<NumberKind, number> = {
  price: 6,
  discount: 1,
  quantity: 4,
  itemPrice: 6,
  stockOrCustomField: 6,
};

/** Fields of items, and all fields of companies that calculate with six decimals, take `maxDecimals`. */
export const decimalsFor = (kind: NumberKind, company: CompanyDetails | null): number =>
  kind === 'itemPrice' || kind === 'stockOrCustomField' || String(company?.calculationScale) === '6'
    ? maxDecimals[kind]
    : getDecimalPrecision(company);

export const isMoney = (kind: NumberKind): boolean => kind === 'price' || kind === 'itemPrice';

/**
 * Reads a pasted number, such as "S/. 1,500" or "1.500,75", and returns its digits with a decimal point. A comma before
 * exactly three digits separates thousands. A point does so only with `canPointBeThousands`, or after an apostrophe, as
 * in "1'500.000".
 */
function parsePasted(text: string, canPointBeThousands: boolean): string {
  // From the first digit to the last, including the point of ".5", but not that of "S/.5".
  const [number = ''] = /(?:(?:^|[^\w/])[.,])?\d(?:.*\d)?/.exec(text) ?? [];
  const digits = number.replace(/[^\d.,]/g, '');
  const [, whole = digits, separator = '', rest = ''] = /(.*)([.,])(.*)/.exec(digits) ?? [];
  const groupedThousands = canPointBeThousands ? /^[1-9]\d{0,2}[.,]\d{3}$/ : /^[1-9]\d{0,2},\d{3}$/;
  const isMillion = /^\d+['’´]\d{3}[.,]\d{3}$/.test(number);
  const isDecimal = separator && !whole.includes(separator) && !groupedThousands.test(digits) && !isMillion;
  return `${whole.replace(/\D/g, '')}${isDecimal ? '.' : ''}${rest}`;
}

/** A `blur` event also occurs when the user switches to another app or window, but then the field keeps the focus. */
export const hasLostFocus = (field: Element): boolean => !field.contains(document.activeElement);

interface MaskOptions {
  allowsNegative?: boolean;
  /** As an amount of money, "1.500" may mean 1500. As a quantity, it is 1.5. */
  money?: boolean;
  /** A percentage has no thousands, so "." and "," both start its decimals. */
  percentage?: boolean;
  /** Default: the phone's language. */
  language?: string;
  /** Default: the company's country. */
  country?: CountryVersion;
}

/**
 * The input mask of number fields. They always show "1,234.5", but users may type a decimal comma. If the field takes
 * two decimals, amounts are then read like this:
 *
 *     12,5         12.5
 *     32.50        32.5
 *     32.500       32500
 *     1.250.000    1250000
 *     12.500,50    12500.5
 */
export const numberMask = (
  decimals: number,
  {
    allowsNegative,
    money = false,
    percentage = false,
    language,
    country = getCompanyDetails()?.applicationVersion ?? 'other',
  }: MaskOptions = {},
): MaskitoOptions => {
  const phoneHasDecimalComma = (1.5).toLocaleString(language).includes(',');
  const countryComma = decimalComma[country];
  const acceptsComma = phoneHasDecimalComma || percentage || Boolean(countryComma);
  const isPointAlwaysDecimal = countryComma === 'pointOrComma';

  function isThousandsSeparator(separator: string, digits: string): boolean {
    if (percentage || (separator === '.' && isPointAlwaysDecimal)) return false;
    // "1.080" is a thousand and eighty, but "1.0805" has decimals.
    if (decimals > 3 && /^...0*[1-9]/.test(digits)) return false;
    // "1.500" is 1500 in a price without a third decimal, and in a whole number.
    if (decimals < (money ? 3 : 1)) return true;
    if (money && (countryComma === 'twoDecimals' || countryComma === 'pointOrComma')) return true;
    if (separator === ',') return !phoneHasDecimalComma;
    // A third decimal is hardly ever 0, so "1.480" is 1480, but "3.459" has decimals.
    return money && digits[2] === '0';
  }

  const number = maskitoNumber({
    min: allowsNegative ? undefined : 0,
    minusSign: '-',
    maximumFractionDigits: decimals || 1,
    decimalSeparator: '.',
    thousandSeparator: ',',
  });
  const mask = {
    ...number,
    // Whole numbers keep a typed point until the field is left. Otherwise "12.5" would become 125.
    mask: decimals ? number.mask : allowsNegative ? /^-?[\d,]*\.?$/ : /^[\d,]*\.?$/,
  };
  const format = (text: string): string => maskitoTransform(text, mask);
  const typedNumber = createTypedNumber(isThousandsSeparator, format);
  let textBeforeComposition = '';

  const readPasted: MaskitoPreprocessor = ({ elementState, data }) => {
    const { value, selection } = elementState;
    const [from, to] = selection;
    typedNumber.reset();
    const remainingText = value.slice(0, from) + value.slice(to);
    const takesDecimals = decimals > 0 && !remainingText.includes('.');
    const minus = allowsNegative && /^\s*[-−]/.test(stripInvisibleCharacters(data)) ? '-' : '';
    const canPointBeThousands =
      acceptsComma && !isPointAlwaysDecimal && money && (decimals < 3 || /0\D*$/.test(data));
    const number = minus + parsePasted(data, canPointBeThousands);
    return { elementState, data: takesDecimals ? number : number.replace(/\..*/, '') };
  };

  const readKey: MaskitoPreprocessor = ({ elementState, data }, action) => {
    const { value, selection } = elementState;
    const [from, to] = selection;
    if (!acceptsComma) return { elementState };
    const changesNumber = /[\d.,]/.test(data) || action.startsWith('delete');
    const isAtEnd = to === value.length;
    // Within the number, a comma is a decimal point.
    if (!changesNumber || !isAtEnd) return { elementState, data: data.replace(',', '.') };

    const text = value.slice(0, from);
    const oldNumber = text.replaceAll(',', '');
    const newNumber = typedNumber.addKeys(text, data);
    if (newNumber.startsWith(oldNumber)) return { elementState, data: newNumber.slice(oldNumber.length) };
    // This key has changed the meaning of an earlier "." or ",", so the whole text is replaced.
    return data
      ? { elementState: { value: '', selection: [0, 0] }, data: newNumber }
      : { elementState: { value: newNumber, selection: [newNumber.length, newNumber.length] } };
  };

  return {
    ...mask,
    preprocessors: [
      (input, action) => (input.data.length > 1 ? readPasted : readKey)(input, action),
      ...mask.preprocessors,
    ],
    plugins: [
      // Maskito's own plugins are left out, because they rewrite a number on blur, even if the user hasn't changed it.
      maskitoEventHandler('blur', (field) => hasLostFocus(field) && typedNumber.reset()),
      // Some keyboards compose numbers like words. Their keys are read when the composition ends.
      maskitoEventHandler('compositionstart', ({ value, selectionStart, selectionEnd }) => {
        textBeforeComposition = value.slice(0, selectionStart!) + value.slice(selectionEnd!);
      }),
      maskitoEventHandler('compositionend', (element) => {
        if (!acceptsComma || !element.value.startsWith(textBeforeComposition)) return;
        const keys = element.value.slice(textBeforeComposition.length);
        maskitoUpdateElement(element, format(typedNumber.addKeys(textBeforeComposition, keys)));
      }),
    ],
  };
};

const allDecimals = new Intl.NumberFormat('en-US', { maximumFractionDigits: 20 });

/** Formats a number with all its decimals, even if the field takes fewer. */
export const formatNumber = (value: number | null | undefined): string =>
  value == null ? '' : allDecimals.format(value);

/**
 * Adds or subtracts 1. Returns the old value if the result would be negative, or 0 with `mustBePositive`.
 * Binary rounding errors are removed: 2.3 - 1 is 1.3.
 */
export function addStep(
  value: number | null | undefined,
  step: 1 | -1,
  { mustBePositive = false } = {},
): number | null {
  const result = Number(((value ?? 0) + step).toPrecision(15));
  return result < 0 || (mustBePositive && result === 0) ? (value ?? null) : result;
}

export const parseNumber = (text: string): number | null => {
  const number = parseFloat(text.replaceAll(',', ''));
  return Number.isNaN(number) ? null : number;
};
