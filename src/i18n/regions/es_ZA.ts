/*
 * Spanish texts for South Africa, without `xmlAdvice`, so that text stays as in `es`.
 */
import { africanPrintLabels } from './printLabels';
import { saturdayHours } from './shared';

export default {
  ...saturdayHours,
  ...africanPrintLabels,
  authenticationActivated: '¡Autenticación activada!',
};
