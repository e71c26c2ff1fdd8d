/*
 * Tests the sandbox by calling its app in memory, without a server or a port. The tests that
 * change records first create an account of their own, so they don't disturb each other, and then
 * usually read the records again to see what was really stored. `request` sends one JSON request;
 * `prepareAccount` builds on it with a signed-in `send` and a small valid invoice that tests vary.
 * Many expected ids, amounts and quantities come from the demo data of a new account, so a change
 * to that data can require new numbers here.
 */
import { expect, it, vi } from 'vitest';
import { namedAccounts } from './accounts';
import { sandbox } from './app';
import { countries } from './demo/countries';

/**
 * Adds "/sandbox" to the path, so callers begin with the service, such as "/main" or "/eco".
 * Without a `jwt` there is no Authorization header at all. A refusal is returned like a success,
 * so the caller has to check the status. `app` is replaced only by the test that simulates a
 * restart.
 */
async function request(
  method: string,
  path: string,
  { jwt = '', body: sent }: { jwt?: string; body?: object } = {},
  app = sandbox,
) {
  const response = await app.request(`/sandbox${path}`, {
    method,
    headers: { 'Content-Type': 'application/json', ...(jwt && { Authorization: `Bearer ${jwt}` }) },
    body: sent && JSON.stringify(sent),
  });
  // Read as text first, because parsing an empty body as JSON would throw.
  const text = await response.text();
  const body: unknown = text ? JSON.parse(text) : undefined;
  return { status: response.status, body };
}

const main = '/main/api/v1';
const login = (body: object) => request('POST', `${main}/login?fields=jwt`, { body });
const password = 'ledmor-demo';

/**
 * The traits may be left out: the account is then Colombian, which the tests below rely on for
 * taxes, units and messages.
 */
async function createAccount(traits: object = {}): Promise<{ email: string; jwt: string }> {
  return (await request('POST', '/accounts', { body: traits })).body as { email: string; jwt: string };
}

it.each([
  ['a wrong password', { email: 'peru@ledmor.example', password: 'x' }, 400, 22017],
  ['an unknown address', { email: 'nobody@ledmor.example', password }, 400, 22011],
  ['a disabled user', { email: 'disabled@ledmor.example', password }, 400, 22009],
  ['a password that the user must change', { email: 'new-password@ledmor.example', password }, 400, 22034],
  ['an unknown Google account', { googleIdToken: 'demo:nobody@mail.example' }, 404, 404],
  ['an unknown sign-in link', { ledmorToken: 'x' }, 400, 401],
])('refuses a sign-in with %s', async (_, body, status, code) => {
  expect(await login(body)).toMatchObject({ status, body: { code } });
});

// Accounts with a `state` are left out, because they can't sign in with their password; the
// refusals above cover them. The two-step accounts do take part: the password alone gets them a
// session here.
it.each([...namedAccounts].filter(([, { state }]) => !state))(
  'signs in to the account "%s" and returns its company',
  async (name, { country }) => {
    const { body } = await login({ email: `${name}@ledmor.example`, password });
    const company = await request('GET', `${main}/company`, body as { jwt: string });
    expect(company).toMatchObject({ status: 200, body: { applicationVersion: country } });
  },
);

it('still accepts a session after a restart', async () => {
  // The denied permission is the point of this test. After the restart, the e-mail address could
  // at most give back the country, so the denial must come from the traits in the session.
  const { jwt, email } = await createAccount({ country: 'chile', deny: ['company.edit'] });
  // Empties the module cache, so the next import runs the app and its modules again, with an empty
  // map of accounts.
  vi.resetModules();
  const { sandbox: restarted } = await import('./app');
  const user = await request('GET', `${main}/users/self`, { jwt }, restarted);
  expect(user.body).toMatchObject({ email, permissions: { company: { edit: 'deny' } } });
});

it('refuses a request without a session or without the permission', async () => {
  // The two entries show both forms of a denial: "edit" covers all kinds of records, including the
  // company, while the other names a single permission.
  const { jwt } = await createAccount({ deny: ['edit', 'reports.view-dashboard-info'] });
  // Without a session the answer is 401; with a session that lacks the permission it is 403.
  expect((await request('GET', `${main}/company`)).status).toBe(401);
  expect((await request('PUT', `${main}/company`, { jwt, body: {} })).status).toBe(403);
  const report = await request('GET', '/web/api/v1/reports?type=income&from=2027-01-01&to=2027-01-02', {
    jwt,
  });
  expect(report).toMatchObject({ status: 403, body: { code: 901 } });
});

