/*
 * Answers read requests for an account's lists. Most paths come from a table that pairs each one
 * with a function from account to rows, and a loop registers them. Price lists by name and
 * categories by type have their own handlers because they filter.
 */
import { Hono } from 'hono';
import { categories, contactAccounts } from '../demo/categories';
import { bankAccounts, costCenters, customFields, priceLists, terms, warehouses } from '../demo/lists';
import { otherCurrencies } from '../demo/money';
import { retentions, taxes } from '../demo/taxes';
import type { Session } from '../session';

/** The company's small lists, which the app can't change. */
export const lists = new Hono<Session>();

/**
 * Adding an entry here is enough to serve another list, if its function takes the account and
 * returns an object with `rows`.
 */
const listsByPath = {
  '/taxes': taxes,
  '/retentions': retentions,
  '/currencies': otherCurrencies,
  '/warehouses': warehouses,
  '/custom-fields': customFields,
  '/terms': terms,
  '/cost-centers': costCenters,
  '/bank-accounts': bankAccounts,
  '/price-lists': priceLists,
};

for (const [path, rowsOf] of Object.entries(listsByPath)) {
  lists.get(path, (c) => c.json(rowsOf(c.get('account')).rows));
}

lists.get('/price-lists/query', (c) => {
  // Without `query` the text is empty and every price list matches.
  const text = (c.req.query('query') ?? '').toLowerCase();
  return c.json(priceLists(c.get('account')).rows.filter(({ name }) => name.toLowerCase().includes(text)));
});

lists.get('/categories', (c) => {
  // Only the roots are compared with the type. Without a type, all are returned.
  const type = c.req.query('type');
  return c.json(categories(c.get('account')).filter((root) => !type || root.type === type));
});

lists.get('/categories/accounting/settings', (c) => c.json({ contacts: contactAccounts(c.get('account')) }));
