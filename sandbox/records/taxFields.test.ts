/*
 * Checks that `saveInvoice` refuses invoices that break a country's tax rules. Each row of the
 * table takes a demo invoice from a new test account and changes only the fields that matter to
 * the rule.
 */
import { expect, it } from 'vitest';
import { createTestAccount, type Traits } from '../accounts';
import { invoices } from '../demo/invoices';
import type { SentSale } from './salesRecord';
import { saveInvoice } from './saveDocuments';

const stamp = { generateStamp: true };
const quotas = [{ number: 1, dueDate: '2027-01-31', amount: 1 }];

it.each<[Traits, Partial<SentSale>, object]>([
  [{ country: 'colombia' }, { paymentMethod: 'cash' }, { message: 'El valor de paymentMethod no es válido' }],
  [{ country: 'peru' }, { paymentMethod: 'CREDIT', quotas }, { message: /suma de las cuotas/ }],
  [{ country: 'mexico' }, { stamp: { ...stamp, version: '4.0' } }, { message: /régimen fiscal/ }],
  [{ country: 'mexico', noCertificate: true }, { stamp }, { code: 3030 }],
])('for a company with %j, an invoice with %j is refused', (traits, changes, error) => {
  const account = createTestAccount(traits);
  const sent = { ...invoices(account).rows[4], ...changes } as SentSale;
  // Messages are matched as patterns, so part of the text is enough. A row without a message is
  // compared by its `code`.
  const expected =
    'message' in error ? { message: expect.stringMatching(error.message as RegExp) as string } : error;
  expect(() => saveInvoice(account, sent)).toThrow(expect.objectContaining(expected) as Error);
});
