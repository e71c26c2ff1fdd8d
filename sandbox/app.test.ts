import { expect, it, vi } from 'vitest';
import { namedAccounts } from './accounts';
import { sandbox } from './app';
import { countries } from './demo/countries';

async function call(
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
  const text = await response.text();
  const body: unknown = text ? JSON.parse(text) : undefined;
  return { status: response.status, body };
}

const main = '/main/api/v1';
const login = (body: object) => call('POST', `${main}/login?fields=jwt`, { body });
const password = 'ledmor-demo';

async function account(traits: object = {}): Promise<{ email: string; jwt: string }> {
  return (await call('POST', '/accounts', { body: traits })).body as { email: string; jwt: string };
}

it.each([
  ['a wrong password', { email: 'peru@ledmor.example', password: 'x' }, 400, 22017],
  ['an unknown address', { email: 'nobody@ledmor.example', password }, 400, 22011],
  ['a disabled user', { email: 'disabled@ledmor.example', password }, 400, 22009],
  ['a password that has to change', { email: 'new-password@ledmor.example', password }, 400, 22034],
  ['an unknown Google account', { googleIdToken: 'demo:nobody@mail.example' }, 404, 404],
  ['a link that nobody sent', { ledmorToken: 'x' }, 400, 401],
])('refuses %s at sign-in', async (_, body, status, code) => {
  expect(await login(body)).toMatchObject({ status, body: { code } });
});

it.each([...namedAccounts].filter(([, { state }]) => !state))(
  'signs in to %s, and answers with its company',
  async (name, { country }) => {
    const { body } = await login({ email: `${name}@ledmor.example`, password });
    const company = await call('GET', `${main}/company`, body as { jwt: string });
    expect(company).toMatchObject({ status: 200, body: { applicationVersion: country } });
  },
);

it('knows a session again after a restart', async () => {
  const { jwt, email } = await account({ country: 'chile', deny: ['company.edit'] });
  vi.resetModules();
  const { sandbox: restarted } = await import('./app');
  const user = await call('GET', `${main}/users/self`, { jwt }, restarted);
  expect(user.body).toMatchObject({ email, permissions: { company: { edit: 'deny' } } });
});

it('wants a session and the right', async () => {
  const { jwt } = await account({ deny: ['edit', 'reports.view-dashboard-info'] });
  expect((await call('GET', `${main}/company`)).status).toBe(401);
  expect((await call('PUT', `${main}/company`, { jwt, body: {} })).status).toBe(403);
  const report = await call('GET', '/web/api/v1/reports?type=income&from=2027-01-01&to=2027-01-02', { jwt });
  expect(report).toMatchObject({ status: 403, body: { code: 901 } });
});

it.each([
  [
    'merges records',
    {},
    { address: { city: 'Cali', cityTemp: { id: 1 } }, nameString: 'Sol', tempFiscalResp5: true },
    { address: { city: 'Cali', department: 'Antioquia' } },
  ],
  [
    'joins a name',
    {},
    { name: { firstName: 'Ana', lastName: 'Ruiz' } },
    { name: 'Ana Ruiz', nameObject: { firstName: 'Ana' } },
  ],
  [
    'keeps its number where it was sent',
    {},
    { identificationObject: { number: '5' } },
    { identification: '900123456', identificationObject: { number: '5' } },
  ],
  ['names a regime', {}, { regime: 'SIMPLIFIED_REGIME' }, { regime: 'No responsable del IVA' }],
  ['keeps the precision as text', {}, { decimalPrecision: 3 }, { decimalPrecision: '3' }],
])('a changed company %s', async (_, traits, body, expected) => {
  const { jwt } = await account(traits);
  await call('PUT', `${main}/company`, { jwt, body });
  const company = (await call('GET', `${main}/company`, { jwt })).body as object;
  expect(company).toMatchObject(expected);
  expect(JSON.stringify(company)).not.toMatch(/temp|nameString/i);
});

