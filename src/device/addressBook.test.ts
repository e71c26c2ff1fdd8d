import { expect, it, vi } from 'vitest';
import { getPhoneContacts, pickPhoneContact } from './addressBook';

const plugin = vi.hoisted(() => ({ getContacts: vi.fn(), pickContact: vi.fn() }));
vi.mock('./platform', () => ({ isNative: true, isIos: false }));
vi.mock('@capacitor-community/contacts', () => ({ Contacts: plugin }));

it('reads the phone’s contacts, however little it knows of them', async () => {
  const ana = {
    contactId: '7',
    name: { display: 'Ana Ruiz', given: 'Ana', middle: null, family: 'Ruiz' },
    phones: [{ number: '301' }, { number: null }],
    emails: [{ address: 'ana@x.example' }],
    postalAddresses: [{ street: 'Calle 1', city: 'Cali', region: null }],
  };
  plugin.getContacts.mockResolvedValue({ contacts: [ana, { contactId: '8' }] });
  plugin.pickContact.mockResolvedValue({ contact: ana });
  const read = {
    id: '7',
    name: 'Ana Ruiz',
    givenName: 'Ana',
    familyName: 'Ruiz',
    phones: ['301'],
    emails: ['ana@x.example'],
    address: 'Calle 1, Cali',
  };
  expect(await getPhoneContacts()).toEqual([read, { id: '8', name: '', phones: [], emails: [] }]);
  expect(await pickPhoneContact()).toEqual(read);
});
