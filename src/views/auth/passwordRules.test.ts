/*
 * Checks the password rules against fixed passwords, then checks that generated ones obey the same
 * rules.
 */
import { expect, test } from 'vitest';
import { generatePassword, isGoodPassword, passwordRules } from './passwordRules';

// Rule names stand in the order in which `rules` declares them. The third password has 8 + 53 = 61
// characters, one over the maximum. The empty one breaks every rule.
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
])('the password "%s" breaks the rules %j', (password, broken) => {
  const rules = Object.entries(passwordRules(password));
  expect(rules.filter(([, isMet]) => !isMet).map(([rule]) => rule)).toEqual(broken);
  expect(isGoodPassword(password)).toBe(broken.length === 0);
});

test('generated passwords meet all rules and differ', () => {
  const passwords = Array.from({ length: 50 }, generatePassword);
  expect(passwords.every((password) => password.length === 8 && isGoodPassword(password))).toBe(true);
  // A set drops duplicates, so its size is 50 only if no password repeats.
  expect(new Set(passwords).size).toBe(50);
});
