/*
 * Turns a loaded contact into an editable draft and the draft back into the body of a request.
 * `draftOf` and `newDraft` produce the `ContactDraft` that a `ContactContext` carries together
 * with the stored contact, the rules of the country and the lists for the selects. While the form
 * is open, the `...Of` list functions supply options and `fillFromPhone` may overwrite fields in
 * place. `bodyOf` then reads the context, replaces the form's placeholders and lets the country
 * have the last word.
 */
import type { CompanyDetails, CountryVersion, Id } from '@/core/company';
import type { PhoneContact } from '@/device/addressBook';
import { type Check, setAt, valueAt } from '@/forms/checks';
import type { CountryForm } from '@/forms/countries';
import { type Field, includeStored } from '@/forms/fields';
import type { ListDefaults } from '@/forms/optionLists';
import { label } from '@/i18n';
import { hasNameParts, type Identification, identificationNumber, type PartyAddress } from '@/parties/party';
import { taxNumberBody, taxNumberOf } from '@/parties/taxNumber';
import type { AddressLevels } from '@/parties/useAddressLevels';
import type { AccountingSettings } from '@/services/categories';
import type { IdentificationType, TaxRegime } from '@/services/lookups';
import type { NumberTemplate } from '@/services/numberTemplates';
import type { PriceList } from '@/services/priceLists';
import type { Term } from '@/services/terms';
import type { CountryDetailRows } from './contactDetails';
import type { Contact, ContactBody } from './contactsService';

/**
 * The least that a select needs from a price list, a term or an account, so that placeholders can
 * stand among real records.
 */
interface NamedRecord {
  id: Id;
  name: string;
}

/**
 * A contact in the form. In every country, the identification is in `identificationObjectTemp`,
 * separate first and last names are in `nameObject`, and any other name is in `name`.
 */
export interface ContactDraft extends Omit<
  Partial<Contact>,
  'address' | 'fiscalResponsabilities' | 'priceList' | 'term'
> {
  identificationObjectTemp: Identification;
  address?: PartyAddress;
  /**
   * Only the ids: `draftOf` reduces a stored `{ id: '5', value: 'Renta' }` to `'5'`, the form in
   * which `ContactBody` expects it.
   */
  fiscalResponsabilities?: string[];
  /**
   * Must be set, because `bodyOf` reads its `id` without a check. The id -1 stands for no price
   * list.
   */
  priceList: NamedRecord;
  /**
   * Must be set, like `priceList`. An empty id stands for the manual term.
   */
  term: NamedRecord;
  /**
   * The state of a checkbox. `bodyOf` turns it into the 'yes' or 'no' of `statementAttached`.
   */
  statementAttachedTemp: boolean;
}

/** The options of the selects. A list that failed to load is `undefined`. */
export interface ContactLists {
  priceLists?: PriceList[];
  terms?: Term[];
  accounts?: AccountingSettings['contacts'];
  types?: IdentificationType[];
  regimes?: TaxRegime[];
  numberTemplates?: NumberTemplate[];
}

export interface ContactContext {
  record: ContactDraft;
  /** The contact as it was loaded. `undefined` if it is new. */
  stored?: Contact;
  country: CountryVersion;
  countryRules: ContactCountryRules;
  company: CompanyDetails | null;
  lists: ContactLists;
  levels: AddressLevels;
  /**
   * Kept by `fillFromPhone`, so that the next import can recognise the values that this one filled
   * in.
   */
  lastPhoneContact?: PhoneContact;
}

export type ContactField = Field<ContactContext>;
export type ContactCheck = Check<ContactContext>;

/** Includes the form's temporary fields. Undefined fields aren't sent. */
export type SentFields = ContactBody & Record<string, unknown>;

interface CountryFields {
  /** Shown above the name, because they decide whether the name has parts. */
  identification: ContactField[];
  taxes?: ContactField[];
  address: ContactField[];
}

export interface ContactCountryRules extends CountryForm<ContactContext, CountryFields, SentFields> {
  /** Clears stored places that their selects don't offer. By default they stay. */
  unmatched?: 'empty';
  /** The field of the address that holds the street. Default: `address`. */
  streetField?: 'description' | 'street';
  phoneImportDefaults?: ContactBody;
  detail: CountryDetailRows;
}

/**
 * Made anew on each call, so drafts don't share an object and the label is looked up when it is
 * needed, not while the module loads.
 */
const manualTerm = (): NamedRecord => ({ id: '', name: label('manualExpiration') });
const noPriceList = (): NamedRecord => ({ id: -1, name: label('anyF') });

/**
 * Stays `undefined` if the terms failed to load, instead of shrinking to the manual term alone.
 * The select relies on this to offer a retry.
 */
export const termsOf = ({ lists, stored }: ContactContext): NamedRecord[] | undefined =>
  lists.terms && includeStored([manualTerm(), ...lists.terms], stored?.term);

/**
 * Unlike the manual term, which leads its list, the entry for no price list comes last. A list
 * that failed to load stays `undefined` here too.
 */
