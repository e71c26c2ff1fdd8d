/*
 * Groups the Peruvian code sets in one object, from document and identification types to legal
 * states and transport receipts. The payment forms are a shared set used as it is, while the
 * shared internal vouchers are merged into the document types before `codes` gets them.
 */
import { codes } from '@/codes/labelOf';
import { internalVouchers, paymentForms } from './shared';

/**
 * The spread puts the four internal vouchers between the invoice's credit note and the remission;
 * a later key of the same name would replace the shared label. In `legalStatusListPER`, PENDING
 * and STAMPED_AND_WAITING_RESPONSE share the label "En proceso", so a state can't be told from its
 * label.
 */
export const peru = {
  documentTypesPER: codes({
    invoice: 'Factura de venta',
    creditNote: 'Nota de crédito a factura de venta',
    ...internalVouchers,
    remission: 'Remisión',
    saleTicket: 'Boleta de venta',
    creditNoteSaleTicket: 'Nota de crédito a boleta de venta',
  }),
  identificationTypesPER: codes({
    NOT_DOMICILIED_WITHOUT_RUC: 'No domiciliado sin RUC',
    RUC: 'Registro único de contribuyente',
    DNI: 'Documento nacional de identidad',
    CDI: 'Cédula diplomática de identidad',
    PP: 'Pasaporte',
    CE: 'Carnet de extranjería',
    DIP: 'Documento de identidad país residencia - no domiciliado',
    TIN: 'Tax Identification Number - Doc Trib PP.NN',
    IN: 'Identification Number - Doc Trib PP.JJ',
  }),
  operationTypePER: codes({
    INTERNAL_SALE: 'Venta interna',
    INTERNAL_SALE_NATURAL_PERSON: 'Venta Interna - Sustenta Gastos Deducibles Persona Natural',
    INTERNAL_SALE_NRUS: 'Venta Interna-NRUS',
  }),
  paymentFormPER: paymentForms,
  periodicityPER: codes({
    BIWEEKLY: 'Quincenal',
    MONTHLY: 'Mensual',
    BIMONTHLY: 'Bimestral',
    QUARTERLY: 'Trimestral',
    SEMIANNUALLY: 'Semestral',
    MANUAL: 'Manual',
  }),
  legalStatusListPER: codes({
    PENDING: 'En proceso',
    STAMPED_AND_WAITING_RESPONSE: 'En proceso',
    STAMPED_AND_REJECTED: 'Rechazada',
    STAMPED_AND_ACCEPTED: 'Aceptada',
    STAMPED_AND_ACCEPTED_WITH_OBSERVATIONS: 'Aceptada con observaciones',
    STAMPED_AND_CANCELLED: 'Anulada',
  }),
  transportationReceiptsStatusPER: codes({
    open: 'Generada',
    closed: 'Cerrada',
    draft: 'Borrador',
    void: 'Anulada',
  }),
};
