import { Maskito, maskitoTransform } from '@maskito/core';
import { expect, test } from 'vitest';
import type { CompanyDetails } from '@/core/company';
import { decimalsFor, type NumberKind, numberMask, readNumber, writeNumber } from './numberMask';

const company = (calculationScale: string, decimalPrecision?: string): CompanyDetails => ({
  id: 1,
  applicationVersion: 'colombia',
  calculationScale,
  decimalPrecision,
});

test.each<[string, CompanyDetails | null, Record<NumberKind, string>]>([
  [
    'six decimals',
    company('6', '2'),
    { price: '1,234.567891', discount: '1,234.5', quantity: '1,234.5678', itemPrice: '1,234.567891' },
  ],
  [
    'a precision of 3',
    company('2', '3'),
    { price: '1,234.567', discount: '1,234.567', quantity: '1,234.567', itemPrice: '1,234.567891' },
  ],
  [
    'whole numbers',
    company('2', '0'),
    { price: '1,234', discount: '1,234', quantity: '1,234', itemPrice: '1,234.567891' },
  ],
  [
    'no precision',
    company('2'),
    { price: '1,234.56', discount: '1,234.56', quantity: '1,234.56', itemPrice: '1,234.567891' },
  ],
])('a company with %s types', (_, owner, expected) => {
  for (const [kind, text] of Object.entries(expected)) {
    const mask = numberMask(decimalsFor(kind as NumberKind, owner));
    expect(maskitoTransform('-1234.56789123', mask), kind).toBe(text);
  }
});

/** What the field shows after these keys, or this text from the clipboard. */
function enter(parts: string[], decimalComma: boolean): string {
  const field = document.body.appendChild(document.createElement('input'));
  const masked = new Maskito(field, numberMask(2, decimalComma));
  for (const data of parts) {
    const event = { data, inputType: 'insertText', bubbles: true, cancelable: true };
    if (!field.dispatchEvent(new InputEvent('beforeinput', event))) continue;
    field.value += data;
    field.dispatchEvent(new InputEvent('input', event));
  }
  masked.destroy();
  return field.value;
}

test.each([
  ['typed', [...'1,500'], false, 1500],
  ['typed', [...'1,500'], true, 1.5],
  ['pasted', ['1,500'], false, 1500],
  ['pasted', ['1,500'], true, 1500],
])('"1,500" %s as %j; decimal comma: %s', (_, parts, decimalComma, number) =>
  expect(readNumber(enter(parts, decimalComma))).toBe(number),
);

test('a number is written whole, and nothing is no number', () => {
  expect([1234.56789012, 0.1, 0, null].map(writeNumber)).toEqual(['1,234.56789012', '0.1', '0', '']);
  expect(readNumber('')).toBeNull();
});
