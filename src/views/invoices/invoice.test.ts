/*
 * Tests which remissions, seller and client an invoice form uses after the user edits a stored
 * invoice. The contexts use the rules of plain, which change nothing, so the results come from the
 * common code.
 */
import { expect, test } from 'vitest';
import { line } from '@/documents/testContext';
import plain from './countries/plain';
import { clientOf } from './invoice';
import { changeField, contextOf, sentFields } from './testContext';

const linesOf = (remissions: (number | undefined)[]) => remissions.map((remission) => line({ remission }));

// The columns are the remissions of the stored lines, those of the lines left in the form, and the
// ids sent. In the last row, 2 lost its line, while 3 never had one and stays.
test.each([
  ['remissions that have lines', [2, 3], [2, 3], [2, 3]],
  ['no remission whose last line was removed', [2, 2, 3], [3], [3]],
  ['remissions that never had lines', [undefined], [], [2, 3]],
  [
    'a remission that never had lines, but not one whose last line was removed',
    [2, undefined],
    [undefined],
    [3],
  ],
])('a stored invoice bills %s', (_, stored, remaining, billed) => {
  const context = contextOf('spain', plain, {
    stored: { remissions: [{ id: '2' }, { id: '3' }], items: linesOf(stored) },
    typed: { lines: linesOf(remaining) },
  });
  expect(sentFields(context, { remissions: billed })).toEqual({ remissions: billed });
});

test('if the user removes the seller, null is sent', () => {
  const context = contextOf('spain', plain, { stored: { seller: { id: 4, name: 'Eva' } } });
  // The form holds undefined, but the request needs an explicit null.
  changeField(context, 'seller', undefined);
  expect(sentFields(context, ['seller'])).toEqual({ seller: null });
});

test('the form shows the current contact record of the stored client, until the user chooses another client', () => {
  const ana = { id: '3', name: 'Ana', phonePrimary: '+507 1' };
  const context = contextOf('panama', plain, { stored: { client: ana } });
  // The ids '3' and 3 must count as the same client.
  context.contact = { ...ana, id: 3, phonePrimary: '+507 2' };
  expect(clientOf(context)?.phonePrimary).toBe('+507 2');
  changeField(context, 'client', { id: 5, name: 'Luz' });
  // Ana's contact is still in the context, but must not lend her phone number to Luz.
  expect(clientOf(context)?.phonePrimary).toBeUndefined();
});
