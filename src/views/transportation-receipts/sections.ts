/*
 * Describes the form of a transportation receipt as data: the cards with their fields, checks and
 * summaries, the notes, and the checks for the whole receipt. The sections share one `record` in
 * the context, and the options for warehouses and districts come from its `lists`. A choice in one
 * section can affect another: the modality from the general data decides whether the transport
 * section asks for a licence and a plate. `receiptChecks` collects the checks of the sections in
 * card order, so a check added to a section applies to the whole receipt as well.
 */
import { labeledValue } from '@/components/details';
import { presentAlert } from '@/core/dialogs';
import { filters } from '@/core/filters';
import type { Check } from '@/forms/checks';
import type { DataSection } from '@/forms/dataSection';
import type { Field } from '@/forms/fields';
import { label, sentence, t } from '@/i18n';
import { pickContact } from '@/views/contacts/pickers';
import { clearPickerContext } from '@/views/items/pickers';
import { districtName, isBetweenWarehouses, type ReceiptContext, type ReceiptDraft } from './receipt';

type Section = DataSection<ReceiptContext>;
type ReceiptField = Field<ReceiptContext>;
type ReceiptCheck = Check<ReceiptContext>;

/** The tax authority's terms stay Spanish in every language. */
const transferReasons = {
  SELL: 'Venta',
  BUY: 'Compra',
  WAREHOUSE_TRANSFER: 'Traslado entre tus almacenes',
  EXPORT: 'Exportación',
  OTHER: 'Otros',
};
const transferModalities = { PUBLIC: 'Transporte público', PRIVATE: 'Transporte privado' };

/**
 * The options follow the order of the keys in the object, so reordering `transferReasons` reorders
 * the select.
 */
const optionsOf = (names: Record<string, string>) => () =>
  Object.entries(names).map(([value, text]) => ({ value, text }));

/**
 * A code without a name is shown as it is, so a stored value that isn't among the options still
 * appears in the summary: `SELL` gives "Venta", but an unlisted `GIFT` would give "GIFT".
 */
const nameIn = (names: Record<string, string>, code?: string): string | undefined =>
  code === undefined ? undefined : (names[code] ?? code);

/**
 * The text has to read on after "Recuerda que", so it starts in lower case and has no full stop.
 * The result can be spread into a larger check to add a `when` condition.
 */
const requiredCheck = (required: NonNullable<ReceiptCheck['required']>, text: string): ReceiptCheck => ({
  required,
  message: () => `Recuerda que ${text}`,
});

const addressee: Section = {
  heading: 'addressee',
  button: () => sentence(t('selectSimple'), t('addressee')),
  async edit({ record }) {
    // Otherwise the list would repeat its last search, which may have been for the driver.
    clearPickerContext();
    // If the picker returns nothing, the addressee chosen earlier stays.
    record.clientTemp = (await pickContact({ receiver: true })) ?? record.clientTemp;
  },
  checks: [requiredCheck('clientTemp', 'el destinatario es obligatorio')],
  summary: ({ clientTemp }: ReceiptDraft) => [clientTemp?.name, clientTemp?.email],
  hasAvatar: true,
};

/** The field offers days before the date of issue, so that an alert can explain why they aren't allowed. */
async function refuseDayBeforeIssue({ record }: ReceiptContext, previousValue: unknown): Promise<void> {
  // The dates are compared as strings, which gives the right order only while both have the same
  // format with year, month and day in that sequence and with leading zeros. A transfer on the day
  // of issue itself is allowed.
  const { date, dateShipping } = record;
  if (!dateShipping || dateShipping >= date) return;
  // The old value is put back before the alert is awaited, so the refused day isn't in the record
  // while the alert is open.
  record.dateShipping = previousValue as string | undefined;
  await presentAlert(label('pleaseNoteThatIssueThatShouldNotExceedTheDueDate'), label('invalidDate'));
}

