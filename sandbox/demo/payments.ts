/*
 * Turns short descriptions of payments into stored payments for a demo account. Each description
 * names documents by id and the part of their total that is paid; the amounts, the retentions and
 * the other party are then read from the documents themselves. The collection joins the common
 * payments, those of the country, the earlier ones and the expenses, and updates the paid
 * documents before it returns the rows.
 */
import dayjs from 'dayjs';
import type { CountryVersion } from '@/core/company';
import type { Account } from '../accounts';
import { stripFloatError } from '../fields';
import {
  findPayableDocument,
  partyOf,
  payableKinds,
  updatePayableDocuments,
} from '../records/payableDocuments';
import type { Allocation, StoredPayment } from '../records/paymentRecord';
import { collection } from '../store';
import { demoExpenses } from './expenses';
import { bankAccounts } from './lists';
import { type CurrencyCode, foreignCurrency } from './money';
import { retentions } from './taxes';
import { translatorFor } from './wording';

interface DemoAllocation {
  document: string;
  /** The paid part of the document's total: 0.5 is half of it. */
  part: number;
  /** The index of the retention in the company's list. */
  withheld?: number;
  /** Peru: the instalment's number. */
  quota?: string;
}

interface DemoPayment {
  /**
   * Counted back from today, so the demo data never grows old.
   */
  daysAgo: number;
  invoices?: DemoAllocation[];
  bills?: DemoAllocation[];
  /** The document's currency. The exchange rate is the listed one times `factor`. */
  currency?: [code: CurrencyCode, factor: number];
  /**
   * Spread last over the finished payment. An explicit undefined therefore clears a field, as with
   * the payment that has no client.
   */
  overrides?: Partial<StoredPayment>;
}

/**
 * The position gives the id and the number: the first entry becomes payment 1 with number 31.
 * Several entries may pay the same document, as with bill 2 (0.3 and 0.2). Each amount is capped
 * by itself, so the parts of a document should not add up to more than 1.
 */
const commonPayments: DemoPayment[] = [
  {
    daysAgo: 45,
    invoices: [
      { document: '2', part: 1 },
      { document: '3', part: 0.4, withheld: 1 },
    ],
  },
  { daysAgo: 12, invoices: [{ document: '9', part: 0.5 }], currency: ['USD', 1.03] },
  // Its bank account no longer exists.
  {
    daysAgo: 15,
    invoices: [{ document: '8', part: 0.25 }],
    overrides: { bankAccount: { id: '9', name: 'Velamar' } },
  },
  {
    daysAgo: 20,
    invoices: [{ document: '7', part: 0.3 }],
    // The service's spelling.
    overrides: { paymentMethod: 'electronic-waller' },
  },
  {
    daysAgo: 30,
    invoices: [{ document: '6', part: 0.1 }],
    overrides: { client: undefined, paymentMethod: undefined },
  },
  {
    daysAgo: 25,
    bills: [
      { document: '1', part: 1 },
      { document: '3', part: 0.5 },
    ],
  },
  { daysAgo: 31, bills: [{ document: '2', part: 0.3 }] },
  { daysAgo: 24, bills: [{ document: '2', part: 0.2, withheld: 1 }], overrides: { paymentMethod: 'cash' } },
];

/** Their ids start at 101, like those of the earlier invoices. */
const earlierPayments: DemoPayment[] = [
  { daysAgo: 154, invoices: [{ document: '102', part: 1 }], overrides: { paymentMethod: 'cash' } },
  { daysAgo: 140, invoices: [{ document: '101', part: 1 }] },
  { daysAgo: 119, invoices: [{ document: '104', part: 1 }], overrides: { paymentMethod: 'debit-card' } },
  { daysAgo: 84, invoices: [{ document: '106', part: 1 }], overrides: { paymentMethod: 'credit-card' } },
  {
    daysAgo: 72,
    invoices: [
      { document: '103', part: 1 },
      { document: '105', part: 1 },
    ],
    overrides: { paymentMethod: 'deposit' },
  },
];

/**
 * Added after the common payments, whose ids thus stay the same in every country. Peru's entry
 * pays two instalments of one invoice, which makes two allocations with the same id.
 */
const paymentsByCountry: Partial<Record<CountryVersion, DemoPayment[]>> = {
  peru: [
    {
      daysAgo: 0,
      invoices: [
        { document: '15', part: 0.5, quota: '1' },
        { document: '15', part: 0.1, quota: '2' },
      ],
    },
  ],
  mexico: [{ daysAgo: 0, invoices: [{ document: '14', part: 0.5 }] }],
};

function demoPayment(account: Account, demo: DemoPayment, id: number, number: number): StoredPayment {
  const translate = translatorFor(account);
  const { daysAgo, currency, overrides } = demo;
  // Gives undefined, not an empty list, if the payment has no documents of this kind; the choice
  // of `kind` below relies on that. Inside, `id` is the document's id and hides the payment's.
  const entriesOf = (kind: (typeof payableKinds)[number]): Allocation[] | undefined =>
    demo[kind]?.map(({ document: id, part, withheld, quota }) => {
      const { total } = findPayableDocument(account, kind, id);
      // Otherwise, a total of 10.996 would get a payment of 11.
      const partOf = (factor: number) =>
        Math.min(Number((total * factor).toFixed(2)), stripFloatError(total));
      // Without `withheld`, no index matches and the list is empty. The amount withheld is a share
      // of the whole total, not of the paid part: for a total of 200, a part of 0.4 and a
      // retention of 10%, the payment is 80 and the retention 20.
      const withheldRows = retentions(account).rows.filter((_, index) => index === withheld);
      return {
        id,
        amount: partOf(part),
        quota,
        retentions: quota
          ? undefined
          : withheldRows.map((row) => ({ ...row, amount: partOf(Number(row.percentage) / 100) })),
      };
    });
  const paid = { invoices: entriesOf('invoices'), bills: entriesOf('bills') };
  const kind = paid.invoices ? 'invoices' : 'bills';
  // The first document decides who the other party is, so all documents of a payment should belong
  // to the same one, and a list must not be empty.
  const party = partyOf(findPayableDocument(account, kind, paid[kind]![0]!.id));
  return {
    ...paid,
    id: String(id),
    number: String(number),
    date: dayjs().subtract(daysAgo, 'day').format('YYYY-MM-DD'),
    client: party,
    bankAccount: bankAccounts(account).rows[0]!,
    paymentMethod: 'transfer',
    currency: currency && foreignCurrency(account, ...currency),
    observations: id === 1 ? translate('Pagó el contador', 'Their accountant paid') : undefined,
    ...overrides,
  };
}

/** All payments and expenses. Creating them also updates the balances of the paid documents. */
export const payments = collection<StoredPayment>((account) => {
  const { country, records } = account.traits;
  if (records === 'many') return demoExpenses(account, 1);
  const later = [...commonPayments, ...(paymentsByCountry[country] ?? [])];
  // The earlier payments get the numbers 26 to 30, and the later ones go on from 31. A sixth
  // earlier payment would get 31 as well.
  const rows = [
    ...later.map((row, index) => demoPayment(account, row, index + 1, index + 31)),
    ...earlierPayments.map((row, index) => demoPayment(account, row, index + 101, index + 26)),
  ];
  updatePayableDocuments(account, rows, rows);
  return [...rows, ...demoExpenses(account, later.length + 1)];
});
