import type { Account } from './accounts';
import { HttpError } from './httpError';

export interface Row {
  id: string;
}

/** Records of one kind that belong to one account. */
export class Collection<T extends Row> {
  constructor(public rows: T[]) {}

  find(id: unknown): T {
    const row = this.rows.find((row) => row.id === String(id));
    if (!row) throw new HttpError(404, 404, 'El recurso no existe');
    return row;
  }

  add(record: Omit<T, 'id'>): T {
    const id = String(Math.max(0, ...this.rows.map((row) => Number(row.id) || 0)) + 1);
    const row = { ...record, id } as T;
    this.rows.push(row);
    return row;
  }

  replace(id: unknown, record: Omit<T, 'id'>): T {
    const index = this.rows.indexOf(this.find(id));
    const row = { ...record, id: String(id) } as T;
    this.rows[index] = row;
    return row;
  }

  remove(id: unknown): void {
    this.rows.splice(this.rows.indexOf(this.find(id)), 1);
  }
}

/** A value for each account, created at its first use. */
export function perAccount<T>(create: (account: Account) => T): (account: Account) => T {
  const values = new WeakMap<Account, { value: T }>();
  return (account) => {
    const entry = values.get(account) ?? { value: create(account) };
    values.set(account, entry);
    return entry.value;
  };
}

/**
 * Demo records of one kind, a copy for each account: `const sellers = collection((account) => [...])`,
 * then `sellers(account).rows`. Accounts without records get an empty collection, unless `alsoInEmptyAccounts` is set.
 */
export const collection = <T extends Row>(
  demo: (account: Account) => T[],
  { alsoInEmptyAccounts = false } = {},
) =>
  perAccount((account) => {
    const { isNew, records } = account.traits;
    const isEmpty = !alsoInEmptyAccounts && (isNew || records === 'none');
    return new Collection(isEmpty ? [] : structuredClone(demo(account)));
  });
