import { expect, test, vi } from 'vitest';
import { visibleRows } from './menu';

vi.mock('./router', () => ({}));

const namesOf = (...[country, hasScreen]: Parameters<typeof visibleRows>) =>
  visibleRows(country, hasScreen).map((rows) => rows.map(({ screen }) => screen));

const delivery = ['remissions', 'transportationReceipts'];

test.each([
  ['colombia', ['remissions']],
  ['chile', ['remissions']],
  ['other', ['remissions']],
  ['peru', delivery],
  ['usa', []],
  ['kenya', []],
  ['nigeria', []],
  ['southAfrica', []],
] as const)('the menu of %s has the delivery documents %s', (country, documents) => {
  const [records, ...rest] = namesOf(country, () => true);
  expect(records!.filter((name) => delivery.includes(name!))).toEqual(documents);
  expect(records).toHaveLength(10 + documents.length);
  expect(rest).toEqual([['settings', 'helpcenter'], [undefined]]);
});

test('what has no screen yet is left out, and a group without entries with it', () => {
  expect(namesOf('peru', (name) => name === 'dashboard')).toEqual([['dashboard', undefined], [undefined]]);
});
