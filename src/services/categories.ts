import { request } from '@/core/api';
import type { Id } from '@/core/company';

export type CategoryType = 'expense' | 'cost' | 'income' | 'liability' | 'equity' | 'asset' | 'other';

/** An account of the ledger, with its child accounts. */
export interface Category {
  id: Id;
  name: string;
  description?: string;
  type?: CategoryType;
  /** Read-only and blocked accounts can't be chosen. */
  readOnly?: boolean;
  blocked?: 'yes' | 'no';
  children?: Category[];
}

type AccountReference = Pick<Category, 'id' | 'name'>;

export interface AccountingSettings {
  contacts?: { receivableAccounts?: AccountReference[]; debtsToPayProviders?: AccountReference[] };
}

/** The top-level accounts of one type, or of all types. */
export const getCategories = (type?: CategoryType): Promise<Category[]> =>
  request('GET', 'categories', { query: { type } });

export const getAccountingSettings = (type?: CategoryType): Promise<AccountingSettings> =>
  request('GET', ['categories', 'accounting', 'settings'], {
    loggableQuery: { ignorePermissions: true },
    query: { type },
  });
