import dayjs from 'dayjs';
import type { Account } from '../accounts';
import { spending } from '../records/expenseRecord';
import type { StoredPayment } from '../records/paymentRecord';
import { bankAccounts } from './lists';
import { contacts } from './contacts';
import { type CurrencyCode, foreign, worth } from './money';
import { retentions, taxes } from './taxes';
import { translatorFor } from './wording';

interface Spent {
  /** Since it was paid. */
  days: number;
  /** The account, the dollars, how many, and the places of its taxes in the company's list. */
  lines: [id: string, dollars: number, quantity?: number, taxes?: number[]][];
  /** Nobody is named. */
  isAnonymous?: boolean;
  /** At a rate that differs from the list's by this factor. */
  currency?: [code: CurrencyCode, factor: number];
  /** The places of what was withheld, of the first line's price. */
  withheld?: number[];
  notes?: [spanish: string, english: string];
  more?: Partial<StoredPayment>;
}

/** Every country has these. */
const spent: Spent[] = [
  { days: 5, lines: [['5110', 220]], notes: ['Arriendo del local', 'Shop rent'] },
  { days: 12, lines: [['5120', 25, 1, [0]]], notes: ['Servicio de internet', 'Internet service'] },
  { days: 3, lines: [['5074', 18, 2, [0, -2]]] },
  {
    days: 9,
    lines: [
      ['5130', 150, 1, [0]],
      ['42', -20],
    ],
  },
  { days: 14, lines: [['5120', 12]], isAnonymous: true },
  {
    days: 17,
    lines: [
      ['5120', 9],
      ['5074', 4, 3],
    ],
    isAnonymous: true,
  },
  // Nobody trades in it any more.
  { days: 21, lines: [['61', 75.5, 1, [0]]], currency: ['BRL', 1.04], withheld: [1] },
  {
    days: 8,
    lines: [
      ['5130', 310, 1, [0]],
      ['5074', 15],
    ],
    withheld: [0, 1],
    more: {
      attachments: [
        { id: '1', name: 'local.png', url: '/sandbox/files/pictures/bakery.png' },
        { id: '2', name: 'recibo.pdf', url: '/sandbox/files/sample/recibo.pdf' },
      ],
    },
  },
  // The account was closed since.
  { days: 28, lines: [['5110', 60]], more: { bankAccount: { id: '9', name: 'Velamar' } } },
];

const many = (): Spent[] =>
  Array.from({ length: 65 }, (_, index) => ({ days: 65 - index, lines: [['5074', 5 + index]] }));

/** What the company spent, the first with this id. */
export function demoExpenses(account: Account, firstId: number): StoredPayment[] {
  const translate = translatorFor(account);
  const ownTaxes = taxes(account).rows;
  const provider = contacts(account).rows.find(({ type }) => type?.[0] === 'provider');
  return (account.traits.records === 'many' ? many() : spent).map((one, index) => {
    const { days, lines, isAnonymous, notes, withheld = [], more } = one;
    const currency = one.currency && foreign(account, ...one.currency);
    const priceOf = (dollars: number) =>
      Number(
        (
          Math.sign(dollars) *
          (worth(account, Math.abs(dollars)) / Number(currency?.exchangeRate ?? 1))
        ).toFixed(2),
      );
    const price = priceOf(lines[0]![1]);
    return {
      ...spending(account, {
        client: isAnonymous ? undefined : provider,
        categories: lines.map(([id, dollars, quantity = 1, places = []]) => ({
          id,
          quantity,
          price: priceOf(dollars),
          tax: places.map((place) => ownTaxes.at(place)),
        })),
        retentions: withheld.map((place) => {
          const retention = retentions(account).rows[place]!;
          return { ...retention, amount: Number(((price * Number(retention.percentage)) / 100).toFixed(2)) };
        }),
      }),
      id: String(firstId + index),
      number: String(firstId + index + 30),
      date: dayjs().subtract(days, 'day').format('YYYY-MM-DD'),
      bankAccount: bankAccounts(account).rows[0]!,
      paymentMethod: 'transfer',
      currency,
      observations: notes && translate(...notes),
      ...more,
    };
  });
}
