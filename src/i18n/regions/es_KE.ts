/*
 * Spanish texts for Kenya; es_NG re-exports them, so changes apply there too.
 */
import { africanPrintLabels } from './printLabels';
import { saturdayHours, xmlAdvice } from './shared';

export default {
  ...saturdayHours,
  ...xmlAdvice,
  ...africanPrintLabels,
  authenticationActivated: '¡Autenticación activada!',
};
