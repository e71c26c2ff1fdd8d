import { request, ServiceError } from '@/core/api';
import type { CompanyAddress, Id } from '@/core/company';
import type { Identification, NameParts } from '@/parties/party';
import { type AccountingSettings, getAccountingSettings } from '@/services/categories';
import type { PriceList } from '@/services/priceLists';
import type { Term } from '@/services/terms';
import type { Seller } from '@/views/sellers/sellersService';

export type ContactType = 'client' | 'provider';

interface Account {
  id: Id;
  name: string;
}

/** A person who works for the client or provider. */
export interface ContactPerson {
  id: Id;
  name?: string;
  lastName?: string;
  email?: string;
  phone?: string;
  mobile?: string;
}

/** Fields that are the same in requests and responses. */
interface ContactFields {
  email?: string;
  phonePrimary?: string;
  phoneSecondary?: string;
  mobile?: string;
  observations?: string;
  type?: ContactType[];
  address?: CompanyAddress;
  status?: 'active' | 'inactive';
  /** Colombia. */
  kindOfPerson?: string;
  fiscalResidence?: string;
  /** Colombia, Mexico. */
  regime?: string;
  /** Mexico. */
  thirdType?: string;
  fiscalId?: string;
  cfdiUse?: string;
  /** Argentina. */
  ivaCondition?: string;
  /** Dominican Republic: the id of the default number template for invoices. */
  defaultInvoiceResolution?: Id;
  /** Panama. */
  thirdsType?: string;
}

/** A client, a provider or both, as the service returns it. */
export interface Contact extends ContactFields {
  id: Id;
  name: string;
  /** Only persons have one. */
  nameObject?: NameParts;
  identification?: string;
  identificationObject?: Identification;
  priceList?: PriceList;
  term?: Term;
  seller?: Seller;
  accounting?: { accountReceivable?: Account | null; debtToPay?: Account | null };
  fiscalResponsabilities?: { id: string; value: string }[];
  statementAttached?: boolean;
  internalContacts?: ContactPerson[];
}

/** A contact as it is sent. Which fields contain the name and tax number depends on the country. */
export interface ContactBody extends ContactFields {
  id?: Id;
  name?: string | NameParts;
  nameObject?: NameParts;
  identification?: string | Identification;
  identificationObject?: Identification;
  priceList?: Partial<PriceList>;
  term?: { id: Id };
  seller?: Id;
  accounting?: { accountReceivable?: Id | null; debtToPay?: Id | null };
  fiscalResponsabilities?: string[];
  /** Mexico: only sent by companies that invoice electronically. */
  regimeObject?: string[];
  statementAttached?: 'yes' | 'no';
  /** The user wants a second contact with the same tax number. */
  ignoreRepeated?: boolean;
}

/** The groups that the list of contacts can be limited to. */
export type ContactGroup = 'all' | ContactType;

const resource = 'contacts';

export const getContacts = (start = 0, type?: ContactGroup): Promise<Contact[]> =>
  request('GET', resource, { query: { order_direction: 'ASC', start, type } });

export async function searchContacts(query: string): Promise<Contact[]> {
  try {
    return await request('GET', resource, { query: { query, start: 0, limit: 30 } });
  } catch (error) {
    if (!(error instanceof ServiceError)) throw error;
    // Search and list have the same URL. The suffix tells them apart in error reports.
    const { endpoint, status, statusText, responseBody, hadSession } = error;
    throw new ServiceError(`${endpoint}/query`, status, statusText, responseBody, hadSession);
  }
}

export const getContactById = (id: Id): Promise<Contact> => request('GET', [resource, id]);

/** The accounting categories for unpaid sales and purchases. Some companies have none. */
export const getContactAccounts = async (): Promise<NonNullable<AccountingSettings['contacts']>> =>
  (await getAccountingSettings()).contacts ?? {};

export const createContact = (contact: ContactBody): Promise<Contact> =>
  request('POST', resource, { body: contact });

export const updateContact = (id: Id, contact: ContactBody): Promise<Contact> =>
  request('PUT', [resource, id], { body: contact });

export const deleteContactById = (id: Id): Promise<unknown> => request('DELETE', [resource, id]);
