import { expect, test } from 'vitest';
import { line } from '@/documents/testContext';
import plain from './countries/plain';
import { contextOf, sentLike } from './testContext';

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
