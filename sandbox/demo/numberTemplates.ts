import { ncfTypesDOM } from '@/codes/ncfTypes';
import type { CountryVersion } from '@/core/company';
import { ucfirst } from '@/i18n/text';
import { collection, type Row } from '../store';
import { translatorFor } from './wording';

export interface NumberTemplate extends Row {
  name: string;
  documentType: string;
  subDocumentType: string | { code: string; name: string } | null;
  prefix: string;
  /** The next number, under both of its names. */
  nextInvoiceNumber: string;
  number: string;
  /** 0 where there is none. */
  maxInvoiceNumber: string;
  autoincrement: boolean;
  isDefault: boolean;
  isElectronic: boolean;
  invoiceText: string;
  resolutionNumber: string;
  startDate: string;
  endDate: string;
  branchOffice: string;
  status: string;
  idParent: number | null;
}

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

/** How a series of each kind of document is called, and its prefix. Two of them have a word in each country. */
const kinds: Record<string, [spanish: string, english: string, prefix: string]> = {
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

type Series = Partial<NumberTemplate>;

const series = (...documentTypes: string[]): Series[] =>
  documentTypes.map((documentType) => ({ documentType }));

const internal = series('transactionIn', 'transactionOut', 'estimate', 'purchaseOrder', 'remission');

/** What a country numbers beside its invoices. */
const countrySeries: Partial<Record<CountryVersion, Series[]>> = {
  colombia: [...series('creditNote', 'debitNote'), ...internal],
  peru: [
    { documentType: 'saleTicket', name: 'Boletas de venta', prefix: 'B001', isElectronic: true },
    { documentType: 'creditNote', prefix: 'FC01', isElectronic: true },
    { documentType: 'creditNoteSaleTicket', prefix: 'BC01', isElectronic: true },
    { documentType: 'transportationReceipt', name: 'Guías electrónicas', prefix: 'T001', isElectronic: true },
    { documentType: 'transportationReceipt', name: 'Guías impresas', prefix: '0001' },
    ...internal,
  ],
  mexico: [...series('saleTicket', 'creditNote'), ...internal],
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
    ...series('creditNote', 'debitNote', 'incomeDebitNote'),
    ...series('inventoryAdjustment'),
    ...internal,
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
    ...series('estimate', 'purchaseOrder', 'remission'),
  ],
  argentina: [
    ...['INVOICE_B', 'INVOICE_C', 'INVOICE_X'].map((letter) => ({
      documentType: 'invoice',
      subDocumentType: letter,
      name: `Facturas ${letter.slice(-1)}`,
      isElectronic: letter !== 'INVOICE_X',
    })),
    // The point of sale that steps in when the authority's service is down; its parent is the first series.
    {
      documentType: 'contingency',
      name: 'Punto de venta CAEA',
      prefix: '00005',
      isElectronic: true,
      idParent: 1,
    },
    // That of the former series, which isn't in use any more.
    {
      documentType: 'contingency',
      name: 'Punto de venta CAEA anterior',
      prefix: '00006',
      isElectronic: true,
      idParent: 3,
    },
    ...['CREDIT_NOTE_A', 'DEBIT_NOTE_A'].map((letter) => ({
      documentType: letter.startsWith('CREDIT') ? 'creditNote' : 'debitNote',
      subDocumentType: letter,
      isElectronic: true,
    })),
    ...internal,
  ],
};

/** What every series of a country has. */
const common: Partial<Record<CountryVersion, Series>> = {
  republicaDominicana: { branchOffice: 'Principal' },
  argentina: { prefix: '00001' },
};

const withoutNcf = { code: '', name: 'Sin NCF' };

/** How a country's invoice series differ from the usual ones: the main one, the paper pad, the former one. */
const invoiceSeries: Partial<Record<CountryVersion, Series[]>> = {
  colombia: [
    {
      prefix: 'SETP',
      nextInvoiceNumber: '990000124',
      maxInvoiceNumber: '995000000',
      resolutionNumber: '18760000001',
      startDate: '2026-01-19',
      endDate: '2028-01-19',
      // It began at another number than it has reached by now.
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
    const { country, noNumberings } = account.traits;
    if (noNumberings) return [];
    const translate = translatorFor(account);
    const { estimates, remissions } = account.company.dictionary ?? {};
    const words: Record<string, string | undefined> = { estimate: estimates, remission: remissions };
    const invoices: Series[] = [
      {
        isElectronic: account.company.settings?.electronicInvoicing,
      },
      { name: translate('Talonario', 'Paper pad'), prefix: '', autoincrement: false },
      { name: translate('Serie anterior', 'Former series'), prefix: 'A', status: 'inactive' },
    ].map((usual, index) => ({ ...usual, ...invoiceSeries[country]?.[index] }));
    const all = [...invoices, ...(countrySeries[country] ?? [...series('creditNote'), ...internal])];
    return all.map((settings, index) => {
      const { documentType = 'invoice' } = settings;
      const [spanish, english, prefix] = kinds[documentType] ?? ['', '', ''];
      const template = {
        ...blankTemplate,
        nextInvoiceNumber: '124',
        name: ucfirst(words[documentType] ?? translate(spanish, english)),
        prefix,
        ...common[country],
        ...settings,
        documentType,
      };
      return {
        ...template,
        id: String(index + 1),
        number: template.nextInvoiceNumber,
        isDefault: all.findIndex((other) => (other.documentType ?? 'invoice') === documentType) === index,
      };
    });
  },
  { always: true },
);