// Each row has the changes that are sent and the part of the company that is expected afterwards.
// In the first row, only the city is sent, but the department from the demo data must survive, so
// a save has to merge nested fields instead of replacing the address.
it.each([
  [
    'keeps nested fields that were not sent',
    { address: { city: 'Cali', cityTemp: { id: 1 } }, nameString: 'Sol', tempFiscalResp5: true },
    { address: { city: 'Cali', department: 'Antioquia' } },
  ],
  [
    'has its name in parts and as one text',
    { name: { firstName: 'Ana', lastName: 'Ruiz' } },
    { name: 'Ana Ruiz', nameObject: { firstName: 'Ana' } },
  ],
  [
    'has the new identification only in the field that was sent',
    { identificationObject: { number: '5' } },
    { identification: '900123456', identificationObject: { number: '5' } },
  ],
  [
    'has the name of its regime, not the code',
    { regime: 'SIMPLIFIED_REGIME' },
    { regime: 'No responsable del IVA' },
  ],
  ['has its decimal precision as a text', { decimalPrecision: 3 }, { decimalPrecision: '3' }],
])('after a save, the company %s', async (_, body, expected) => {
  const { jwt } = await createAccount();
  await request('PUT', `${main}/company`, { jwt, body });
  const company = (await request('GET', `${main}/company`, { jwt })).body as object;
  expect(company).toMatchObject(expected);
  // `toMatchObject` ignores additional fields, so the helper fields of the form are searched for
  // in the whole text. This also fails if a stored value happens to contain "temp".
  expect(JSON.stringify(company)).not.toMatch(/temp|nameString/i);
});

it('signs up, then signs in with a link that is valid only once', async () => {
  // A fixed address, unlike those of the other accounts, so this sign-up can succeed only once per
  // loaded app.
  const email = 'mariana@tienda.example';
  const body = { email, password: 'Secreta-2027', name: email, applicationVersion: '', language: 'es' };
  const signUp = (changes = {}) =>
    request('POST', `${main}/company?fields=jwt`, { body: { ...body, ...changes } });
  // Code 6004 means an unsafe password or a taken e-mail address.
  expect((await signUp({ password: 'Mariana-2027' })).body).toMatchObject({ code: 6004 });
  // Succeeds only if the refused attempt before it left no account behind; otherwise the address
  // would be taken.
  const { jwt } = (await signUp()).body as { jwt: string };
  expect((await request('GET', `${main}/company`, { jwt })).body).toMatchObject({
    name: email,
    phone: '',
    applicationVersion: 'other',
  });
  // The same data as in the successful sign-up: now the address is what is refused.
  expect((await signUp()).body).toEqual({ code: 6004 });

  await request('POST', '/eco/v1/auth/send-magic-link', {
    body: { email, type: 'login', productKey: 'ledmor-mobile' },
  });
  // Requested directly, because the mailbox answers with HTML and `request` would try to parse it
  // as JSON.
  const page = await (await sandbox.request(`/sandbox/mailbox?to=${email}`)).text();
  // The page escapes the "&" of the link, so the pattern has to contain "&amp;".
  const ledmorToken = /token=([\w-]+)&amp;solution=ledmor-mobile"/.exec(page)?.[1];
  // The first sign-in uses the token up, so the same request must fail on the next line.
  expect((await login({ ledmorToken })).status).toBe(200);
  expect((await login({ ledmorToken })).status).toBe(400);
});

it('switches two-step sign-in on after the first valid code', async () => {
  const { jwt, email } = await createAccount();
  const validate = (code: string) => request('POST', '/eco/v1/a2f/token/validate', { body: { email, code } });
  // The address must be encoded: one like "colombia+1a2b@…" contains a plus sign, which a query
  // string would turn into a space.
  const isActive = async () =>
    (await request('GET', `/eco/v1/a2f/is-active?email=${encodeURIComponent(email)}`)).body as object;
  // The code is the right one, but no key has been requested yet, so it must not switch anything
  // on.
  await validate('246810');
  expect(await isActive()).toMatchObject({ isA2fActive: false });
  // From here on a code can be checked. A wrong one leads to `verified: false`, and the right one
  // both verifies and activates.
  await request('POST', '/eco/v1/a2f/token/key', { jwt, body: { email } });
  expect((await validate('000000')).body).toEqual({ verified: false });
  expect((await validate('246810')).body).toEqual({ verified: true });
  expect(await isActive()).toMatchObject({ isA2fActive: true, version: 'colombia' });
});

