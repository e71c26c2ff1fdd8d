import { expect, it } from 'vitest';
import { firstProblem, setAt } from '@/forms/checks';
import { startTranslations } from '@/i18n';
import type { NumberTemplate } from '@/services/numberTemplates';
import type { Invoice } from '@/views/invoices/invoicesService';
import {
  actionsOf,
  bodyOf,
  draftOf,
  fromInvoice,
  type Intent,
  newDraft,
  numberingFor,
  type ReceiptContext,
  type ReceiptDraft,
  toReceiptItem,
} from './receipt';
import { emissionOf } from './receiptRow';
import type { TransportationReceipt } from './receiptsService';
import { receiptChecks } from './sections';

await startTranslations();

const whole = (): ReceiptDraft => ({
  ...newDraft(),
  date: '2027-01-10',
  dateShipping: '2027-01-10',
  clientTemp: { id: 2, name: 'Hotel' },
  originTemp: { id: 1, name: 'Principal' },
  destinationTemp: { id: 3, name: 'Tienda' },
  transferReason: 'WAREHOUSE_TRANSFER',
  transferModality: 'PRIVATE',
  route: {
    districtOrigin: { id: '150122', value: 'Miraflores' },
    addressOrigin: 'Av. Larco 345',
    districtDestination: { id: '080108', value: 'Wanchaq' },
    addressDestination: 'Calle Nueva 12',
  },
  weight: '250',
  packages: 3,
  transporter: {
    transporterTemp: { id: 5, name: 'Tomás' },
    licenseNumber: 'Q12345678',
    vehiclePlate: 'ABC-123',
  },
  items: [toReceiptItem({ id: 7, name: 'Pan' }, 2)],
  numberTemplate: { id: 4 },
});

const contextOf = (record: ReceiptDraft) => ({ record }) as ReceiptContext;

it.each<[Intent, string, object]>([
  ['draft', 'WAREHOUSE_TRANSFER', { status: 'draft', destination: 3 }],
  ['save', 'SELL', { status: 'open' }],
  ['stamp', 'OTHER', { status: 'open', stamp: { generateStamp: true } }],
])('sends a receipt to %s it, for the reason %s', (intent, transferReason, own) => {
  const record = { ...whole(), transferReason, stamp: { emissionStatus: 'PENDING' } };
  const { status, stamp, destination, client, origin, transporter, items } = JSON.parse(
    JSON.stringify(bodyOf({ record }, intent)),
  ) as Record<string, unknown>;
  expect({ status, stamp, destination }).toEqual({ stamp: undefined, destination: undefined, ...own });
  expect({ client, origin, items }).toEqual({
    client: { id: 2 },
    origin: 1,
    items: [{ id: 7, name: 'Pan', quantity: 2 }],
  });
  expect(transporter).toMatchObject({ id: 5, licenseNumber: 'Q12345678' });
  // The form stays as it was, for another try.
  expect(record.destinationTemp?.id).toBe(3);
});

const series = (id: number, isElectronic: boolean, more: Partial<NumberTemplate> = {}) =>
  ({ id, isElectronic, documentType: 'transportationReceipt', status: 'active', ...more }) as NumberTemplate;

it.each<[string, NumberTemplate[], boolean, number | undefined]>([
  ['the electronic one', [series(1, false), series(2, true)], true, 2],
  ['the first where there is none', [series(1, false), series(2, false)], true, 1],
  ['the first of a company that issues on paper', [series(1, false), series(2, true)], false, 1],
  ['nothing that is out of use', [series(1, true, { status: 'inactive' })], true, undefined],
  ['nothing of other documents', [series(1, true, { documentType: 'invoice' })], true, undefined],
])('numbers a new receipt by %s', (_, templates, electronic, id) =>
  expect(numberingFor(templates, electronic)?.id).toBe(id),
);

it.each<[Parameters<typeof actionsOf>[0], string]>([
  [{}, 'edit stamp'],
  [{ pdf: 'https://x' }, 'edit stamp download'],
  [{ stamp: { emissionStatus: 'STAMPED_AND_REJECTED' }, pdf: 'https://x' }, 'download'],
  [{ stamp: {} }, ''],
])('offers for %o: %s', (receipt, offered) => expect(actionsOf(receipt).join(' ')).toBe(offered));

