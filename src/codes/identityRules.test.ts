import { expect, it } from 'vitest';
import type { CountryVersion } from '@/core/company';
import {
  argentineNumberProblem,
  colombianZipProblem,
  costaRicanIdProblem,
  isNumericNit,
  missingNamePart,
  nitCheckDigit,
  ubigeoProblem,
  usesNameParts,
} from './identityRules';

it.each([
  ['123', '8', true],
  ['4', '1', true],
  ['15', '0', true],
  ['11', '1', true],
  [' 900123456 ', '8', true],
  ['', '/', false],
  ['12.5', '/', true],
  ['1e5', '/', true],
  ['12A4', '/', false],
  ['1234567890123456', '/', false],
])('the NIT "%s" has the check digit %s', (nit, digit, isNumeric) => {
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
])('in %s a name with type "%s" and kind "%s" has parts: %s', (country, type, kind, hasParts) => {
  expect(usesNameParts(country, type, kind)).toBe(hasParts);
});

const named = (lastName?: string) => (firstName: string) =>
  missingNamePart({ firstName, lastName }, (key) => key);
const argentine = (number: string) => argentineNumberProblem(number, true);
const argentineOnPaper = (number: string) => argentineNumberProblem(number, false);
const costaRican = (type: string) => (number: string) => costaRicanIdProblem(type, number);

it.each<[(text: string) => string | undefined, string, string | undefined]>([
  [named(), '', 'el firstName es obligatorio'],
  [named(), 'Ana', 'los lastName son obligatorios'],
  [named('Ruiz'), 'Ana', undefined],
  [costaRican('PE'), 'A'.repeat(20), undefined],
  [costaRican('PE'), 'A'.repeat(21), 'máximo 20'],
  [costaRican('CF'), '012345678', 'sin ceros al inicio'],
  [costaRican('CF'), '12345678', 'de 9 caracteres'],
  [costaRican('CF'), '112345678', undefined],
  [costaRican('CJ'), '', 'sin guiones'],
  [costaRican('CJ'), '3-10123456', 'Cédula Jurídica debes escribir un valor sin guiones'],
  [costaRican('CJ'), '310123456', 'de 10 caracteres'],
  [costaRican('DIMEX'), '1234567890', 'DIMEX física debes escribir un valor de 11 o 12'],
  [costaRican('DIMEX'), '123456789012', undefined],
  [costaRican('NITE'), '3101234567', undefined],
  [argentine, '12', '3 o mas dígitos'],
  [argentine, '-20-12345678-1', 'al principio ni al final'],
  [argentineOnPaper, '20-12345678-', 'al princio ni al final'],
  [argentine, '20-1234A678-1', 'puede tener guiones'],
  [argentine, '20-12345678-1', undefined],
  [ubigeoProblem, '1501', '6 caracteres'],
  [ubigeoProblem, '15011A', 'numérico'],
  [ubigeoProblem, '150116', undefined],
  [colombianZipProblem, '05001', '6 dígitos'],
  [colombianZipProblem, '050012', undefined],
])('%s checks "%s": %s', (problem, text, part) => {
  if (part) expect(problem(text)).toContain(part);
  else expect(problem(text)).toBeUndefined();
});
