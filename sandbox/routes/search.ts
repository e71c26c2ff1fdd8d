/*
 * Searches an account's demo records of several kinds with one text. Each entry of the resources
 * table turns its kind of record into the same id, title and description, and the route filters
 * those by the normalized text and adds the type and its Spanish name. The route reads the account
 * from the request's context, so the session must have been set before it runs. To make another
 * kind searchable, add an entry to the table.
 */
import { Hono } from 'hono';
import { normalizeForSearch } from '@/i18n/text';
import type { Account } from '../accounts';
import { estimates, remissions } from '../demo/billable';
import { bills } from '../demo/bills';
import { contacts } from '../demo/contacts';
import { invoices } from '../demo/invoices';
import { items } from '../demo/items';
import { payments } from '../demo/payments';
import type { Session } from '../session';

interface SearchResult {
  id: string;
  title: string;
  description: string;
}

/**
 * The order here is the order of the results, and because the route cuts the list at its end, it
 * also decides which types are dropped first when there are many matches.
 */
const resources: {
  resourceType: string;
  categoryNameES: string;
  allResults: (account: Account) => SearchResult[];
}[] = [
  {
    resourceType: 'Invoice',
    categoryNameES: 'Factura de venta',
    allResults: (account) =>
      invoices(account).rows.map(({ id, client, numberTemplate }) => ({
        id,
        title: numberTemplate.fullNumber,
        description: client.name,
      })),
  },
  {
    resourceType: 'Transaction',
    categoryNameES: 'Gasto',
    // Only the first category is looked at. A payment without categories gives an empty array,
    // which flatMap removes, so it can't be found. The category's name is the title only if
    // observations is null or undefined.
    allResults: (account) =>
      payments(account).rows.flatMap(({ id, observations, client, categories: [first] = [] }) =>
        first ? { id, title: observations ?? first.name, description: client?.name ?? '' } : [],
      ),
  },
  {
    resourceType: 'Bill',
    categoryNameES: 'Factura de proveedor',
    // The fallback applies when prefix and number together give an empty text: prefix 'A' and
    // number '12' give 'A12'.
    allResults: (account) =>
      bills(account).rows.map(({ id, numberTemplate, provider }) => ({
        id,
        title: `${numberTemplate.prefix}${numberTemplate.number}` || 'S/N',
        description: provider.name,
      })),
  },
  {
    resourceType: 'Client',
    categoryNameES: 'Contacto',
    allResults: (account) =>
      contacts(account).rows.map(({ id, name, email = '' }) => ({ id, title: name, description: email })),
  },
  {
    resourceType: 'Item',
    categoryNameES: 'Producto o servicio',
    allResults: (account) =>
      items(account).rows.map(({ id, name, description = '' }) => ({ id, title: name, description })),
  },
  {
    resourceType: 'Estimate',
    categoryNameES: 'Cotización',
    allResults: (account) =>
      estimates(account).rows.map(({ id, numberTemplate, client }) => ({
        id,
        title: numberTemplate.number,
        description: client.name,
      })),
  },
  {
    resourceType: 'Remission',
    categoryNameES: 'Remisión',
    allResults: (account) =>
      remissions(account).rows.map(({ id, numberTemplate, client }) => ({
        id,
        title: numberTemplate.number,
        description: client.name,
      })),
  },
  {
    // The app opens no page for results of this type.
    resourceType: 'Payment',
    categoryNameES: 'Pago recibido',
    // Received payments have no records of their own here: each closed invoice counts as one. The
    // id is therefore the invoice's, and the same id can appear twice in the results, told apart
    // by resourceType.
    allResults: (account) =>
      invoices(account)
        .rows.filter(({ status }) => status === 'closed')
        .map(({ id, client, numberTemplate }) => ({
          id,
          title: `Pago de ${client.name}`,
          description: numberTemplate.fullNumber,
        })),
  },
];

export const search = new Hono<Session>().get('/search', (c) => {
  // Without a query the text is empty, which every title contains, so the response is simply the
  // first results.
  const text = normalizeForSearch(c.req.query('query')?.trim() ?? '');
  const results = resources.flatMap(({ resourceType, categoryNameES, allResults }) =>
    allResults(c.get('account'))
      .filter(({ title, description }) => normalizeForSearch(`${title} ${description}`).includes(text))
      .map(({ id, title, description }) => ({
        categoryNameES,
        title,
        description,
        resource: { resourceType, idResource: id },
      })),
  );
  // The limit holds for all types together, not for each: 25 invoices and 10 contacts that match
  // give 25 invoices and 5 contacts.
  return c.json(results.slice(0, 30));
});
