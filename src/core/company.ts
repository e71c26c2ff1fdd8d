import { request } from './api';
import { type CompanyDictionary, defaultDictionary } from './dictionary';
import { storage } from './storage';

export type { CompanyDictionary } from './dictionary';

export type Id = number | string;

/** The country whose documents, fields and rules a company uses. */
export type CountryVersion =
  | 'colombia'
  | 'peru'
  | 'mexico'
  | 'costaRica'
  | 'republicaDominicana'
  | 'argentina'
  | 'panama'
  | 'chile'
  | 'spain'
  | 'usa'
  | 'kenya'
  | 'nigeria'
  | 'southAfrica'
  | 'other';

export interface CompanyAddress {
  address?: string;
  street?: string;
  exteriorNumber?: string;
  interiorNumber?: string;
  colony?: string;
  neighborhood?: string;
  urbanization?: string;
  locality?: string;
  city?: string;
  department?: string;
  district?: string;
  province?: string;
  region?: string;
  state?: string;
  municipality?: string;
  township?: string;
  commune?: string;
  country?: string;
  zipCode?: string;
  postalCode?: string;
  ubigeoCode?: string;
  geographicCoordinates?: string;
  description?: string;
}

export interface CompanySettings {
  electronicInvoicing?: boolean;
  electronicInvoicingVersion?: number | string;
  canStampInvoices?: boolean;
  stampVersion?: string;
  ublVersion?: string;
  canCreateExportInvoice?: boolean;
  statusElectronicInvoicingOnProvider?: string;
  hasSeenFAJ43b?: boolean;
}

/** The company as the service last sent it; it sends more than is named here, and all of it is kept. */
export interface CompanyDetails {
  id: Id;
  uuid?: string;
  name?: string;
  nameObject?: { firstName?: string; secondName?: string; lastName?: string };
  tradeName?: string;
  email?: string;
  phone?: string;
  website?: string;
  logo?: string;
  applicationVersion: CountryVersion;
  identification?: string;
  identificationObject?: {
    type?: string;
    number?: string;
    dv?: string;
    kindOfPerson?: string;
    nationalityKindOfPerson?: string;
  };
  kindOfPerson?: string;
  legalRepresentative?: Record<string, unknown>;
  regime?: string;
  regimes?: unknown[];
  sector?: string;
  employeesNumber?: string;
  profile?: string;
  registryDate?: string;
  activityStartDate?: string;
  fiscalResponsabilities?: unknown[];
  ivaCondition?: string;
  conditionIibb?: string;
  numberIibb?: string;
  economicActivity?: unknown;
  economicActivities?: unknown[];
  address?: CompanyAddress;
  decimalPrecision?: number | string;
  calculationScale?: number | string;
  currency?: { code?: string; symbol?: string | null };
  multicurrency?: boolean;
  dictionary?: CompanyDictionary;
  invoicePreferences?: { defaultAnotation?: string; defaultTermsAndConditions?: string };
  isActiveNoIvaDay?: boolean;
  showNoIvaDaysOnItems?: boolean;
  interfaceSettings?: { supportPhone?: string };
  settings?: CompanySettings;
  setTest?: { id?: string };
  seenTutorialWizard?: boolean;
  membership?: { planName?: string; isPaid?: boolean };
}

type Right = 'allow' | 'deny';

/** The rights that screens ask for, by resource. */
export interface UserPermissions {
  invoices: 'add' | 'edit' | 'edit-discount' | 'edit-items-prices';
  estimates: 'add' | 'delete' | 'edit-discount' | 'edit-items-prices';
  remissions: 'add' | 'edit-items-prices';
  payments: 'add' | 'edit' | 'viewout';
  bills: 'add';
  contacts: 'add' | 'index' | 'view-clients' | 'view-providers';
  items: 'add' | 'edit' | 'view';
  sellers: 'add' | 'edit' | 'index' | 'view';
  company: 'edit' | 'user-view-costs';
  reports: 'view-dashboard-info';
}

