/*
 * Turns short drafts in dollars into stored payments for one account. `demoExpenses` takes the
 * hand-written drafts or a long generated list, converts prices to the document's currency, looks
 * up taxes and retentions by index, and passes these to `expenseFields`. The fields set after that
 * call replace its values, and a draft's `overrides` are spread last, so they win over everything
 * else.
 */
import dayjs from 'dayjs';
import type { Account } from '../accounts';
import { expenseFields } from '../records/expenseRecord';
import type { StoredPayment } from '../records/paymentRecord';
import { bankAccounts } from './lists';
import { contacts } from './contacts';
import { type CurrencyCode, foreignCurrency, fromDollars } from './money';
import { retentions, taxes } from './taxes';
import { translatorFor } from './wording';

interface DemoExpense {
  daysAgo: number;
  /** `taxes` are indexes in the company's list; -1 is the last one. */
  lines: [ledgerAccount: string, dollars: number, quantity?: number, taxes?: number[]][];
  hasNoContact?: boolean;
  /** The exchange rate is the listed one times `factor`. */
  currency?: [code: CurrencyCode, factor: number];
  /** Indexes of the retentions in the company's list. Their amounts are calculated from the first line's price. */
  withheld?: number[];
  notes?: [spanish: string, english: string];
  overrides?: Partial<StoredPayment>;
}

const commonExpenses: DemoExpense[] = [
  { daysAgo: 5, lines: [['5110', 220]], notes: ['Arriendo del local', 'Shop rent'] },
  { daysAgo: 12, lines: [['5120', 25, 1, [0]]], notes: ['Servicio de internet', 'Internet service'] },
  { daysAgo: 3, lines: [['5074', 18, 2, [0, -2]]] },
  {
    daysAgo: 9,
    lines: [
      ['5130', 150, 1, [0]],
      ['42', -20],
    ],
  },
  { daysAgo: 14, lines: [['5120', 12]], hasNoContact: true },
  {
    daysAgo: 17,
    lines: [
      ['5120', 9],
      ['5074', 4, 3],
    ],
    hasNoContact: true,
  },
  // Its currency is no longer active.
  { daysAgo: 21, lines: [['61', 75.5, 1, [0]]], currency: ['BRL', 1.04], withheld: [1] },
  {
    daysAgo: 8,
    lines: [
      ['5130', 310, 1, [0]],
      ['5074', 15],
    ],
    withheld: [0, 1],
    overrides: {
      attachments: [
        { id: '1', name: 'local.png', url: '/sandbox/files/pictures/bakery.png' },
        { id: '2', name: 'recibo.pdf', url: '/sandbox/files/sample/recibo.pdf' },
      ],
    },
  },
  // Its bank account no longer exists.
  { daysAgo: 28, lines: [['5110', 60]], overrides: { bankAccount: { id: '9', name: 'Velamar' } } },
];

/**
 * Runs from 65 days ago to yesterday, one expense a day, with prices from 5 to 69 dollars. The
 * oldest comes first, so the newest gets the highest id.
 */
const manyExpenses = (): DemoExpense[] =>
  Array.from({ length: 65 }, (_, index) => ({ daysAgo: 65 - index, lines: [['5074', 5 + index]] }));

export function demoExpenses(account: Account, firstId: number): StoredPayment[] {
  const translate = translatorFor(account);
  const allTaxes = taxes(account).rows;
  // Looks at the first type of each contact only, so a contact that has `provider` in second place
  // isn't found.
  const provider = contacts(account).rows.find(({ type }) => type?.[0] === 'provider');
  return (account.traits.records === 'many' ? manyExpenses() : commonExpenses).map((expense, index) => {
    const { daysAgo, lines, hasNoContact, notes, withheld = [], overrides } = expense;
    const currency = expense.currency && foreignCurrency(account, ...expense.currency);
    // The sign is taken off for the conversion and put back after it, since discounts such as -20
    // pass through here too. Without a foreign currency the rate is 1. In a company that uses COP,
    // 75.5 dollars are 310000 after rounding to two digits; at a rate of 780 the price is 397.44.
    const priceOf = (dollars: number) =>
      Number(
        (
          Math.sign(dollars) *
          (fromDollars(account, Math.abs(dollars)) / Number(currency?.exchangeRate ?? 1))
        ).toFixed(2),
      );
    // Each draft needs at least one line. The quantity of that line isn't counted in the base of
    // the retentions.
    const price = priceOf(lines[0]![1]);
    return {
      ...expenseFields(account, {
        client: hasNoContact ? undefined : provider,
        categories: lines.map(([id, dollars, quantity = 1, taxIndexes = []]) => ({
          id,
          quantity,
          price: priceOf(dollars),
          tax: taxIndexes.map((taxIndex) => allTaxes.at(taxIndex)),
        })),
        retentions: withheld.map((retentionIndex) => {
          // The index has to exist in the company's list, because reading `percentage` of a
          // missing row throws.
          const retention = retentions(account).rows[retentionIndex]!;
          return { ...retention, amount: Number(((price * Number(retention.percentage)) / 100).toFixed(2)) };
        }),
      }),
      id: String(firstId + index),
      number: String(firstId + index + 30),
      date: dayjs().subtract(daysAgo, 'day').format('YYYY-MM-DD'),
      bankAccount: bankAccounts(account).rows[0]!,
      paymentMethod: 'transfer',
      currency,
      observations: notes && translate(...notes),
      ...overrides,
    };
  });
}