export const priceListsOf = ({ lists, stored }: ContactContext): NamedRecord[] | undefined =>
  lists.priceLists && [...includeStored(lists.priceLists, stored?.priceList), noPriceList()];

/**
 * The same account has one name in a contact and another in the accounting settings of the
 * company. The keys are the contact's names.
 */
const accountListNames = {
  accountReceivable: 'receivableAccounts',
  debtToPay: 'debtsToPayProviders',
} as const;

type AccountKind = keyof typeof accountListNames;

export const accountsOf = ({ lists, stored }: ContactContext, kind: AccountKind): NamedRecord[] | undefined =>
  lists.accounts && includeStored(lists.accounts[accountListNames[kind]], stored?.accounting?.[kind]);

/**
 * A new contact gets the first account of its list, or null if the list is empty or failed to
 * load. A stored contact keeps what it has, even if that is nothing, so opening it doesn't assign
 * an account.
 */
const defaultAccount =
  (kind: AccountKind) =>
  ({ stored, lists }: Pick<ContactContext, 'stored' | 'lists'>): NamedRecord | null | undefined =>
    stored ? stored.accounting?.[kind] : (lists.accounts?.[accountListNames[kind]]?.[0] ?? null);

/**
 * The keys are paths within the draft, the same ones that the account selects in the form use.
 */
export const accountDefaults = {
  'accounting.accountReceivable': defaultAccount('accountReceivable'),
  'accounting.debtToPay': defaultAccount('debtToPay'),
} satisfies ListDefaults<ContactContext>;

/**
 * The country's initial values are spread last and so replace the defaults above them. They must
 * not unset `priceList` or `term`, because `bodyOf` needs both.
 */
export const newDraft = ({ initialValues }: ContactCountryRules): ContactDraft => ({
  type: [],
  address: {},
  identificationObjectTemp: { type: '', number: '' },
  priceList: noPriceList(),
  term: manualTerm(),
  statementAttachedTemp: true,
  ...initialValues?.(),
});

export function draftOf(stored: Contact, country: CountryVersion): ContactDraft {
  // A deep copy: changes in the form must not reach `stored`, which the lists and `bodyOf` still
  // consult as the loaded state.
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

/**
 * Keeps null and `undefined` apart. Null stays in the body as an explicit empty value, while an
 * undefined field isn't sent.
 */
const idOf = (record: NamedRecord | null | undefined) => record && record.id;

/**
 * Order matters, since later spreads win. The whole draft comes first, then the name and tax
 * number, then the fields whose form values differ from what is sent, and finally the country's
 * own body, which can override each of them.
 */
export function bodyOf(context: ContactContext): SentFields {
  const { record, stored, countryRules } = context;
  const { seller, priceList, term, accounting, statementAttachedTemp } = record;
  // With name parts, the object with the parts is sent as `name` itself. Without them,
  // `nameObject` is unset, so that parts left over in the draft aren't sent beside the plain name.
  const nameFields = hasNameParts(context) ? { name: record.nameObject } : { nameObject: undefined };
  return {
    ...record,
    ...nameFields,
    ...taxNumberBody('contact', context, identificationNumber(context)),
    identificationObjectTemp: undefined,
    seller: seller?.id,
    priceList: priceList.id === -1 ? undefined : priceList,
    // For a stored contact, the empty id removes the term.
    term: term.id === '' && !stored ? undefined : { id: term.id },
    accounting: accounting && {
      accountReceivable: idOf(accounting.accountReceivable),
      debtToPay: idOf(accounting.debtToPay),
    },
    statementAttached: statementAttachedTemp ? 'yes' : 'no',
    ...countryRules.body?.(context),
  };
}

/** Fields that the phone contact lacks stay, unless the previous phone contact filled them. */
export function fillFromPhone(context: ContactContext, phoneContact: PhoneContact): void {
  // Changes the record in place. The street goes to the country's own field: with `streetField`
  // 'street' the path is `address.street`, by default `address.address`.
  const { record, countryRules, lastPhoneContact } = context;
  const fieldsFrom = ({ name, emails, phones, address }: PhoneContact) => ({
    name,
    email: emails[0],
    phonePrimary: phones[0],
    [`address.${countryRules.streetField ?? 'address'}`]: address,
  });
  const previousFields: Record<string, string | undefined> = lastPhoneContact
    ? fieldsFrom(lastPhoneContact)
    : {};
  for (const [path, value] of Object.entries(fieldsFrom(phoneContact)))
    if (value || (previousFields[path] && previousFields[path] === valueAt(record, path)))
      setAt(record, path, value);
  // Replaces all name parts at once, and only if the draft already has a `nameObject`. The plain
  // `name` was filled above in either case.
  const { givenName: firstName, middleName: secondName, familyName: lastName } = phoneContact;
  if (record.nameObject) record.nameObject = { firstName, secondName, lastName };
  // Must come last, because the loop above compares with the contact from the import before this
  // one.
  context.lastPhoneContact = phoneContact;
}
