/*
 * Offers finished sets, already passed through `codes`, and plain maps of labels that are spread
 * into a larger map before `codes` is called.
 */
import { codes } from '@/codes/labelOf';

/** Sets, and parts of sets, that several countries use under different names. */

export const kindsOfPerson = codes({
  LEGAL_ENTITY: 'Persona jurídica',
  PERSON_ENTITY: 'Persona natural',
});

export const paymentForms = codes({
  CASH: 'Contado',
  CREDIT: 'Crédito',
});

export const internalVouchers = {
  transactionIn: 'Recibo de caja',
  transactionOut: 'Comprobante de egreso',
  estimate: 'Cotización',
  purchaseOrder: 'Orden de compra',
};

/**
 * Stays a plain map, so that `legalStates` can put PENDING in front of the four stamped states.
 */
export const stampedStates = {
  STAMPED_AND_WAITING_RESPONSE: 'Comprobante en proceso de certificación',
  STAMPED_AND_REJECTED: 'Comprobante rechazado',
  STAMPED_AND_ACCEPTED: 'Comprobante aceptado',
  STAMPED_AND_ACCEPTED_WITH_OBSERVATIONS: 'Comprobante aceptado con observaciones',
};

export const legalStates = codes({
  PENDING: 'Comprobante en proceso de autorización',
  ...stampedStates,
});
