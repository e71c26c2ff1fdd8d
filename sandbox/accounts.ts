import { createHash, randomBytes } from 'node:crypto';
import type { CompanyDetails, CountryVersion, UserSessionData } from '@/core/company';
import { demoCompany } from './demo/company';
import { countries } from './demo/countries';
import { demoUser } from './demo/user';
import { type JsonObject, textOf } from './fields';

/** What makes an account differ from the usual one of its country. */
export interface Traits {
  country: CountryVersion;
  /** That of its country unless said. */
  language?: 'es' | 'en';
  /** Rights that the user lacks: "contacts.add" for one, "add" for that action on everything. */
  deny?: string[];
  /** Laid over the demo company, the user and the release settings. */
  company?: JsonObject;
  user?: JsonObject;
  release?: JsonObject;
  /** Asks for a code at sign-in from the start. */
  twoStep?: boolean;
  /** Why the password doesn't open the account. */
  state?: 'disabled' | 'mustChangePassword';
  /** Just signed up: nothing is filled in yet. */
  isNew?: boolean;
  /** Keeps its stock in one place; the others have two and a closed one. */
  oneWarehouse?: boolean;
  /** Has nothing to number documents with. */
  noNumberings?: boolean;
  /** Mexico: nothing to sign electronic invoices with. */
  noCertificate?: boolean;
  /** A company without contacts, documents and movement; with lists of several pages; with few active rows in them. */
  records?: 'none' | 'many' | 'mostlyInactive';
}

export interface Account {
  email: string;
  password: string;
  traits: Traits;
  state?: Traits['state'];
  company: CompanyDetails;
  user: UserSessionData;
}

export const demoPassword = 'ledmor-demo';
const domain = 'ledmor.example';

/** The account that each country has. */
export const demoAddresses = Object.keys(countries).map((country) => `${country.toLowerCase()}@${domain}`);

/** Accounts beside the one that each country has, by the first part of their address. */
export const namedAccounts = new Map<string, Traits>(
  Object.entries({
    'two-step': { country: 'colombia', twoStep: true },
    // Its country never asks for the code.
    'two-step-panama': { country: 'panama', twoStep: true },
    'new-password': { country: 'colombia', state: 'mustChangePassword' },
    disabled: { country: 'colombia', state: 'disabled' },
    google: { country: 'colombia' },
    'read-only': { country: 'colombia', deny: ['add', 'edit', 'delete'] },
    'no-dashboard': { country: 'colombia', deny: ['reports.view-dashboard-info'] },
    'no-movement': { country: 'colombia', records: 'none' },
    'many-records': { country: 'colombia', records: 'many' },
    'mostly-inactive': { country: 'colombia', records: 'mostlyInactive' },
    'one-warehouse': { country: 'colombia', oneWarehouse: true },
    'no-company-data': {
      country: 'colombia',
      company: { email: '', identification: '', identificationObject: { number: '', dv: '' } },
    },
    'no-numberings': { country: 'argentina', records: 'none', noNumberings: true },
    // Today some of its goods are free of VAT.
    'no-vat-day': { country: 'colombia', company: { isActiveNoIvaDay: true } },
    'no-certificate': { country: 'mexico', noCertificate: true },
    // Chooses the version of its electronic invoices.
    'two-cfdi-versions': {
      country: 'mexico',
      release: { settings: { country: { mexico: { activatedFE4_0: false } } } },
    },
    // Learns accounting with the app: nobody advises it by chat.
    student: { country: 'peru', company: { profile: 'student' } },
    'no-support-phone': { country: 'peru', company: { interfaceSettings: { supportPhone: '' } } },
    // Its electronic invoicing isn't active yet.
    'provider-pending': {
      country: 'argentina',
      company: { settings: { statusElectronicInvoicingOnProvider: 'PENDING' } },
    },
    // The tax register knows the person's full name.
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
    'tax-data': {
      country: 'colombia',
      company: {
        name: 'Tienda Altamira',
        identification: '901234567',
        identificationObject: { number: '901234567', dv: '7' },
        settings: { hasSeenFAJ43b: false },
      },
      release: { number: 9999, version: '2.0.0' },
    },
  }),
);

const countryOf = (name: string): CountryVersion | undefined =>
  (Object.keys(countries) as CountryVersion[]).find((version) => version.toLowerCase() === name);

/** "colombia@…" is the country's own account, "colombia+anything@…" a fresh one like it. */
function traitsOf(email: string): Traits | undefined {
  const [name = '', host] = email.split('@');
  if (host !== domain) return undefined;
  const [first = ''] = name.split('+');
  const country = countryOf(first);
  return country ? { country } : namedAccounts.get(first);
}

const accounts = new Map<string, Account>();

export function openAccount(email: string, known: Traits, password = demoPassword): Account {
  const traits = { language: countries[known.country].language, ...known };
  // The ids follow from the address, so a phone that knows them from before a restart finds them again.
  const key = createHash('sha256').update(email).digest('hex');
  const account = {
    email,
    password,
    traits,
    state: traits.state,
    company: demoCompany(email, key, traits),
    user: demoUser(email, key, traits),
  };
  accounts.set(email, account);
  return account;
}

/** The account of an address: the one in use, or one made anew from its address or from what is known of it. */
export function findAccount(email: unknown, known?: Traits): Account | undefined {
  const address = textOf(email).toLowerCase();
  const traits = known ?? traitsOf(address);
  return accounts.get(address) ?? (traits && openAccount(address, traits));
}

/** In place of a signed token the sandbox takes "demo:" and an e-mail address. */
export const googleEmail = (token: unknown): string =>
  typeof token === 'string' && token.startsWith('demo:') ? token.slice(5) : '';

export const freshAccount = (traits: Traits): Account =>
  openAccount(`${traits.country.toLowerCase()}+${randomBytes(6).toString('hex')}@${domain}`, traits);

/** The user that outside services know by this number alone. */
export const findByGlobalId = (idGlobal: string): Account | undefined =>
  [...accounts.values()].find(({ user }) => user.idGlobal === idGlobal);
