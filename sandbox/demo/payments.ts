import dayjs from 'dayjs';
import type { CountryVersion } from '@/core/company';
import type { Account } from '../accounts';
import { stripFloatError } from '../fields';
import { findPaid, paidKinds, partyOf, settlePaid } from '../records/paidDocuments';
import type { Allocation, StoredPayment } from '../records/paymentRecord';
import { collection } from '../store';
import { demoExpenses } from './expenses';
import { bankAccounts } from './lists';
import { type CurrencyCode, foreign } from './money';
import { retentions } from './taxes';
import { translatorFor } from './wording';

interface Paid {
  document: string;
  /** Of its total. */
  part: number;
  /** The place of what was withheld in the company's list. */
  withheld?: number;
  /** Peru: the instalment's number. */
  quota?: string;
}

interface DemoPayment {
  /** Since it was made. */
  days: number;
  invoices?: Paid[];
  bills?: Paid[];
  /** As the invoice's, but at a rate that differs from the list's by this factor. */
  currency?: [code: CurrencyCode, factor: number];
  more?: Partial<StoredPayment>;
}

/** Every country has these. */
const common: DemoPayment[] = [
  {
    days: 45,
    invoices: [
      { document: '2', part: 1 },
      { document: '3', part: 0.4, withheld: 1 },
    ],
  },
  { days: 12, invoices: [{ document: '9', part: 0.5 }], currency: ['USD', 1.03] },
  // The account was closed since.
  {
    days: 15,
    invoices: [{ document: '8', part: 0.25 }],
    more: { bankAccount: { id: '9', name: 'Velamar' } },
  },
  { days: 20, invoices: [{ document: '7', part: 0.3 }], more: { paymentMethod: 'electronic-waller' } },
  {
    days: 30,
    invoices: [{ document: '6', part: 0.1 }],
    more: { client: undefined, paymentMethod: undefined },
  },
  {
    days: 25,
    bills: [
      { document: '1', part: 1 },
      { document: '3', part: 0.5 },
    ],
  },
  { days: 31, bills: [{ document: '2', part: 0.3 }] },
  { days: 24, bills: [{ document: '2', part: 0.2, withheld: 1 }], more: { paymentMethod: 'cash' } },
];

/** What the oldest invoices were paid with. */
const earlier: DemoPayment[] = [
  { days: 154, invoices: [{ document: '102', part: 1 }], more: { paymentMethod: 'cash' } },
  { days: 140, invoices: [{ document: '101', part: 1 }] },
  { days: 119, invoices: [{ document: '104', part: 1 }], more: { paymentMethod: 'debit-card' } },
  { days: 84, invoices: [{ document: '106', part: 1 }], more: { paymentMethod: 'credit-card' } },
  {
    days: 72,
    invoices: [
      { document: '103', part: 1 },
      { document: '105', part: 1 },
    ],
    more: { paymentMethod: 'deposit' },
  },
];

const paymentsByCountry: Partial<Record<CountryVersion, DemoPayment[]>> = {
  peru: [
    {
      days: 0,
      invoices: [
        { document: '15', part: 0.5, quota: '1' },
        { document: '15', part: 0.1, quota: '2' },
      ],
    },
  ],
  mexico: [{ days: 0, invoices: [{ document: '14', part: 0.5 }] }],
};

function demoPayment(account: Account, demo: DemoPayment, id: number, number: number): StoredPayment {
  const translate = translatorFor(account);
  const { days, currency, more } = demo;
  const entriesOf = (kind: (typeof paidKinds)[number]): Allocation[] | undefined =>
    demo[kind]?.map(({ document: id, part, withheld, quota }) => {
      const { total } = findPaid(account, kind, id);
      // Some totals have fractions of a cent: nobody pays more than that.
      const partOf = (factor: number) =>
        Math.min(Number((total * factor).toFixed(2)), stripFloatError(total));
      const withheldRows = retentions(account).rows.filter((_, place) => place === withheld);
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
  const party = partyOf(findPaid(account, kind, paid[kind]![0]!.id));
  return {
    ...paid,
    id: String(id),
    number: String(number),
    date: dayjs().subtract(days, 'day').format('YYYY-MM-DD'),
    client: party,
    bankAccount: bankAccounts(account).rows[0]!,
    paymentMethod: 'transfer',
    currency: currency && foreign(account, ...currency),
    observations: id === 1 ? translate('Pagó el contador', 'Their accountant paid') : undefined,
    ...more,
  };
}

/** All money that came in or went out. Its documents are paid once it is there. */
export const payments = collection<StoredPayment>((account) => {
  const { country, records } = account.traits;
  if (records === 'many') return demoExpenses(account, 1);
  const later = [...common, ...(paymentsByCountry[country] ?? [])];
  const rows = [
    ...later.map((row, index) => demoPayment(account, row, index + 1, index + 31)),
    ...earlier.map((row, index) => demoPayment(account, row, index + 101, index + 26)),
  ];
  settlePaid(account, rows, rows);
  return [...rows, ...demoExpenses(account, later.length + 1)];
});