it('applies a fault only to its account, and only as often as set', async () => {
  const [affected, other] = [await createAccount(), await createAccount()];
  // No number of times is set, so the fault strikes once.
  await request('POST', '/faults', { body: { email: affected.email, kind: '429', path: '/taxes' } });
  // The four requests are, in order: another path of the affected account, the same path of
  // another account, the one that is hit, and its repetition. Only the third may fail, which gives
  // 200, 200, 429, 200.
  const statuses = [];
  for (const [path, { jwt }] of [
    ['company', affected],
    ['taxes', other],
    ['taxes', affected],
    ['taxes', affected],
  ] as const) {
    statuses.push((await request('GET', `${main}/${path}`, { jwt })).status);
  }
  expect(statuses).toEqual([200, 200, 429, 200]);
});

it('applies a fault to a sign-up, though its e-mail address has no account yet', async () => {
  const body = { email: 'new@tienda.example', password: 'Secreta-2027' };
  // There is no session or account to compare with, so the fault can be matched only by the
  // address in the body of the sign-up.
  await request('POST', '/faults', { body: { email: body.email, kind: '500' } });
  const signUp = async () => (await request('POST', `${main}/company?fields=jwt`, { body })).status;
  // The 201 also shows that the failed attempt created no account: otherwise the second one would
  // be refused because of a taken address.
  expect([await signUp(), await signUp()]).toEqual([500, 201]);
});

it('stores an item with the names of its taxes and price lists, and without form fields', async () => {
  const { jwt } = await createAccount({ country: 'mexico' });
  // Sent much as a form would, with helper fields such as `priceTemp`, `unitString` and
  // `taxIdTemp`. The price without a list is the base price and comes back under list 1. The tax
  // without an id is dropped. Custom fields may be named by key or by id, and `true` for a text
  // field is stored as '1'.
  const body = {
    name: ' Taladro ',
    price: [
      { price: '200', priceTemp: '200' },
      { idPriceList: 2, price: 180 },
    ],
    tax: [{ id: null }, { id: 1 }],
    inventory: { unit: 'H87' },
    customFields: [
      { key: 'importRequest', value: true },
      { key: 'barcode', value: '0045' },
      { id: 6, value: false, dateShow: '' },
    ],
    productKey: '01010101',
    unitString: 'H87 - Pieza',
    isInventariable: false,
    barcode: '0045',
    taxIdTemp: 1,
  };
  const created = (await request('POST', `${main}/items`, { jwt, body })).body as { id: string };
  // `toEqual` compares the whole record, so a helper field that was stored by mistake makes the
  // test fail. Prices come back as numbers, ids as texts, and custom fields in the order of their
  // ids.
  expect((await request('GET', `${main}/items/${created.id}`, { jwt })).body).toEqual({
    id: created.id,
    name: 'Taladro',
    description: '',
    reference: '',
    status: 'active',
    type: 'service',
    price: [
      { idPriceList: '1', name: 'General', type: 'amount', value: '', price: 200 },
      { idPriceList: '2', name: 'Mayoristas', type: 'percentage', value: '10', price: 180 },
    ],
    tax: [{ id: '1', name: 'IVA', percentage: '16.00' }],
    inventory: { unit: 'H87' },
    customFields: [
      { id: '1', key: 'barcode', name: 'Código de barras', type: 'text', value: '0045' },
      { id: '6', key: 'fragile', name: 'Frágil', type: 'boolean', value: false },
      { id: '8', key: 'importRequest', name: 'Pedimento de importación', type: 'text', value: '1' },
    ],
    images: [],
    productKey: '01010101',
    tariffHeading: '',
  });
});

// Each row spoils one thing in an otherwise valid item. Price list 1 is the base list, so a price
// for it collides with the one that names no list. The unit "H87" is accepted in the Mexican
// account above, but not here.
it.each([
  ['no name', { name: ' ' }, 'nombre'],
  ['a price of 0', { price: [{ price: 0 }] }, 'precio'],
  ['two base prices', { price: [{ price: 5 }, { idPriceList: 1, price: 4 }] }, 'un solo precio'],
  ['an unknown tax', { tax: [{ id: 99 }] }, 'registro 99'],
  ['an unknown price list', { price: [{ price: 5 }, { idPriceList: 98, price: 4 }] }, 'registro 98'],
  ["another country's unit", { inventory: { unit: 'H87' } }, '"code":1013'],
])('refuses an item with %s', async (_, changes, reason) => {
  const { jwt } = await createAccount();
  const body = { name: 'Pan', price: [{ price: 5 }], ...changes };
  const response = await request('POST', `${main}/items`, { jwt, body });
  expect(response.status).toBe(400);
  // Searches the whole body as text, so a row can expect a part of the message or, like the last
  // one, a code.
  expect(JSON.stringify(response.body)).toContain(reason);
});