/** What each check refuses, in the order in which they speak. */
const refusals: [path: string, value: unknown, text: string][] = [
  ['numberTemplate', undefined, 'no active numberings'],
  ['clientTemp', undefined, 'destinatario'],
  ['date', '', 'fecha de emisión'],
  ['transferReason', undefined, 'motivo'],
  ['originTemp', undefined, 'almacén de origen'],
  ['destinationTemp', undefined, 'almacén de destino'],
  ['dateShipping', undefined, 'fecha de traslado'],
  ['transferModality', undefined, 'modalidad'],
  ['route.districtOrigin', undefined, 'distrito de origen'],
  ['route.addressOrigin', '', 'dirección'],
  ['route.districtDestination', undefined, 'distrito de destino'],
  ['route.addressDestination', '', 'dirección'],
  ['weight', '', 'peso bruto total'],
  ['weight', '1.234,', 'numerical value'],
  ['packages', null, 'número de bultos'],
  ['transporter.transporterTemp', undefined, 'conductor'],
  ['transporter.licenseNumber', '', 'licencia'],
  ['transporter.vehiclePlate', '', 'placa'],
  ['items', [], 'productos y servicios'],
];

it('refuses what is missing, from the top down', () => {
  const record = whole();
  expect(firstProblem(contextOf(record), receiptChecks)).toBeUndefined();
  // From the last to the first: each one speaks before those below it.
  for (const [path, value, text] of [...refusals].reverse()) {
    // Without a reason or a modality nobody knows what else they ask for.
    const before = structuredClone(record);
    setAt(record, path, value);
    expect(firstProblem(contextOf(record), receiptChecks)?.message).toContain(text);
    if (path === 'transferReason' || path === 'transferModality') Object.assign(record, before);
  }
});

it('marks the first entry without a quantity, and lets a part of one pass', () => {
  const items = [0.5, 0, null].map((quantity) => ({ ...toReceiptItem({ id: 7, name: 'Pan' }), quantity }));
  const problem = firstProblem(contextOf({ ...whole(), items }), receiptChecks);
  expect(problem?.line).toBe(items[1]);
});

it('takes over the goods of an invoice, with quantities as numbers', () => {
  const line = { id: 7, name: 'Pan', price: 2, quantity: '2.50' };
  const invoice = { id: 9, client: { id: 2, name: 'Hotel' }, warehouse: { id: 1 }, items: [line, line] };
  const { items = [], ...draft } = fromInvoice(invoice as unknown as Invoice);
  expect(draft).toEqual({ invoice: 9, clientTemp: invoice.client, originTemp: invoice.warehouse });
  expect(items.map(({ quantity }) => quantity)).toEqual([2.5, 2.5]);
  expect(items[0]!.key).not.toBe(items[1]!.key);
});

it('keeps what the lists no longer have, and takes their word for the rest', () => {
  const stored = {
    origin: { id: '1', name: '' },
    destination: { id: '3', name: 'Antigua' },
    route: { districtOrigin: { id: 150122 }, districtDestination: { id: 1, value: 'Gone' } },
    items: [],
  } as unknown as TransportationReceipt;
  const [warehouse, city] = [
    { id: 1, name: 'Principal', status: 'active' },
    { id: '150122', value: 'Miraflores' },
  ];
  const { originTemp, destinationTemp, route } = draftOf(stored, { warehouses: [warehouse], cities: [city] });
  expect([originTemp, destinationTemp]).toEqual([warehouse, stored.destination]);
  expect(route).toEqual({ districtOrigin: city, districtDestination: { id: 1, value: 'Gone' } });
});

it.each<[boolean, string | undefined, ReturnType<typeof emissionOf>]>([
  [false, 'STAMPED_AND_ACCEPTED', undefined],
  [true, undefined, { text: 'None', color: 'warning' }],
  [true, 'STAMPED_AND_ACCEPTED', { text: 'Aceptada', color: 'success' }],
  [true, 'STAMPED_AND_CANCELLED', { text: 'Anulada', color: 'danger' }],
  [true, 'PENDING', { text: 'En proceso', color: undefined }],
])(
  'says of an electronic (%s) receipt with the state %s: %o',
  (isElectronicResolution, emissionStatus, said) =>
    expect(emissionOf({ isElectronicResolution, stamp: emissionStatus ? { emissionStatus } : null })).toEqual(
      said,
    ),
);
