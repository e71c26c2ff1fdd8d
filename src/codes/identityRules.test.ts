/*
 * Runs the country rules for identity numbers, names and codes against tables of sample values.
 * The NIT table compares the check digit and the looser numeric test together, because a text can
 * pass one and not the other. The name table covers when a name is split into parts. The last
 * table looks up a check by its label in `checks`, so functions with different signatures share
 * one test body.
 */
import { expect, it } from 'vitest';
import type { CountryVersion } from '@/core/company';
import {
  argentineNumberProblem,
  checkDigitPlaceholder,
  colombianZipProblem,
  costaRicanIdProblem,
  isNumericNit,
  missingNamePart,
  nitCheckDigit,
  ubigeoProblem,
  usesNameParts,
} from './identityRules';

// Weights apply from the last digit: "123" gives 3*3 + 2*7 + 1*13 = 36, the remainder by 11 is 3,
// and 11 - 3 = 8. Remainders 0 and 1 are themselves the digit, as with "15" (22, so 0) and "4"
// (12, so 1).
it.each([
  ['123', '8', true],
  ['4', '1', true],
  ['15', '0', true],
  ['11', '1', true],
  [' 900123456 ', '8', true],
  ['', checkDigitPlaceholder, false],
  ['12.5', checkDigitPlaceholder, true],
  ['1e5', checkDigitPlaceholder, true],
  ['12A4', checkDigitPlaceholder, false],
  ['1234567890123456', checkDigitPlaceholder, false],
])('the NIT "%s" has the check digit %s, and is numeric: %s', (nit, digit, isNumeric) => {
  expect([nitCheckDigit(nit), isNumericNit(nit)]).toEqual([digit, isNumeric]);
});

it.each<[CountryVersion, string, string, boolean]>([
  ['colombia', 'NIT', 'LEGAL_ENTITY', false],
  ['colombia', 'NIT', 'PERSON_ENTITY', true],
  ['colombia', 'FOREIGN_NIT', '', true],
  ['colombia', 'CC', 'LEGAL_ENTITY', true],
  ['colombia', '', 'PERSON_ENTITY', false],
  ['panama', '', 'PERSON_ENTITY', true],
  ['panama', '', 'LEGAL_ENTITY', false],
  ['peru', 'DNI', 'PERSON_ENTITY', false],
])(
  'in %s, with the identification "%s" and the kind of person "%s", a name has parts: %s',
  (country, type, kind, hasParts) => {
    expect(usesNameParts(country, type, kind)).toBe(hasParts);
  },
);

/**
 * Each entry takes one text and returns a message or `undefined`. The translator returns the key
 * itself, so the expected messages contain "firstName" and "lastName".
 */
const checks = {
  'first name without a last name': (text: string) => missingNamePart({ firstName: text }, (key) => key),
  'first name beside a last name': (text: string) =>
    missingNamePart({ firstName: text, lastName: 'Ruiz' }, (key) => key),
  'Costa Rican PE': (text: string) => costaRicanIdProblem('PE', text),
  'Costa Rican CF': (text: string) => costaRicanIdProblem('CF', text),
  'Costa Rican CJ': (text: string) => costaRicanIdProblem('CJ', text),
  'Costa Rican DIMEX': (text: string) => costaRicanIdProblem('DIMEX', text),
  'Costa Rican NITE': (text: string) => costaRicanIdProblem('NITE', text),
  CUIT: argentineNumberProblem,
  ubigeo: ubigeoProblem,
  'Colombian postal code': colombianZipProblem,
};

// Rules run in order and the first broken one gives the message, so a sample for a later rule has
// to pass the earlier ones. "3-10123456" has 10 characters, so only its hyphen is wrong.
it.each<[keyof typeof checks, string, string | undefined]>([
  ['first name without a last name', '', 'el firstName es obligatorio'],
  ['first name without a last name', 'Ana', 'los lastName son obligatorios'],
  ['first name beside a last name', 'Ana', undefined],
  ['Costa Rican PE', 'A'.repeat(20), undefined],
  ['Costa Rican PE', 'A'.repeat(21), 'máximo 20'],
  ['Costa Rican CF', '012345678', 'sin ceros al inicio'],
  ['Costa Rican CF', '12345678', 'de 9 caracteres'],
  ['Costa Rican CF', '112345678', undefined],
  ['Costa Rican CJ', '', 'sin guiones'],
  ['Costa Rican CJ', '3-10123456', 'Cédula Jurídica debes escribir un valor sin guiones'],
  ['Costa Rican CJ', '310123456', 'de 10 caracteres'],
  ['Costa Rican DIMEX', '1234567890', 'DIMEX física debes escribir un valor de 11 o 12'],
  ['Costa Rican DIMEX', '123456789012', undefined],
  ['Costa Rican NITE', '3101234567', undefined],
  ['CUIT', '12', '3 o más dígitos'],
  ['CUIT', '-20-12345678-1', 'al principio ni al final'],
  ['CUIT', '20-12345678-', 'al principio ni al final'],
  ['CUIT', '20-1234A678-1', 'puede tener guiones'],
  ['CUIT', '20-12345678-1', undefined],
  ['ubigeo', '1501', '6 caracteres'],
  ['ubigeo', '15011A', 'numérico'],
  ['ubigeo', '150116', undefined],
  ['Colombian postal code', '05001', '6 dígitos'],
  ['Colombian postal code', '050012', undefined],
])('the problem of the %s "%s" is: %s', (kind, text, part) => {
  if (part) expect(checks[kind](text)).toContain(part);
  else expect(checks[kind](text)).toBeUndefined();
});
