/*
 * Checks how entries of the phone's address book become contacts, and how repeated taps on the
 * picker are handled. Both functions of the plugin are mocks, so each test decides what the phone
 * answers and when. Only the last test opens the picker, whose module remembers the time of the
 * last opening and how to cancel it.
 */
import { expect, it, vi } from 'vitest';
import { getPhoneContacts, pickPhoneContact } from './addressBook';

const plugin = vi.hoisted(() => ({ getContacts: vi.fn(), pickContact: vi.fn() }));
// With `isIos` false, the address is built from all its parts. On iOS only the street would count.
vi.mock('./platform', () => ({ isNative: true, isIos: false }));
vi.mock('@capacitor-community/contacts', () => ({ Contacts: plugin }));

/**
 * The nulls must disappear from the result. The street is split at its line breaks, the empty
 * piece after the last one is dropped, and the city follows: "Calle 1, local 2, Cali".
 */
const ana = {
  contactId: '7',
  name: { display: 'Ana Ruiz', given: 'Ana', middle: null, family: 'Ruiz' },
  phones: [{ number: '301' }, { number: null }],
  emails: [{ address: 'ana@x.example' }],
  postalAddresses: [{ street: 'Calle 1,\nlocal 2\n', city: 'Cali', region: null }],
};
const firm = { contactId: '9', organization: { company: 'El Roble' } };

it('returns the phone’s contacts, even if most fields are missing', async () => {
  plugin.getContacts.mockResolvedValue({ contacts: [ana, { contactId: '8' }, firm] });
  // `toEqual` treats a key with the value `undefined` like a missing one, so absent names and
  // addresses aren't listed.
  expect(await getPhoneContacts()).toEqual([
    {
      id: '7',
      name: 'Ana Ruiz',
      givenName: 'Ana',
      familyName: 'Ruiz',
      phones: ['301'],
      emails: ['ana@x.example'],
      address: 'Calle 1, local 2, Cali',
    },
    { id: '8', name: '', phones: [], emails: [] },
    { id: '9', name: 'El Roble', phones: [], emails: [] },
  ]);
});

// The first spelling of a number stays. "0712345678" is compared as "712345678", which is four
// characters shorter than "+254712345678" and its ending, so they match. "264-4444" and
// "6264-4444" both stay, because neither has a "+". Two numbers that both have a "+" must be
// equal.
it.each([
  [
    ['\u202A301 555 0101\u202C', '+573015550101', '601 555 0102'],
    ['301 555 0101', '601 555 0102'],
  ],
  [['+254 712 345678', '0712345678', '00254712345678'], ['+254 712 345678']],
  [
    ['264-4444', '6264-4444', '+507 264-4444'],
    ['264-4444', '6264-4444'],
  ],
  [
    ['+57 301 555 0101', '+57 601 555 0101'],
    ['+57 301 555 0101', '+57 601 555 0101'],
  ],
])(
  'removes repeated phone numbers, even if only one has the country’s prefix: %j becomes %j',
  async (numbers, phones) => {
    const contact = { contactId: '1', phones: numbers.map((number) => ({ number })) };
    plugin.getContacts.mockResolvedValue({ contacts: [contact] });
    expect(await getPhoneContacts()).toMatchObject([{ phones }]);
  },
);

it('ignores a double tap, but later opens the address book again, even if the first choice is still pending', async () => {
  const answers: ((result: object) => void)[] = [];
  plugin.pickContact.mockImplementation(() => new Promise((resolve) => answers.push(resolve)));
  // The clock stands still, so the second tap comes 0 ms after the first and returns before it
  // reaches the plugin.
  const clock = vi.spyOn(performance, 'now').mockReturnValue(5000);
  const first = pickPhoneContact();
  expect(await pickPhoneContact()).toBeUndefined();
  expect(answers).toHaveLength(1);

  // 4000 ms after the first opening, a tap counts again. It cancels the first promise before it
  // opens the picker.
  clock.mockReturnValue(9000);
  const second = pickPhoneContact();
  // This answer comes too late: the first call has already been cancelled, so it still resolves
  // with `undefined`.
  answers[0]!({ contact: { contactId: '8' } });
  answers[1]!({ contact: ana });
  expect(await first).toBeUndefined();
  expect(await second).toMatchObject({ name: 'Ana Ruiz', address: 'Calle 1, local 2, Cali' });
});