it('changes the available stock of an item by the same amount as its initial stock', async () => {
  const { jwt } = await createAccount();
  const before = (await request('GET', `${main}/items/1`, { jwt })).body as {
    inventory: { unitCost: number; availableQuantity: number; warehouses: object[] };
  };
  // Sends the whole item with a new `inventory`, which shows that fields missing inside
  // `inventory` are handled, not fields missing from the item.
  const save = async (inventory: object) =>
    ((await request('PUT', `${main}/items/1`, { jwt, body: { ...before, inventory } })).body as typeof before)
      .inventory;
  const { unitCost, warehouses } = before.inventory;
  expect(before.inventory).toMatchObject({ availableQuantity: 41 });

  // Only the first warehouse changes. Its 45 and the 12 of the second make 57, which is 5 more
  // than before, so the available stock must rise from 41 to 46. The 0 that is sent as available
  // stock is ignored, and the unit cost is kept though it isn't sent.
  const changedWarehouses = [{ ...warehouses[0], initialQuantity: 45 }, warehouses[1]];
  expect(await save({ warehouses: changedWarehouses, availableQuantity: 0 })).toMatchObject({
    unitCost,
    initialQuantity: 57,
    availableQuantity: 46,
  });
  // Asks for the stock in warehouse 2 alone. Its initial stock didn't change, so it still has 9.
  const [{ inventory: warehouseInventory }] = (
    await request('GET', `${main}/items/query?query=pan-01&idWarehouse=2`, { jwt })
  ).body as [typeof before];
  expect(warehouseInventory.availableQuantity).toBe(9);
  // An inventory without warehouses ends the tracking of stock: the quantities disappear and just
  // the unit remains.
  expect(await save({ unit: 'unit', unitCost: null })).toEqual({ unit: 'unit' });
});

it('deletes only items that are in no document', async () => {
  const { jwt } = await createAccount();
  // Item 1 is used in documents of the demo data, item 8 in none. Changes to those documents must
  // keep this difference.
  expect((await request('DELETE', `${main}/items/1`, { jwt })).status).toBe(400);
  expect((await request('DELETE', `${main}/items/8`, { jwt })).status).toBe(200);
  expect((await request('GET', `${main}/items/8`, { jwt })).status).toBe(404);
});

it('stores an image of an item, but refuses a text file', async () => {
  const { jwt } = await createAccount();
  // Doesn't use `request`, which sends JSON. No Content-Type is set here, because the runtime must
  // add it itself, with the boundary that separates the parts of the form.
  const upload = async (file: File) => {
    const body = new FormData();
    body.append('image', file);
    const headers = { Authorization: `Bearer ${jwt}` };
    const response = await sandbox.request(`/sandbox${main}/items/1/attachment`, {
      method: 'POST',
      headers,
      body,
    });
    return (await response.json()) as { url: string; code?: number };
  };
  expect(await upload(new File(['x'], 'a.txt', { type: 'text/plain' }))).toMatchObject({ code: 1712 });
  const { url } = await upload(new File(['abc'], 'a.png', { type: 'image/png' }));
  const { images } = (await request('GET', `${main}/items/1`, { jwt })).body as { images: object[] };
  // New images are added at the end, so this holds whether or not the item already had some.
  expect(images.at(-1)).toEqual({ name: 'a.png', url });
  // The returned address is requested without a session, as an image element in a page would do
  // it.
  expect(await (await sandbox.request(url)).text()).toBe('abc');
});

/**
 * Asks for linked documents and comments as well, so that the comparison before and after a save
 * covers them.
 */
const allFieldsQuery = 'fields=includePdf,estimate,url,remissions,comments,xml,invoices,invoice';

/**
 * Also used for refusals and other kinds of answers, which have no `items` or `total`. The types
 * are a convenience for the tests, not a guarantee.
 */
interface SavedDocument extends Record<string, unknown> {
  id: string;
  total: number;
  items: Record<string, unknown>[];
}

/** A new account with a function that sends its requests, and the smallest valid line and invoice. */
async function prepareAccount(traits: object = {}) {
  const { jwt } = await createAccount(traits);
  const send = async (method: string, path: string, body?: object): Promise<SavedDocument> => {
    const response = await request(method, `${main}/${path}`, { jwt, body });
    // A record's own status replaces the HTTP status, so a saved invoice has 'open' here. Answers
    // without one, such as refusals and payments, keep the number: 400 or 201.
    return { status: response.status, ...(response.body as SavedDocument) };
  };
  // The current day, because dates in a closed year are refused.
  const date = new Date().toISOString().slice(0, 10);
  const line = { id: '1', name: 'Pan', price: 100, quantity: 1 };
  const invoice = { date, client: { id: '1' }, numberTemplate: { id: '1' }, items: [line] };
  return { jwt, send, line, invoice };
}

