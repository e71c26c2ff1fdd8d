/*
 * Defines the Argentine code sets, from which stored codes get their labels, and the fuller list
 * of identification types with their rules. Two sets are derived: the subtypes of documents from
 * `documentKinds`, and the identification types from `identificationTypeListARG`. A change to
 * either source therefore reaches its set as well.
 */
import { codes } from '@/codes/labelOf';

export interface IdentificationTypeARG {
  id: string;
  value: string;
  abbreviature: string;
  key: string;
  /**
   * Optional: a type without rules has no pattern to match here. The CUIT pattern needs a digit at
   * both ends and at least three characters, so "20-12345678-1" matches and "12" doesn't.
   */
  rules?: { regex: { pattern: RegExp; message: string } };
}

export const identificationTypeListARG: IdentificationTypeARG[] = [
  {
    id: '1',
    value: 'CUIT',
    abbreviature: 'CUIT',
    key: 'CUIT',
    rules: {
      regex: {
        pattern: /^\d[\d-]+\d$/,
        message: 'El CUIT debe ser un valor numérico, puede tener guiones',
      },
    },
  },
  { id: '2', value: 'CDI', abbreviature: 'CDI', key: 'CDI' },
  { id: '3', value: 'CI Extranjera', abbreviature: 'CI', key: 'CI' },
  { id: '4', value: 'Pasaporte', abbreviature: 'PP', key: 'PASSPORT' },
  { id: '5', value: 'DNI', abbreviature: 'DNI', key: 'DNI' },
  { id: '6', value: 'Otro', abbreviature: 'OTRO', key: 'OTHER' },
];

/** Gross-income conditions, stored as the company's `conditionIibb`. */
export const IiBBConditions = codes({
  SIMPLIFIED_REGIME: 'Régimen simplificado',
  EXCENT: 'Exento',
  LOCAL: 'Local (Provincial o CABA)',
  OTHER: 'Otra',
  MULTILATERAL_AGREEMENT: 'Convenio multilateral',
});

const documentKinds = codes({
  INVOICE: 'Factura',
  CREDIT_NOTE: 'Nota crédito',
  DEBIT_NOTE: 'Nota débito',
  ESTIMATE: 'Presupuesto',
});

/**
 * `subDocumentTypesARG` combines each kind with the letters A, B and C, kind by kind: INVOICE_A is
 * "Factura tipo A", then INVOICE_B. The identification types use `key` as their code, not `id`, so
 * "PASSPORT" gives "Pasaporte".
 */
export const argentina = {
  subDocumentTypesARG: documentKinds.flatMap(({ code, label }) =>
    ['A', 'B', 'C'].map((letter) => ({ code: `${code}_${letter}`, label: `${label} tipo ${letter}` })),
  ),
  identificationTypesARG: identificationTypeListARG.map(({ key, value }) => ({ code: key, label: value })),
  ivaConditions: codes({
    IVA_RESPONSABLE: 'IVA responsable inscripto',
    IVA_RESPONSABLE_NO_INSCRIPT: 'IVA responsable no inscripto',
    IVA_EXEMPT: 'IVA sujeto exento',
    FINAL_CONSUMER: 'Consumidor final',
    UNIQUE_TRIBUTE_RESPONSABLE: 'Responsable monotributo',
    PROVIDER_FROM_EXTERIOR: 'Proveedor del exterior',
    CLIENT_FROM_EXTERIOR: 'Cliente del exterior',
    IVA_RELEASED_LAW_19640: 'IVA Liberado - Ley 19.640',
    UNIQUE_TRIBUTE_SOCIAL: 'Monotributista Social',
    IVA_NOT_REACHED: 'IVA No alcanzado',
  }),
  saleConditionsARG: codes({
    CASH: 'Contado',
    DEBIT_CARD: 'Tarjeta débito',
    CREDIT_CARD: 'Tarjeta crédito',
    DEPOSIT: 'Depósito',
    TRANSFER: 'Transferencia',
  }),
  saleConceptsARG: codes({
    PRODUCTS: 'Productos',
    SERVICES: 'Servicios',
    PRODUCTS_SERVICES: 'Productos y servicios',
  }),
};