export interface UserSessionData {
  id: Id;
  idGlobal?: string;
  email?: string;
  name?: string;
  lastName?: string;
  username?: string;
  phone?: string;
  role?: string;
  language?: string;
  profilepic?: { url?: string };
  position?: string;
  permissions?: { [R in keyof UserPermissions]?: Partial<Record<UserPermissions[R], Right>> };
}

/**
 * What the session knows. These are cheap, and a template that shows one follows the next answer of the service:
 * ask where you need it, keep no copy.
 */
export const getCompanyDetails = (): Readonly<CompanyDetails> | null => storage.read('ledmor_companyDetails');

export const invoicesElectronically = ({
  company,
}: {
  company: Readonly<CompanyDetails> | null | undefined;
}): boolean => Boolean(company?.settings?.electronicInvoicing);

export const getCompanyCountry = (): CountryVersion => getCompanyDetails()?.applicationVersion ?? 'colombia';

export const getDecimalPrecision = (company = getCompanyDetails()): number => {
  const precision = parseInt(String(company?.decimalPrecision), 10);
  return Number.isNaN(precision) ? 2 : precision;
};

export const getCurrencySymbol = (): string => getCompanyDetails()?.currency?.symbol ?? '$';

/** The company's own words. In Chile a sales invoice goes by its short name. */
export function getDictionary(): Readonly<CompanyDictionary> {
  const words = getCompanyDetails()?.dictionary;
  if (!words) return defaultDictionary;
  return getCompanyCountry() === 'chile'
    ? { ...words, invoice: words.invoiceHalf, invoices: words.invoicesHalf }
    : words;
}

export const getUser = (): Readonly<UserSessionData> | null => storage.read('userSesionData');

const right = <R extends keyof UserPermissions>(resource: R, action: UserPermissions[R]) =>
  getUser()?.permissions?.[resource]?.[action];

/** Whether the user may do this: only an explicit refusal counts. */
export const may = <R extends keyof UserPermissions>(resource: R, action: UserPermissions[R]): boolean =>
  right(resource, action) !== 'deny';

/** For the few actions that need an explicit permission. */
may.strictly = <R extends keyof UserPermissions>(resource: R, action: UserPermissions[R]): boolean =>
  right(resource, action) === 'allow';

/**
 * Keeps what the service answers as what all getters see, unless the answer to a newer read is there already or the
 * session has changed meanwhile.
 */
function storeNewest<T>(keep: (answer: T) => void): (reading: Promise<T>) => Promise<T> {
  let started = 0;
  let newest = 0;
  return async (reading) => {
    const turn = ++started;
    const session = storage.read('ledmor_authHeader');
    const answer = await reading;
    if (turn > newest && session === storage.read('ledmor_authHeader')) {
      newest = turn;
      keep(answer);
    }
    return answer;
  };
}

const keepCompany = storeNewest<CompanyDetails>((company) => {
  // What this read didn't ask for stays as it was.
  const { sector, employeesNumber } = getCompanyDetails() ?? {};
  storage.write('ledmor_companyDetails', { sector, employeesNumber, ...company });
});
const keepUser = storeNewest<UserSessionData>((user) => storage.write('userSesionData', user));

export const readCompany = (fields: string): Promise<CompanyDetails> =>
  keepCompany(
    request('GET', 'company', {
      reportedQuery: { fields },
      query: { includeId: true, includeDictionary: true, includeMembership: true, includeSettings: true },
    }),
  );

export const fetchCompanyDetails = (): Promise<CompanyDetails> => readCompany('interfaceSettings');

export const fetchCurrentUser = (): Promise<UserSessionData> =>
  keepUser(request('GET', ['users', 'self'], { reportedQuery: { fields: 'idGlobal,profilepic' } }));

export const updateCurrentUser = (user: Partial<UserSessionData>): Promise<UserSessionData> =>
  request('PUT', ['users', 'self'], { body: user });
