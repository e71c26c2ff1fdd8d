import { Maskito, type MaskitoOptions } from '@maskito/core';
import { expect, test } from 'vitest';
import type { CompanyDetails } from '@/core/company';
import { decimalsFor, type NumberKind, numberMask, readNumber, stepped, writeNumber } from './numberMask';

const company = (calculationScale: string, decimalPrecision?: string): CompanyDetails => ({
  id: 1,
  applicationVersion: 'colombia',
  calculationScale,
  decimalPrecision,
});

/** What a field shows after these keys, or this text from the clipboard. "<" deletes, "|" leaves the field. */
function enter(parts: string[], mask: MaskitoOptions, stored = ''): string {
  const field = document.body.appendChild(document.createElement('input'));
  field.value = stored;
  const masked = new Maskito(field, mask);
  for (const data of parts) {
    if (data === '|') {
      field.dispatchEvent(new FocusEvent('blur'));
      continue;
    }
    const deletes = data === '<';
    const action = deletes ? { inputType: 'deleteContentBackward' } : { inputType: 'insertText', data };
    const event = { ...action, bubbles: true, cancelable: true };
    if (!field.dispatchEvent(new InputEvent('beforeinput', event))) continue;
    field.value = deletes ? field.value.slice(0, -1) : field.value + data;
    field.dispatchEvent(new InputEvent('input', event));
  }
  masked.destroy();
  return field.value;
}

test.each([
  ['six decimals', company('6', '2'), '1,234.567891', '1,234.5', '1,234.5678'],
  ['a precision of 3', company('2', '3'), '1,234.567', '1,234.567', '1,234.567'],
  ['whole numbers', company('2', '0'), '1,234', '1,234', '1,234'],
  ['no precision', company('2'), '1,234.56', '1,234.56', '1,234.56'],
])('a company with %s types', (_, owner, price, discount, quantity) => {
  const [itemPrice, itemFigure] = ['1,234.567891', '1,234.567891'];
  const expected: Record<NumberKind, string> = { price, discount, quantity, itemPrice, itemFigure };
  for (const [kind, text] of Object.entries(expected)) {
    const mask = numberMask(decimalsFor(kind as NumberKind, owner));
    expect(enter(['-1234.56789123'], mask), kind).toBe(text);
  }
});

test.each([
  ['1,500', 1500, 1.5],
  ['1500,50', 150050, 1500.5],
  ['1500.50', 1500.5, 1500.5],
  ['12.3456', 12.34, 12.34],
])('"%s" typed is %d; %d where the phone writes a decimal comma', (text, withPoint, withComma) => {
  const type = (decimalComma: boolean) => readNumber(enter([...text], numberMask(2, { decimalComma })));
  expect([false, true].map(type)).toEqual([withPoint, withComma]);
});

test.each([
  // Where fewer than three decimals fit, a third digit behind the point tells that it parts thousands.
  ['32.000', [0, 1, 2, 3, 4, 6], '32,000'],
  ['-32.000', [0, 2, 6], '-32,000'],
  ['32.5000', [0, 2], '325,000'],
  ['32.50', [2, 3, 4, 6], '32.50'],
  ['32.5', [0], '32.'],
  // Where more do, only a 0 tells, unless another digit follows.
  ['1.480', [3, 4, 6], '1,480'],
  ['3.459', [3, 4, 6], '3.459'],
  ['1.0805', [4, 6], '1.0805'],
  ['3.4590', [4, 6], '3.4590'],
  // Who adds a 0 to 12,500 wants ten times as much.
  ['12.5000', [0, 2, 3, 4, 6], '125,000'],
  // A second sign tells, too.
  ['1.250.000', [0, 2, 3, 6], '1,250,000'],
  ['1.250.0005', [0, 2, 3, 6], '12,500,005'],
  ['1.234.567', [0, 2, 3, 6], '1,234,567'],
  ['12.500,50', [2, 3, 6], '12,500.50'],
  ['12.345,50', [2, 3, 6], '12,345.50'],
  ['32..000', [0, 2, 6], '32,000'],
  // These are decimal points.
  ['1,500', [3, 6], '1.500'],
  ['0.500', [3, 6], '0.500'],
  ['1500.120', [3, 6], '1,500.120'],
  ['1500.125', [2], '1,500.12'],
  // A digit that was deleted doesn't count; the point does until the field is left.
  ['32.1<000', [0, 2, 6], '32,000'],
  ['1.480<5', [2, 6], '1,485'],
  ['1.5|00', [2], '1.50'],
  ['1.5|00', [3, 6], '1.500'],
])('an amount typed as "%s" with %j decimals shows "%s" on a phone with a comma', (keys, decimals, shown) => {
  const type = (fit: number) =>
    enter([...keys], numberMask(fit, { money: true, negative: true, decimalComma: true }));
  expect(decimals.map(type)).toEqual(decimals.map(() => shown));
});

