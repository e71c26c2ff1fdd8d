/*
 * Checks that a Chilean contact sends its number as plain text, taken from the typed value before
 * the stored one, and that only a name is required.
 */
import { expect, it } from 'vitest';
import { fillFromPhone } from '../contact';
import { contextOf, errorOf, sentFields } from '../testContext';
import chile from './chile';

const stored = { identification: '08765432-1', identificationObject: { number: '08765432-1' } };

// In the last case the emptied field is sent as '', so clearing a stored number isn't mistaken for
// leaving it alone.
it.each([
  [{ typed: { 'identificationObjectTemp.number': '08765432-1' } }, '08765432-1'],
  [{ stored }, '08765432-1'],
  [{ stored, typed: { 'identificationObjectTemp.number': '' } }, ''],
])('with %o, the number is sent as the text "%s"', (options, identification) => {
  const sent = { identification, identificationObjectTemp: undefined };
  expect(sentFields(contextOf('chile', chile, options), sent)).toEqual(sent);
});

it('requires only a name, and stores the street in `description`', () => {
  // Electronic invoicing is on to show that even then no further field is required.
  const context = contextOf('chile', chile, { settings: { electronicInvoicing: true } });
  fillFromPhone(context, { id: '1', name: 'Sol', phones: [], emails: [], address: 'Los Olmos 12' });
  expect(errorOf(context)).toBeUndefined();
  expect(context.record.address).toEqual({ description: 'Los Olmos 12' });
});