it.each(Object.keys(countries))(
  'in %s, documents that are saved without changes stay the same',
  async (country) => {
    const { jwt, send } = await prepareAccount({ country });
    for (const kind of ['invoices', 'estimates', 'remissions']) {
      // Uses `request` instead of `send`, which would spread the list into an object.
      const rows = (await request('GET', `${main}/${kind}`, { jwt })).body as SavedDocument[];
      // Without this check, an empty list would let the test pass without comparing anything.
      expect(rows.length).toBeGreaterThan(4);
      for (const { id, status } of rows) {
        // Only open remissions can be changed.
        if (kind === 'remissions' && status !== 'open') continue;
        const before = await send('GET', `${kind}/${id}?${allFieldsQuery}`);
        expect(await send('PUT', `${kind}/${id}`, before)).toMatchObject({ id, status });
        // The first comparison covers the answer to the save, this one what was stored. Rounding a
        // total again or dropping a linked document would show up here.
        expect(await send('GET', `${kind}/${id}?${allFieldsQuery}`)).toEqual(before);
      }
    }
  },
);

// First row: 3 × 10 less 10 % is 27, and 19 % tax on it is 5.13, together 32.13. In the third row,
// each line has 0.0247 of tax, rounded to 0.02, so the two lines make 0.30; taxing their sum of
// 0.26 would add 0.05 and make 0.31. In the last row, the discount is an object with a reason, and
// 100 still goes down to 95.
it.each([
  [
    32.13,
    'a line whose discount is subtracted before the tax',
    [{ price: 10, quantity: 3, discount: 10, tax: [{ id: 1 }] }],
  ],
  [127, 'a line with two taxes', [{ price: '100', quantity: 1, tax: [{ id: 1 }, { id: 4 }] }]],
  [
    0.3,
    'two lines whose taxes are rounded separately',
    Array(2).fill({ price: 0.13, quantity: 1, tax: [{ id: 1 }] }),
  ],
  [
    95,
    'a line whose discount has a reason',
    [{ price: 50, quantity: 2, discount: { discount: 5, nature: 'x' } }],
  ],
])('calculates a total of %s for %s', async (total, _, lines: object[]) => {
  const { send, line, invoice } = await prepareAccount();
  const stored = await send('POST', 'invoices', {
    ...invoice,
    items: lines.map((changes) => ({ ...line, ...changes })),
  });
  expect(stored).toMatchObject({ status: 'open', total, balance: total });
});

it('bills an estimate and a remission, and reopens the remission when it is removed from the invoice', async () => {
  const { send, invoice, line } = await prepareAccount();
  // One line is sent, but three are stored: the two lines of remission 5 are added and marked with
  // its id. The line that was sent has no such mark.
  const saved = await send('POST', 'invoices', { ...invoice, estimate: 3, remissions: [5], items: [line] });
  expect(saved.items.map(({ remission }) => remission)).toEqual([undefined, '5', '5']);
  expect(await send('GET', 'estimates/3?fields=invoices')).toMatchObject({
    status: 'billed',
    invoices: [{ id: saved.id, total: saved.total }],
  });
  expect((await send('GET', 'remissions/5')).status).toBe('closed');
  // The remission is closed by now, so a second invoice must not bill it again.
  expect((await send('POST', 'invoices', { ...invoice, remissions: [5] })).message).toContain('facturar');

  // The items sent back still contain the two lines of the remission. The total of 100 shows that
  // they are removed together with it and that just the line of this test is left.
  expect((await send('PUT', `invoices/${saved.id}`, { ...saved, remissions: [] })).total).toBe(100);
  expect((await send('GET', 'remissions/5')).status).toBe('open');
});

