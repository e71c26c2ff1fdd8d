/*
 * Checks which contacts become recipients and which addresses a mailing then goes to.
 */
import { expect, it } from 'vitest';
import { addressesOf, recipientsOf } from './mailing';

const recipients = recipientsOf({
  email: 'shop@client.example',
  internalContacts: [
    { id: 1, email: 'ana@client.example' },
    { id: 2, email: '' },
    { id: 3, email: 'shop@client.example' },
  ],
});

// In the second row contact 3 and the client share one address, so ticking both gives it once; the
// typed one is trimmed and added again.
it.each([
  [['1', 'client'], '', ['ana@client.example', 'shop@client.example']],
  [['3', 'client'], ' shop@client.example ', ['shop@client.example', 'shop@client.example']],
  [[], '  ', []],
])('with %o ticked and "%s" typed, the e-mail is sent to %o', (ticked, otherEmail, addresses) => {
  expect(recipients.map(({ id }) => id)).toEqual(['client', '1', '3']);
  expect(addressesOf({ ticked, otherEmail, sendCopyToUser: true }, recipients)).toEqual(addresses);
});
