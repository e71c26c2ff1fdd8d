/*
 * Supplies the Spanish wording for Spain, laid over `es` by `loadCatalog`.
 */
import { creditNotes, masculineIdentification, masculineRemission, saturdayHours, xmlAdvice } from './shared';

/**
 * The nouns decide the articles: "albarán" and "Número de identificación" need the two masculine
 * groups, while "serie" needs "la" in `thePrefix`. A new noun may call for another group or
 * article.
 */
export default {
  ...saturdayHours,
  ...xmlAdvice,
  ...creditNotes,
  ...masculineIdentification,
  ...masculineRemission,
  debitNote: 'nota de débito',
  district: 'municipio',
  iAmAnAccountant: 'soy gestor/a',
  iAmAStudent: 'soy estudiante',
  iAmFreelancerIndependent: 'trabajo como autónomo',
  identification: 'Número de identificación',
  prefix: 'serie',
  regime: 'Régimen',
  remission: 'albarán',
  remissions: 'albaranes',
  thePrefix: 'la',

  // No screen uses these yet.
  aRemissions: 'un',
  associatedRemissions: 'albaranes asociados',
  debitNotes: 'notas de débito',
  firstRemission: 'primer albarán',
  ledgerTrialBalance: 'informe de operaciones con terceros',
  newRemission: 'nuevo albarán',
  'pdf.identification': 'Número de identificación',
  'pdf.remission': 'albarán',
};