it('subtracts sold items from the stock and adds bought ones, but not for a draft', async () => {
  const { send, invoice, line } = await prepareAccount();
  // Counts warehouse 2 alone, which the invoices and bills of this test name.
  const stockLeft = async () => {
    const { inventory } = await send('GET', 'items/1?idWarehouse=2');
    return (inventory as { availableQuantity: number }).availableQuantity;
  };
  // The stock starts at 9, and the draft leaves it there. Opening the invoice takes 4 and leaves
  // 5. When the quantity is changed to 1, the 4 are given back before 1 is taken, which leaves 8.
  const draft = { ...invoice, status: 'draft', warehouse: { id: 2 }, items: [{ ...line, quantity: 4 }] };
  const { id } = await send('POST', 'invoices', draft);
  expect(await stockLeft()).toBe(9);
  await send('POST', `invoices/${id}/open`, { stamp: { generateStamp: false } });
  expect(await stockLeft()).toBe(5);
  await send('PUT', `invoices/${id}`, { ...draft, status: 'open', items: [line] });
  expect(await stockLeft()).toBe(8);
  // `billBody` is a constant defined further down. It can be used here because the tests run after
  // the whole module has been evaluated.
  const bill = (quantity: number) =>
    billBody({ warehouse: { id: 2 }, purchases: { items: [{ ...line, quantity }] } });
  const bought = await send('POST', 'bills', bill(6));
  expect(await stockLeft()).toBe(14);
  // Replaces the bought 6 by 2: 14 − 6 + 2 = 10. Adding the new quantity without removing the old
  // one would give 16.
  await send('PUT', `bills/${bought.id}`, bill(2));
  expect(await stockLeft()).toBe(10);
});

it.each([
  ['no client', { client: null }, 'cliente'],
  ['no line', { items: [] }, 'producto'],
  ['no number template', { numberTemplate: null }, 'numeración'],
  ['a number that is taken', { numberTemplate: { id: '2', prefix: '', number: 7 } }, 'en uso'],
  ['an exchange rate of 0', { currency: { code: 'USD', exchangeRate: 0 } }, 'tasa'],
  ['a date in a closed year', { date: '2020-05-01' }, '101099'],
])('refuses an invoice with %s', async (_, changes, reason) => {
  const { send, invoice } = await prepareAccount();
  // Takes number 7 for the row that uses it again. There it is sent as a number instead of a text,
  // and must still count as the same.
  await send('POST', 'invoices', { ...invoice, numberTemplate: { id: '2', prefix: '', number: '7' } });
  const response = await send('POST', 'invoices', { ...invoice, ...changes });
  expect(response.status).toBe(400);
  expect(JSON.stringify(response)).toContain(reason);
});

it('saves an invoice for a client without identification, but does not send it to the tax authority', async () => {
  const { send, invoice } = await prepareAccount();
  const { id: client } = await send('POST', 'contacts', { name: 'Ana' });
  const sent = { ...invoice, stamp: { generateStamp: true } };
  // The answer is a refusal, but it contains the invoice that was stored nevertheless. The app
  // needs its id to continue with it instead of creating another.
  const refused = await send('POST', 'invoices', { ...sent, client: { id: client } });
  const { id } = refused.invoice as SavedDocument;
  expect(refused).toMatchObject({
    status: 400,
    error: { message: expect.stringContaining('identificación') as string },
  });
  // No trace of the failed attempt may remain, so that the invoice can be sent later.
  expect(await send('GET', `invoices/${id}`)).not.toHaveProperty('stamp');

  // Just the two changed fields are sent; the date, lines and numbering stay as stored.
  await send('PUT', `invoices/${id}`, { client: { id: 1 }, stamp: { generateStamp: true } });
  // Each call matters: the first one after the stamping still sees the waiting state, the next one
  // the accepted state. Another read in between would break the test.
  const loadStamp = async () => (await send('GET', `invoices/${id}`)).stamp;
  expect(await loadStamp()).toMatchObject({ legalStatus: 'STAMPED_AND_WAITING_RESPONSE' });
  expect(await loadStamp()).toMatchObject({ legalStatus: 'STAMPED_AND_ACCEPTED' });
});

it("finds an invoice by its number without the hyphen, and by a part of the client's name", async () => {
  const { jwt } = await prepareAccount({ country: 'peru' });
  const find = async (query: string) =>
    ((await request('GET', `${main}/invoices?${query}`, { jwt })).body as SavedDocument[]).map(
      ({ id }) => id,
    );
  // The search also ignores upper and lower case. It must find exactly one invoice, not others
  // whose number merely resembles it.
  expect(await find('numberTemplate_fullNumber=f001123')).toEqual(['15']);
  expect(await find('client_name=palmas&status=closed&date=')).toEqual(['2']);
});

