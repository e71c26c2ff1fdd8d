import type { NumberTemplateCountryRules } from '../numbering';
import { commonChecks, fields } from '../numberingFields';

/** For countries without rules of their own. */
export default {
  fields: [
    fields.name,
    fields.automatic,
    fields.prefix,
    fields.initial,
    fields.final,
    fields.text,
    fields.favorite,
  ],
  checks: commonChecks,
} satisfies NumberTemplateCountryRules as NumberTemplateCountryRules;
