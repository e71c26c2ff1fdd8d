/*
 * Offers a unit select and requires a unit for items that aren't inventoried.
 */
import type { ItemCountryRules } from '../item';
import { unitField, unitList, unitRequired } from './shared';

export default {
  lists: unitList,
  fields: { unit: [unitField()] },
  checks: [unitRequired],
} satisfies ItemCountryRules as ItemCountryRules;
