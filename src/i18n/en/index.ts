import account from './account.json';
import common from './common.json';
import purchases from './purchases.json';
import records from './records.json';
import sales from './sales.json';

// Unused texts are in spare.json, which isn't loaded. To use one, move it to the file of its topic.
export default { ...common, ...account, ...records, ...sales, ...purchases };
