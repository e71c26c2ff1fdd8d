import { type ContactPayload, Contacts, type PostalAddressPayload } from '@capacitor-community/contacts';
import { pickRow } from '@/components/pickRow';
import { stripInvisibleCharacters } from '@/core/invisibleCharacters';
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

/** The number alone. Some write "00" for the "+" before a country's prefix, or a "0" where there is none. */
const digitsOf = (phone: string): string =>
  phone
    .replace(/[^\w+]/g, '')
    .replace(/^00/, '+')
    .replace(/^0/, '');

/** Whether both reach the same phone: one of them may begin with its country's prefix, a "+" and up to three digits. */
function isSamePhone(one: string, other: string): boolean {
  const [short, long] = [digitsOf(one), digitsOf(other)].sort((a, b) => a.length - b.length) as [
    string,
    string,
  ];
  const isPrefixed = long.startsWith('+') && !short.startsWith('+') && long.length - short.length < 5;
  return long === short || (isPrefixed && long.endsWith(short));
}

/** Messengers store the phone of somebody who is there already once more. */
const withoutRepeats = (phones: string[]): string[] =>
  phones.filter((phone, index) => !phones.slice(0, index).some((before) => isSamePhone(phone, before)));

/** The street where the phone keeps it apart, else everything that an envelope needs: in one line. */
function addressOf(address: PostalAddressPayload | undefined): string | undefined {
  if (!address) return undefined;
  const { street, neighborhood, city, region, postcode, country } = address;
  const parts = isIos ? [street] : [street, neighborhood, city, region, postcode, country];
  const lines = parts.flatMap((part) => part?.split(/[\s,]*\n\s*/));
  return present(lines).join(', ') || undefined;
}

const contactOf = ({
  contactId,
  name,
  organization,
  phones,
  emails,
  postalAddresses,
}: ContactPayload): PhoneContact => ({
  id: contactId,
  name: name?.display || organization?.company || '',
  givenName: name?.given ?? undefined,
  middleName: name?.middle ?? undefined,
  familyName: name?.family ?? undefined,
  phones: withoutRepeats(present(phones?.map(({ number }) => number)).map(stripInvisibleCharacters)),
  emails: present(emails?.map(({ address }) => address)),
  address: addressOf(postalAddresses?.[0]),
});

const projection = { name: true, organization: true, phones: true, emails: true };

/** Everybody in the phone's address book. The phone asks the user first, and this fails when they refuse. */
export async function getPhoneContacts(): Promise<PhoneContact[]> {
  if (!isNative) return demoContacts;
  const { contacts } = await Contacts.getContacts({ projection });
  return contacts.map(contactOf);
}

async function pickFromPhone(): Promise<PhoneContact> {
  const { contact } = await Contacts.pickContact({ projection: { ...projection, postalAddresses: true } });
  return contactOf(contact);
}

/** Two taps within this time are one. */
const doubleTapMs = 1000;
let openedAt = -doubleTapMs;
let cancelPrevious = (): void => undefined;

/**
 * Lets the user choose somebody from the address book; fails when the phone refuses.
 * A phone never answers when they leave without a choice. That's why a new call is always possible: it ends the
 * former one with nothing.
 */
export async function pickPhoneContact(): Promise<PhoneContact | undefined> {
  if (performance.now() - openedAt < doubleTapMs) return undefined;
  openedAt = performance.now();
  cancelPrevious();
  const ended = new Promise<undefined>((resolve) => (cancelPrevious = () => resolve(undefined)));
  const chosen = isNative
    ? pickFromPhone()
    : pickRow(demoContacts, ({ name, phones }) => name || phones.join());
  return Promise.race([chosen, ended]);
}
