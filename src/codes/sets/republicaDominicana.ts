/*
 * Holds the Dominican code sets: payment types and methods as exports of their own, document types
 * and legal states in one object. The payment methods are written as rows instead of going through
 * `codes`, because an object can't hold the same key twice.
 */
import { type CodeRow, codes } from '@/codes/labelOf';
import { internalVouchers, legalStates } from './shared';

export const paymentTypeListDOM = codes({
  CASH: 'Contado',
  CREDIT: 'Crédito',
  FREE: 'Gratuito',
});

/** How an invoice is paid. "barter" and "mixed" are meant to occur twice. */
export const paymentMethodListDOM: CodeRow[] = [
  { code: 'cash', label: 'Efectivo' },
  { code: 'check', label: 'Cheque' },
  { code: 'transfer', label: 'Transferencia' },
  { code: 'deposit', label: 'Depósito' },
  { code: 'debit-card', label: 'Tarjeta débito' },
  { code: 'credit-card', label: 'Tarjeta crédito' },
  { code: 'credit-sell', label: 'Venta a crédito' },
  { code: 'barter', label: 'Permuta' },
  { code: 'barter', label: 'Permuta' },
  { code: 'giftVoucher', label: 'Bonos o certificados de regalos' },
  { code: 'mixed', label: 'Mixto' },
  { code: 'mixed', label: 'Otras formas de ventas' },
];

/**
 * Both sets of legal states have the same five codes, with long labels in `legalStatusDOM` and
 * short ones in `legalStatusListDOM`, where both accepted states read "Emitida".
 */
export const republicaDominicana = {
  // For Dominican number templates, although "CRI" means Costa Rica.
  documentTypesCRI: codes({
    invoice: 'Factura de venta',
    creditNote: 'Nota de crédito',
    debitNote: 'Nota débito',
    ...internalVouchers,
    remission: 'Remisión',
    bill: 'Conduce',
  }),
  legalStatusDOM: legalStates,
  legalStatusListDOM: codes({
    PENDING: 'En proceso',
    STAMPED_AND_WAITING_RESPONSE: 'En proceso',
    STAMPED_AND_REJECTED: 'Rechazada',
    STAMPED_AND_ACCEPTED: 'Emitida',
    STAMPED_AND_ACCEPTED_WITH_OBSERVATIONS: 'Emitida',
  }),
};
