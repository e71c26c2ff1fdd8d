import type { ItemCountryRules } from '../item';
import { unitField, unitList } from './shared';

/** The countries without rules of their own. */
export default {
  lists: unitList,
  fields: { unit: [unitField()] },
} satisfies ItemCountryRules as ItemCountryRules;