it('signs up, then in by a link that counts once', async () => {
  const email = 'mariana@tienda.example';
  const body = { email, password: 'Secreta-2027', name: email, applicationVersion: '', language: 'es' };
  const signUp = (changes = {}) =>
    call('POST', `${main}/company?fields=jwt`, { body: { ...body, ...changes } });
  expect((await signUp({ password: 'Mariana-2027' })).body).toMatchObject({ code: 6004 });
  const { jwt } = (await signUp()).body as { jwt: string };
  expect((await call('GET', `${main}/company`, { jwt })).body).toMatchObject({
    name: email,
    phone: '',
    applicationVersion: 'other',
  });
  expect((await signUp()).body).toEqual({ code: 6004 });

  await call('POST', '/eco/v1/auth/send-magic-link', {
    body: { email, type: 'login', productKey: 'ledmor-mobile' },
  });
  const page = await (await sandbox.request(`/sandbox/mailbox?to=${email}`)).text();
  const ledmorToken = /token=([\w-]+)&amp;solution=ledmor-mobile"/.exec(page)?.[1];
  expect((await login({ ledmorToken })).status).toBe(200);
  expect((await login({ ledmorToken })).status).toBe(400);
});

it('switches two-step on with the first right code', async () => {
  const { jwt, email } = await account();
  const validate = (code: string) => call('POST', '/eco/v1/a2f/token/validate', { body: { email, code } });
  const isActive = async () =>
    (await call('GET', `/eco/v1/a2f/is-active?email=${encodeURIComponent(email)}`)).body as object;
  await validate('246810');
  expect(await isActive()).toMatchObject({ isA2fActive: false });
  await call('POST', '/eco/v1/a2f/token/key', { jwt, body: { email } });
  expect((await validate('000000')).body).toEqual({ verified: false });
  expect((await validate('246810')).body).toEqual({ verified: true });
  expect(await isActive()).toMatchObject({ isA2fActive: true, version: 'colombia' });
});

it('fails only for the account that was told to, and as often', async () => {
  const [told, other] = [await account(), await account()];
  await call('POST', '/faults', { body: { email: told.email, kind: '429', path: '/taxes' } });
  const statuses = [];
  for (const [path, { jwt }] of [
    ['company', told],
    ['taxes', other],
    ['taxes', told],
    ['taxes', told],
  ] as const) {
    statuses.push((await call('GET', `${main}/${path}`, { jwt })).status);
  }
  expect(statuses).toEqual([200, 200, 429, 200]);
});

it('can fail a sign-up, whose address has no account yet', async () => {
  const body = { email: 'new@tienda.example', password: 'Secreta-2027' };
  await call('POST', '/faults', { body: { email: body.email, kind: '500' } });
  const signUp = async () => (await call('POST', `${main}/company?fields=jwt`, { body })).status;
  expect([await signUp(), await signUp()]).toEqual([500, 201]);
});

