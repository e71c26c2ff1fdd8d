import { request } from '@/core/api';
import type { Id } from '@/core/company';

export type CategoryType = 'expense' | 'cost' | 'income' | 'liability' | 'equity' | 'asset' | 'other';

/** An account of the ledger, with its children. */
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

type AccountRow = Pick<Category, 'id' | 'name'>;

export interface AccountingSettings {
  contacts?: { receivableAccounts?: AccountRow[]; debtsToPayProviders?: AccountRow[] };
}

/** The roots of the tree, all of them or those of one type. */
export const getCategories = (type?: CategoryType): Promise<Category[]> =>
  request('GET', 'categories', { query: { type } });

export const getAccountingSettings = (type?: CategoryType): Promise<AccountingSettings> =>
  request('GET', ['categories', 'accounting', 'settings'], {
    queryInErrorReports: { ignorePermissions: true },
    query: { type },
  });
