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

/** The company as the service last sent it. The service sends more fields than these, and all are stored. */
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

type Permission = 'allow' | 'deny';

/** The permissions that screens check, by resource. */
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
  permissions?: { [R in keyof UserPermissions]?: Partial<Record<UserPermissions[R], Permission>> };
}

/**
 * The getters from here on are cheap and reactive: call them where you need a value, and don't keep a copy.
 */
export const getCompanyDetails = (): Readonly<CompanyDetails> | null => storage.read('ledmor_companyDetails');

/** Takes an object, so that form checks can use this function as `when`. */
export const hasElectronicInvoicing = ({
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

/** The company's words for documents and records. Chile uses the shorter ones for invoices. */
export function getDictionary(): Readonly<CompanyDictionary> {
  const dictionary = getCompanyDetails()?.dictionary;
  if (!dictionary) return defaultDictionary;
  return getCompanyCountry() === 'chile'
    ? { ...dictionary, invoice: dictionary.invoiceHalf, invoices: dictionary.invoicesHalf }
    : dictionary;
}

export const getUser = (): Readonly<UserSessionData> | null => storage.read('userSesionData');

const permissionOf = <R extends keyof UserPermissions>(resource: R, action: UserPermissions[R]) =>
  getUser()?.permissions?.[resource]?.[action];

/** Whether the user may do this. Without a stored permission, they may. */
export const may = <R extends keyof UserPermissions>(resource: R, action: UserPermissions[R]): boolean =>
  permissionOf(resource, action) !== 'deny';

/** Like `may`, but without a stored permission, the user may not. */
export const isExplicitlyAllowed = <R extends keyof UserPermissions>(
  resource: R,
  action: UserPermissions[R],
): boolean => permissionOf(resource, action) === 'allow';

/** Returns a function that stores the response to a request, unless it is outdated or the session has changed. */
function storeNewest<T>(store: (record: T) => void): (request: Promise<T>) => Promise<T> {
  let latestRequest = 0;
  let latestStored = 0;
  return async (request) => {
    const requestNumber = ++latestRequest;
    const session = storage.read('ledmor_authHeader');
    const record = await request;
    if (requestNumber > latestStored && session === storage.read('ledmor_authHeader')) {
      latestStored = requestNumber;
      store(record);
    }
    return record;
  };
}

const storeCompany = storeNewest<CompanyDetails>((company) => {
  // Not every request asks for these two fields: keep the stored values.
  const { sector, employeesNumber } = getCompanyDetails() ?? {};
  storage.write('ledmor_companyDetails', { sector, employeesNumber, ...company });
});
const storeUser = storeNewest<UserSessionData>((user) => storage.write('userSesionData', user));

/** `fields` are those that the service sends only on request. */
export const fetchCompany = (fields: string): Promise<CompanyDetails> =>
  storeCompany(
    request('GET', 'company', {
      loggableQuery: { fields },
      query: { includeId: true, includeDictionary: true, includeMembership: true, includeSettings: true },
    }),
  );

export const fetchCompanyDetails = (): Promise<CompanyDetails> => fetchCompany('interfaceSettings');

export const fetchCurrentUser = (): Promise<UserSessionData> =>
  storeUser(request('GET', ['users', 'self'], { loggableQuery: { fields: 'idGlobal,profilepic' } }));

export const updateCurrentUser = (user: Partial<UserSessionData>): Promise<UserSessionData> =>
  request('PUT', ['users', 'self'], { body: user });
