/*
 * Replaces `fetch` with a stub and checks what the service functions send: the query strings of
 * the reading calls, and the stamp flag in the body of the issuing calls.
 */
import { expect, test, vi } from 'vitest';
import { apiConfig } from '@/core/api';
import {
  getInvoiceById,
  getInvoices,
  getOpenInvoices,
  issueAndStampInvoice,
  issueInvoiceWithoutStamp,
  searchInvoices,
  searchOpenInvoices,
  stampInvoice,
} from './invoicesService';

// Fields without a value are left out of the address. `searchInvoices` also drops the number and
// limit of its filter, while `searchOpenInvoices` replaces the status "void" with "open".
test.each([
  [() => getInvoices(), '?start=0'],
  [() => getOpenInvoices(30, 30), '?limit=30&start=30&status=open&metadata=true'],
  [() => searchInvoices({ client: 'Ana', number: 'F1', limit: 5 }), '?client_name=Ana'],
  [() => searchInvoices({ client: 'Ana' }, 30), '?client_name=Ana&start=30'],
  [() => searchOpenInvoices({ client: 'Ana', status: 'void' }), '?status=open&client_name=Ana&metadata=true'],
  [() => getInvoiceById(7), '/7?fields=includePdf,estimate,url,remissions,comments,xml'],
])('%s requests %s', async (call, path) => {
  // Makes a new response for each call, because a response body can be read only once.
  const fetch = vi.fn(() => Promise.resolve(new Response('[]')));
  vi.stubGlobal('fetch', fetch);
  await call();
  expect(fetch).toHaveBeenCalledWith(`${apiConfig.url}/invoices${path}`, expect.anything());
});

// Only the body is compared here, so the address may be anything.
test.each([
  ['a draft that is only issued', false, issueInvoiceWithoutStamp],
  ['a draft that is issued and stamped', true, issueAndStampInvoice],
  ['an open invoice that is stamped', true, stampInvoice],
])('%s is sent to the tax authority: %s', async (_, generateStamp, call) => {
  const fetch = vi.fn(() => Promise.resolve(new Response('{}')));
  vi.stubGlobal('fetch', fetch);
  await call(7);
  const body = JSON.stringify({ stamp: { generateStamp } });
  expect(fetch).toHaveBeenCalledWith(expect.anything(), expect.objectContaining({ body }));
});
