/*
 * Builds the table of Dominican receipt types once, when the module loads, and selects from it by
 * document type and electronic form. Each text row is cut into columns, and its marks become pairs
 * of visible and required flags. The flags are the texts 'true' and 'false', so both are truthy:
 * compare them with a text and never test them directly. `ncfTypesFor` returns the same row
 * objects that the table holds, so changing one changes it for every caller.
 */
import { lines } from './lines';

type Flag = 'true' | 'false';
type NcfField = 'initialNumber' | 'finalNumber' | 'prefix' | 'endDate' | 'branch';
export type NcfDocumentType =
  'invoice' | 'creditNote' | 'debitNote' | 'transactionIn' | 'transactionOut' | 'bill';

/** A type of Dominican fiscal receipt (NCF), as the service expects it: its flags are texts. */
export interface NcfType {
  /** Sent as a number template's `subDocumentType`. */
  key: string;
  documentType: NcfDocumentType;
  /** Empty for number templates without NCF. */
  code: string;
  /**
   * Derived from the code: 'true' if it starts with "E". Types without NCF have an empty code and
   * so count as not electronic.
   */
  forElectronicInvoicing: Flag;
  value: string;
  /** The receipt's full name. */
  letter: string;
  /**
   * Code and value joined, such as "B01 - Crédito fiscal", or the value alone if there is no code.
   */
  display: string;
  fields: Record<NcfField, { visible: Flag; required: Flag }>;
}

const flag = (on: boolean): Flag => (on ? 'true' : 'false');

// The fourth column marks visible (V) and required (R) fields: first number, last number, prefix, end date, branch.
// E46 is the right code of INVOICE_E47.
export const ncfTypesDOM: NcfType[] = lines(`
  INVOICE_B01            | invoice        | B01 | VR V - VR VR | Crédito fiscal | Factura de Crédito Fiscal
  INVOICE_B02            | invoice        | B02 | VR V - - VR  | Consumo | Factura de Consumo
  INVOICE_B14            | invoice        | B14 | VR V - VR VR | Régimen especial de tributación | Regímenes Especiales
  INVOICE_B15            | invoice        | B15 | VR V - VR VR | Gubernamentales | Factura Gubernamental
  INVOICE_B16            | invoice        | B16 | VR V - VR VR | Comprobante para exportación | Comprobante para Exportaciones
  INVOICE_NO_NCF         | invoice        |     | VR - V - V   | Sin NCF | Factura
  INVOICE_E31            | invoice        | E31 | VR V - VR VR | Crédito fiscal | Factura de Crédito Fiscal Electrónica
  INVOICE_E32            | invoice        | E32 | VR V - - VR  | Consumo | Factura de Consumo Electrónica
  INVOICE_E44            | invoice        | E44 | VR V - VR VR | Régimen especial de tributación | Regímenes Especiales Electrónica
  INVOICE_E45            | invoice        | E45 | VR V - VR VR | Gubernamentales | Gubernamental Electrónico
  INVOICE_E47            | invoice        | E46 | VR V - VR VR | Comprobante para exportación | Comprobante para Exportaciones Electrónico
  CREDIT_NOTE_B04        | creditNote     | B04 | VR V - - VR  | Nota de crédito | Nota de Crédito
  CREDIT_NOTE_NO_NCF     | creditNote     |     | VR - V - V   | Sin NCF | Nota de Crédito
  CREDIT_NOTE_E34        | creditNote     | E34 | VR V - - V   | Nota de crédito | Nota de Crédito Electrónica
  DEBIT_NOTE_B03         | debitNote      | B03 | VR V - VR VR | Nota de débito | Nota de Débito
  DEBIT_NOTE_NO_NCF      | debitNote      |     | VR - V - V   | Sin NCF | Nota de Débito
  DEBIT_NOTE_E33         | debitNote      | E33 | VR V - VR VR | Nota de débito | Nota de Débito Electrónica
  TRANSACTION_IN_B12     | transactionIn  | B12 | VR V - - VR  | Registro único de ingresos | Registro Único de Ingresos
  TRANSACTION_IN_NO_NCF  | transactionIn  |     | VR - V - V   | Sin NCF | Pago
  TRANSACTION_OUT_B13    | transactionOut | B13 | VR V - VR VR | Gastos menores | Comprobante para Gastos Menores
  TRANSACTION_OUT_B17    | transactionOut | B17 | VR V - VR VR | Comprobante para pagos al exterior | Comprobante para Pagos al Exterior
  TRANSACTION_OUT_NO_NCF | transactionOut |     | VR - V - V   | Sin NCF | Pago
  TRANSACTION_OUT_E43    | transactionOut | E43 | VR V - VR VR | Gastos menores | Gastos Menores Electrónico
  TRANSACTION_OUT_E47    | transactionOut | E47 | VR V - VR VR | Comprobante para pagos al exterior | Comprobante para Pagos al Exterior Electrónico
  BILL_B11               | bill           | B11 | VR V - V VR  | Comprobante de compras | Comprobante de Compras
  BILL_E41               | bill           | E41 | VR V - VR VR | Comprobante de compras | Compras Electrónico
`).map((line) => {
  // The pattern also takes the spaces around each bar, so the columns may be padded, and a blank
  // code column becomes "". The code has its own column because it can't be derived from the key:
  // INVOICE_E47 has E46, while TRANSACTION_OUT_E47 has E47.
  const [key = '', documentType, code = '', marks = '', value = '', letter = ''] = line.split(/ *\| */);
  // Marks are matched to fields by position, with exactly one space between them; a second space
  // would add an empty mark and shift the rest. "VR V - - VR" shows and requires the first number
  // and the branch, shows the last number as optional, and hides prefix and end date.
  const [initialNumber, finalNumber, prefix, endDate, branch] = marks.split(' ').map((mark) => ({
    visible: flag(mark.includes('V')),
    required: flag(mark.includes('R')),
  }));
  // The texts of purchases have no space before the hyphen.
  const separator = documentType === 'bill' ? '- ' : ' - ';
  // The cast means the compiler doesn't check the text columns, so a document type in the table
  // has to be spelled exactly as in `NcfDocumentType`.
  return {
    key,
    documentType,
    code,
    forElectronicInvoicing: flag(code.startsWith('E')),
    value,
    letter,
    display: code ? code + separator + value : value,
    fields: { initialNumber, finalNumber, prefix, endDate, branch },
  } as NcfType;
});

/**
 * Types without NCF come with the non-electronic ones: `('invoice', false)` gives the B rows and
 * INVOICE_NO_NCF. The list is empty where no row fits, as for `('transactionIn', true)`.
 */
export const ncfTypesFor = (documentType: string, isElectronic: boolean): NcfType[] =>
  ncfTypesDOM.filter(
    (type) => type.documentType === documentType && type.forElectronicInvoicing === flag(isElectronic),
  );
