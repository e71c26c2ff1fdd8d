import { request } from '@/core/api';
import type { Id } from '@/core/company';

export type CategoryType = 'expense' | 'cost' | 'income' | 'liability' | 'equity' | 'asset' | 'other';

/** An account of the ledger with those below it. */
export interface Category {
  id: Id;
  name: string;
  description?: string;
  type?: CategoryType;
  /** Neither a read-only nor a blocked one can be chosen. */
  readOnly?: boolean;
  blocked?: 'yes' | 'no';
  children?: Category[];
}

type AccountRow = Pick<Category, 'id' | 'name'>;

export interface AccountingSettings {
  contacts?: { receivableAccounts?: AccountRow[]; debtsToPayProviders?: AccountRow[] };
}

/** The tree's roots, of one type if it is given. */
export const getCategories = (type?: CategoryType): Promise<Category[]> =>
  request('GET', 'categories', { query: { type } });

export const getAccountingSettings = (type?: CategoryType): Promise<AccountingSettings> =>
  request('GET', ['categories', 'accounting', 'settings'], {
    reportedQuery: { ignorePermissions: true },
    query: { type },
  });
