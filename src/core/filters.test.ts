/*
 * Checks the texts that the filters make from stored values, including empty and malformed ones.
 * Amounts and dates depend on the company in storage, so the tests that need a certain company
 * store it first. The others rely on the defaults, which is why storage is cleared after each
 * test.
 */
import { afterEach, describe, expect, it } from 'vitest';
import { filters } from './filters';
import { storage } from './storage';

/**
 * `details` is spread last, so a test can replace the country or add a currency.
 */
const storeCompany = (details: object) =>
  storage.write('ledmor_companyDetails', { id: 1, applicationVersion: 'colombia', ...details });

afterEach(() => localStorage.clear());

describe('currency', () => {
  // Rounding works on the binary value: 1.005 is stored slightly below the half and becomes 1.00,
  // while 0.125 is an exact half and is rounded up. The sign comes from the amount before
  // rounding, so -0.001 keeps its minus, but -0 isn't below zero and has none.
  it.each([
    [999.999, '$1,000.00'],
    [-12.5, '-$12.50'],
    [-0.001, '-$0.00'],
    [-0, '$0.00'],
    [1.005, '$1.00'],
    [0.125, '$0.13'],
    [100000, '$100,000.00'],
    [1500000, '$1,500,000.00'],
    // A text is read up to the first character that can't belong to a number.
    ['12.5 USD', '$12.50'],
    ['1,234.56', '$1.00'],
    ['1e3', '$1,000.00'],
    ['abc', ''],
    ['', ''],
    [null, ''],
    [undefined, ''],
    [Infinity, ''],
  ])('formats %s as "%s"', (amount, text) => {
    expect(filters.currency(amount)).toBe(text);
  });

  // The precision may be stored as a text or a number. With 0 decimals, `toFixed` returns no
  // point, so no fraction is added.
  it.each([
    ['0', 2.5, '€3'],
    [0, 1234.5, '€1,235'],
    ['3', 1.2346, '€1.235'],
  ])('with %s decimals, formats %s as %s', (decimalPrecision, amount, text) => {
    storeCompany({ decimalPrecision, currency: { symbol: '€' } });
    expect(filters.currency(amount)).toBe(text);
  });

  it('uses the given symbol, or else the company’s, even if that is empty', () => {
    storeCompany({ currency: { symbol: '' } });
    expect(filters.currency(5, 'S/')).toBe('S/5.00');
    expect(filters.currency(5, '')).toBe('5.00');
  });
});

// The date is cut by position and never parsed, so no time zone can shift the day.
it.each([
  ['colombia', '2024-03-15', '15/03/2024'],
  ['usa', '2024-03-15 10:20:30', '03/15/2024'],
  ['colombia', '', '//'],
  ['colombia', undefined, ''],
])('in %s, formats the date %s as "%s"', (applicationVersion, date, text) => {
  storeCompany({ applicationVersion });
  expect(filters.dateFormat(date)).toBe(text);
});

// The first three characters stay in front, and zeros fill the gap: "B01123" has 6 of 11
// characters, so 5 zeros go between "B01" and "123". A number that is already long enough, or has
// an unknown first letter, gets none.
it.each([
  ['B01123', 'B0100000123'],
  ['E3145', 'E310000000045'],
  ['E', 'E000000000000'],
  ['B0100000123', 'B0100000123'],
  ['B01000001234', 'B01000001234'],
  ['b01123', 'b01123'],
  ['RNC', 'RNC'],
  ['', ''],
])('pads the voucher number "%s" to "%s"', (text, padded) => {
  expect(filters.identificationTypesDOM(text)).toBe(padded);
});

// Destructuring a text reads whole code points, whereas `charAt(0)` would return half of the
// emoji.
it('first letters keep their accents, and emoji stay whole', () => {
  expect(filters.ucfirst('ítem')).toBe('Ítem');
  expect(filters.ucfirst('')).toBe('');
  expect(filters.getfirstLetter('maría')).toBe('M');
  expect(filters.getfirstLetter('🐝 Miel')).toBe('🐝');
});

// The same code can have different labels, or none: a set without the code gives an empty text.
it('the label of a code depends on its code set', () => {
  expect(filters.documentTypesNumberTemplatesCRI('saleTicket')).toBe('Tiquete de venta');
  expect(filters.documentTypesPER('saleTicket')).toBe('Boleta de venta');
  expect(filters.subDocumentTypesARG('CREDIT_NOTE_B')).toBe('Nota crédito tipo B');
  expect(filters.legalStatusListPER('STAMPED_AND_CANCELLED')).toBe('Anulada');
  expect(filters.legalStatusCRI('STAMPED_AND_CANCELLED')).toBe('');
  expect(filters.cfdiUseName('G03')).toBe('Gastos en general');
  expect(filters.statusColor('billed')).toBeUndefined();
  expect(filters.subjectToProportionalityDOM(null)).toBe('No');
  expect(filters.subjectToProportionalityDOM(undefined)).toBe('');
});
