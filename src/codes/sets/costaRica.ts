/*
 * Defines the Costa Rican lists to choose from and the sets that turn stored codes into labels.
 * The two spell their codes differently: `paymentMethodListCRI` has "cash" where
 * `paymentMethodsCRI` has "CASH", so a code from one finds no label in the other. Sale conditions
 * are linked by name: the choice "02" has the name CREDIT, and CREDIT is the code that
 * `saleConditionsCRI` labels "Crédito". That set also labels conditions that the list doesn't
 * offer.
 */
import { type CodeRow, codes } from '@/codes/labelOf';
import { internalVouchers, stampedStates } from './shared';

/** How an invoice is paid, with the codes that the service expects. */
export const paymentMethodListCRI = codes({
  cash: 'Efectivo',
  card: 'Tarjeta débito/crédito',
  check: 'Cheque',
  transfer: 'Transferencia - depósito bancario',
  'collection-by-third': 'Recaudo por terceros',
  other: 'Otros métodos de pago',
});

/** The sale conditions to choose from. The service expects the code, but returns the name. */
export const saleConditionListCRI = [
  { code: '01', name: 'CASH' },
  { code: '02', name: 'CREDIT' },
  { code: '03', name: 'CONSIGNATION' },
  { code: '04', name: 'SEPARATED' },
  { code: '05', name: 'LEASING_WITH_PURCHASE_OPTION' },
  { code: '06', name: 'LEASING_IN_FINANTIAL_FUNCTION' },
  { code: '99', name: 'OTHER' },
];

/**
 * The identification codes are also the keys of the number rules in `identityRules.ts`; a code
 * without rules there would accept any number. The statuses have two sets, full sentences in
 * `legalStatusCRI` and short words in `legalStatusListCRI`. In the short one, several codes share
 * a label: PENDING and STAMPED_AND_WAITING_RESPONSE are both "en proceso", so a label can't be
 * turned back into its code. The spread entries take their place in the order of the rows, and a
 * later entry with the same code would replace their label.
 */
export const costaRica = {
  documentTypesNumberTemplatesCRI: codes({
    invoice: 'Factura de venta',
    creditNote: 'Nota de crédito',
    debitNote: 'Nota débito',
    ...internalVouchers,
    incomeDebitNote: 'Nota débito en ingresos',
    remission: 'Remisión',
    saleTicket: 'Tiquete de venta',
    inventoryAdjustment: 'Ajuste de inventario',
    provisionalDocument: 'Factura de contingencia',
    exportInvoice: 'Factura de exportación',
  }),
  identificationTypesCRI: [
    { code: 'PE', label: 'Pasaporte extranjero' },
    { code: 'CF', label: 'Cédula física' },
    { code: 'CJ', label: 'Cédula jurídica' },
    { code: 'DIMEX', label: 'Documento de identidad migratoria para extranjeros', option: 'DIMEX' },
    { code: 'NITE', label: 'Número de identificación tributario especial', option: 'NITE' },
  ] as CodeRow[],
  referenceTypeCRI: codes({
    CODE_OF_THE_SELLER: 'Código del producto del vendedor',
    CODE_OF_THE_BUYER: 'Código del producto del comprador',
    CODE_ASSIGNED_BY_INDUSTRY: 'Código del producto asignado por la industria',
    CODE_OF_INTERNAL_USE: 'Código uso interno',
    OTHER: 'Otros',
  }),
  saleConditionsCRI: codes({
    CASH: 'Contado',
    CREDIT: 'Crédito',
    CONSIGNATION: 'Consignación',
    SEPARATED: 'Apartado',
    LEASING_WITH_PURCHASE_OPTION: 'Arrendamiento con opción de compra',
    LEASING_IN_FINANTIAL_FUNCTION: 'Arrendamiento en función financiera',
    PAYMENT_IN_FAVOR_OF_A_THIRD: 'Cobro a favor de un tercero',
    SERVICES_PROVIDED_TO_STATE_TO_CREDIT: 'Servicios prestados al Estado a crédito',
    PAYMENTS_OF_SERVICES_PROVIDED_TO_STATE: 'Pagos de servicio prestado al Estado',
    OTHER: 'Otros',
  }),
  paymentMethodsCRI: codes({
    CASH: 'Efectivo',
    CARD: 'Tarjeta',
    CHECK: 'Cheque',
    TRANSFER: 'Transferencia – depósito bancario',
    COLLECTION_BY_THIRD: 'Recaudado por terceros',
    OTHER: 'Otros',
  }),
  legalStatusCRI: codes({
    ACCEPTED: 'Comprobante aceptado por hacienda',
    ACCEPTED_WITH_OBSERVATIONS: 'Comprobante aceptado por hacienda con observaciones',
    REJECTED: 'Comprobante rechazado por hacienda',
    PENDING: 'Comprobante en proceso de autorización',
    ...stampedStates,
  }),
  legalStatusListCRI: codes({
    ACCEPTED: 'emitida',
    ACCEPTED_WITH_OBSERVATIONS: 'emitida con observaciones',
    REJECTED: 'rechazada',
    PENDING: 'en proceso',
    STAMPED_AND_WAITING_RESPONSE: 'en proceso',
    STAMPED_AND_REJECTED: 'rechazada',
    STAMPED_AND_ACCEPTED: 'emitida',
    STAMPED_AND_ACCEPTED_WITH_OBSERVATIONS: 'emitida con observaciones',
  }),
};
