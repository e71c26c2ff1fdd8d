/*
 * Runs whole payments against the sandbox to show that invoices in instalments end with a balance
 * of exactly 0. `newInvoice` creates an invoice, and `pay` goes through the form's own steps: load
 * the context, fill in amounts, run the checks, build the body and send it. Because each `pay`
 * loads afresh, it sees what earlier payments have left.
 */
import dayjs from 'dayjs';
import { beforeEach, expect, it, vi } from 'vitest';
import type { Id } from '@/core/company';
import { firstProblem } from '@/forms/checks';
import { planInstalments } from '@/views/invoices/instalments';
import { createInvoice, getInvoiceById } from '@/views/invoices/invoicesService';
import { sandbox } from '../../../sandbox/app';
import { signIn } from '../../../sandbox/testSession';
import { maxAmount } from './allocation';
import { directions } from './directions';
import { loadPaymentContext } from './loadPaymentContext';
import { bodyOf, checksOf } from './payment';
import { createPayment, updatePayment } from './paymentsService';

beforeEach(() => {
  // Requests go to the sandbox instead of the network, so the real service functions are
  // exercised.
  vi.stubGlobal('fetch', (address: string, init: RequestInit) => sandbox.request(address, init));
});

async function newInvoice(total: number, instalmentCount: number): Promise<Id> {
  const date = dayjs().format('YYYY-MM-DD');
  const { id } = await createInvoice({
    date,
    client: { id: 1 },
    numberTemplate: { id: 1 },
    items: [{ id: 1, name: 'Taza', price: total, quantity: 1 }],
    paymentMethod: 'CREDIT',
    quotas: planInstalments(instalmentCount, 'MONTHLY', total, date),
  });
  return id;
}

/** Pays the instalments at `indexes` (default: all). The default amount is the highest possible one. */
async function pay(
  { invoiceId, paymentId }: { invoiceId?: Id; paymentId?: Id },
  indexes?: number[],
  amount?: number,
): Promise<Id> {
  // With a `paymentId` the stored payment is changed; otherwise a new one is made for the invoice.
  const context = await loadPaymentContext(directions.received, { id: invoiceId, paymentId });
  const { allocations } = context.record;
  for (const index of indexes ?? allocations.keys()) {
    // A given amount is used for each chosen instalment. Other allocations keep the amounts of the
    // draft.
    allocations[index]!.amount = amount ?? maxAmount(allocations[index]!);
  }
  context.record.bankAccount = context.lists.bankAccounts![0];
  // The amounts must pass the form's checks too, or a user could not send them.
  expect(firstProblem(context, checksOf(context))).toBeUndefined();
  const body = bodyOf(context);
  return (await (paymentId ? updatePayment(paymentId, body) : createPayment(body))).id;
}

/**
 * One instalment is 33.333 (rounds down), 33.3367 (up) or 11.585 (half up). In the last two rows, the payment would be
 * higher than the balance if instalments were rounded to six decimals.
 */
it.each([
  [100, 3],
  [100.01, 3],
  [23.17, 2],
  [9.51, 9],
  [3135.17, 12],
])(
  'an invoice of %d in %d instalments is closed once the amounts shown in the form are paid',
  async (total, count) => {
    await signIn('peru');
    const [atOnce, oneByOne, inParts] = [
      await newInvoice(total, count),
      await newInvoice(total, count),
      await newInvoice(total, count),
    ];
    const paymentId = await pay({ invoiceId: atOnce });
    // Lowers an amount of the stored payment and raises it again.
    await pay({ paymentId }, [0], 0.01);
    // The limit now includes the 0.01 just stored, so the instalment can be raised to its full
    // value again.
    await pay({ paymentId }, [0]);
    // Relies on paid instalments keeping their place; otherwise `index` would skip some.
    for (let index = 0; index < count; index++) await pay({ invoiceId: oneByOne }, [index]);
    // The smallest instalment in the table is about 1.057 (9.51 / 9), so a part payment of 1 fits
    // every row.
    await pay({ invoiceId: inParts }, [0], 1);
    await pay({ invoiceId: inParts }, [0]);
    await pay({ invoiceId: inParts });
    for (const id of [atOnce, oneByOne, inParts]) {
      // For 100 in three instalments, three payments of 33.33 would make 99.99. The invoice closes
      // only if the exact shares are sent.
      expect(await getInvoiceById(id)).toMatchObject({ status: 'closed', balance: 0 });
    }
  },
);
