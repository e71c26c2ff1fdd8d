/*
 * Builds a demo account's number templates, the series its documents take their numbers from, as
 * one collection whose rows depend on the country. Three rows for invoices come first, then the
 * country's further rows or a common fallback list. Each row starts as a few settings and is
 * filled up in layers: blank values, the defaults of its document type, what the country shares,
 * then its own settings. Ids come from the position in the joined list, so the order of the tables
 * matters.
 */
import { ncfTypesDOM } from '@/codes/ncfTypes';
import type { CountryVersion } from '@/core/company';
import { ucfirst } from '@/i18n/text';
import { collection, type Row } from '../store';
import { translatorFor } from './wording';

/**
 * Numbers and limits are strings, and so are dates: YYYY-MM-DD, or '' if there is none.
 */
export interface NumberTemplate extends Row {
  name: string;
  documentType: string;
  /**
   * A plain code in Costa Rica and Argentina, a code with its name in the Dominican Republic, null
   * for rows that set none.
   */
  subDocumentType: string | { code: string; name: string } | null;
  prefix: string;
  /** The next number. `number` is the same. */
  nextInvoiceNumber: string;
  number: string;
  /** "0" if there is no limit. */
  maxInvoiceNumber: string;
  autoincrement: boolean;
  /**
   * True for the first row of each document type. It is computed at the end, not taken from the
   * settings.
   */
  isDefault: boolean;
  isElectronic: boolean;
  invoiceText: string;
  resolutionNumber: string;
  startDate: string;
  endDate: string;
  branchOffice: string;
  status: string;
  /**
   * The parent's id as a number, although `id` is a string: 1 means the row with id '1'.
   */
  idParent: number | null;
}

/**
 * Has a value for every field but the id, so that settings can leave out what they don't need. The
 * demo rows replace its first number '1' with '124'.
 */
export const blankTemplate: Omit<NumberTemplate, 'id'> = {
  name: '',
  documentType: 'invoice',
  subDocumentType: null,
  prefix: '',
  nextInvoiceNumber: '1',
  number: '1',
  maxInvoiceNumber: '0',
  autoincrement: true,
  isDefault: false,
  isElectronic: false,
  invoiceText: '',
  resolutionNumber: '',
  startDate: '',
  endDate: '',
  branchOffice: '',
  status: 'active',
  idParent: null,
};

/** The default name and prefix for each type of document. The dictionary has other names for estimates and remissions. */
const defaultsByType: Record<string, [spanish: string, english: string, prefix: string]> = {
  invoice: ['Facturas de venta', 'Sales invoices', 'FV'],
  saleTicket: ['Tiquetes de venta', 'Sale tickets', 'TV'],
  creditNote: ['Notas de crédito', 'Credit notes', 'NC'],
  creditNoteSaleTicket: ['Notas de crédito a boletas', 'Ticket credit notes', 'NB'],
  debitNote: ['Notas de débito', 'Debit notes', 'ND'],
  incomeDebitNote: ['Notas de débito en ingresos', 'Income debit notes', 'NI'],
  transactionIn: ['Recibos de caja', 'Receipts', 'RC'],
  transactionOut: ['Comprobantes de egreso', 'Payment vouchers', 'CE'],
  bill: ['Documentos de compra', 'Purchase documents', 'DC'],
  estimate: ['Cotizaciones', 'Estimates', 'COT'],
  purchaseOrder: ['Órdenes de compra', 'Purchase orders', 'OC'],
  remission: ['Remisiones', 'Delivery notes', 'REM'],
  inventoryAdjustment: ['Ajustes de inventario', 'Stock adjustments', 'AJ'],
  provisionalDocument: ['Facturas de contingencia', 'Contingency invoices', 'FC'],
  transportationReceipt: ['Guías de remisión', 'Transport receipts', 'GR'],
};

/**
 * Just the fields in which a row differs from its defaults. Without a documentType, the row is for
 * invoices.
 */
type TemplateSettings = Partial<NumberTemplate>;

/**
 * For rows that need no more than the defaults: templatesFor('estimate') gives [{ documentType:
 * 'estimate' }], which later gets the prefix 'COT' unless the country shares another one.
 */
