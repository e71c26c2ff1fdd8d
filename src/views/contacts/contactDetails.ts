import { type DetailRow, optionalRow } from '@/components/details';
import type { CompanyAddress } from '@/core/company';
import { filters } from '@/core/filters';
import { callNumber, writeTo } from '@/device/links';
import { label } from '@/i18n';
import type { Contact, InternalContact } from './contactsService';

/** What a country's own tells of a contact, by the place where it stands. */
export interface CountryDetail {
  /** How the contact is registered. */
  identity: (contact: Contact) => DetailRow[];
  /** What follows the observations. */
  taxes?: (contact: Contact) => DetailRow[];
  address: (address: CompanyAddress) => DetailRow[];
  /** What stands above the payment term, and below it. */
  aboveTerm?: (contact: Contact) => DetailRow[];
  belowTerm?: (contact: Contact, numbering: string) => DetailRow[];
}

export const secondPhone = (): string => `${label('phone')} 2`;

const phonesOf = ({ mobile, phonePrimary, phoneSecondary }: Contact) => [
  { name: label('mobilePhone'), number: mobile },
  { name: label('phone'), number: phonePrimary },
  { name: secondPhone(), number: phoneSecondary },
];

/** Who the contact is and how to reach it. */
export function detailRows(contact: Contact, { identity, taxes, address }: CountryDetail): DetailRow[] {
  return [
    ...identity(contact),
    ...optionalRow(label('Email'), contact.email),
    ...phonesOf(contact).flatMap(({ name, number }) => optionalRow(name, number)),
    ...optionalRow(label('observations'), contact.observations),
    ...(taxes?.(contact) ?? []),
    ...(contact.address ? address(contact.address) : []),
  ];
}

export const personRow = ({ name, lastName, email, phone, mobile }: InternalContact): DetailRow => ({
  heading: [name, lastName].filter(Boolean).join(' '),
  lines: [
    ...(email ? [{ text: `${label('Email')}: ${email}`, open: () => writeTo(email) }] : []),
    ...(phone ? [{ text: `${label('phone')}: ${phone}`, open: () => callNumber(phone) }] : []),
    ...(mobile ? [{ text: `${label('mobilePhone')}: ${mobile}`, open: () => callNumber(mobile) }] : []),
  ],
});

/** How the company deals with the contact. */
export function commercialRows(
  contact: Contact,
  { aboveTerm, belowTerm }: CountryDetail,
  numbering: string,
): DetailRow[] {
  const yesOrNo = (is: boolean | undefined): string => label(is ? 'yes' : 'no');
  const { term, priceList, seller, type, accounting, fiscalResidence, statementAttached } = contact;
  return [
    ...(aboveTerm?.(contact) ?? []),
    ...optionalRow(label('Terms'), term?.name ?? label('noneM')),
    ...(belowTerm?.(contact, numbering) ?? []),
    ...optionalRow(label('priceList'), priceList?.name ?? label('anyF')),
    ...optionalRow(label('seller'), seller?.name),
    ...optionalRow(label('clientA'), yesOrNo(type?.includes('client'))),
    ...optionalRow(label('supplier'), yesOrNo(type?.includes('provider'))),
    ...optionalRow(label('fiscalResidence'), filters.fiscalResidenceCOL(fiscalResidence)),
    ...optionalRow(label('accountsReceivable'), accounting?.accountReceivable?.name),
    ...optionalRow(label('accountsPayable'), accounting?.debtToPay?.name),
    ...optionalRow(label('includeAccountStatement'), yesOrNo(statementAttached)),
  ];
}

/** The numbers to call, as the phone's button offers them. */
export const numbersOf = (contact: Contact) =>
  phonesOf(contact).flatMap(({ name, number }) =>
    number ? [{ text: `${name}: ${number}`, open: () => callNumber(number) }] : [],
  );