test.each([
  ['1500,50', 1500.5],
  ['1.500,75', 1500.75],
  ['1,500.75', 1500.75],
  ['1.500.000', 1500000],
  ['1,500,000', 1500000],
  ['1.234.567,89', 1234567.89],
  ['1,500', 1500],
  ['1.5', 1.5],
  ['12,5', 12.5],
  ['0,125', 0.125],
  ['1500,125', 1500.125],
  ['.5', 0.5],
  ['S/.50', 50],
  ['S/. 1,500.00', 1500],
  ['Total: 1 500,75 €.', 1500.75],
  ['gratis', null],
])('"%s" pasted is %s, whatever the phone writes', (text, number) => {
  const paste = (decimalComma: boolean) => readNumber(enter([text], numberMask(6, { decimalComma })));
  expect([false, true].map(paste)).toEqual([number, number]);
});

test.each([
  ['$ 25.000', 2, 25, 25000],
  ['25.000', 0, 25, 25000],
  ['25.000', 3, 25, 25000],
  ['25.125', 3, 25.125, 25.125],
  ['1500.125', 2, 1500.12, 1500.12],
  ['0.125', 2, 0.12, 0.12],
])(
  'an amount of "%s" pasted where %i decimals fit is %d; %d where the phone writes a comma',
  (text, decimals, ...numbers) => {
    const paste = (decimalComma: boolean) =>
      readNumber(enter([text], numberMask(decimals, { money: true, decimalComma })));
    expect([false, true].map(paste)).toEqual(numbers);
  },
);

test.each([
  ['typed as decimals of a whole number', 0, '', [...'12.5'], 12],
  ['typed after all decimals of a stored price', 0, '12.5', ['3'], 12.5],
  ['pasted as decimals of a whole number', 0, '', ['1.500,75'], 1500],
  ['pasted behind another number’s decimals', 6, '12.5', ['3.75'], 12.53],
])('digits that have no place are left out when %s', (_, decimals, stored, parts, number) =>
  expect(readNumber(enter(parts, numberMask(decimals, { decimalComma: false }), stored))).toBe(number),
);

test.each([
  [null, 1, 1],
  [1234.5, 1, 1235.5],
  [2.3, -1, 1.3],
  [1, -1, 0],
  [0.5, -1, 0.5],
] as const)('%s and a step of %i make %s', (value, step, next) => {
  expect(stepped(value, step)).toBe(next);
});

test('a number is written whole, and nothing is no number', () => {
  expect([1234.56789012, 0.1, 0, null].map(writeNumber)).toEqual(['1,234.56789012', '0.1', '0', '']);
  expect(readNumber('')).toBeNull();
});

test.each([
  ['typed', [...'-4.5'], -4.5],
  ['pasted', ['-1.500,5'], -1500.5],
  ['alone', ['-'], null],
])('a minus %s counts where the field takes one', (_, parts, number) => {
  expect(readNumber(enter(parts, numberMask(2, { negative: true, decimalComma: false })))).toBe(number);
});
