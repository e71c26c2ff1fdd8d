/*
 * Runs the loader against the sandbox instead of a server, from signing in to the body that is
 * sent. The cases cover invoices made from estimates and remissions, and a stored invoice whose
 * contact arrives after the form.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { presentAlert } from '@/core/dialogs';
import { removeRemission } from '@/documents/changes';
import { totalsOf } from '@/documents/document';
import { sandbox } from '../../../sandbox/app';
import { signIn } from '../../../sandbox/testSession';
import { bodyOf } from './invoice';
import { fieldsOf } from './invoiceFields';
import { createInvoice } from './invoicesService';
import { loadInvoiceContext } from './loadInvoiceContext';

vi.mock('@/core/dialogs', () => ({ presentAlert: vi.fn() }));
vi.mock('@/core/analytics', () => ({ trackAppErrorTriggered: vi.fn() }));
vi.stubGlobal('fetch', (address: string, init: RequestInit) => sandbox.request(address, init));

// `void` matters: `mockClear` returns the mock, and Vitest would call a function returned from
// this hook as a cleanup. Clearing keeps the count in `toHaveBeenCalledOnce` to a single test.
beforeEach(() => void vi.mocked(presentAlert).mockClear());

test('an invoice from an estimate has the dates, seller, price list and prices of the estimate', async () => {
  await signIn('colombia');
  const context = await loadInvoiceContext({ estimateId: 6 });
  const { record, lists } = context;
  expect(record).toMatchObject({ seller: { id: '2' }, priceList: { id: '3' }, estimate: '6', term: 30 });
  expect(record.client?.priceList).toMatchObject({ id: '2' });
  expect(record.lines.map(({ price }) => price)).toEqual([7200, 24_300]);
  expect(lists.currencies?.[0]).toMatchObject({ code: 'COP' });
  // The total of the created invoice has to equal the one that the form calculates.
  expect((await createInvoice(bodyOf(context))).total).toBe(totalsOf(context).total);
});

test('if the warehouse of an estimate is inactive, the invoice gets the first active warehouse', async () => {
  await signIn('colombia');
  const { record } = await loadInvoiceContext({ estimateId: 4 });
  expect(record.warehouse).toMatchObject({ id: '1', status: 'active' });
});

test('if an estimate exceeds the stock, the invoice starts without lines', async () => {
  await signIn('colombia');
  expect((await loadInvoiceContext({ estimateId: 7 })).record.lines).toEqual([]);
  expect(presentAlert).toHaveBeenCalledOnce();
});

test('the form of a stored invoice shows the current contact record, but sends the stored client', async () => {
  await signIn('panama');
  const context = await loadInvoiceContext({ id: 2 });
  // A function, so that each retry below reads the context again.
  const shownTexts = () =>
    fieldsOf(context.countryRules)
      .flatMap((field) => (field.kind === 'info' && field.when?.(context) ? field.text(context) : []))
      .join();
  // The loader doesn't wait for the contact, so its texts may be missing at first.
  await vi.waitFor(() => expect(shownTexts()).toMatch(/ DV: \d+,\+507 /));
  // Checked after the contact has arrived, to prove that it doesn't replace the client in the
  // body.
  expect(bodyOf(context).client).toEqual(context.stored!.client);
});

test('an invoice bills a remission as a whole and in its currency, or not at all', async () => {
  await signIn('colombia');
  const context = await loadInvoiceContext({ remissionId: 4 });
  // The remission travels in `itemsTemp` and `remissions`, with `items` empty. The created invoice
  // still has its line with quantity 2.
  expect(bodyOf(context)).toMatchObject({
    items: [],
    itemsTemp: [{ remission: '4' }],
    remissions: [4],
    currency: { code: 'EUR' },
  });
  expect((await createInvoice(bodyOf(context))).items).toMatchObject([{ remission: '4', quantity: 2 }]);
  removeRemission(context, 4);
  expect(bodyOf(context)).toMatchObject({ items: [], remissions: [] });
});
