/*
 * Keeps the chart of accounts as a flat, bilingual list and derives the tree from the digits of
 * each number. `parentOf` finds an account's parent, `categories` builds the nested tree from it
 * in the account's language, and `ledgerAccountsOf` flattens that tree again for lookups by id.
 */
import { lines } from '@/codes/lines';
import type { Account } from '../accounts';
import { translatorFor } from './wording';

interface Category {
  id: string;
  name: string;
  description: string;
  type: string;
  readOnly: boolean;
  blocked: 'yes' | 'no';
  /**
   * Empty for an account without children, never missing.
   */
  children: Category[];
}

/** The ledger accounts, which the service calls categories. A number begins with its parent's: 5110 belongs to 51. */
const ledger = lines(`
  1 Activos / Assets
  13 Cuentas por cobrar / Accounts receivable
  1305 Clientes nacionales / Local clients
  1310 Clientes del exterior / Foreign clients
  14 Inventario / Inventory
  2 Pasivos / Liabilities
  22 Cuentas por pagar / Accounts payable
  2205 Proveedores nacionales / Local suppliers
  2210 Proveedores del exterior / Foreign suppliers
  24 Impuestos por pagar / Taxes payable
  3 Patrimonio / Equity
  31 Capital social / Share capital
  4 Ingresos / Income
  41 Ventas / Sales
  42 Otros ingresos / Other income
  5 Gastos / Expenses
  5074 Gastos generales / General expenses
  51 Gastos de administración / Administrative expenses
  5110 Arriendo / Rent
  5120 Servicios públicos / Utilities
  5130 Honorarios / Professional fees
  59 Diferencia en cambio / Exchange differences
  6 Costos / Costs
  61 Costo de la mercancía vendida / Cost of goods sold
  62 Fletes / Freight
  9 Otras cuentas / Other accounts
  91 Transferencias bancarias / Bank transfers
`).map((line) => {
  // Each line must match. An empty id would count as its own parent, and `childrenOf` would then
  // never stop calling itself.
  const [, id = '', spanish = '', english = ''] = /^(\d+) (.*) \/ (.*)$/.exec(line) ?? [];
  return { id, spanish, english };
});

/**
 * The key is the first digit of the number, so 1305 is an asset.
 */
const types: Record<string, string> = {
  1: 'asset',
  2: 'liability',
  3: 'equity',
  4: 'income',
  5: 'expense',
  6: 'cost',
  9: 'other',
};

/** Accounts that only the service uses, and accounts that the company has blocked. */
const readOnly = ['59'];
/**
 * Ids are compared whole, so blocking 62 leaves 6 and 61 open.
 */
const blocked = ['62'];

/**
 * Takes the last row whose number begins this one. Parents must therefore stand before their
 * children in the list: 5110 matches 5 and then 51, and gets 51. 5074 matches only 5. A top-level
 * account gets an empty string.
 */
const parentOf = (id: string): string =>
  ledger.filter((row) => row.id !== id && id.startsWith(row.id)).at(-1)?.id ?? '';

export function categories(account: Account): Category[] {
  const translate = translatorFor(account);
  // The recursion ends because a child's number is always longer than its parent's.
  const childrenOf = (parent: string): Category[] =>
    ledger
      .filter(({ id }) => parentOf(id) === parent)
      .map(({ id, spanish, english }) => ({
        id,
        name: translate(spanish, english),
        description: '',
        type: types[id.charAt(0)] ?? 'other',
        readOnly: readOnly.includes(id),
        blocked: blocked.includes(id) ? 'yes' : 'no',
        children: childrenOf(id),
      }));
  // The empty string is the parent of the top-level accounts, so this starts at the root.
  return childrenOf('');
}

/** All accounts of the tree as a flat list. */
export function ledgerAccountsOf(account: Account): Category[] {
  // A parent comes right before its descendants, as in 5, 5074, 51, 5110. The rows keep their
  // `children`.
  const all = (rows: Category[]): Category[] => rows.flatMap((row) => [row, ...all(row.children)]);
  return all(categories(account));
}

/** The accounts that can be chosen for a contact's documents. */
export function contactAccounts(account: Account) {
  const translate = translatorFor(account);
  // Goes one level down only, so 13 gives 1305 and 1310.
  const childrenOf = (parent: string) =>
    ledger
      .filter(({ id }) => parentOf(id) === parent)
      .map(({ id, spanish, english }) => ({ id, name: translate(spanish, english) }));
  return { receivableAccounts: childrenOf('13'), debtsToPayProviders: childrenOf('22') };
}
