import type { InvoiceCountryRules } from '../invoice';

/** For countries without rules of their own. */
export default { fields: {} } satisfies InvoiceCountryRules as InvoiceCountryRules;