it('accepts a stamped transportation receipt after it is listed, then refuses changes, and finds receipts by their invoice', async () => {
  const { jwt } = await prepareAccount({ country: 'peru' });
  const path = `${main}/transportation-receipts`;
  // Returns pairs of id and emission status, which is undefined for a receipt without a stamp.
  const find = async (query: string) => {
    const { body } = await request('GET', `${path}?${query}`, { jwt });
    return (body as SavedDocument[]).map(({ id, stamp }) => [
      id,
      (stamp as SavedDocument | undefined)?.emissionStatus,
    ]);
  };
  const receipt = { client: 2, items: [{ id: 1, quantity: 1 }], date: new Date().toISOString().slice(0, 10) };
  const stampRequest = { ...receipt, numberTemplate: { id: 7 }, stamp: { generateStamp: true } };
  expect(await request('PUT', `${path}/11`, { jwt, body: stampRequest })).toMatchObject({ status: 200 });
  // This listing still shows the waiting state, and the following one shows that the receipt was
  // accepted in the meantime. The order of the two lines can't be changed.
  expect(await find('number=t001123&status=')).toEqual([['11', 'STAMPED_AND_WAITING_RESPONSE']]);
  expect(await find('number=t001123')).toEqual([['11', 'STAMPED_AND_ACCEPTED']]);
  // The same request that succeeded before is refused now, because the receipt is accepted.
  // Receipt 5, which isn't, still takes it.
  expect(await request('PUT', `${path}/11`, { jwt, body: stampRequest })).toMatchObject({ status: 400 });
  expect(await request('PUT', `${path}/5`, { jwt, body: stampRequest })).toMatchObject({ status: 200 });
  expect((await find('number_invoice=F001-112')).map(([id]) => id)).toEqual(['7']);
});

/**
 * The changes replace whole top-level fields: a test that passes `purchases` with items alone gets
 * a bill without the category line. `priceTemp` and `typeItem` are fields of the form, which must
 * not be stored.
 */
const billBody = (changes: object = {}) => ({
  date: new Date().toISOString().slice(0, 10),
  dueDate: new Date().toISOString().slice(0, 10),
  provider: { id: '3' },
  purchases: {
    items: [{ id: '10', name: 'Leche', price: 0.333, quantity: 1, tax: [{ id: 1 }], priceTemp: 1 }],
    categories: [{ id: 5110, name: 'Arriendo', typeItem: 'category', price: '100', quantity: 1 }],
  },
  ...changes,
});

it('calculates a bill, and deletes stored fields that are missing in the next save', async () => {
  const { jwt, send } = await prepareAccount();
  // Fetches the latest bill with item 10. The demo data must have none, or the first check fails.
  const latest = async () => (await request('GET', `${main}/bills?item_id=10&limit=1`, { jwt })).body;
  expect(await latest()).toEqual([]);
  // The item costs 0.333 and 19 % tax, which is 0.39627 or 0.40 rounded; with the category's 100,
  // the bill totals 100.40. The retention is exactly as high, so nothing is left to pay and the
  // bill is closed at once.
  const retentions = [{ id: '2', amount: 100.4 }];
  const { id } = await send('POST', 'bills', billBody({ observations: 'x', number: 'A-1', retentions }));
  const stored = await send('GET', `bills/${id}`);
  expect(stored).toMatchObject({ status: 'closed', total: 100.4, balance: 0, retentionsTotal: 100.4 });
  // The lists are compared by length, too: one line each, without the fields of the form.
  expect(stored.purchases).toEqual({
    items: [expect.not.objectContaining({ priceTemp: 1 })],
    categories: [expect.not.objectContaining({ typeItem: 'category' })],
  });
  expect(await latest()).toEqual([expect.objectContaining({ id })]);

  // "prexif" is the service's spelling.
  await send('PUT', 'bills/6', billBody({ number: '7', numberTemplate: { prexif: null } }));
  // The stored prefix is kept, as none was sent, but the observations are gone. A bill is thus
  // replaced by what is sent, while an invoice keeps what isn't.
  const changed = await send('GET', 'bills/6');
  expect(changed).toMatchObject({ status: 'open', numberTemplate: { prefix: 'FC', number: '7' } });
  expect(changed).not.toHaveProperty('observations');
});

it.each([
  ['no provider', { provider: {} }, 'proveedor'],
  ['an unknown provider', { provider: { id: 99 } }, '99'],
  ['no line', { purchases: { items: [], categories: [] } }, 'concepto'],
  ['a date in a closed year', { date: '2020-05-01' }, '101099'],
])('refuses a bill with %s', async (_, changes, reason) => {
  const { send } = await prepareAccount();
  const response = await send('POST', 'bills', billBody(changes));
  expect(response.status).toBe(400);
  expect(JSON.stringify(response)).toContain(reason);
});

