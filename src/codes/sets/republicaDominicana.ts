import { codes } from '@/codes/labelOf';
import { internalVouchers, legalStates } from './shared';

export const republicaDominicana = {
  // Costa Rica's own numberings have a set of their own.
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
