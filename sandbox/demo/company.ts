/*
 * Builds the whole company record of a demo account. The facts come from the country's row in
 * `countries`, general defaults fill the other fields, and the `company` values of the account's
 * traits are merged in last. Both ids are derived from the hash of the e-mail address, so the same
 * hash gives the same ids on each call.
 */
import dayjs from 'dayjs';
import type { CompanyDetails } from '@/core/company';
import type { Traits } from '../accounts';
import { deepMerge } from '../fields';
import { countries } from './countries';
import { companyWords } from './dictionary';
import { currencies } from './money';

/**
 * Cuts the first 32 characters into groups of 8, 4, 4, 4 and 12 and drops the rest of the hash. A
 * shorter string doesn't match and comes back unchanged, without hyphens.
 */
const uuidOf = (emailHash: string): string =>
  emailHash.replace(/^(.{8})(.{4})(.{4})(.{4})(.{12}).*$/, '$1-$2-$3-$4-$5');

/** A company that has just signed up has its owner's e-mail address as its name. */
const newCompanyFields = (email: string): Partial<CompanyDetails> => ({
  name: email,
  phone: '',
  identification: '',
  identificationObject: {},
  kindOfPerson: '',
  legalRepresentative: {},
  regime: '',
  regimes: [],
  employeesNumber: '',
  profile: '',
  registryDate: dayjs().format('YYYY-MM-DD'),
  activityStartDate: '',
  fiscalResponsabilities: [],
  ivaCondition: '',
  conditionIibb: '',
  numberIibb: '',
  economicActivity: null,
  address: {},
  settings: { electronicInvoicing: false, canStampInvoices: false, hasSeenFAJ43b: false },
  setTest: { id: '' },
  seenTutorialWizard: false,
  membership: { planName: 'Demo', isPaid: false },
});

export function demoCompany(
  email: string,
  emailHash: string,
  { country, language = 'es', company, isNew }: Traits,
): CompanyDetails {
  // `electronic` is undefined for a country without electronic documents, but an empty object
  // counts as having them, because `Boolean({})` is true.
  const { identification, overrides, owner, electronic, ...row } = countries[country];
  // The order of the spreads matters: `...electronic` follows the blank versions in `settings`,
  // and `...overrides` follows all the other fields, so both win. `id` reads six hexadecimal
  // digits: '00ff10' gives '65296', and the highest possible id is 16777215.
  const defaults: CompanyDetails = {
    id: String(parseInt(emailHash.slice(0, 6), 16)),
    uuid: uuidOf(emailHash),
    name: row.company,
    nameObject: { firstName: '', secondName: '', lastName: '' },
    tradeName: '',
    email,
    phone: row.phone,
    website: '',
    logo: '',
    applicationVersion: country,
    identification: identification.number,
    identificationObject: identification,
    kindOfPerson: 'LEGAL_ENTITY',
    legalRepresentative: { name: `${owner.name} ${owner.lastName}`, identification: '' },
    regime: row.regime,
    regimes: country === 'mexico' ? [row.regime] : [],
    sector: '',
    employeesNumber: '1-10',
    profile: 'entrepreneur',
    registryDate: '2024-02-12',
    activityStartDate: '',
    fiscalResponsabilities: [],
    ivaCondition: '',
    conditionIibb: '',
    numberIibb: '',
    economicActivity: null,
    economicActivities: [],
    address: row.address,
    decimalPrecision: '2',
    calculationScale: '2',
    currency: { code: row.currency, symbol: currencies[row.currency].symbol },
    multicurrency: true,
    dictionary: companyWords(country, language),
    invoicePreferences: { defaultAnotation: '', defaultTermsAndConditions: '' },
    isActiveNoIvaDay: false,
    showNoIvaDaysOnItems: country === 'colombia',
    interfaceSettings: { supportPhone: '(601) 555-0100' },
    settings: {
      electronicInvoicing: Boolean(electronic),
      electronicInvoicingVersion: '',
      canStampInvoices: Boolean(electronic),
      stampVersion: '',
      ublVersion: '',
      canCreateExportInvoice: true,
      statusElectronicInvoicingOnProvider: electronic ? 'ACTIVE' : '',
      hasSeenFAJ43b: true,
      ...electronic,
    },
    setTest: { id: '' },
    seenTutorialWizard: true,
    membership: { planName: 'Demo', isPaid: true },
    ...overrides,
  };
  // This spread is shallow. For a new company the short `settings` replaces the full one, so the
  // country's invoicing versions go too, and a blank field also wins over the same field in the
  // country's `overrides`.
  return deepMerge(isNew ? { ...defaults, ...newCompanyFields(email) } : defaults, company ?? {});
}
