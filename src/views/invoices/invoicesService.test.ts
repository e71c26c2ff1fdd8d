import { expect, test, vi } from 'vitest';
import { apiConfig } from '@/core/api';
import {
  getInvoiceById,
  getInvoices,
  getOpenInvoices,
  searchInvoices,
  searchOpenInvoices,
} from './invoicesService';

test.each([
  [() => getInvoices(), '?start=0'],
  [() => getOpenInvoices(30, 30), '?limit=30&start=30&status=open&metadata=true'],
  [() => searchInvoices({ client: 'Ana', number: 'F1', limit: 5 }), '?client_name=Ana'],
  [() => searchInvoices({ client: 'Ana' }, 30), '?client_name=Ana&start=30'],
  [() => searchOpenInvoices({ client: 'Ana', status: 'void' }), '?status=open&client_name=Ana&metadata=true'],
  [() => getInvoiceById(7), '/7?fields=includePdf,estimate,url,remissions,comments,xml'],
])('%s asks for %s', async (call, asked) => {
  const fetch = vi.fn(() => Promise.resolve(new Response('[]')));
  vi.stubGlobal('fetch', fetch);
  await call();
  expect(fetch).toHaveBeenCalledWith(`${apiConfig.url}/invoices${asked}`, expect.anything());
});