/**
 * `as const` keeps `kind` as the literal 'select', without which the objects that spread this
 * wouldn't fit the field type. The options are read from the context at the time of use, since the
 * lists differ by company.
 */
const warehouseSelect = { kind: 'select', options: ({ lists }: ReceiptContext) => lists.warehouses } as const;
const districtSelect = { kind: 'select', options: ({ lists }: ReceiptContext) => lists.districts } as const;

const generalData: Section = {
  heading: 'generalData',
  intro: 'addTheDateOriginAndReasonForTheTransfer',
  button: () => sentence(t('add'), t('generalData')),
  fields: [
    { kind: 'day', path: 'date', label: 'dateOfIssue', notClearable: true },
    { kind: 'select', path: 'transferReason', label: 'reason', options: optionsOf(transferReasons) },
    { ...warehouseSelect, path: 'originTemp', label: 'sourceWarehouse' },
    {
      ...warehouseSelect,
      path: 'destinationTemp',
      label: 'destinationWarehouse',
      when: ({ record }) => isBetweenWarehouses(record),
    },
    { kind: 'day', path: 'dateShipping', label: 'transferDate', onChange: refuseDayBeforeIssue },
    { kind: 'select', path: 'transferModality', label: 'modality', options: optionsOf(transferModalities) },
  ],
  checks: [
    requiredCheck('date', 'la fecha de emisión es obligatoria'),
    requiredCheck('transferReason', 'el motivo es obligatorio'),
    requiredCheck('originTemp', 'el almacén de origen es obligatorio'),
    {
      ...requiredCheck('destinationTemp', 'el almacén de destino es obligatorio'),
      // The same condition as for the field above. If the two differed, the user could be asked
      // for a warehouse that the form doesn't offer.
      when: ({ record }) => isBetweenWarehouses(record),
    },
    requiredCheck('dateShipping', 'la fecha de traslado es obligatoria'),
    requiredCheck('transferModality', 'la modalidad es obligatoria'),
  ],
  // Entries can be `false` or undefined: the destination only has a line if the goods move between
  // warehouses.
  summary: (record: ReceiptDraft) => [
    labeledValue('reason', nameIn(transferReasons, record.transferReason)),
    labeledValue('sourceWarehouse', record.originTemp?.name),
    isBetweenWarehouses(record) && labeledValue('destinationWarehouse', record.destinationTemp?.name),
    labeledValue('modality', nameIn(transferModalities, record.transferModality)),
    labeledValue('transferDate', filters.dateFormat(record.dateShipping)),
  ],
};

const shipping: Section = {
  heading: 'shippingInformation',
  intro: 'addTheDataForTheShippingRecord',
  button: () => sentence(t('add'), t('shippingInformation')),
  fields: [
    { ...districtSelect, path: 'route.districtOrigin', label: 'originDistrict' },
    { kind: 'text', path: 'route.addressOrigin', label: 'address' },
    { ...districtSelect, path: 'route.districtDestination', label: 'destinationDistrict' },
    { kind: 'text', path: 'route.addressDestination', label: 'address' },
    { kind: 'digits', path: 'weight', label: 'totalGrossWeight', maxLength: 6 },
    { kind: 'amount', numberKind: 'quantity', path: 'packages', label: 'numberOfPackages' },
  ],
  checks: [
    requiredCheck('route.districtOrigin', 'el distrito de origen es obligatorio'),
    requiredCheck('route.addressOrigin', 'la dirección es obligatoria'),
    requiredCheck('route.districtDestination', 'el distrito de destino es obligatorio'),
    requiredCheck('route.addressDestination', 'la dirección es obligatoria'),
    requiredCheck('weight', 'el peso bruto total es obligatorio'),
    {
      // The field cuts a pasted "1.234,56" to "1.234,", which would be sent.
      path: 'weight',
      // The trailing comma makes `Number("1.234,")` NaN, whereas "1.234" is a number and passes.
      isInvalid: ({ record }) => Number.isNaN(Number(record.weight)),
      message: () => sentence(t('totalGrossWeight'), t('mustBeANumericalValueGreaterThanZero')),
    },
    requiredCheck('packages', 'el número de bultos es obligatorio'),
  ],
  // The last entry joins only what is filled in: 3 packages and a weight of "120" give "3 bultos,
  // 120 KGM", and the weight alone gives "120 KGM" without a stray comma.
  summary: ({ route, packages, weight }: ReceiptDraft) => [
    labeledValue('origin', districtName(route.districtOrigin)),
    route.addressOrigin,
    labeledValue('destination', districtName(route.districtDestination)),
    route.addressDestination,
    [packages && `${packages} bultos`, weight && `${weight} KGM`].filter(Boolean).join(', '),
  ],
};

