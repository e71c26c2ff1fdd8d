import type { BillCountryRules } from '../bill';

/** The countries without rules of their own. */
export default { fields: {} } satisfies BillCountryRules as BillCountryRules;
