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
import { createTypedNumber } from './typedNumber';

export type NumberKind = 'price' | 'discount' | 'quantity' | 'itemPrice' | 'stockOrCustomField' | 'rate';

const defaultDecimals: Record<NumberKind, number> = {
  price: 6,
  discount: 1,
  quantity: 4,
  itemPrice: 6,
  stockOrCustomField: 6,
  rate: 6,
};

/**
 * The number of decimals that a field takes. In documents, prices take six only if the company calculates with six,
 * otherwise its `decimalPrecision`. Quantities and discounts never take fewer than `defaultDecimals`, because 2.5 metres
 * are also sold where prices have no decimals.
 */
export function decimalsFor(kind: NumberKind, company: CompanyDetails | null): number {
  const decimals = defaultDecimals[kind];
  if (String(company?.calculationScale) === '6') return decimals;
  return kind === 'price' ? getDecimalPrecision(company) : Math.max(decimals, getDecimalPrecision(company));
}

/** In these countries, users type a decimal comma, even if the phone has a decimal point. */
const decimalCommaCountries: CountryVersion[] = [
  'argentina',
  'chile',
  'colombia',
  'costaRica',
  'southAfrica',
  'spain',
];

/** In these countries, a foreign currency can cost a thousand or more. */
const highRateCountries: CountryVersion[] = [
  'argentina',
  'chile',
  'colombia',
  'costaRica',
  'nigeria',
  'other',
];

/**
 * Reads a pasted number, such as "S/. 1,500" or "1.500,75", and returns its digits with a decimal point.
 * `isThousandsSeparator` decides about a single separator before three digits. After an apostrophe, as in "1'500.000",
 * it always separates thousands.
 */
function parsePasted(
  text: string,
  isThousandsSeparator: (separator: string, digits: string) => boolean,
): string {
  // From the first digit to the last, including the point of ".5", but not that of "S/.5".
  const [number = ''] = /(?:(?:^|[^\w/])[.,])?\d(?:.*\d)?/.exec(text) ?? [];
  const digits = number.replace(/[^\d.,]/g, '');
  const [, whole = digits, separator = '', rest = ''] = /(.*)([.,])(.*)/.exec(digits) ?? [];
  const isThousand = /^[1-9]\d{0,2}[.,]\d{3}$/.test(digits) && isThousandsSeparator(separator, rest);
  const isMillion = /^\d+['’´]\d{3}[.,]\d{3}$/.test(number);
  const isDecimal = separator && !whole.includes(separator) && !isThousand && !isMillion;
  return `${whole.replace(/\D/g, '')}${isDecimal ? '.' : ''}${rest}`;
}

/** A `blur` event also occurs when the user switches to another app or window, but then the field keeps the focus. */
export const hasLostFocus = (field: Element): boolean => !field.contains(document.activeElement);

interface MaskOptions {
  /** Default: a quantity. */
  kind?: NumberKind;
  allowsNegative?: boolean;
  /** Default: the phone's language. */
  language?: string;
  /** Default: the company's country. */
  country?: CountryVersion;
  /** Default: whether the company's prices have no decimals. */
  hasWholePrices?: boolean;
}

/**
 * The input mask of number fields. They always show "1,234.5", but users may type a decimal comma. For example, Colombian
 * prices are read like this:
 *
 *     12,5         12.5
 *     32.50        32.5
 *     32.500       32500
 *     1.250.000    1250000
 *     12.500,50    12500.5
 *
 * Whether the point of "32.500" separates thousands depends on the kind of number, the country and the phone's language.
 * CONTRIBUTING.md lists all cases.
 */
export const numberMask = (
  decimals: number,
  {
    kind = 'quantity',
    allowsNegative,
    language,
    country = getCompanyDetails()?.applicationVersion ?? 'other',
    hasWholePrices = decimalsFor('price', getCompanyDetails()) === 0,
  }: MaskOptions = {},
): MaskitoOptions => {
  const phoneHasDecimalComma = (1.5).toLocaleString(language).includes(',');
  const countryHasDecimalComma = decimalCommaCountries.includes(country);
  const usesDecimalComma = phoneHasDecimalComma || countryHasDecimalComma;
  const isRate = kind === 'rate';
  const isPercentage = kind === 'discount';
  const isMoney = isRate || kind === 'price' || kind === 'itemPrice';
  const acceptsComma = usesDecimalComma || isRate || isPercentage;

  /** Decides about the only separator of a number, if three or more digits follow it. */
  function isThousandsSeparator(separator: string, digits: string): boolean {
    if (isPercentage || (isRate && !highRateCountries.includes(country))) return false;
    // "1.080" can be a thousand and eighty, but "1.0805" has decimals. A rate of "1.0800" has them, too.
    if (decimals > 3 && (isRate ? /^.{4}/ : /^...0*[1-9]/).test(digits)) return false;
    if (separator === '.') {
      // South African prices are also written with a decimal point.
      return usesDecimalComma && country !== 'southAfrica' && (isMoney || hasWholePrices);
    }
    // Spanish prices may have three decimals, such as 1,459 for a litre of petrol.
    const isAlwaysThousands = decimals < 3 || (countryHasDecimalComma && country !== 'spain');
    return !phoneHasDecimalComma || (isMoney && isAlwaysThousands);
  }

  /** Pasted prices and quantities may be copied from this app, which writes "1,500" for 1500 on every phone. */
  const isPastedThousandsSeparator = (separator: string, digits: string): boolean =>
    (separator === ',' && !isRate && !isPercentage) || isThousandsSeparator(separator, digits);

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
    const number = minus + parsePasted(data, isPastedThousandsSeparator);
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