/**
 * Used for the licence and the plate, in the fields as well as in the checks, so that neither is
 * required while the transport is public.
 */
const isPrivateTransport = ({ record }: ReceiptContext): boolean => record.transferModality === 'PRIVATE';

const transport: Section = {
  heading: 'transportData',
  intro: 'addCarrierInformation',
  button: () => sentence(t('add'), t('carrier')),
  fields: [
    {
      kind: 'record',
      path: 'transporter.transporterTemp',
      label: ({ record }) =>
        record.transporter.transporterTemp ? label('driver') : sentence(t('selectSimple'), t('driver')),
      // The driver comes from the same contact picker as the addressee, so the context has to be
      // cleared here too. Unlike there, the choice isn't limited to receivers.
      pick() {
        clearPickerContext();
        return pickContact();
      },
    },
    {
      kind: 'text',
      path: 'transporter.licenseNumber',
      label: 'driversLicense',
      maxLength: 10,
      when: isPrivateTransport,
    },
    {
      kind: 'text',
      path: 'transporter.vehiclePlate',
      label: 'vehiclePlate',
      maxLength: 8,
      when: isPrivateTransport,
    },
  ],
  checks: [
    requiredCheck('transporter.transporterTemp', 'el conductor es obligatorio'),
    {
      ...requiredCheck('transporter.licenseNumber', 'la licencia de conducir es obligatoria'),
      when: isPrivateTransport,
    },
    {
      ...requiredCheck('transporter.vehiclePlate', 'la placa del vehículo es obligatoria'),
      when: isPrivateTransport,
    },
  ],
  summary: ({ transporter }: ReceiptDraft) => [
    transporter.transporterTemp?.name,
    transporter.licenseNumber,
    labeledValue('vehiclePlate', transporter.vehiclePlate),
  ],
};

/** The cards above the items, in this order. */
export const sections: Section[] = [addressee, generalData, shipping, transport];

/**
 * Optional, as no check refers to it.
 */
export const notes: ReceiptField[] = [{ kind: 'multiline', path: 'anotation', label: 'observations' }];

/**
 * The order counts for a caller that reports only the first problem: the number template comes
 * first, then the cards from top to bottom, and the items last.
 */
export const receiptChecks: ReceiptCheck[] = [
  { required: 'numberTemplate', message: 'TheTypeOfDocumentYouSelectedHasNoActiveNumbers' },
  ...sections.flatMap(({ checks }) => checks),
  {
    path: 'items',
    // An empty list needs its own check, because the search for an invalid line below finds
    // nothing in it.
    isInvalid: ({ record }) => !record.items.length,
    message: () => 'Recuerda que el campo productos y servicios es obligatorio',
  },
  {
    // The comparison is negated so that a missing quantity is caught: `Number(undefined)` is NaN,
    // and neither `NaN > 0` nor `NaN <= 0` is true. A quantity of null becomes 0 and is caught as
    // well, while "2" passes.
    findInvalidLine: ({ record }) => record.items.find(({ quantity }) => !(Number(quantity) > 0)),
    message: () => 'Recuerda que la cantidad de los productos debe ser de por lo menos 1',
  },
];
