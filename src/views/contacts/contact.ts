import type { CompanyDetails, CountryVersion, Id } from '@/core/company';
import type { PhoneContact } from '@/device/addressBook';
import { type Check, setAt, valueAt } from '@/forms/checks';
import type { CountryForm } from '@/forms/countries';
import { type Field, includeStored } from '@/forms/fields';
import type { ListDefaults } from '@/forms/optionLists';
import { label } from '@/i18n';
import { hasNameParts, type Identification, identificationNumber, type PartyAddress } from '@/parties/party';
import { numberFields, taxNumberOf } from '@/parties/taxNumber';
import type { AddressLevels } from '@/parties/useAddressLevels';
import type { AccountingSettings } from '@/services/categories';
import type { IdentificationType, TaxRegime } from '@/services/lookups';
import type { NumberTemplate } from '@/services/numberTemplates';
import type { PriceList } from '@/services/priceLists';
import type { Term } from '@/services/terms';
import type { CountryDetail } from './contactDetails';
import type { Contact, ContactBody } from './contactsService';

/** A row of a list as a contact refers to it. */
interface Named {
  id: Id;
  name: string;
}

/**
 * A contact as the form holds it, in every country: other records whole, the identification in one place
 * and its number as text, a single name in `name` and a person's in `nameObject`.
 */
export interface ContactDraft extends Omit<
  Partial<Contact>,
  'address' | 'fiscalResponsabilities' | 'priceList' | 'term'
> {
  identificationObjectTemp: Identification;
  address?: PartyAddress;
  fiscalResponsabilities?: string[];
  priceList: Named;
  term: Named;
  statementAttachedTemp: boolean;
}

/** What the selects offer; a list that couldn't be read is missing. */
export interface ContactLists {
  priceLists?: PriceList[];
  terms?: Term[];
  accounts?: AccountingSettings['contacts'];
  types?: IdentificationType[];
  regimes?: TaxRegime[];
  numberings?: NumberTemplate[];
}

export interface ContactContext {
  record: ContactDraft;
  /** The contact as the service gave it; a new one has none. */
  stored?: Contact;
  country: CountryVersion;
  countryRules: ContactCountryRules;
  company: CompanyDetails | null;
  lists: ContactLists;
  levels: AddressLevels;
  /** Who was last chosen from the phone. */
  fromPhone?: PhoneContact;
}

export type ContactField = Field<ContactContext>;
export type ContactCheck = Check<ContactContext>;

/** The working fields are sent, too; what is undefined is left out. */
export type SentFields = ContactBody & Record<string, unknown>;

interface CountryFields {
  /** The name stands between the identification, which decides its shape, and the taxes. */
  identification: ContactField[];
  taxes?: ContactField[];
  address: ContactField[];
}

/** What is a country's own about contacts. */
export interface ContactCountryRules extends CountryForm<ContactContext, CountryFields, SentFields> {
  /** What becomes of a stored place that its list lacks; it is kept unless said. */
  unmatched?: 'empty';
  /** Where the address has its street, if not in `address`. */
  street?: 'description' | 'street';
  /** What a contact out of the phone's address book has beside what the phone knows. */
  imported?: ContactBody;
  detail: CountryDetail;
}

const manualTerm = (): Named => ({ id: '', name: label('manualExpiration') });
const noPriceList = (): Named => ({ id: -1, name: label('anyF') });

export const termsOf = ({ lists, stored }: ContactContext): Named[] | undefined =>
  lists.terms && includeStored([manualTerm(), ...lists.terms], stored?.term);

export const priceListsOf = ({ lists, stored }: ContactContext): Named[] | undefined =>
  lists.priceLists && [...includeStored(lists.priceLists, stored?.priceList), noPriceList()];

const accountLists = {
  accountReceivable: 'receivableAccounts',
  debtToPay: 'debtsToPayProviders',
} as const;

type Account = keyof typeof accountLists;

export const accountsOf = ({ lists, stored }: ContactContext, account: Account): Named[] | undefined =>
  lists.accounts && includeStored(lists.accounts[accountLists[account]], stored?.accounting?.[account]);

/** What a contact is booked on until somebody says otherwise. */
const firstAccount =
  (account: Account) =>
  ({ stored, lists }: Pick<ContactContext, 'stored' | 'lists'>): Named | null | undefined =>
    stored ? stored.accounting?.[account] : (lists.accounts?.[accountLists[account]]?.[0] ?? null);

export const accountRules = {
  'accounting.accountReceivable': firstAccount('accountReceivable'),
  'accounting.debtToPay': firstAccount('debtToPay'),
} satisfies ListDefaults<ContactContext>;

export const newDraft = ({ start }: ContactCountryRules): ContactDraft => ({
  type: [],
  address: {},
  identificationObjectTemp: { type: '', number: '' },
  priceList: noPriceList(),
  term: manualTerm(),
  statementAttachedTemp: true,
  ...start?.(),
});

/** A loaded contact as the form holds it. */
export function draftOf(stored: Contact, country: CountryVersion): ContactDraft {
  const contact = structuredClone(stored);
  const { identificationObject, fiscalResponsabilities, priceList, term } = contact;
  return {
    ...contact,
    identificationObjectTemp: { ...identificationObject, number: taxNumberOf('contact', contact, country) },
    fiscalResponsabilities: fiscalResponsabilities?.map(({ id }) => id),
    priceList: priceList ?? noPriceList(),
    term: term ?? manualTerm(),
    statementAttachedTemp: Boolean(contact.statementAttached),
  };
}

const idOf = (row: Named | null | undefined) => row && row.id;

export function bodyOf(context: ContactContext): SentFields {
  const { record, stored, countryRules } = context;
  const { seller, priceList, term, accounting, statementAttachedTemp } = record;
  const named = hasNameParts(context) ? { name: record.nameObject } : { nameObject: undefined };
  return {
    ...record,
    ...named,
    ...numberFields('contact', context, identificationNumber(context)),
    identificationObjectTemp: undefined,
    seller: seller?.id,
    priceList: priceList.id === -1 ? undefined : priceList,
    term: term.id === '' && !stored ? undefined : { id: term.id },
    accounting: accounting && {
      accountReceivable: idOf(accounting.accountReceivable),
      debtToPay: idOf(accounting.debtToPay),
    },
    statementAttached: statementAttachedTemp ? 'yes' : 'no',
    ...countryRules.body?.(context),
  };
}

/** Fills in what the phone knows of somebody. The rest stays, unless it came with somebody else. */
export function fillFromPhone(context: ContactContext, found: PhoneContact): void {
  const { record, countryRules, fromPhone } = context;
  const factsOf = ({ name, emails, phones, address }: PhoneContact) => ({
    name,
    email: emails[0],
    phonePrimary: phones[0],
    [`address.${countryRules.street ?? 'address'}`]: address,
  });
  const former: Record<string, string | undefined> = fromPhone ? factsOf(fromPhone) : {};
  for (const [path, fact] of Object.entries(factsOf(found)))
    if (fact || (former[path] && former[path] === valueAt(record, path))) setAt(record, path, fact);
  const { givenName: firstName, middleName: secondName, familyName: lastName } = found;
  if (record.nameObject) record.nameObject = { firstName, secondName, lastName };
  context.fromPhone = found;
}
