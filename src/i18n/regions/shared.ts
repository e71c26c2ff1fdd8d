// Groups of texts that several countries share.

/** The default support hours. Those in `es` don't include Saturday. */
export const saturdayHours = {
  mondayToFridayFromAndSaturdaysFrom: 'De lunes a viernes de 8 a 18hs y sábados de 8 a 12hs',
};

/** The text of `es` without its full stop. Only South Africa keeps the full stop. */
export const xmlAdvice = {
  rememberThatYouMustHaveAnApplicationInstalledToViewXMLFilesWeRecommend:
    'Recuerda que debes tener instalada una aplicación para ver archivos .XML',
};

export const creditNotes = {
  creditNote: 'nota de crédito',
  creditNotes: 'notas de crédito',
  'pdf.creditNote': 'nota de crédito',
};

/** For RFC, RNC, RUC, RUT and "número de identificación". */
export const masculineIdentification = {
  theIdentification: 'el',
  thisIdentification: 'este',
};

/** For albarán, conduce, remito and reporte de entrega. */
export const masculineRemission = {
  aRemission: 'un',
  ofTheRemission: 'del',
  remissionSent: 'enviado',
  remissionsExport: 'exportados',
  theRemission: 'el',
  theRemissions: 'los',
  thisRemission: 'este',
};

/** A warehouse is an "almacén". */
export const almacenWords = {
  aWarehouse: 'un',
  costCenterErrorValidationFixQuestion: '¿Quieres asignar a tu {{document}} el centro de costo del almacén?',
  costCenterErrorValidationMessage:
    'el centro de costo elegido debe coincidir con el centro de costo del almacén',
  costCenterWarehouseSelected: 'centro de costo del almacén:',
  createWarehouse: 'creado',
  firstWarehouse: 'primer almacén',
  firstWarehouseTransfer: 'primera transferencia entre almacenes',
  newWarehouse: 'nuevo almacén',
  newWarehouses: 'nuevos almacenes',
  newWarehouseTransfer: 'nueva transferencia entre almacenes',
  'pdf.warehouseTransfer': 'Transferencia entre almacenes',
  sameWarehouse: 'mismo almacén',
  selectTheWarehouseYouWantToAssociateWithYour: 'selecciona el almacén que deseas asociar a tu',
  theAssociatedWarehouse: 'el almacén asociado',
  theWarehouse: 'el',
  theWarehouseTransfer: 'la',
  toTheWarehouse: 'al almacén',
  warehouse: 'almacén',
  warehouseNotFound: 'no se encontró el almacén registrado',
  warehouses: 'almacenes',
  warehouseTransfer: 'transferencia entre almacenes',
  warehouseTransfers: 'transferencias entre almacenes',
};

/** For the feminine words "póliza" and "entrada de diario". */
export const journalArticles = {
  aJournal: 'una',
  associatedJournal: 'asociada',
  associatedJournals: 'asociadas',
  ofTheJournal: 'de la',
  theJournal: 'la',
  theJournals: 'las',
  thisJournal: 'esta',
  toTheJournal: 'a la',
};

/** An item is a "producto". */
export const productoWords = {
  categoriesItemActivated: 'categorías de productos activadas',
  ifYouNeedHelpDistributingYourItems: 'si necesitas ayuda para distribuir tus productos',
  indicateIfYourItemIsComposedOfOtherItems: 'indica si tu producto está compuesto por otros productos',
  inventoryItem: 'producto inventariable',
  item: 'producto',
  itemManagement: 'gestión de productos',
  itemOfTheItemCategory: 'producto de la categoría',
  items: 'productos',
  itemsForSale: 'productos para la venta',
  newItem: 'nuevo producto',
  saleItem: 'producto de venta',
  salesByItem: 'ventas por producto',
  salesItems: 'productos de venta',
  searchBillableItem: 'buscar producto para facturar',
  selectTheAccountWhereTheAmountsDueToSalesOfTheItemWillBeRecorded:
    'selecciona la cuenta donde se registrarán los valores por ventas del producto',
  theItemCategoryCanNotBeDeleted: 'la categoría de productos no se puede eliminar',
  thereIsAProblemWithOneOfTheItemForms: 'hay un problema en uno de los formularios de producto',
};

/** The word for sending a document to the tax authority is "emitir". */
export const issuing = {
  electronicNumerations: 'numeraciones electrónicas',
  pastStamp: 'emitió',
  progressiveStamp: 'emisión',
  stampDocument: 'comprobante electrónico',
  stampDocuments: 'comprobantes electrónicos',
  stamped: 'emitido',
  stampedCreditNote: 'emitida',
  stampedCreditNotes: 'emitidas',
  stampedInvoice: 'emitida',
  stampedInvoices: 'emitidas',
  stamping: 'emitiendo',
};