it('makes whole records of what an item was sent with', async () => {
  const { jwt } = await account({ country: 'mexico' });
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
  const created = (await call('POST', `${main}/items`, { jwt, body })).body as { id: string };
  expect((await call('GET', `${main}/items/${created.id}`, { jwt })).body).toEqual({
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

it.each([
  ['no name', { name: ' ' }, 'nombre'],
  ['a price of 0', { price: [{ price: 0 }] }, 'precio'],
  ['two base prices', { price: [{ price: 5 }, { idPriceList: 1, price: 4 }] }, 'un solo precio'],
  ['an unknown tax', { tax: [{ id: 99 }] }, 'registro 99'],
  ['an unknown price list', { price: [{ price: 5 }, { idPriceList: 98, price: 4 }] }, 'registro 98'],
  ["another country's unit", { inventory: { unit: 'H87' } }, '"code":1013'],
])('refuses an item with %s', async (_, changes, reason) => {
  const { jwt } = await account();
  const body = { name: 'Pan', price: [{ price: 5 }], ...changes };
  const answer = await call('POST', `${main}/items`, { jwt, body });
  expect(answer.status).toBe(400);
  expect(JSON.stringify(answer.body)).toContain(reason);
});

it('keeps the stock of an item by what was sold of it', async () => {
  const { jwt } = await account();
  const item = (await call('GET', `${main}/items/1`, { jwt })).body as object;
  const save = async (inventory: object) =>
    ((await call('PUT', `${main}/items/1`, { jwt, body: { ...item, inventory } })).body as typeof before)
      .inventory;
  const before = item as { inventory: { unitCost: number; availableQuantity: number; warehouses: object[] } };
  const { unitCost, warehouses } = before.inventory;
  expect(before.inventory).toMatchObject({ availableQuantity: 41 });

  const more = [{ ...warehouses[0], initialQuantity: 45 }, warehouses[1]];
  expect(await save({ warehouses: more, availableQuantity: 0 })).toMatchObject({
    unitCost,
    initialQuantity: 57,
    availableQuantity: 46,
  });
  const [{ inventory: inOne }] = (
    await call('GET', `${main}/items/query?query=pan-01&idWarehouse=2`, { jwt })
  ).body as [typeof before];
  expect(inOne.availableQuantity).toBe(9);
  expect(await save({ unit: 'unit', unitCost: null })).toEqual({ unit: 'unit' });
});

it('deletes only items that no document names', async () => {
  const { jwt } = await account();
  expect((await call('DELETE', `${main}/items/1`, { jwt })).status).toBe(400);
  expect((await call('DELETE', `${main}/items/8`, { jwt })).status).toBe(200);
  expect((await call('GET', `${main}/items/8`, { jwt })).status).toBe(404);
});

it("gives an item's file back, unless it is of another kind", async () => {
  const { jwt } = await account();
  const upload = async (file: File) => {
    const body = new FormData();
    body.append('image', file);
    const headers = { Authorization: `Bearer ${jwt}` };
    const answer = await sandbox.request(`/sandbox${main}/items/1/attachment`, {
      method: 'POST',
      headers,
      body,
    });
    return (await answer.json()) as { url: string; code?: number };
  };
  expect(await upload(new File(['x'], 'a.txt', { type: 'text/plain' }))).toMatchObject({ code: 1712 });
  const { url } = await upload(new File(['abc'], 'a.png', { type: 'image/png' }));
  const { images } = (await call('GET', `${main}/items/1`, { jwt })).body as { images: object[] };
  expect(images.at(-1)).toEqual({ name: 'a.png', url });
  expect(await (await sandbox.request(url)).text()).toBe('abc');
});

const details = 'fields=includePdf,estimate,url,remissions,comments,xml,invoices,invoice';

interface Sold extends Record<string, unknown> {
  id: string;
  total: number;
  items: Record<string, unknown>[];
}

/** Somebody who sells: calls that answer with the body, and what an invoice needs at least. */
async function seller(traits: object = {}) {
  const { jwt } = await account(traits);
  const ask = async (method: string, path: string, body?: object): Promise<Sold> => {
    const answer = await call(method, `${main}/${path}`, { jwt, body });
    return { status: answer.status, ...(answer.body as Sold) };
  };
  const date = new Date().toISOString().slice(0, 10);
  const line = { id: '1', name: 'Pan', price: 100, quantity: 1 };
  const invoice = { date, client: { id: '1' }, numberTemplate: { id: '1' }, items: [line] };
  return { jwt, ask, line, invoice };
}

it.each(Object.keys(countries))('in %s, documents that are sent back stay as they were', async (country) => {
  const { jwt, ask } = await seller({ country });
  for (const kind of ['invoices', 'estimates', 'remissions']) {
    const rows = (await call('GET', `${main}/${kind}`, { jwt })).body as Sold[];
    expect(rows.length).toBeGreaterThan(4);
    for (const { id, status } of rows) {
      if (kind === 'remissions' && status !== 'open') continue;
      const before = await ask('GET', `${kind}/${id}?${details}`);
      expect(await ask('PUT', `${kind}/${id}`, before)).toMatchObject({ id, status });
      expect(await ask('GET', `${kind}/${id}?${details}`)).toEqual(before);
    }
  }
});

it.each([
  ['a discount before the tax', [{ price: 10, quantity: 3, discount: 10, tax: [{ id: 1 }] }], 32.13],
  ['all taxes of a line', [{ price: '100', quantity: 1, tax: [{ id: 1 }, { id: 4 }] }], 127],
  ['each tax by itself', Array(2).fill({ price: 0.13, quantity: 1, tax: [{ id: 1 }] }), 0.3],
  ['a discount with its reason', [{ price: 50, quantity: 2, discount: { discount: 5, nature: 'x' } }], 95],
])('adds up %s', async (_, lines: object[], total) => {
  const { ask, line, invoice } = await seller();
  const stored = await ask('POST', 'invoices', {
    ...invoice,
    items: lines.map((own) => ({ ...line, ...own })),
  });
  expect(stored).toMatchObject({ status: 'open', total, balance: total });
});

it('bills an estimate and a remission, which is free again once the invoice lets it go', async () => {
  const { ask, invoice, line } = await seller();
  const sold = await ask('POST', 'invoices', { ...invoice, estimate: 3, remissions: [5], items: [line] });
  expect(sold.items.map(({ remission }) => remission)).toEqual([undefined, '5', '5']);
  expect(await ask('GET', 'estimates/3?fields=invoices')).toMatchObject({
    status: 'billed',
    invoices: [{ id: sold.id, total: sold.total }],
  });
  expect((await ask('GET', 'remissions/5')).status).toBe('closed');
  expect((await ask('POST', 'invoices', { ...invoice, remissions: [5] })).message).toContain('facturar');

  expect((await ask('PUT', `invoices/${sold.id}`, { ...sold, remissions: [] })).total).toBe(100);
  expect((await ask('GET', 'remissions/5')).status).toBe('open');
});

it('takes what is sold out of the stock, puts what is bought there, and moves nothing for a draft', async () => {
  const { ask, invoice, line } = await seller();
  const left = async () => {
    const { inventory } = await ask('GET', 'items/1?idWarehouse=2');
    return (inventory as { availableQuantity: number }).availableQuantity;
  };
  const draft = { ...invoice, status: 'draft', warehouse: { id: 2 }, items: [{ ...line, quantity: 4 }] };
  const { id } = await ask('POST', 'invoices', draft);
  expect(await left()).toBe(9);
  await ask('POST', `invoices/${id}/open`, { stamp: { generateStamp: false } });
  expect(await left()).toBe(5);
  await ask('PUT', `invoices/${id}`, { ...draft, status: 'open', items: [line] });
  expect(await left()).toBe(8);
  const bill = (quantity: number) =>
    purchase({ warehouse: { id: 2 }, purchases: { items: [{ ...line, quantity }] } });
  const bought = await ask('POST', 'bills', bill(6));
  expect(await left()).toBe(14);
  await ask('PUT', `bills/${bought.id}`, bill(2));
  expect(await left()).toBe(10);
});

it.each([
  ['no client', { client: null }, 'cliente'],
  ['no line', { items: [] }, 'producto'],
  ['no numbering', { numberTemplate: null }, 'numeración'],
  ['a number that is taken', { numberTemplate: { id: '2', prefix: '', number: 7 } }, 'en uso'],
  ['a rate of 0', { currency: { code: 'USD', exchangeRate: 0 } }, 'tasa'],
  ['a date in a closed year', { date: '2020-05-01' }, '101099'],
])('refuses an invoice with %s', async (_, changes, reason) => {
  const { ask, invoice } = await seller();
  await ask('POST', 'invoices', { ...invoice, numberTemplate: { id: '2', prefix: '', number: '7' } });
  const answer = await ask('POST', 'invoices', { ...invoice, ...changes });
  expect(answer.status).toBe(400);
  expect(JSON.stringify(answer)).toContain(reason);
});

it('saves an invoice for somebody without identification, but does not stamp it', async () => {
  const { ask, invoice } = await seller();
  const { id: client } = await ask('POST', 'contacts', { name: 'Ana' });
  const sent = { ...invoice, stamp: { generateStamp: true } };
  const refused = await ask('POST', 'invoices', { ...sent, client: { id: client } });
  const { id } = refused.invoice as Sold;
  expect(refused).toMatchObject({
    status: 400,
    error: { message: expect.stringContaining('identificación') as string },
  });
  expect(await ask('GET', `invoices/${id}`)).not.toHaveProperty('stamp');

  await ask('PUT', `invoices/${id}`, { client: { id: 1 }, stamp: { generateStamp: true } });
  const state = async () => (await ask('GET', `invoices/${id}`)).stamp;
  expect(await state()).toMatchObject({ legalStatus: 'STAMPED_AND_WAITING_RESPONSE' });
  expect(await state()).toMatchObject({ legalStatus: 'STAMPED_AND_ACCEPTED' });
});

it('finds invoices by what people type of them', async () => {
  const { jwt } = await seller({ country: 'peru' });
  const find = async (query: string) =>
    ((await call('GET', `${main}/invoices?${query}`, { jwt })).body as Sold[]).map(({ id }) => id);
  expect(await find('numberTemplate_fullNumber=f001123')).toEqual(['15']);
  expect(await find('client_name=palmas&status=closed&date=')).toEqual(['2']);
});

it('has a transportation receipt accepted by the second look, and closed to changes from then on', async () => {
  const { jwt } = await seller({ country: 'peru' });
  const path = `${main}/transportation-receipts`;
  const find = async (query: string) => {
    const { body } = await call('GET', `${path}?${query}`, { jwt });
    return (body as Sold[]).map(({ id, stamp }) => [id, (stamp as Sold | undefined)?.emissionStatus]);
  };
  const change = { client: 2, items: [{ id: 1, quantity: 1 }], date: new Date().toISOString().slice(0, 10) };
  const stamped = { ...change, numberTemplate: { id: 7 }, stamp: { generateStamp: true } };
  expect(await call('PUT', `${path}/11`, { jwt, body: stamped })).toMatchObject({ status: 200 });
  expect(await find('number=t001123&status=')).toEqual([['11', 'STAMPED_AND_WAITING_RESPONSE']]);
  expect(await find('number=t001123')).toEqual([['11', 'STAMPED_AND_ACCEPTED']]);
  expect(await call('PUT', `${path}/11`, { jwt, body: stamped })).toMatchObject({ status: 400 });
  expect(await call('PUT', `${path}/5`, { jwt, body: stamped })).toMatchObject({ status: 200 });
  expect((await find('number_invoice=F001-112')).map(([id]) => id)).toEqual(['7']);
});

/** A bill for bread, and what else was bought without an item. */
const purchase = (more: object = {}) => ({
  date: new Date().toISOString().slice(0, 10),
  dueDate: new Date().toISOString().slice(0, 10),
  provider: { id: '3' },
  purchases: {
    items: [{ id: '10', name: 'Leche', price: 0.333, quantity: 1, tax: [{ id: 1 }], priceTemp: 1 }],
    categories: [{ id: 5110, name: 'Arriendo', typeItem: 'category', price: '100', quantity: 1 }],
  },
  ...more,
});

it('adds a bill up, and has what is left out of it gone', async () => {
  const { jwt, ask } = await seller();
  const latest = async () => (await call('GET', `${main}/bills?item_id=10&limit=1`, { jwt })).body;
  expect(await latest()).toEqual([]);
  const retentions = [{ id: '2', amount: 100.4 }];
  const { id } = await ask('POST', 'bills', purchase({ observations: 'x', number: 'A-1', retentions }));
  const stored = await ask('GET', `bills/${id}`);
  expect(stored).toMatchObject({ status: 'closed', total: 100.4, balance: 0, retentionsTotal: 100.4 });
  expect(stored.purchases).toEqual({
    items: [expect.not.objectContaining({ priceTemp: 1 })],
    categories: [expect.not.objectContaining({ typeItem: 'category' })],
  });
  expect(await latest()).toEqual([expect.objectContaining({ id })]);

  await ask('PUT', 'bills/6', purchase({ number: '7', numberTemplate: { prexif: null } }));
  const changed = await ask('GET', 'bills/6');
  expect(changed).toMatchObject({ status: 'open', numberTemplate: { prefix: 'FC', number: '7' } });
  expect(changed).not.toHaveProperty('observations');
});

it.each([
  ['no provider', { provider: {} }, 'proveedor'],
  ['a provider that nobody knows', { provider: { id: 99 } }, '99'],
  ['no line', { purchases: { items: [], categories: [] } }, 'concepto'],
  ['a date in a closed year', { date: '2020-05-01' }, '101099'],
])('refuses a bill with %s', async (_, changes, reason) => {
  const { ask } = await seller();
  const answer = await ask('POST', 'bills', purchase(changes));
  expect(answer.status).toBe(400);
  expect(JSON.stringify(answer)).toContain(reason);
});

it("keeps the number that it gave to an informal provider's bill", async () => {
  const { ask } = await seller({ country: 'republicaDominicana' });
  const bill = purchase({ informalProvider: true });
  const { id } = await ask('POST', 'bills', bill);
  await ask('POST', 'bills', bill);
  const numberTemplate = { prefix: 'B11', number: '00000124' };
  expect(await ask('PUT', `bills/${id}`, bill)).toMatchObject({ numberTemplate });
});

it('mails an estimate, with its file, to whoever has an address', async () => {
  const { ask } = await seller();
  const mail = (emails: string[]) => ask('POST', 'estimates/3/email', { emails, sendCopyToUser: false });
  expect((await mail(['ana@tienda'])).message).toContain('no es un correo');
  expect((await mail(['full@ledmor.example'])).code).toBe(3057);
  await mail(['Ana@tienda.example']);
  const mailbox = await (await sandbox.request('/sandbox/mailbox?to=ana@tienda.example')).text();
  const [, link = ''] = /href="(.*\/estimates\/3\.pdf)"/.exec(mailbox) ?? [];
  expect((await sandbox.request(link)).headers.get('Content-Type')).toBe('application/pdf');
});

it('counts what was withheld of a payment as paid of its bill, whose own save leaves it there', async () => {
  const { ask, invoice } = await seller();
  const payment = {
    date: invoice.date,
    bankAccount: { id: '1' },
    bills: [{ id: '3', amount: 1000, retentions: [{ id: '2', amount: 25 }] }],
  };
  await ask('POST', 'payments', payment);
  const paid = await ask('GET', 'bills/3');
  expect(paid).toMatchObject({
    payments: [{ amount: 83_520 }, { amount: 1000 }],
    totalPaid: 84_545,
    retentionsTotal: 0,
    balance: 82_495,
  });
  expect(await ask('PUT', 'bills/3', { ...paid, number: '00071' })).toEqual(paid);
});

it('takes no more than what is open where there are no cents', async () => {
  const { ask, invoice } = await seller({ country: 'chile' });
  const { balance, currency } = await ask('GET', 'invoices/9');
  const pay = (amount: unknown) =>
    ask('POST', 'payments', {
      date: invoice.date,
      bankAccount: { id: '1' },
      currency,
      invoices: [{ id: '9', amount }],
    });
  expect((await pay(Math.ceil(Number(balance)))).message).toContain('lo que se debe');
  expect(await pay(balance)).toMatchObject({ status: 201 });
});

it.each([
  ['without an account', { bankAccount: null }, 'cuenta'],
  ['of nothing', { invoices: [{ id: '8', amount: 0 }] }, 'mayor que 0'],
  ['of more than is open', { invoices: [{ id: '8', amount: 209_582.63 }] }, 'lo que se debe'],
  ['in another currency', { invoices: [{ id: '9', amount: 1 }] }, 'moneda'],
  ['of an invoice that nobody knows', { invoices: [{ id: '99', amount: 1 }] }, '99'],
])('refuses a payment %s, and changes nothing', async (_, changes, reason) => {
  const { ask, invoice } = await seller();
  const before = await ask('GET', 'invoices');
  const payment = { date: invoice.date, bankAccount: { id: '1' }, invoices: [{ id: '8', amount: 1 }] };
  expect((await ask('POST', 'payments', { ...payment, ...changes })).message).toContain(reason);
  expect(await ask('GET', 'invoices')).toEqual(before);
});
