import { expect, test } from 'vitest';
import { generatePassword, isGoodPassword, passwordRules } from './passwordRules';

test.each([
  ['Abcd123.', []],
  ['Abc123.', ['minimum8Characters']],
  [`Abcd123.${'x'.repeat(53)}`, ['minimum8Characters']],
  ['Ábcd123.', ['oneUppercaseLetter']],
  ['ABCDñ123.', ['oneLowercaseLetter']],
  ['Abcd 1234', ['oneSpecialCharacter']],
  ['Abcd¿1234', []],
  ['Abcd°1234', []],
  ['Abcd´1234', []],
  ['Abcd\\1234', []],
  ['Abcdefg.', ['oneNumber']],
  ['', Object.keys(passwordRules(''))],
])('"%s" breaks %j', (password, broken) => {
  const rules = Object.entries(passwordRules(password));
  expect(rules.filter(([, kept]) => !kept).map(([rule]) => rule)).toEqual(broken);
  expect(isGoodPassword(password)).toBe(broken.length === 0);
});

test('a password drawn for an account keeps all rules', () => {
  const drawn = Array.from({ length: 50 }, generatePassword);
  expect(drawn.every((password) => password.length === 8 && isGoodPassword(password))).toBe(true);
  expect(new Set(drawn).size).toBe(50);
});
