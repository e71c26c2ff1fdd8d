import account from './account.json';
import common from './common.json';
import purchases from './purchases.json';
import records from './records.json';
import sales from './sales.json';
import spare from './spare.json';

export default { ...common, ...account, ...records, ...sales, ...purchases, ...spare };
