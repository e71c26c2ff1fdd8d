/*
 * Turns a contact into the rows of its details page and the entries of its call menu. The order of
 * the common rows is fixed here, and a country inserts its own through the callbacks of
 * `CountryDetailRows`. Rows without a value drop out, so callers can pass incomplete contacts.
 */
import { type DetailRow, optionalRow } from '@/components/details';
import type { CompanyAddress } from '@/core/company';
import { filters } from '@/core/filters';
import { callNumber, composeEmail } from '@/device/links';
import { label } from '@/i18n';
import type { Contact, ContactPerson } from './contactsService';

/** The rows that a country adds to the details of a contact, by their position. */
export interface CountryDetailRows {
  /** Above the email address. */
  identity: (contact: Contact) => DetailRow[];
  /** Below the observations. */
  taxes?: (contact: Contact) => DetailRow[];
  /**
   * Called only if the contact has an address, though any field in it may still be absent.
   */
  address: (address: CompanyAddress) => DetailRow[];
  /** Above the payment term. */
  aboveTerm?: (contact: Contact) => DetailRow[];
  /** Also gets the name of the number template for the contact's invoices. */
  belowTerm?: (contact: Contact, numberTemplateName: string) => DetailRow[];
}

/**
 * A function, so the label is looked up on use. The form passes it on uncalled as the label of the
 * field.
 */
export const secondPhoneLabel = (): string => `${label('phone')} 2`;

/**
 * Sets the order of the numbers for both the rows and the call menu. Absent numbers are still in
 * the result, so each caller has to drop them.
 */
const phonesOf = ({ mobile, phonePrimary, phoneSecondary }: Contact) => [
  { name: label('mobilePhone'), number: mobile },
  { name: label('phone'), number: phonePrimary },
  { name: secondPhoneLabel(), number: phoneSecondary },
];

/** Who the contact is and how to reach it. */
export function detailRows(contact: Contact, { identity, taxes, address }: CountryDetailRows): DetailRow[] {
  // Optional callbacks fall back to an empty list, so a country without tax rows adds nothing
  // between the observations and the address.
  return [
    ...identity(contact),
    ...optionalRow(label('Email'), contact.email),
    ...phonesOf(contact).flatMap(({ name, number }) => optionalRow(name, number)),
    ...optionalRow(label('observations'), contact.observations),
    ...(taxes?.(contact) ?? []),
    ...(contact.address ? address(contact.address) : []),
  ];
}

/**
 * Each line carries its own action. A person without email or numbers gives a row with a heading
 * and no lines, and a missing first or last name leaves no stray space.
 */
export const personRow = ({ name, lastName, email, phone, mobile }: ContactPerson): DetailRow => ({
  heading: [name, lastName].filter(Boolean).join(' '),
  lines: [
    ...(email ? [{ text: `${label('Email')}: ${email}`, open: () => composeEmail(email) }] : []),
    ...(phone ? [{ text: `${label('phone')}: ${phone}`, open: () => callNumber(phone) }] : []),
    ...(mobile ? [{ text: `${label('mobilePhone')}: ${mobile}`, open: () => callNumber(mobile) }] : []),
  ],
});

/** The terms of business with the contact. */
export function commercialRows(
  contact: Contact,
  { aboveTerm, belowTerm }: CountryDetailRows,
  numberTemplateName: string,
): DetailRow[] {
  // A missing value counts as no: a contact without `type` is shown as neither client nor
  // supplier.
  const yesOrNo = (isTrue: boolean | undefined): string => label(isTrue ? 'yes' : 'no');
  const { term, priceList, seller, type, accounting, fiscalResidence, statementAttached } = contact;
  // Term and price list have a fallback text and so appear for every contact, while a missing
  // seller or account leaves no row.
  return [
    ...(aboveTerm?.(contact) ?? []),
    ...optionalRow(label('Terms'), term?.name ?? label('noneM')),
    ...(belowTerm?.(contact, numberTemplateName) ?? []),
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

/**
 * Pairs each number that exists with its label, such as 'Phone 2: 555', and calls it when the
 * entry is chosen. Without numbers the menu is empty.
 */
export const callMenuEntries = (contact: Contact) =>
  phonesOf(contact).flatMap(({ name, number }) =>
    number ? [{ text: `${name}: ${number}`, run: () => callNumber(number) }] : [],
  );
