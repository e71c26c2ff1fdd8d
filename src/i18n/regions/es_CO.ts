/*
 * Supplies the Spanish wording for Colombia. `loadCatalog` lays these texts over `es`, so a key
 * that is absent here keeps its general text, and a misspelled key would replace nothing.
 */
import { saturdayHours, xmlAdvice } from './shared';

/**
 * The shared groups come first so that a text below could override them. The hours in
 * `saturdayHours` have a key of their own and don't touch the Colombian hours, which come from
 * `es`. Articles are separate texts that must fit their noun: `thePlatformGovernmentEntity` is
 * "el" for "MUISCA". Change both together.
 */
export default {
  ...saturdayHours,
  ...xmlAdvice,
  city: 'municipio',
  errorCategrory1NoIvaDays: 'Solo puedes facturar máximo 3 ítems por categoría de día sin IVA',
  errorCategrory2NoIvaDays:
    'Solo puedes facturar máximo 3 ítems de la categoría: Electrodomésticos, computadores y equipos de comunicaciones',
  errorCategrory3NoIvaDays: 'Solo puedes facturar máximo 3 ítems de la categoría: Elementos deportivos',
  errorCategrory4NoIvaDays: 'Solo puedes facturar máximo 3 ítems de la categoría: Juguetes y juegos',
  errorCategrory5NoIvaDays: 'Solo puedes facturar máximo 3 ítems de la categoría: Vestuario',
  errorCategrory6NoIvaDays: 'Solo puedes facturar máximo 3 ítems de la categoría: Útiles escolares',
  errorCategrory7NoIvaDays:
    'Solo puedes facturar máximo 3 ítems de la categoría: Bienes e insumos para el sector agropecuario',
  fiscalResidence: 'residencia fiscal',
  responsabilities: 'Responsabilidades',

  // No screen uses these yet.
  couldNotBeStamped: 'no se pudo emitir',
  couldNotBeStampedBecause: 'no se pudo emitir porque',
  creditNoteUuid: 'CUDE',
  greatContributor: 'gran contribuyente',
  ledgerTrialBalance: 'balance de prueba por terceros',
  'pdf.identification': 'NIT',
  'pdf.retentions': 'retenciones sugeridas',
  'pdf.uuid': 'CUFE',
  platformGovernmentEntity: 'MUISCA',
  recurringInvoice: 'factura de venta recurrente',
  recurringInvoices: 'facturas de venta recurrentes',
  selfRetainer: 'autorretenedor',
  taxObligations: 'Obligaciones tributarias',
  thePlatformGovernmentEntity: 'el',
  theResolutionText: 'la',
  uuid: 'CUFE',
  withholdingAgentInSalesTax: 'Agente de retención en el impuesto sobre las ventas',
};
