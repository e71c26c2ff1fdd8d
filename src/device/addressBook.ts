import { type ContactPayload, Contacts, type PostalAddressPayload } from '@capacitor-community/contacts';
import { pickRow } from '@/components/pickRow';
import { isIos, isNative } from './platform';

export interface PhoneContact {
  id: string;
  /** The whole name; the parts only as far as the phone knows them. */
  name: string;
  givenName?: string;
  middleName?: string;
  familyName?: string;
  phones: string[];
  emails: string[];
  address?: string;
}

/** What a browser has in place of an address book. */
const demoContacts: PhoneContact[] = [
  {
    id: '1',
    name: 'Alicia Rosa Benavides',
    givenName: 'Alicia',
    middleName: 'Rosa',
    familyName: 'Benavides',
    phones: ['+57 3015550101', '6015550102', '6015550103'],
    emails: ['alicia@correo.example', 'benavides@trabajo.example'],
    address: 'Carrera 15 # 88-21',
  },
  {
    id: '2',
    name: 'Bruno Ayala',
    givenName: 'Bruno',
    familyName: 'Ayala',
    phones: ['3025550104'],
    emails: [],
  },
  { id: '3', name: 'Carpintería El Roble', phones: [], emails: ['taller@roble.example'] },
  { id: '4', name: '', phones: ['3045550105'], emails: [] },
];

const present = <T>(values: (T | null | undefined)[] = []): T[] =>
  values.filter((value): value is T => Boolean(value));

/** The street where the phone keeps it apart, else everything that an envelope needs. */
function addressOf(address: PostalAddressPayload | undefined): string | undefined {
  if (!address) return undefined;
  const { street, neighborhood, city, region, postcode, country } = address;
  const parts = isIos ? [street] : [street, neighborhood, city, region, postcode, country];
  return present(parts).join(', ') || undefined;
}

const contactOf = ({ contactId, name, phones, emails, postalAddresses }: ContactPayload): PhoneContact => ({
  id: contactId,
  name: name?.display ?? '',
  givenName: name?.given ?? undefined,
  middleName: name?.middle ?? undefined,
  familyName: name?.family ?? undefined,
  phones: present(phones?.map(({ number }) => number)),
  emails: present(emails?.map(({ address }) => address)),
  address: addressOf(postalAddresses?.[0]),
});

/** Everybody in the phone's address book. The phone asks the user first, and this fails when they refuse. */
export async function getPhoneContacts(): Promise<PhoneContact[]> {
  if (!isNative) return demoContacts;
  const { contacts } = await Contacts.getContacts({ projection: { name: true, phones: true, emails: true } });
  return contacts.map(contactOf);
}

async function pickFromPhone(): Promise<PhoneContact> {
  const projection = { name: true, phones: true, emails: true, postalAddresses: true };
  return contactOf((await Contacts.pickContact({ projection })).contact);
}

/** Two taps within this time are one. */
const pause = 1000;
let openedAt = -pause;
let endFormer = (): void => undefined;

/**
 * Lets the user choose somebody from the address book; fails when the phone refuses.
 * A phone never answers when they leave without a choice. That's why a new call is always possible: it ends the
 * former one with nothing.
 */
export async function pickPhoneContact(): Promise<PhoneContact | undefined> {
  if (performance.now() - openedAt < pause) return undefined;
  openedAt = performance.now();
  endFormer();
  const ended = new Promise<undefined>((resolve) => (endFormer = () => resolve(undefined)));
  const chosen = isNative
    ? pickFromPhone()
    : pickRow(demoContacts, ({ name, phones }) => name || phones.join());
  return Promise.race([chosen, ended]);
}