const templatesFor = (...documentTypes: string[]): TemplateSettings[] =>
  documentTypes.map((documentType) => ({ documentType }));

/**
 * Also part of the fallback for countries without an entry in `otherTemplates`. The Dominican
 * Republic doesn't use this list and names its internal types itself.
 */
const internalTemplates = templatesFor(
  'transactionIn',
  'transactionOut',
  'estimate',
  'purchaseOrder',
  'remission',
);

/** A country's number templates besides `invoiceTemplates`, mostly for other documents. */
const otherTemplates: Partial<Record<CountryVersion, TemplateSettings[]>> = {
  colombia: [...templatesFor('creditNote', 'debitNote'), ...internalTemplates],
  peru: [
    { documentType: 'saleTicket', name: 'Boletas de venta', prefix: 'B001', isElectronic: true },
    { documentType: 'creditNote', prefix: 'FC01', isElectronic: true },
    { documentType: 'creditNoteSaleTicket', prefix: 'BC01', isElectronic: true },
    { documentType: 'transportationReceipt', name: 'Guías electrónicas', prefix: 'T001', isElectronic: true },
    { documentType: 'transportationReceipt', name: 'Guías impresas', prefix: '0001' },
    ...internalTemplates,
  ],
  mexico: [...templatesFor('saleTicket', 'creditNote'), ...internalTemplates],
  costaRica: [
    {
      documentType: 'invoice',
      subDocumentType: 'EXPORT_INVOICE',
      name: 'Facturas de exportación',
      prefix: 'FE',
      isElectronic: true,
    },
    { documentType: 'saleTicket', isElectronic: true },
    { documentType: 'provisionalDocument', isElectronic: true },
    ...templatesFor('creditNote', 'debitNote', 'incomeDebitNote'),
    ...templatesFor('inventoryAdjustment'),
    ...internalTemplates,
  ],
  republicaDominicana: [
    ...ncfTypesDOM.map(({ documentType, code, value, display, forElectronicInvoicing }) => ({
      documentType,
      subDocumentType: { code, name: value },
      name: display,
      prefix: code,
      isElectronic: forElectronicInvoicing === 'true',
      endDate: code && '2028-12-31',
    })),
    ...templatesFor('estimate', 'purchaseOrder', 'remission'),
  ],
  argentina: [
    ...['INVOICE_B', 'INVOICE_C', 'INVOICE_X'].map((subtype) => ({
      documentType: 'invoice',
      subDocumentType: subtype,
      name: `Facturas ${subtype.slice(-1)}`,
      isElectronic: subtype !== 'INVOICE_X',
    })),
    // The point of sale for when the tax authority's service is down. Its parent is the first number template.
    {
      documentType: 'contingency',
      name: 'Punto de venta CAEA',
      prefix: '00005',
      isElectronic: true,
      idParent: 1,
    },
    // Belongs to the former number template, which is inactive.
    {
      documentType: 'contingency',
      name: 'Punto de venta CAEA anterior',
      prefix: '00006',
      isElectronic: true,
      idParent: 3,
    },
    ...['CREDIT_NOTE_A', 'DEBIT_NOTE_A'].map((subtype) => ({
      documentType: subtype.startsWith('CREDIT') ? 'creditNote' : 'debitNote',
      subDocumentType: subtype,
      isElectronic: true,
    })),
    ...internalTemplates,
  ],
};

/** Settings of all number templates of a country. */
const sharedSettings: Partial<Record<CountryVersion, TemplateSettings>> = {
  republicaDominicana: { branchOffice: 'Principal' },
  argentina: { prefix: '00001' },
};

/**
 * Has the same shape as the subtypes made from `ncfTypesDOM`, so all Dominican rows can be read
 * alike.
 */
const withoutNcf = { code: '', name: 'Sin NCF' };

