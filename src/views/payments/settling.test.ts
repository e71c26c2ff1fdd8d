/*
 * Pays invoices with instalments through the form's own logic and the sandbox, and expects that
 * nothing remains to be paid. `newInvoice` creates an invoice, and `pay` opens the form, fills in
 * amounts, runs the checks and sends the body. The payments must run one after another, because
 * each one builds on the balances that the previous one left.
 */
import dayjs from 'dayjs';
import { beforeEach, expect, it, vi } from 'vitest';
import type { Id } from '@/core/company';
import { firstProblem } from '@/forms/checks';
import { planOf } from '@/views/invoices/instalments';
import { createInvoice, getInvoiceById } from '@/views/invoices/invoicesService';
import { sandbox } from '../../../sandbox/app';
import { signIn } from '../../../sandbox/testSession';
import { limitOf } from './allocation';
import { directions } from './directions';
import { openPayment } from './openPayment';
import { bodyOf, checksOf } from './payment';
import { createPayment, updatePayment } from './paymentsService';

beforeEach(() => {
  vi.stubGlobal('fetch', (address: string, init: RequestInit) => sandbox.request(address, init));
});

async function newInvoice(total: number, count: number): Promise<Id> {
  const date = dayjs().format('YYYY-MM-DD');
  const { id } = await createInvoice({
    date,
    client: { id: 1 },
    numberTemplate: { id: 1 },
    items: [{ id: 1, name: 'Taza', price: total, quantity: 1 }],
    paymentMethod: 'CREDIT',
    quotas: planOf(count, 'MONTHLY', total, date),
  });
  return id;
}

/** Pays these instalments of an invoice, or all, with what the form proposes. Or corrects what was paid. */
async function pay(ids: { id?: Id; paymentId?: Id }, places?: number[], amount?: number): Promise<Id> {
  const context = await openPayment(directions.received, ids);
  const { allocations } = context.record;
  for (const place of places ?? allocations.keys()) {
    allocations[place]!.amount = amount ?? limitOf(allocations[place]!);
  }
  context.record.bankAccount = context.lists.bankAccounts![0];
  // An amount that the form would refuse fails here, before anything is sent. The account has to
  // be set first, because the checks require one.
  expect(firstProblem(context, checksOf(context))).toBeUndefined();
  const body = bodyOf(context);
  return (await (ids.paymentId ? updatePayment(ids.paymentId, body) : createPayment(body))).id;
}

/** Parts end below a cent, above it, in the middle, or their sum does so once they are cut at a later digit. */
it.each([
  [100, 3],
  [100.01, 3],
  [23.17, 2],
  [9.51, 9],
  [3135.17, 12],
])('%d in %d instalments is settled by whoever pays each as it is shown', async (total, count) => {
  // Only the Peruvian version gives each instalment its own allocation, which `pay` addresses by
  // place.
  await signIn('peru');
  const [atOnce, oneByOne, inParts] = [
    await newInvoice(total, count),
    await newInvoice(total, count),
    await newInvoice(total, count),
  ];
  const paymentId = await pay({ id: atOnce });
  // Lowers the first instalment to a cent, then raises it to its limit again. The same payment is
  // corrected both times, so its other instalments keep their amounts.
  await pay({ paymentId }, [0], 0.01);
  await pay({ paymentId }, [0]);
  for (let place = 0; place < count; place++) await pay({ id: oneByOne }, [place]);
  // 1 is less than a ninth of 9.51, about 1.057, so a remainder is left for the next payment.
  await pay({ id: inParts }, [0], 1);
  await pay({ id: inParts }, [0]);
  await pay({ id: inParts });
  for (const id of [atOnce, oneByOne, inParts]) {
    // Three payments of exactly 33.33 would leave 0.01 of 100 and fail here.
    expect(await getInvoiceById(id)).toMatchObject({ status: 'closed', balance: 0 });
  }
});
