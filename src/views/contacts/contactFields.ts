/*
 * Describes the contact form as data: which fields it has, how they are grouped into cards and
 * which checks apply. `cardsOf` merges the country's fields with the common ones, and `checksOf`
 * does the same for checks. Paths refer to the draft, and functions such as `when` and `options`
 * receive the whole context.
 */
import { choices } from '@/forms/fields';
import { retryList } from '@/forms/optionLists';
import { label, type MessageKey } from '@/i18n';
import { hasNameParts, namePartFields } from '@/parties/party';
import { getPriceLists } from '@/services/priceLists';
import { getTerms } from '@/services/terms';
import { pickSeller } from '@/views/sellers/pickers';
import {
  accountDefaults,
  accountsOf,
  type ContactCheck,
  type ContactCountryRules,
  type ContactField,
  priceListsOf,
  termsOf,
} from './contact';
import { secondPhoneLabel } from './contactDetails';
import { getContactAccounts } from './contactsService';

/**
 * The plain name and the separate last name have opposite conditions on `hasNameParts`, so they
 * never show together.
 */
const nameFields: ContactField[] = [
  { kind: 'text', path: 'name', label: 'name', when: (context) => !hasNameParts(context) },
  ...namePartFields,
  {
    kind: 'text',
    path: 'nameObject.secondLastName',
    label: 'lastName',
    // New contacts have both last names in `lastName`. In older ones, the second may be stored separately.
    when: (context) => hasNameParts(context) && Boolean(context.stored?.nameObject?.secondLastName),
  },
];

/**
 * The two checkboxes share the path `type`, an array to which each contributes its own value. A
 * contact that is both has `['client', 'provider']`.
 */
const communicationFields: ContactField[] = [
  { kind: 'email', path: 'email', label: 'Email' },
  { kind: 'phone', path: 'phonePrimary', label: 'phone' },
  { kind: 'phone', path: 'phoneSecondary', label: secondPhoneLabel },
  { kind: 'phone', path: 'mobile', label: 'mobilePhone' },
  { kind: 'checkbox', path: 'type', value: 'client', label: 'clientA' },
  { kind: 'checkbox', path: 'type', value: 'provider', label: 'supplier' },
];

/**
 * Both accounts can be cleared, unlike term and price list, which have an entry of their own for
 * no choice.
 */
const accountField = (account: 'accountReceivable' | 'debtToPay', label: MessageKey): ContactField => ({
  kind: 'select',
  path: `accounting.${account}`,
  label,
  clearable: true,
  // Gives the choices or, if the accounts failed to load, a function that requests them again.
  // `accountDefaults` goes along because an account's initial value depends on the loaded list.
  options: (context) =>
    choices(accountsOf(context, account), 'name') ??
    (() => retryList(context, 'accounts', getContactAccounts, accountDefaults)),
  // Comes from the draft and not from the list, so a name is available even without the accounts.
  fallbackText: ({ record }) => record.accounting?.[account]?.name,
});

const commercialFields: ContactField[] = [
  {
    kind: 'select',
    path: 'term',
    label: 'Terms',
    // No defaults are passed to the retry, since a draft has a term from the start.
    options: (context) => choices(termsOf(context), 'name') ?? (() => retryList(context, 'terms', getTerms)),
    fallbackText: ({ record }) => record.term.name,
  },
  {
    kind: 'select',
    path: 'priceList',
    label: 'priceList',
    options: (context) =>
      choices(priceListsOf(context), 'name') ?? (() => retryList(context, 'priceLists', getPriceLists)),
    fallbackText: ({ record }) => record.priceList.name,
  },
  { kind: 'record', path: 'seller', label: 'seller', pick: pickSeller },
  accountField('accountReceivable', 'accountsReceivable'),
  accountField('debtToPay', 'accountsPayable'),
  { kind: 'checkbox', path: 'statementAttachedTemp', label: 'includeAccountStatement' },
];

interface Card {
  heading?: string;
  fields: ContactField[];
}

/**
 * The country's identification fields precede the name because they can decide whether it has
 * parts. The address and the cards after it have no heading.
 */
export const cardsOf = ({ fields: { identification, taxes = [], address } }: ContactCountryRules): Card[] => [
  { heading: label('generalData'), fields: [...identification, ...nameFields, ...taxes] },
  { heading: label('client'), fields: communicationFields },
  { fields: address },
  { fields: commercialFields },
  { fields: [{ kind: 'multiline', path: 'observations', label: 'observations' }] },
];

/**
 * The name comes before the country's checks. It is required only as a plain name, so a country
 * whose names have parts must bring its own check for them.
 */
export const checksOf = ({ checks = [] }: ContactCountryRules): ContactCheck[] => [
  { required: 'name', when: (context) => !hasNameParts(context), message: 'TheNameIsRequired' },
  ...checks,
];