it("keeps the number of an informal provider's bill when it is saved again", async () => {
  const { send } = await prepareAccount({ country: 'republicaDominicana' });
  const bill = billBody({ informalProvider: true });
  // This bill gets number 00000124, and the next one moves the numbering on. Saving the first
  // again, without a number in the request, must neither take a new number nor that of the second.
  const { id } = await send('POST', 'bills', bill);
  await send('POST', 'bills', bill);
  const numberTemplate = { prefix: 'B11', number: '00000124' };
  expect(await send('PUT', `bills/${id}`, bill)).toMatchObject({ numberTemplate });
});

it('sends an estimate as a PDF, unless an address is invalid or its mailbox is full', async () => {
  const { send } = await prepareAccount();
  const mail = (emails: string[]) => send('POST', 'estimates/3/email', { emails, sendCopyToUser: false });
  // The first address has no dot in its domain. The second is well-formed, but stands for a full
  // mailbox and leads to its own code, which the app can tell apart.
  expect((await mail(['ana@tienda'])).message).toContain('no es un correo');
  expect((await mail(['full@ledmor.example'])).code).toBe(3057);
  // Sent with a capital letter and found in lower case, because mailboxes don't distinguish them.
  await mail(['Ana@tienda.example']);
  const mailbox = await (await sandbox.request('/sandbox/mailbox?to=ana@tienda.example')).text();
  const [, link = ''] = /href="(.*\/estimates\/3\.pdf)"/.exec(mailbox) ?? [];
  // The link from the mail works without a session, since its reader may have no account.
  expect((await sandbox.request(link)).headers.get('Content-Type')).toBe('application/pdf');
});

it("counts a payment's retention as a paid part of its bill, also after the bill is saved again", async () => {
  const { send, invoice } = await prepareAccount();
  const payment = {
    date: invoice.date,
    bankAccount: { id: '1' },
    bills: [{ id: '3', amount: 1000, retentions: [{ id: '2', amount: 25 }] }],
  };
  await send('POST', 'payments', payment);
  const paid = await send('GET', 'bills/3');
  // The bill already had a payment of 83,520. The new 1000 and its retention of 25 make 84,545,
  // which leaves 82,495 of 167,040. `retentionsTotal` stays 0, because it counts the bill's own
  // retentions and not those of its payments.
  expect(paid).toMatchObject({
    payments: [{ amount: 83_520 }, { amount: 1000 }],
    totalPaid: 84_545,
    retentionsTotal: 0,
    balance: 82_495,
  });
  // The saved copy contains the calculated sums. The result must equal the earlier state, so the
  // payment's retention may be neither lost nor counted twice.
  expect(await send('PUT', 'bills/3', { ...paid, number: '00071' })).toEqual(paid);
});

it('in a currency without cents, accepts a payment of the exact balance, but not of the balance rounded up', async () => {
  const { send, invoice } = await prepareAccount({ country: 'chile' });
  const { balance, currency } = await send('GET', 'invoices/9');
  const pay = (amount: unknown) =>
    send('POST', 'payments', {
      date: invoice.date,
      bankAccount: { id: '1' },
      currency,
      invoices: [{ id: '9', amount }],
    });
  // This needs an invoice whose balance has a fraction, although the country's currency has no
  // cents. With a whole balance, rounding up would change nothing and this payment would be
  // accepted.
  expect((await pay(Math.ceil(Number(balance)))).message).toContain('lo que se debe');
  // Also shows that the refused payment left the balance untouched. The 201 is the HTTP status, as
  // payments have none of their own.
  expect(await pay(balance)).toMatchObject({ status: 201 });
});

// Each row replaces one field of a valid payment of 1 for invoice 8. The row about the currency
// names none itself: invoice 9 has a different one from the payment's default.
it.each([
  ['without a bank account', { bankAccount: null }, 'cuenta'],
  ['of 0', { invoices: [{ id: '8', amount: 0 }] }, 'mayor que 0'],
  ['above the open balance', { invoices: [{ id: '8', amount: 209_582.63 }] }, 'lo que se debe'],
  ['in another currency', { invoices: [{ id: '9', amount: 1 }] }, 'moneda'],
  ['of an unknown invoice', { invoices: [{ id: '99', amount: 1 }] }, '99'],
])('refuses a payment %s, and changes nothing', async (_, changes, reason) => {
  const { send, invoice } = await prepareAccount();
  // `send` turns the list into an object with the positions as keys. That is enough here, because
  // it is merely compared with the same request after the refusal, which shows that no balance or
  // status has changed.
  const before = await send('GET', 'invoices');
  const payment = { date: invoice.date, bankAccount: { id: '1' }, invoices: [{ id: '8', amount: 1 }] };
  expect((await send('POST', 'payments', { ...payment, ...changes })).message).toContain(reason);
  expect(await send('GET', 'invoices')).toEqual(before);
});
