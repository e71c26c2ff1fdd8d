/*
 * Supplies the Spanish wording for Peru, laid over `es` by `loadCatalog`. Texts that concern Peru
 * alone, such as `accordingTo`, are not here: they are in `es`, and `loadCatalog` removes them for
 * the other regions.
 */
import { almacenWords, creditNotes, saturdayHours, xmlAdvice } from './shared';

/**
 * `masculineRemission` is left out because "nota de venta" is feminine; with it, the app would say
 * "el nota de venta". `almacenWords` brings the articles for "almacén" along with the noun. Some
 * keys hold just the article, such as `thePrefix`, but `theProductKey` holds article and noun, so
 * it must change together with `productKey`.
 */
export default {
  ...saturdayHours,
  ...xmlAdvice,
  ...creditNotes,
  ...almacenWords,
  areYouSureYouWantToDeleteThisRemissionThisOperationCanNotBeUndone:
    '¿Seguro que quieres eliminar esta nota de venta? Esta operación no se puede deshacer',
  city: 'provincia',
  governmentEntity: 'SUNAT',
  number: 'correlativo',
  prefix: 'serie',
  productKey: 'código producto SUNAT',
  regime: 'Régimen',
  remission: 'nota de venta',
  remissions: 'notas de venta',
  retention: 'detracción',
  retentions: 'detracciones',
  thePrefix: 'la',
  youHaveNoRemissionCreated: 'No tienes ninguna nota de venta creada',
  youNotHavePermissionToViewReferrals: 'No tienes permiso para ver notas de venta',
  zipCode: 'código zip',

  // No screen asks for these yet.
  anErrorHasOccurredRemissionHasNotBeenAbleToEdit: 'Ha ocurrido un error, no se pudo editar la nota de venta',
  anErrorHasOccurredRemissionsHasNotBeenAbleToCreate:
    'Ha ocurrido un error, no se pudo crear la nota de venta',
  compositeItem: 'kit',
  couldNotBeStamped: 'no se pudo emitir',
  creditNotesInvoices: 'notas de crédito a facturas de venta',
  documentReceived: 'comprobante recibido',
  holderIdentification: 'RUC o Número de DNI del titular de la tarjeta',
  identificationCompany: 'RUC',
  ledgerTrialBalance: 'balance de operaciones con terceros',
  ledmorBrand: 'Ledmor',
  newRemission: 'nueva nota de venta',
  otherWarehouse: 'otro almacén',
  'pdf.documentExpeditionDate': 'fecha de emisión',
  'pdf.identification': 'RUC',
  'pdf.retentions': 'operación sujeta a detracción',
  productKeyShort: 'Cód. SUNAT',
  saleTickets: 'boletas de venta',
  saveStamp: 'guardar y emitir',
  theExpirationDateRemissionMustBeGreaterThanTheCreationDate:
    'la fecha de vencimiento de la nota de venta debe ser posterior a la de creación',
  theIdentificationCompany: 'el',
  theProductKey: 'el código producto SUNAT',
};
