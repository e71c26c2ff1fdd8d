import type { InvoiceCountryRules } from '../invoice';

/** The countries without rules of their own. */
export default { fields: {} } satisfies InvoiceCountryRules as InvoiceCountryRules;
