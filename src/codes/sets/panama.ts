/*
 * Groups the Panamanian code sets in one object. Five are built here from Spanish labels, and the
 * legal status is a shared set.
 */
import { codes } from '@/codes/labelOf';
import { legalStates } from './shared';

/**
 * A label doesn't identify a code across sets: "Exportación" belongs to EXPORT in
 * `invoiceTypesPAN` and to EXPORTATION in `operationTypesPAN`. `legalStatusPAN` is the same set as
 * the Dominican `legalStatusDOM`, so a change to `legalStates` reaches both.
 */
export const panama = {
  receptorsPAN: codes({
    TAXPAYER: 'Contribuyente',
    FINAL_CONSUMER: 'Consumidor final',
    GOVERNMENT: 'Gobierno',
    FOREIGN: 'Extranjero',
    FOREIGN_COMPANY: 'Empresa Extranjera',
  }),
  invoiceTypesPAN: codes({
    INTERNAL_OPERATION: 'Operación Interna',
    EXPORT: 'Exportación',
    FREE_ZONE: 'Zona Franca',
  }),
  operationTypesPAN: codes({
    SALE: 'Venta',
    EXPORTATION: 'Exportación',
    TRANSFER: 'Transferencia',
    CONSIGNMENT: 'Consignación',
    REMITTANCE: 'Remesa',
    FREE_DELIVERY: 'Entrega gratuita',
  }),
  saleTypesPAN: codes({
    ORDER: 'Giro del negocio',
    FIXED_ASSET: 'Activo fijo',
    REAL_ASSET: 'Bienes raíces',
    SERVICE: 'Prestación de servicios',
  }),
  saleConditionsPAN: codes({
    CREDIT: 'Crédito',
    CASH: 'Contado',
    CREDIT_CARD: 'Tarjeta crédito',
    DEBIT_CARD: 'Tarjeta Débito',
    LOYALTY: 'Tarjeta de Fidelización',
    VOUCHER: 'Vale',
    GIFT_CARD: 'Tarjeta de Regalo',
    OTHER: 'Otro',
  }),
  legalStatusPAN: legalStates,
};
