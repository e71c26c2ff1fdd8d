/*
 * Supplies the Spanish wording for Panama, laid over `es` by `loadCatalog`.
 */
import { creditNotes, masculineIdentification, masculineRemission, saturdayHours, xmlAdvice } from './shared';

/**
 * Both masculine groups are needed because "RUC" and "reporte de entrega" take "el". Longer texts
 * repeat the noun, so renaming `remission` means changing `newRemission` and its relatives too.
 */
export default {
  ...saturdayHours,
  ...xmlAdvice,
  ...creditNotes,
  ...masculineIdentification,
  ...masculineRemission,
  district: 'municipio',
  governmentEntity: 'DGI',
  identification: 'RUC',
  remission: 'reporte de entrega',
  remissions: 'reportes de entrega',
  zipCode: 'código zip',

  // No screen uses these yet.
  aRemissions: 'un',
  associatedRemissions: 'reportes de entrega asociados',
  compositeItem: 'kit',
  firstRemission: 'primer reporte de entrega',
  holderIdentification: 'número de identificación del titular',
  newRemission: 'nuevo reporte de entrega',
  'pdf.identification': 'RUC',
  'pdf.remission': 'reporte de entrega',
};
