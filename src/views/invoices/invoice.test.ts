import { expect, test } from 'vitest';
import { line } from '@/documents/testContext';
import plain from './countries/plain';
import { clientOf } from './invoice';
import { choose, contextOf, sentLike } from './testContext';

const delivered = (remissions: (number | undefined)[]) => remissions.map((remission) => line({ remission }));

test.each([
  ['whose lines are there', [2, 3], [2, 3], [2, 3]],
  ['but one whose last line is gone', [2, 2, 3], [3], [3]],
  ['where no line ever named them', [undefined], [], [2, 3]],
  ['but the one that was named and is gone', [2, undefined], [undefined], [3]],
])('an invoice bills the remissions %s', (_, stored, left, billed) => {
  const context = contextOf('spain', plain, {
    stored: { remissions: [{ id: '2' }, { id: '3' }], items: delivered(stored) },
    typed: { lines: delivered(left) },
  });
  expect(sentLike(context, { remissions: billed })).toEqual({ remissions: billed });
});

test('a seller that was taken off is sent as none', () => {
  const context = contextOf('spain', plain, { stored: { seller: { id: 4, name: 'Eva' } } });
  choose(context, 'seller', undefined);
  expect(sentLike(context, { seller: 0 })).toEqual({ seller: null });
});

test('the client is told as the contacts have it now, until another one is chosen', () => {
  const ana = { id: '3', name: 'Ana', phonePrimary: '+507 1' };
  const context = contextOf('panama', plain, { stored: { client: ana } });
  context.contact = { ...ana, id: 3, phonePrimary: '+507 2' };
  expect(clientOf(context)?.phonePrimary).toBe('+507 2');
  choose(context, 'client', { id: 5, name: 'Luz' });
  expect(clientOf(context)?.phonePrimary).toBeUndefined();
});
