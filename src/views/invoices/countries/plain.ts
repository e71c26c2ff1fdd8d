import type { InvoiceCountry } from '../invoice';

/** The countries without rules of their own. */
export default { fields: {} } satisfies InvoiceCountry as InvoiceCountry;
