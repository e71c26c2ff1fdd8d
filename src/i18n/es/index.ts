import account from './account.json';
import common from './common.json';
import purchases from './purchases.json';
import records from './records.json';
import sales from './sales.json';

// What no screen says stays in spare.json, which isn't loaded: move a text from there to its theme to use it.
export default { ...common, ...account, ...records, ...sales, ...purchases };
