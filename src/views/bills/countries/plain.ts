import type { BillCountry } from '../bill';

/** The countries without rules of their own. */
export default { fields: {} } satisfies BillCountry as BillCountry;
