import { type ContactPayload, Contacts, type PostalAddressPayload } from '@capacitor-community/contacts';
import { pickRow } from '@/components/pickRow';
import { stripInvisibleCharacters } from '@/core/invisibleCharacters';
import { isIos, isNative } from './platform';

export interface PhoneContact {
  id: string;
  /** The full name. The phone may not know its parts. */
  name: string;
  givenName?: string;
  middleName?: string;
  familyName?: string;
  phones: string[];
  emails: string[];
  address?: string;
}

/** Used in browsers, which have no address book. */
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

const withoutEmpty = <T>(values: (T | null | undefined)[] = []): T[] =>
  values.filter((value): value is T => Boolean(value));

/** The digits of a phone number. "00573015550101" becomes "+573015550101", and "0712345678" becomes "712345678". */
const digitsOf = (phone: string): string =>
  phone
    .replace(/[^\w+]/g, '')
    .replace(/^00/, '+')
    .replace(/^0/, '');

/** Whether the numbers are the same. One of them may have the country's prefix: a "+" and up to three digits. */
function isSamePhone(phone: string, otherPhone: string): boolean {
  const [short, long] = [digitsOf(phone), digitsOf(otherPhone)].sort((a, b) => a.length - b.length) as [
    string,
    string,
  ];
  const isPrefixed = long.startsWith('+') && !short.startsWith('+') && long.length - short.length < 5;
  return long === short || (isPrefixed && long.endsWith(short));
}

/** Messenger apps add the number of an existing contact a second time. */
const withoutDuplicates = (phones: string[]): string[] =>
  phones.filter((phone, index) => !phones.slice(0, index).some((earlier) => isSamePhone(phone, earlier)));

/** The address in one line. On an iPhone only the street, on Android all parts. */
function addressOf(address: PostalAddressPayload | undefined): string | undefined {
  if (!address) return undefined;
  const { street, neighborhood, city, region, postcode, country } = address;
  const parts = isIos ? [street] : [street, neighborhood, city, region, postcode, country];
  const lines = parts.flatMap((part) => part?.split(/[\s,]*\n\s*/));
  return withoutEmpty(lines).join(', ') || undefined;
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
  phones: withoutDuplicates(withoutEmpty(phones?.map(({ number }) => number)).map(stripInvisibleCharacters)),
  emails: withoutEmpty(emails?.map(({ address }) => address)),
  address: addressOf(postalAddresses?.[0]),
});

const projection = { name: true, organization: true, phones: true, emails: true };

/** All contacts in the phone's address book. The phone asks the user for permission. Rejects if they refuse. */
export async function getPhoneContacts(): Promise<PhoneContact[]> {
  if (!isNative) return demoContacts;
  const { contacts } = await Contacts.getContacts({ projection });
  return contacts.map(contactOf);
}

async function pickFromPhone(): Promise<PhoneContact> {
  const { contact } = await Contacts.pickContact({ projection: { ...projection, postalAddresses: true } });
  return contactOf(contact);
}

/** Taps within this time count as a double tap. */
const minIntervalMs = 1000;
let openedAt = -minIntervalMs;
let cancelPrevious = (): void => undefined;

/**
 * Lets the user choose a contact from the address book. Rejects if the phone doesn't allow it.
 * If the user closes the address book, the plugin never answers. So another tap opens it again, and the earlier promise
 * resolves with `undefined`.
 */
export async function pickPhoneContact(): Promise<PhoneContact | undefined> {
  if (performance.now() - openedAt < minIntervalMs) return undefined;
  openedAt = performance.now();
  cancelPrevious();
  const cancelled = new Promise<undefined>((resolve) => (cancelPrevious = () => resolve(undefined)));
  const chosen = isNative
    ? pickFromPhone()
    : pickRow(demoContacts, ({ name, phones }) => name || phones.join());
  return Promise.race([chosen, cancelled]);
}
