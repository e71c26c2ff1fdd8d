/*
 * Tests the receipt's path from stored data or an invoice to the form and on to the request, along
 * with the checks, menu actions and emission status. Most cases start from `completeReceipt`, a
 * draft that passes every check, and change just what they are about. The records are partial and
 * cast to the full types, so they hold only the fields that matter to the tested functions.
 */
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
  newDraft,
  numberTemplateFor,
  type ReceiptContext,
  type ReceiptDraft,
  type SaveMode,
  toReceiptItem,
} from './receipt';
import { emissionStatusOf } from './receiptRow';
import type { TransportationReceipt } from './receiptsService';
import { receiptChecks } from './sections';

// Must finish before the tests run, because they compare translated texts.
await startTranslations();

/**
 * A function, so that each test gets its own objects and may change them.
 */
const completeReceipt = (): ReceiptDraft => ({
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

/**
 * The tested checks get by with the record alone; a check that reads the lists or the company
 * would need more here.
 */
const contextOf = (record: ReceiptDraft) => ({ record }) as ReceiptContext;

// The destination is expected only for the transfer between warehouses, although the record has
// one in all three cases.
it.each<[SaveMode, string, object]>([
  ['draft', 'WAREHOUSE_TRANSFER', { status: 'draft', destination: 3 }],
  ['save', 'SELL', { status: 'open' }],
  ['stamp', 'OTHER', { status: 'open', stamp: { generateStamp: true } }],
])(
  'in the mode %s, a receipt with the transfer reason %s is sent with %j',
  (saveMode, transferReason, fields) => {
    // The stored stamp must not reach the request: it is left out for "draft" and "save", and
    // replaced by `generateStamp` for "stamp".
    const record = { ...completeReceipt(), transferReason, stamp: { emissionStatus: 'PENDING' } };
    // The trip through JSON drops undefined fields and leaves what a request body would contain.
    const { status, stamp, destination, client, origin, transporter, items } = JSON.parse(
      JSON.stringify(bodyOf({ record }, saveMode)),
    ) as Record<string, unknown>;
    // `fields` comes last, so a case names a stamp or destination only if it expects one; for
    // "save", both stay undefined.
    expect({ status, stamp, destination }).toEqual({ stamp: undefined, destination: undefined, ...fields });
    // An exact comparison, which also shows that the client is reduced to its id and that the
    // row's `key` isn't sent with the item.
    expect({ client, origin, items }).toEqual({
      client: { id: 2 },
      origin: 1,
      items: [{ id: 7, name: 'Pan', quantity: 2 }],
    });
    // Compared loosely, because the transporter also keeps its plate and its `transporterTemp`
    // record.
    expect(transporter).toMatchObject({ id: 5, licenseNumber: 'Q12345678' });
    // The form stays unchanged, so that a rejected save can be repeated.
    expect(record.destinationTemp?.id).toBe(3);
  },
);

/**
 * Active and meant for receipts by default, so a case overrides just the property that should rule
 * the template out.
 */
const template = (id: number, isElectronic: boolean, overrides: Partial<NumberTemplate> = {}) =>
  ({
    id,
    isElectronic,
    documentType: 'transportationReceipt',
    status: 'active',
    ...overrides,
  }) as NumberTemplate;

// The last value is the expected id. With templates 1 (not electronic) and 2 (electronic), a
// company with electronic invoicing gets 2 and one without gets 1.
it.each<[string, NumberTemplate[], boolean, number | undefined]>([
  ['the electronic number template', [template(1, false), template(2, true)], true, 2],
  ['the first number template if none is electronic', [template(1, false), template(2, false)], true, 1],
  [
    'the first number template if the company has no electronic invoicing',
    [template(1, false), template(2, true)],
    false,
    1,
  ],
  ['no inactive number template', [template(1, true, { status: 'inactive' })], true, undefined],
  [
    'no number template of other documents',
    [template(1, true, { documentType: 'invoice' })],
    true,
    undefined,
  ],
])('a new receipt gets %s', (_, templates, electronic, id) =>
  expect(numberTemplateFor(templates, electronic)?.id).toBe(id),
);

// The actions are joined in menu order. Even an empty stamp object rules out editing and stamping,
// so `{ stamp: {} }` without a PDF leaves an empty text.
it.each<[Parameters<typeof actionsOf>[0], string]>([
  [{}, 'edit stamp'],
  [{ pdf: 'https://x' }, 'edit stamp download'],
  [{ stamp: { emissionStatus: 'STAMPED_AND_REJECTED' }, pdf: 'https://x' }, 'download'],
  [{ stamp: {} }, ''],
])('a receipt with %o has the actions: %s', (receipt, actions) =>
  expect(actionsOf(receipt).join(' ')).toBe(actions),
);

/** An invalid value for each check, in the order of the checks. */
const invalidValues: [path: string, value: unknown, message: string][] = [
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

it('shows the error of the first invalid field', () => {
  // One record is used for the whole loop and collects the invalid values, apart from those of the
  // reason and the modality.
  const record = completeReceipt();
  expect(firstProblem(contextOf(record), receiptChecks)).toBeUndefined();
  // Backwards, so that each new error comes before those of the fields that are already invalid.
  for (const [path, value, message] of [...invalidValues].reverse()) {
    // Restored afterwards, because the reason and the modality decide which other fields are required.
    const before = structuredClone(record);
    // Changes the record in place, which is why the copy has to be taken before.
    setAt(record, path, value);
    // With "weight" already set to "1.234,", for example, setting it to an empty text must bring
    // up the message about the missing weight instead.
    expect(firstProblem(contextOf(record), receiptChecks)?.message).toContain(message);
    if (path === 'transferReason' || path === 'transferModality') Object.assign(record, before);
  }
});

// The quantities are set after `toReceiptItem`, which would turn the 0 into null; this way both
// kinds of missing quantity are covered.
it('marks the first item without a quantity, and accepts a quantity of 0.5', () => {
  const items = [0.5, 0, null].map((quantity) => ({ ...toReceiptItem({ id: 7, name: 'Pan' }), quantity }));
  const problem = firstProblem(contextOf({ ...completeReceipt(), items }), receiptChecks);
  // Compared by identity: the problem must point to the very row with 0, not to the later one with
  // null.
  expect(problem?.line).toBe(items[1]);
});

it('copies the items of an invoice, with quantities as numbers', () => {
  // The quantity is a text, as `toReceiptItem` has to turn "2.50" into 2.5.
  const line = { id: 7, name: 'Pan', price: 2, quantity: '2.50' };
  // The same line appears twice, to show that equal items still become separate rows.
  const invoice = { id: 9, client: { id: 2, name: 'Hotel' }, warehouse: { id: 1 }, items: [line, line] };
  // The items are taken out because their keys come from a running counter and can't be predicted.
  const { items = [], ...draft } = fromInvoice(invoice as unknown as Invoice);
  expect(draft).toEqual({ invoice: 9, clientTemp: invoice.client, originTemp: invoice.warehouse });
  expect(items.map(({ quantity }) => quantity)).toEqual([2.5, 2.5]);
  expect(items[0]!.key).not.toBe(items[1]!.key);
});

// The ids differ in type on purpose: "1" must match 1, and 150122 must match "150122".
it('a stored receipt’s draft has the records of the lists, or the stored ones if a list lacks them', () => {
  const stored = {
    origin: { id: '1', name: '' },
    destination: { id: '3', name: 'Antigua' },
    route: { districtOrigin: { id: 150122 }, districtDestination: { id: 1, value: 'Gone' } },
    items: [],
  } as unknown as TransportationReceipt;
  // Warehouse 3 isn't in the list, and no city has the id 1, so the receipt's own copies must
  // survive. That the warehouse has the id 1 must not matter to the district.
  const [warehouse, city] = [
    { id: 1, name: 'Principal', status: 'active' },
    { id: '150122', value: 'Miraflores' },
  ];
  const { originTemp, destinationTemp, route } = draftOf(stored, { warehouses: [warehouse], cities: [city] });
  // The origin gets the name "Principal" from the list in place of its empty stored name.
  expect([originTemp, destinationTemp]).toEqual([warehouse, stored.destination]);
  expect(route).toEqual({ districtOrigin: city, districtDestination: { id: 1, value: 'Gone' } });
});

// A receipt that isn't electronic shows no status even if its stamp has one. An electronic receipt
// without a stamp is shown as "None", with a warning color.
it.each<[boolean, string | undefined, ReturnType<typeof emissionStatusOf>]>([
  [false, 'STAMPED_AND_ACCEPTED', undefined],
  [true, undefined, { text: 'None', color: 'warning' }],
  [true, 'STAMPED_AND_ACCEPTED', { text: 'Aceptada', color: 'success' }],
  [true, 'STAMPED_AND_CANCELLED', { text: 'Anulada', color: 'danger' }],
  [true, 'PENDING', { text: 'En proceso', color: undefined }],
])(
  'the tax authority’s answer to a receipt (electronic: %s, status: %s) is shown as %o',
  (isElectronicResolution, emissionStatus, shown) =>
    expect(
      emissionStatusOf({ isElectronicResolution, stamp: emissionStatus ? { emissionStatus } : null }),
    ).toEqual(shown),
);
