import dayjs from 'dayjs';
import type { Account } from '../accounts';
import type { JsonObject } from '../fields';
import { receiptRecord, type StoredReceipt } from '../records/receiptRecord';
import { collection } from '../store';
import { citiesOf } from './cities';
import { contacts } from './contacts';
import { invoices } from './invoices';
import { items } from './items';
import { numberTemplates } from './numberTemplates';
import { numbered } from './sales';

interface Transfer {
  /** Since it was written. */
  days: number;
  /** How many of which of the shop's goods. */
  goods: string;
  status?: StoredReceipt['status'];
  /** What the tax authority says; without it, nobody has asked yet. */
  emissionStatus?: string;
  /** By the prefix; the electronic one unless said. */
  series?: string;
  /** Laid over what such a receipt usually has. */
  more?: JsonObject;
}

const byBus = { transferModality: 'PUBLIC', transporter: { id: '6' } };

/** The oldest first. */
const transfers: Transfer[] = [
  { days: 44, goods: '6x1, 4x4', emissionStatus: 'STAMPED_AND_ACCEPTED' },
  { days: 38, goods: '2x5', emissionStatus: 'STAMPED_AND_REJECTED' },
  { days: 33, goods: '3x6', status: 'void', emissionStatus: 'STAMPED_AND_CANCELLED' },
  {
    days: 27,
    goods: '10x1',
    status: 'closed',
    emissionStatus: 'STAMPED_AND_ACCEPTED_WITH_OBSERVATIONS',
    more: byBus,
  },
  { days: 22, goods: '5x4', series: '0001', more: { transferReason: 'BUY' } },
  // Its source isn't in use any more.
  {
    days: 15,
    goods: '12x5, 8x1',
    more: { ...byBus, transferReason: 'WAREHOUSE_TRANSFER', origin: '3', destination: '1' },
  },
  { days: 12, goods: '12x1, 3x5', emissionStatus: 'STAMPED_AND_ACCEPTED', more: { invoice: '3' } },
  { days: 8, goods: '2x2', emissionStatus: 'PENDING' },
  { days: 5, goods: '1x6, 2x6', more: { transferReason: 'OTHER' } },
  { days: 3, goods: '4x4, 1x1', emissionStatus: 'STAMPED_AND_WAITING_RESPONSE' },
  { days: 1, goods: '3x1', status: 'draft', more: { anotation: 'Llamar antes de llegar' } },
];

const manyTransfers = (): Transfer[] =>
  Array.from({ length: 70 }, (_, index) => ({
    days: 70 - index,
    goods: `${1 + (index % 9)}x${1 + (index % 60)}`,
    emissionStatus: index < 66 ? 'STAMPED_AND_ACCEPTED' : undefined,
  }));

function demoReceipt(
  account: Account,
  { days, goods, status, emissionStatus, series = 'T001', more }: Transfer,
) {
  const cities = citiesOf('peru');
  const date = dayjs().subtract(days, 'day');
  const numberings = numberTemplates(account).rows.filter(
    ({ documentType }) => documentType === 'transportationReceipt',
  );
  const record = receiptRecord(account, {
    date: date.format('YYYY-MM-DD'),
    dateShipping: date.add(1, 'day').format('YYYY-MM-DD'),
    status,
    numberTemplate: numberings.find(({ prefix }) => prefix === series),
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
      const [quantity, id] = text.split('x');
      return { ...items(account).find(id), quantity };
    }),
    ...more,
  });
  return {
    ...record,
    status: status ?? record.status,
    stamp: emissionStatus ? { emissionStatus } : undefined,
  };
}

/** Only Peru wants them. */
export const transportationReceipts = collection<StoredReceipt>((account) => {
  const { country, records } = account.traits;
  if (country !== 'peru') return [];
  // Some were made from invoices.
  invoices(account);
  const rows = records === 'many' || records === 'mostlyInactive' ? manyTransfers() : transfers;
  return numbered(
    account,
    rows.map((transfer) => demoReceipt(account, transfer)),
  );
});
