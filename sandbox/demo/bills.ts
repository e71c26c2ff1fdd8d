/*
 * Turns short purchase descriptions into full stored bills for one account. The account's traits
 * choose the list of purchases, and each purchase then goes through `saleOf` for its lines, date
 * and currency, and through `billRecord` for the record and its total. Retentions are worked out
 * from that total, so they can only be added afterwards, just before the balance step.
 */
import dayjs from 'dayjs';
import type { CountryVersion } from '@/core/company';
import type { Account } from '../accounts';
import { billRecord, type StoredBill, withBillBalance } from '../records/billRecord';
import { collection } from '../store';
import { ledgerAccountsOf } from './categories';
import { contacts } from './contacts';
import { fromDollars } from './money';
import { manySales, type Sale, saleOf } from './sales';
import { retentions } from './taxes';
import { translatorFor } from './wording';

/**
 * `client` is left out because a bill has a provider, which `demoBill` picks by position.
 */
interface Purchase extends Omit<Sale, 'client' | 'goods'> {
  /**
   * Without goods, the bill has ledger lines only.
   */
  goods?: string;
  /** Lines with a ledger account in place of an item. */
  ledgerLines?: [ledgerAccount: string, dollars: number][];
  number?: string;
  /**
   * If empty or missing, the bill keeps the number template that `billRecord` gave it.
   */
  prefix?: string;
  /** Indexes of the retentions in the company's list. If missing, the bill has no `retentions`, not even `[]`. */
  withheld?: number[];
  isDraft?: boolean;
}

/** The bills of every country. None has item 10, because a test needs an item without bills. */
const purchases: Purchase[] = [
  // "20x1@0.6" is 20 of item 1 at 0.6 times its price.
  { daysAgo: 62, goods: '20x1@0.61234', number: '5390' },
  {
    daysAgo: 33,
    goods: '24x6@0.6',
    ledgerLines: [['5120', 45]],
    number: '5471',
  },
  { daysAgo: 27, goods: '12x9@0.6', number: '00071', withheld: [], warehouse: '3' },
  { daysAgo: 20, goods: '8x4@0.6', ledgerLines: [['62', 15]], currency: ['USD', 0.97], number: 'A-2207' },
  // Has a date in the future.
  { daysAgo: -1, ledgerLines: [['5110', 220]], number: '', withheld: [1] },
  {
    daysAgo: 6,
    goods: '20x1-5%@0.6, 10x2@0.6',
    ledgerLines: [['5130', 60]],
    prefix: 'FC',
    number: '5512',
    overrides: { observations: 'Entregaron el martes' },
  },
  { daysAgo: 2, goods: '30x5@0.6', number: '5540', isDraft: true },
];

/**
 * These follow the common purchases, so the first one here gets id 8 after the seven above.
 */
const purchasesByCountry: Partial<Record<CountryVersion, Purchase[]>> = {
  republicaDominicana: [
    {
      daysAgo: 1,
      goods: '15x2@0.6',
      prefix: 'B11',
      number: '00000123',
      overrides: { informalProvider: true, subjectToProportionality: true },
    },
  ],
};

/**
 * `index` sets both the id and the provider. With three providers, index 4 gets id 5 and the
 * second provider.
 */
function demoBill(account: Account, purchase: Purchase, index: number): StoredBill {
  const translate = translatorFor(account);
  const { goods, ledgerLines = [], prefix = '', number = '', withheld, isDraft, ...sale } = purchase;
  // A placeholder, because `saleOf` requires `goods`.
  const { items = [], date, warehouse, currency } = saleOf(account, { ...sale, goods: goods ?? '1x1' });
  const ledger = ledgerAccountsOf(account);
  // A bill without a currency uses rate 1, which leaves its ledger prices unchanged. At a rate of
  // 0.97, a converted price of 194 becomes 200.
  const rate = Number(currency?.exchangeRate ?? 1);
  const providers = contacts(account).rows.filter(({ type }) => type?.includes('provider'));
  // The overrides can replace the date, warehouse and currency, but not the fields set after them.
  // The placeholder's items are dropped here when the purchase has no goods.
  const record = billRecord(account, {
    date,
    warehouse,
    currency,
    ...sale.overrides,
    dueDate: dayjs(date).add(30, 'day').format('YYYY-MM-DD'),
    provider: providers[index % providers.length],
    number,
    purchases: {
      items: goods ? items.map(({ description, ...line }) => ({ ...line, observations: description })) : [],
      categories: ledgerLines.map(([id, dollars]) => ({
        id,
        name: ledger.find((row) => row.id === id)?.name ?? '',
        price: Number((fromDollars(account, dollars) / rate).toFixed(2)),
        quantity: 1,
      })),
    },
  });
  const { total, numberTemplate } = record;
  return withBillBalance(account, {
    ...record,
    id: String(index + 1),
    status: isDraft ? 'draft' : 'open',
    numberTemplate: prefix ? { ...numberTemplate, prefix, number } : numberTemplate,
    retentions: withheld?.map((index) => {
      // This `index` is a position in the retentions list and hides the bill's own `index`. It
      // must exist in that list, or reading the percentage throws.
      const row = retentions(account).rows[index]!;
      // A total of 1000 with a percentage of 2.5 gives 25.
      return { ...row, amount: Number(((total * Number(row.percentage)) / 100).toFixed(2)) };
    }),
    observations: record.observations && translate(record.observations, 'Delivered on Tuesday'),
  });
}

export const bills = collection<StoredBill>((account) => {
  const { country, records } = account.traits;
  // Numbers count up from 4001, so no two of these bills share one.
  const manyBills = () => manySales().map((sale, index) => ({ ...sale, number: String(4001 + index) }));
  const rows = records === 'many' ? manyBills() : [...purchases, ...(purchasesByCountry[country] ?? [])];
  return rows.map((purchase, index) => demoBill(account, purchase, index));
});