/** Settings of a country's three number templates for invoices: the main one, one for paper invoices, a former one. */
const invoiceTemplates: Partial<Record<CountryVersion, TemplateSettings[]>> = {
  colombia: [
    {
      prefix: 'SETP',
      nextInvoiceNumber: '990000124',
      maxInvoiceNumber: '995000000',
      resolutionNumber: '18760000001',
      startDate: '2026-01-19',
      endDate: '2028-01-19',
      // Contains the first number, not `nextInvoiceNumber`.
      invoiceText:
        'Autorización de numeración de facturación N°18760000001 de 2026-01-19 Modalidad Factura Electrónica Desde N°\u00a0990000000 hasta 995000000 con vigencia hasta 2028-01-19',
    },
    { resolutionNumber: '18764000002', startDate: '2026-03-02', endDate: '2028-03-02' },
    {
      maxInvoiceNumber: '5000',
      resolutionNumber: '18762000003',
      startDate: '2023-08-01',
      endDate: '2025-08-01',
    },
  ],
  peru: [
    { prefix: 'F001', invoiceText: 'Autorizado mediante resolución Nº 032-005-0000211' },
    { prefix: '0001', invoiceText: 'No se aceptan cambios después de siete días' },
  ],
  republicaDominicana: [
    { name: 'Comprobantes internos', prefix: 'INT', isElectronic: false, subDocumentType: withoutNcf },
    { subDocumentType: withoutNcf },
    { subDocumentType: withoutNcf },
  ],
  argentina: [
    { name: 'Facturas A', subDocumentType: 'INVOICE_A' },
    { subDocumentType: 'INVOICE_C', prefix: '00002' },
    { subDocumentType: 'INVOICE_A', prefix: '00003', isElectronic: true },
  ],
};

export const numberTemplates = collection<NumberTemplate>(
  (account) => {
    const { country, noNumberTemplates } = account.traits;
    if (noNumberTemplates) return [];
    const translate = translatorFor(account);
    const { estimates, remissions } = account.company.dictionary ?? {};
    // A name that the dictionary lacks stays undefined, and `??` below then falls back to the
    // type's default name. Types that aren't listed here take the same way.
    const dictionaryNames: Record<string, string | undefined> = {
      estimate: estimates,
      remission: remissions,
    };
    // The index ties these defaults to the country's settings, so both lists must keep the same
    // order. The country's values win: Peru's second entry replaces the pad's empty prefix with
    // '0001'. Peru has no third entry, so its former series keeps the prefix 'A' and stays
    // inactive.
    const invoices: TemplateSettings[] = [
      {
        isElectronic: account.company.settings?.electronicInvoicing,
      },
      { name: translate('Talonario', 'Paper pad'), prefix: '', autoincrement: false },
      { name: translate('Serie anterior', 'Former series'), prefix: 'A', status: 'inactive' },
    ].map((defaults, index) => ({ ...defaults, ...invoiceTemplates[country]?.[index] }));
    // Invoices have to come first. They get the ids 1 to 3, which Argentina's contingency rows
    // refer to in `idParent`, and the main series stays the default where a country adds more rows
    // for invoices, as Costa Rica does.
    const all = [
      ...invoices,
      ...(otherTemplates[country] ?? [...templatesFor('creditNote'), ...internalTemplates]),
    ];
    return all.map((settings, index) => {
      const { documentType = 'invoice' } = settings;
      // A type without defaults, such as 'contingency', gets empty ones, so its rows must bring
      // their own name and prefix.
      const [spanish, english, prefix] = defaultsByType[documentType] ?? ['', '', ''];
      // Later spreads win. An Argentine credit note gets 'NC' from its type and then '00001' from
      // the shared settings, while the paper pad keeps '00002' because its own settings come last.
      // In the same way, Colombia's main series replaces '124' with '990000124'.
      const template = {
        ...blankTemplate,
        nextInvoiceNumber: '124',
        name: ucfirst(dictionaryNames[documentType] ?? translate(spanish, english)),
        prefix,
        ...sharedSettings[country],
        ...settings,
        documentType,
      };
      // These fields come after the spread, so settings can't change them. Of Peru's two rows for
      // transport receipts, the electronic one comes first and is the default. The fallback to
      // 'invoice' in the search must match the one above, or rows without a type would not be
      // found.
      return {
        ...template,
        id: String(index + 1),
        number: template.nextInvoiceNumber,
        isDefault: all.findIndex((other) => (other.documentType ?? 'invoice') === documentType) === index,
      };
    });
  },
  { alsoInEmptyAccounts: true },
);
