/*
 * Creates the demo transportation receipts, which only Peruvian accounts have. Short descriptions
 * of transfers, either a fixed list or 70 generated ones, are expanded by `demoReceipt` with
 * shared defaults such as route, client and transporter. The result goes through `receiptRecord`
 * like a sent receipt, and `assignNumbers` then numbers the whole list. Contacts, items and number
 * templates come from the same account's other collections.
 */
import dayjs from 'dayjs';
import type { Account } from '../accounts';
import type { JsonObject } from '../fields';
import { receiptRecord, type StoredReceipt } from '../records/receiptRecord';
import { collection } from '../store';
import { citiesOf } from './cities';
import { contacts } from './contacts';
import { items } from './items';
import { numberTemplates } from './numberTemplates';
import { assignNumbers } from './sales';

/**
 * States only what sets one receipt apart; `demoReceipt` fills in the rest.
 */
interface Transfer {
  /**
   * Counted back from today, so the receipts never grow old.
   */
  daysAgo: number;
  /** "6x1, 4x4" is 6 of item 1 and 4 of item 4. */
  goods: string;
  /**
   * If missing, the status that `receiptRecord` gives is kept.
   */
  status?: StoredReceipt['status'];
  /** The tax authority's status, if the receipt was sent there. */
  emissionStatus?: string;
  /** The prefix of the number template. The default is the electronic one. */
  templatePrefix?: string;
  /**
   * Spread last over the defaults, so a nested value replaces the default one as a whole.
   */
  overrides?: JsonObject;
}

/**
 * Because `transporter` is replaced rather than merged, these receipts have no licence number or
 * vehicle plate.
 */
const byBus = { transferModality: 'PUBLIC', transporter: { id: '6' } };

/** The oldest first. */
const transfers: Transfer[] = [
  { daysAgo: 44, goods: '6x1, 4x4', emissionStatus: 'STAMPED_AND_ACCEPTED' },
  { daysAgo: 38, goods: '2x5', emissionStatus: 'STAMPED_AND_REJECTED' },
  { daysAgo: 33, goods: '3x6', status: 'void', emissionStatus: 'STAMPED_AND_CANCELLED' },
  {
    daysAgo: 27,
    goods: '10x1',
    status: 'closed',
    emissionStatus: 'STAMPED_AND_ACCEPTED_WITH_OBSERVATIONS',
    overrides: byBus,
  },
  { daysAgo: 22, goods: '5x4', templatePrefix: '0001', overrides: { transferReason: 'BUY' } },
  // Comes from a warehouse that is no longer active.
  {
    daysAgo: 15,
    goods: '12x5, 8x1',
    overrides: { ...byBus, transferReason: 'WAREHOUSE_TRANSFER', origin: '3', destination: '1' },
  },
  { daysAgo: 12, goods: '12x1, 3x5', emissionStatus: 'STAMPED_AND_ACCEPTED', overrides: { invoice: '3' } },
  { daysAgo: 8, goods: '2x2', emissionStatus: 'PENDING' },
  { daysAgo: 5, goods: '1x6, 2x6', overrides: { transferReason: 'OTHER' } },
  { daysAgo: 3, goods: '4x4, 1x1', emissionStatus: 'STAMPED_AND_WAITING_RESPONSE' },
  { daysAgo: 1, goods: '3x1', status: 'draft', overrides: { anotation: 'Llamar antes de llegar' } },
];

/**
 * Index 0 is 70 days old with goods "1x1"; index 69 is one day old with "7x10". The remainders
 * keep quantities within 1 to 9 and item ids within 1 to 60. The last four, the newest, have no
 * emission status.
 */
const manyTransfers = (): Transfer[] =>
  Array.from({ length: 70 }, (_, index) => ({
    daysAgo: 70 - index,
    goods: `${1 + (index % 9)}x${1 + (index % 60)}`,
    emissionStatus: index < 66 ? 'STAMPED_AND_ACCEPTED' : undefined,
  }));

function demoReceipt(
  account: Account,
  { daysAgo, goods, status, emissionStatus, templatePrefix = 'T001', overrides }: Transfer,
) {
  const cities = citiesOf('peru');
  const date = dayjs().subtract(daysAgo, 'day');
  const templates = numberTemplates(account).rows.filter(
    ({ documentType }) => documentType === 'transportationReceipt',
  );
  // The shipping date is one day after the receipt's date, so yesterday's receipt ships today.
  const record = receiptRecord(account, {
    date: date.format('YYYY-MM-DD'),
    dateShipping: date.add(1, 'day').format('YYYY-MM-DD'),
    status,
    numberTemplate: templates.find(({ prefix }) => prefix === templatePrefix),
    client: contacts(account).rows[1],
    transferReason: 'SELL',
    transferModality: 'PRIVATE',
    origin: '1',
    route: {
      districtOrigin: cities.find(({ id }) => id === '150122'),
      addressOrigin: 'Av. Larco 345',
      districtDestination: cities.find(({ id }) => id === '040101'),
      addressDestination: 'Calle Mercaderes 112',
    },
    weight: '120',
    packages: 4,
    transporter: { id: '5', licenseNumber: 'Q04567891', vehiclePlate: 'ABC-123' },
    items: goods.split(', ').map((text) => {
      // "6x1" gives the quantity "6", still a text, and the item id "1".
      const [quantity, id] = text.split('x');
      return { ...items(account).find(id), quantity };
    }),
    ...overrides,
  });
  // Status and stamp are set on the finished record, so that states such as 'void' or an answered
  // emission appear whatever `receiptRecord` made of the input.
  return {
    ...record,
    status: status ?? record.status,
    stamp: emissionStatus ? { emissionStatus } : undefined,
  };
}

export const transportationReceipts = collection<StoredReceipt>((account) => {
  const { country, records } = account.traits;
  // The route's cities are looked up among Peru's, so other countries get an empty list.
  if (country !== 'peru') return [];
  const rows = records === 'many' || records === 'mostlyInactive' ? manyTransfers() : transfers;
  return assignNumbers(
    account,
    rows.map((transfer) => demoReceipt(account, transfer)),
  );
});
