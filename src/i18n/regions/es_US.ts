/*
 * Spanish texts for the United States; entries below the spreads win over `printLabels`.
 */
import { printLabels } from './printLabels';
import { saturdayHours, xmlAdvice } from './shared';

export default {
  ...saturdayHours,
  ...xmlAdvice,
  ...printLabels,
  zipCode: 'código zip',

  // No screen uses these yet.
  compositeItem: 'kit',
  paymentTo: 'payment to',
  'pdf.warehouseTransfer': 'Transferencia entre bodegas',
};
