/*
 * Checks the rules for an estimate: its actions, the errors of its form, the body that is sent and
 * its row in the list. The form cases build a document context from typed and stored values, as
 * `estimateChecks` and `bodyOf` both work on one. Permissions come from the stored session.
 */
import { beforeEach, expect, test } from 'vitest';
import type { CountryVersion } from '@/core/company';
import { storage } from '@/core/storage';
import { contextOf, line } from '@/documents/testContext';
import { firstProblem } from '@/forms/checks';
import { startTranslations } from '@/i18n';
import { actionsOf, bodyOf, estimateChecks, estimateRow } from './estimate';
import type { Estimate } from './estimatesService';

// The tests compare translated texts, so the translations must be ready before they run.
await startTranslations();

const client = { id: 3, name: 'Ana' };
const stored: Estimate = { id: 1, date: '2027-01-10', total: 99, number: 12, items: [], client };

// Without this, the denied permission of one test would carry over to the next.
beforeEach(() => storage.remove('userSesionData'));

test('an estimate can always be edited, mailed and converted, but deleted only with the permission', () => {
  expect(actionsOf()).toEqual(['edit', 'delete', 'email', 'moreOptions']);
  storage.write('userSesionData', { id: 1, permissions: { estimates: { delete: 'deny' } } });
  expect(actionsOf()).toEqual(['edit', 'email', 'moreOptions']);
});

// Only the first problem is compared, so each new estimate already has what the case before it
// lacked. The due date is required only if nothing is stored.
test.each([
  ['a new estimate without a client', 'Choose a client', {}, undefined],
  [
    'a new estimate without a line',
    'Add at least one product or service to your document',
    { client },
    undefined,
  ],
  [
    'a new estimate without a due date',
    'Select the due date',
    { client, lines: [line()], dueDate: '' },
    undefined,
  ],
  ['a stored estimate without a due date', undefined, { client, lines: [line()], dueDate: '' }, stored],
])('%s gets the error %s', (_, message, typed, before) => {
  const context = contextOf('estimate', { typed, stored: before });
  expect(firstProblem(context, estimateChecks)?.message).toBe(message);
});

// A template without an `id` is left out, and Mexico gets none at all.
test.each<[CountryVersion, Estimate['numberTemplate'], object | undefined]>([
  ['colombia', { id: 8 }, { id: 8 }],
  ['colombia', {}, undefined],
  ['mexico', { id: 8 }, undefined],
])('in %s the number template %j is sent back as %j', (country, numberTemplate, sent) => {
  const loaded = { ...stored, numberTemplate, comments: [{ id: 1, comment: 'Llamar' }] };
  const context = contextOf('estimate', { country, stored: loaded, typed: { commentTemp: 'Hola' } });
  // Only the newly typed comment is sent, not the loaded one.
  expect(bodyOf(context)).toMatchObject({ id: 1, total: 99, comments: ['Hola'], commentsTemp: ['Hola'] });
  expect(bodyOf(context).numberTemplate).toEqual(sent);
});

test('a row of the list shows the client, and whether there is an invoice', () => {
  // Seller and observations are missing here, and empty texts are filtered out, so two lines
  // remain.
  expect(estimateRow(stored)).toMatchObject({
    title: 'Estimate # 12',
    lines: [{ text: 'Cliente: Ana' }, '10/01/2027'],
    state: undefined,
  });
  const billed = { ...stored, status: 'billed', seller: { id: 4, name: 'Luis' }, observations: 'x' } as const;
  // "Cliente" is fixed Spanish text, while "Vendor" is translated.
  expect(estimateRow(billed)).toMatchObject({
    lines: [{ text: 'Cliente: Ana' }, 'Vendor: Luis', '10/01/2027', 'x'],
    state: { text: 'Invoiced', tone: 'success' },
  });
});
