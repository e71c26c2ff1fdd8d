import { expect, test, vi } from 'vitest';
import { apiConfig } from '@/core/api';
import {
  getInvoiceById,
  getInvoices,
  getOpenInvoices,
  openAndStampInvoice,
  openInvoiceWithoutStamp,
  searchInvoices,
  searchOpenInvoices,
  stampInvoice,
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

test.each([
  ['a draft that is only opened', false, openInvoiceWithoutStamp],
  ['a draft that is opened and issued', true, openAndStampInvoice],
  ['an open invoice that is issued', true, stampInvoice],
])('the tax authority gets %s: %s', async (_, generateStamp, call) => {
  const fetch = vi.fn(() => Promise.resolve(new Response('{}')));
  vi.stubGlobal('fetch', fetch);
  await call(7);
  const body = JSON.stringify({ stamp: { generateStamp } });
  expect(fetch).toHaveBeenCalledWith(expect.anything(), expect.objectContaining({ body }));
});
