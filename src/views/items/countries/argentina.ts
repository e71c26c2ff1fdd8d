import type { ItemCountryRules } from '../item';
import { needsUnit, unitField, unitList } from './shared';

export default {
  lists: unitList,
  fields: { unit: [unitField()] },
  checks: [needsUnit],
} satisfies ItemCountryRules as ItemCountryRules;
