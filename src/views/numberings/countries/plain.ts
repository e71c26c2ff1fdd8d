import type { NumberTemplateCountryRules } from '../numbering';
import { commonChecks, fields } from '../numberingFields';

/** For countries without rules of their own. */
export default {
  fields: [
    fields.name,
    fields.automatic,
    fields.prefix,
    fields.initialNumber,
    fields.finalNumber,
    fields.invoiceText,
    fields.favorite,
  ],
  checks: commonChecks,
} satisfies NumberTemplateCountryRules as NumberTemplateCountryRules;
