import { createHash, randomBytes } from 'node:crypto';
import type { CompanyDetails, CountryVersion, UserSessionData } from '@/core/company';
import { demoCompany } from './demo/company';
import { countries } from './demo/countries';
import { demoUser } from './demo/user';
import { type JsonObject, textOf } from './fields';

/** How an account differs from its country's demo account. */
export interface Traits {
  country: CountryVersion;
  /** By default the country's language. */
  language?: 'es' | 'en';
  /** Permissions that the user lacks: "contacts.add", or "add" for all kinds of records. */
  deny?: string[];
  /** Merged into the demo company and its user. */
  company?: JsonObject;
  user?: JsonObject;
  /** Merged into the app's remote config. */
  remoteConfig?: JsonObject;
  /** Two-step sign-in is on from the start. */
  twoStep?: boolean;
  /** Why the user can't sign in with the password. */
  state?: 'disabled' | 'mustChangePassword';
  /** Just signed up: the company's data is still empty. */
  isNew?: boolean;
  /** Other companies have two warehouses and an inactive one. */
  oneWarehouse?: boolean;
  noNumberTemplates?: boolean;
  /** Mexico: the company can't sign electronic invoices. */
  noCertificate?: boolean;
  /** "none": no contacts, items or documents. "many": long lists. "mostlyInactive": long lists with few active records. */
  records?: 'none' | 'many' | 'mostlyInactive';
}

export interface Account {
  email: string;
  password: string;
  traits: Traits;
  /** A new password removes "mustChangePassword". */
  state?: Traits['state'];
  company: CompanyDetails;
  user: UserSessionData;
}

export const demoPassword = 'ledmor-demo';
const domain = 'ledmor.example';

export const demoEmails = Object.keys(countries).map((country) => `${country.toLowerCase()}@${domain}`);

/** Special demo accounts, by the first part of their e-mail address. */
export const namedAccounts = new Map<string, Traits>(
  Object.entries({
    'two-step': { country: 'colombia', twoStep: true },
    // In Panama, the app never asks for the code.
    'two-step-panama': { country: 'panama', twoStep: true },
    'new-password': { country: 'colombia', state: 'mustChangePassword' },
    disabled: { country: 'colombia', state: 'disabled' },
    'read-only': { country: 'colombia', deny: ['add', 'edit', 'delete'] },
    'no-dashboard': { country: 'colombia', deny: ['reports.view-dashboard-info'] },
    'no-records': { country: 'colombia', records: 'none' },
    'many-records': { country: 'colombia', records: 'many' },
    'mostly-inactive': { country: 'colombia', records: 'mostlyInactive' },
    'one-warehouse': { country: 'colombia', oneWarehouse: true },
    'no-company-data': {
      country: 'colombia',
      company: { email: '', identification: '', identificationObject: { number: '', dv: '' } },
    },
    'no-numberings': { country: 'argentina', records: 'none', noNumberTemplates: true },
    'no-vat-day': { country: 'colombia', company: { isActiveNoIvaDay: true } },
    'no-certificate': { country: 'mexico', noCertificate: true },
    // The user chooses the version of the electronic invoices.
    'two-cfdi-versions': {
      country: 'mexico',
      remoteConfig: { settings: { country: { mexico: { activatedFE4_0: false } } } },
    },
    // Students have no chat with an advisor.
    student: { country: 'peru', company: { profile: 'student' } },
    'no-support-phone': { country: 'peru', company: { interfaceSettings: { supportPhone: '' } } },
    // Its electronic invoicing isn't active yet.
    'provider-pending': {
      country: 'argentina',
      company: { settings: { statusElectronicInvoicingOnProvider: 'PENDING' } },
    },
    // The tax register has a longer name, which the app offers until `hasSeenFAJ43b` is true.
    'natural-person': {
      country: 'colombia',
      company: {
        name: 'Mariana Cárdenas',
        nameObject: { firstName: 'Mariana', lastName: 'Cárdenas' },
        tradeName: 'Tortas Mariana',
        identification: '1020304050',
        identificationObject: { number: '1020304050', dv: '8', kindOfPerson: 'PERSON_ENTITY' },
        kindOfPerson: 'PERSON_ENTITY',
        regime: 'No responsable del IVA',
        settings: { hasSeenFAJ43b: false },
      },
    },
    // The app offers an update and the company's registered name.
    'tax-data': {
      country: 'colombia',
      company: {
        name: 'Tienda Altamira',
        identification: '901234567',
        identificationObject: { number: '901234567', dv: '7' },
        settings: { hasSeenFAJ43b: false },
      },
      remoteConfig: { number: 9999, version: '2.0.0' },
    },
  }),
);

const countryOf = (name: string): CountryVersion | undefined =>
  (Object.keys(countries) as CountryVersion[]).find((version) => version.toLowerCase() === name);

/** "colombia@…" is the country's demo account, "colombia+anything@…" a new one with the same data. */
function traitsOf(email: string): Traits | undefined {
  const [name = '', host] = email.split('@');
  if (host !== domain) return undefined;
  const [accountName = ''] = name.split('+');
  const country = countryOf(accountName);
  return country ? { country } : namedAccounts.get(accountName);
}

const accounts = new Map<string, Account>();

export function createAccount(email: string, requestedTraits: Traits, password = demoPassword): Account {
  const traits = { language: countries[requestedTraits.country].language, ...requestedTraits };
  // The ids are derived from the e-mail address, so that stored ones are still valid after a restart.
  const emailHash = createHash('sha256').update(email).digest('hex');
  const account = {
    email,
    password,
    traits,
    state: traits.state,
    company: demoCompany(email, emailHash, traits),
    user: demoUser(email, emailHash, traits),
  };
  accounts.set(email, account);
  return account;
}

/** Creates the account at its first use after a start: from the session's traits or the e-mail address. */
export function findAccount(email: unknown, sessionTraits?: Traits): Account | undefined {
  const address = textOf(email).toLowerCase();
  const traits = sessionTraits ?? traitsOf(address);
  return accounts.get(address) ?? (traits && createAccount(address, traits));
}

/** Instead of a token signed by Google, the sandbox accepts "demo:" and an e-mail address. */
export const googleEmail = (token: unknown): string =>
  typeof token === 'string' && token.startsWith('demo:') ? token.slice(5) : '';

export const createTestAccount = (traits: Traits): Account =>
  createAccount(`${traits.country.toLowerCase()}+${randomBytes(6).toString('hex')}@${domain}`, traits);

/** Some services know the user only by this id. */
export const findByGlobalId = (idGlobal: string): Account | undefined =>
  [...accounts.values()].find(({ user }) => user.idGlobal === idGlobal);
