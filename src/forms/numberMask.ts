import { type MaskitoOptions, maskitoTransform, maskitoUpdateElement } from '@maskito/core';
import { maskitoEventHandler, maskitoNumber } from '@maskito/kit';
import {
  type CompanyDetails,
  type CountryVersion,
  getCompanyDetails,
  getDecimalPrecision,
} from '@/core/company';
import { stripInvisibleCharacters } from '@/core/invisibleCharacters';
import { decimalComma } from './decimalComma';
import { typedNumber } from './typedNumber';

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
  kind === 'itemPrice' || kind === 'itemFigure' || String(company?.calculationScale) === '6'
    ? fineDecimals[kind]
    : getDecimalPrecision(company);

export const isMoney = (kind: NumberKind): boolean => kind === 'price' || kind === 'itemPrice';

/**
 * A number as people and other programs write it ("S/. 1,500", "1.500,75"), in digits with a decimal point.
 * Before three digits a comma parts thousands, and so does a point where it may, or where an apostrophe parts millions.
 */
function plainNumber(text: string, canPointBeThousands: boolean): string {
  // From the first digit to the last: the points of "S/.5" and of a sentence's end are no signs of the number.
  const [number = ''] = /(?:(?:^|[^\w/])[.,])?\d(?:.*\d)?/.exec(text) ?? [];
  const digits = number.replace(/[^\d.,]/g, '');
  const [, whole = digits, sign = '', rest = ''] = /(.*)([.,])(.*)/.exec(digits) ?? [];
  const parts = canPointBeThousands ? /^[1-9]\d{0,2}[.,]\d{3}$/ : /^[1-9]\d{0,2},\d{3}$/;
  const isMillion = /^\d+['’´]\d{3}[.,]\d{3}$/.test(number);
  const isDecimal = sign && !whole.includes(sign) && !parts.test(digits) && !isMillion;
  return `${whole.replace(/\D/g, '')}${isDecimal ? '.' : ''}${rest}`;
}

/** A field isn't left when a call or another window takes the focus for a while: it stays the active one. */
export const wasLeft = (field: Element): boolean => !field.contains(document.activeElement);

interface MaskOptions {
  /** Lets a minus through. */
  negative?: boolean;
  /** "1.500" may be fifteen hundred. As a quantity it is one and a half. */
  money?: boolean;
  /** Has no thousands: either sign begins its decimals. */
  percentage?: boolean;
  /** The phone's unless said. */
  language?: string;
  /** The company's unless said. */
  country?: CountryVersion;
}

/** "1,234.5", as long as it is being typed. */
export const numberMask = (
  decimals: number,
  {
    negative,
    money = false,
    percentage = false,
    language,
    country = getCompanyDetails()?.applicationVersion ?? 'other',
  }: MaskOptions = {},
): MaskitoOptions => {
  const phoneHasComma = (1.5).toLocaleString(language).includes(',');
  const countryComma = decimalComma[country];
  const hasComma = phoneHasComma || percentage || Boolean(countryComma);
  const pointMayPart = countryComma !== 'optional';

  function isThousandsSeparator(sign: string, digits: string): boolean {
    if (percentage || (sign === '.' && !pointMayPart)) return false;
    // "1.0805" looks like a thousand until its last digit.
    if (decimals > 3 && /^...0*[1-9]/.test(digits)) return false;
    if (decimals < (money ? 3 : 1)) return true;
    if (money && (countryComma === 'coarse' || countryComma === 'optional')) return true;
    if (sign === ',') return !phoneHasComma;
    return money && digits[2] === '0';
  }

  const number = maskitoNumber({
    min: negative ? undefined : 0,
    minusSign: '-',
    maximumFractionDigits: decimals || 1,
    decimalSeparator: '.',
    thousandSeparator: ',',
  });
  const mask = {
    ...number,
    // Whole numbers keep a typed point until the field is left, or the digits after it would join them.
    mask: decimals ? number.mask : negative ? /^-?[\d,]*\.?$/ : /^[\d,]*\.?$/,
  };
  const show = (text: string): string => maskitoTransform(text, mask);
  const typed = typedNumber(isThousandsSeparator, show);
  let textBeforeComposition = '';

  return {
    ...mask,
    preprocessors: [
      ({ elementState, data }, action) => {
        const { value, selection } = elementState;
        const [from, to] = selection;
        if (data.length > 1) {
          typed.forget();
          const kept = value.slice(0, from) + value.slice(to);
          const takesDecimals = decimals > 0 && !kept.includes('.');
          const sign = negative && /^\s*[-−]/.test(stripInvisibleCharacters(data)) ? '-' : '';
          const pointParts = hasComma && pointMayPart && money && (decimals < 3 || /0\D*$/.test(data));
          const number = sign + plainNumber(data, pointParts);
          return { elementState, data: takesDecimals ? number : number.replace(/\..*/, '') };
        }
        if (!hasComma) return { elementState };
        const isKey = /[\d.,]/.test(data) || action.startsWith('delete');
        if (!isKey || to < value.length) return { elementState, data: data.replace(',', '.') };

        const text = value.slice(0, from);
        const before = text.replaceAll(',', '');
        const next = typed.read(text, data);
        if (next.startsWith(before)) return { elementState, data: next.slice(before.length) };
        // A sign before this key has turned out to be another one.
        return data
          ? { elementState: { value: '', selection: [0, 0] }, data: next }
          : { elementState: { value: next, selection: [next.length, next.length] } };
      },
      ...mask.preprocessors,
    ],
    plugins: [
      // Without those of Maskito, which rewrite a number when its field is left, even if nobody has changed it.
      maskitoEventHandler('blur', (field) => wasLeft(field) && typed.forget()),
      // Some keyboards compose numbers like words: their keys are read when that ends.
      maskitoEventHandler('compositionstart', ({ value, selectionStart, selectionEnd }) => {
        textBeforeComposition = value.slice(0, selectionStart!) + value.slice(selectionEnd!);
      }),
      maskitoEventHandler('compositionend', (element) => {
        if (!hasComma || !element.value.startsWith(textBeforeComposition)) return;
        const keys = element.value.slice(textBeforeComposition.length);
        maskitoUpdateElement(element, show(typed.read(textBeforeComposition, keys)));
      }),
    ],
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
