import { beforeEach, expect, it, test, vi } from 'vitest';
import { ServiceError } from '@/core/api';
import { confirm } from '@/core/dialogs';
import { handleSaveError } from '@/core/failures';
import { openOutsidePage } from '@/device/outsidePages';
import type { Choice } from '@/forms/fields';
import { completeContact } from '@/views/contacts/pickers';
import type { InvoiceContext } from '../invoice';
import { fieldsOf } from '../invoiceFields';
import type { Invoice } from '../invoicesService';
import { choose, contextOf, refusalOf, sentLike } from '../testContext';
import mexico from './mexico';

vi.mock('@/core/dialogs', () => ({ confirm: vi.fn() }));
vi.mock('@/device/outsidePages', () => ({ openOutsidePage: vi.fn() }));
vi.mock('@/views/contacts/pickers', async (original) => ({
  ...(await original<object>()),
  completeContact: vi.fn(),
}));
beforeEach(() => void vi.clearAllMocks());

type Case = NonNullable<Parameters<typeof contextOf>[2]>;

const settings = { electronicInvoicing: true, canStampInvoices: true, stampVersion: '3.3' };
const release = (activatedFE4_0: boolean) => ({ settings: { country: { mexico: { activatedFE4_0 } } } });
const regimes = [
  { key: 'NO_REGIME', value: 'None' },
  { key: 'LAW', value: 'Companies', kindOfPerson: 'LEGAL_ENTITY' as const },
  { key: 'SALARIED', value: 'Persons', kindOfPerson: 'PERSON_ENTITY' as const },
];
const open = ({ company, lists, ...more }: Case = {}) =>
  contextOf('mexico', mexico, {
    company: { settings, ...company },
    lists: { release: release(true), regimes, ...lists },
    ...more,
  });

const filled = { regimeClient: 'LAW', paymentType: 'PUE', paymentMethod: 'transfer', cfdiUse: 'G03' };
const ticket = { documentInvoice: 'saleTicket' };
const stored = { paymentType: 'PUE', paymentMethod: 'cash' };

it.each<[string, Case, RegExp | undefined]>([
  ['no client', { typed: { client: null } }, /client/i],
  ['no regime', { typed: { ...filled, regimeClient: '' } }, /Régimen fiscal/],
  [
    'no regime, without a stamp',
    { typed: { ...filled, regimeClient: '', 'stamp.generateStamp': false } },
    undefined,
  ],
  [
    'no regime, with the older version',
    { typed: { ...filled, regimeClient: '', 'stamp.version': '3.3' } },
    undefined,
  ],
  ['no payment type', { typed: { regimeClient: 'LAW' } }, /método de pago/],
  ['no payment method', { typed: { regimeClient: 'LAW', paymentType: 'PUE' } }, /forma de pago/],
  ['half an account number', { typed: { ...filled, accountNumber: '123', cfdiUse: '' } }, /4 dígitos/],
  ['an account number', { typed: { ...filled, accountNumber: '0123' } }, undefined],
  ['no use', { typed: { ...filled, cfdiUse: '' } }, /el uso$/],
  [
    'no use, where none is needed',
    { typed: { ...filled, cfdiUse: '' }, company: { settings: {} } },
    undefined,
  ],
  ['a ticket without a method', { typed: { ...ticket, client: null } }, /forma de pago/],
  ['a ticket', { typed: { ...ticket, client: null, paymentMethod: 'cash' } }, undefined],
  ['a stored one without a use', { stored }, /uso del CFDI/],
  ['a stored one', { stored: { ...stored, cfdiUse: 'G03' } }, undefined],
])('%s', (_, given, refusal) => {
  expect(refusalOf(open(given)) ?? '').toMatch(refusal ?? /^$/);
});

test('a ticket is nobody’s, and the form keeps what an invoice needs', () => {
  const context = open({ typed: { ...filled, ...ticket } });
  const none = { stamp: undefined, cfdiUse: undefined, regimeClient: undefined };
  const sent = { client: { id: '1' }, paymentMethod: 'transfer', ...none };
  expect(sentLike(context, sent)).toEqual(sent);
  context.record.documentInvoice = 'invoice';
  const invoice = {
    client: { id: 3 },
    stamp: { generateStamp: true, version: '4.0' },
    ...filled,
  };
  expect(sentLike(context, invoice)).toMatchObject(invoice);
});

it.each([
  ['what is switched on', release(true), '4.0'],
  ['what is switched off', release(false), '3.3'],
  ['the company where that is unknown', undefined, '3.2'],
])('a new invoice has the version of %s', (_, known, version) => {
  const company = { settings: { ...settings, stampVersion: '3.2' } };
  expect(open({ company, lists: { release: known } }).record.stamp).toEqual({ generateStamp: true, version });
  expect(open({ company: { settings: {} } }).record.stamp).toBeUndefined();
});

it.each([
  ['open', settings, { generateStamp: true }],
  ['draft', settings, undefined],
  ['open', {}, undefined],
] as const)('a corrected one that is %s is stamped where it can be', (status, company, stamp) => {
  expect(sentLike(open({ stored: { status }, company: { settings: company } }), { stamp })).toEqual({
    stamp,
  });
});

const firm = { id: 5, name: 'Palmas', identification: 'hpa990101ab2', regime: 'LAW' };
const person = { id: 6, name: 'Ana', identification: 'DUMA850312AB1', cfdiUse: 'D01', regime: 'SALARIED' };

/** What a select offers, without the value that only shows. */
function offered(context: InvoiceContext, path: string): unknown[] {
  const field = fieldsOf(mexico).find((one) => 'path' in one && one.path === path);
  if (field?.kind !== 'select') throw new Error(`${path} offers nothing`);
  const options = field.options(context) as Choice[];
  return options.filter(({ disabled }) => !disabled).map(({ value }) => value);
}

test('a client brings its regime, and a use that the next one can’t declare goes', () => {
  const context = open();
  choose(context, 'client', person);
  expect(context.record).toMatchObject({ cfdiUse: 'D01', regimeClient: 'SALARIED' });
  expect(offered(context, 'regimeClient')).toEqual(['NO_REGIME', 'SALARIED']);
  choose(context, 'client', firm);
  expect(context.record).toMatchObject({ cfdiUse: undefined, regimeClient: 'LAW' });
  expect(context.record.client).toMatchObject({ name: 'PALMAS', identification: 'HPA990101AB2' });
  expect(offered(context, 'regimeClient')).toEqual(['NO_REGIME', 'LAW']);
  expect(offered(context, 'cfdiUse')).not.toContain('D01');
  choose(context, 'client', { ...firm, identification: 'HPA' });
  expect(offered(context, 'regimeClient')).toEqual(['NO_REGIME']);
  choose(context, 'client', { id: 7, name: 'Eva' });
  expect(offered(context, 'regimeClient')).toHaveLength(3);
});

test('the uses of a stored invoice are those of its client, as far as that is known', () => {
  const context = open({ stored: { client: { id: 5, name: 'Palmas' } }, company: { settings } });
  expect(offered(context, 'cfdiUse')).toContain('D01');
  context.contact = firm;
  expect(offered(context, 'cfdiUse')).not.toContain('D01');
  choose(context, 'client', person);
  expect(offered(context, 'cfdiUse')).toContain('D01');
});

test('what is paid later has no method yet, and only accounts have a number', () => {
  const context = open({ typed: { ...filled, accountNumber: '12' } });
  expect(offered(context, 'paymentMethod')).toHaveLength(19);
  choose(context, 'paymentType', 'PPD');
  expect(offered(context, 'paymentMethod')).toEqual(['other']);
  expect(context.record.paymentMethod).toBe('transfer');
  choose(context, 'paymentMethod', 'other');
  expect(context.record.accountNumber).toBeUndefined();
});

test('a client is completed without touching what was agreed for the invoice', async () => {
  const context = open({ typed: { client: firm, seller: { id: 2, name: 'Eva' }, term: 30 } });
  const notice = fieldsOf(mexico).find((field) => field.kind === 'info' && field.isWarning);
  if (notice?.kind !== 'info') throw new Error('Nothing tells what is missing');
  expect(notice.when!(context)).toBe(true);
  await notice.edit!(context);
  expect(context.record.client).toBe(firm);

  const address = { country: 'MEX', zipCode: '03100' };
  const seller = { id: 9, name: 'Other' };
  vi.mocked(completeContact).mockResolvedValue({ ...firm, thirdType: 'NATIONAL', address, seller });
  await notice.edit!(context);
  expect(notice.when!(context)).toBe(false);
  expect(context.record).toMatchObject({ seller: { id: 2 }, term: 30, regimeClient: 'LAW' });
});

test('a company without a certificate is led to where it sets one up', async () => {
  const refused = new ServiceError('invoices', 400, '', { code: 3030, message: 'CSD' });
  const refuse = () => handleSaveError(refused, { code: mexico.failures });
  await refuse();
  expect(openOutsidePage).not.toHaveBeenCalled();
  vi.mocked(confirm).mockResolvedValue(true);
  await refuse();
  expect(openOutsidePage).toHaveBeenCalledWith(expect.stringMatching(/\/company\/edit$/));
});

it.each([
  ['saleTicket', undefined, /^Hemos registrado tu /],
  ['invoice', { generateStamp: true }, /certificación.* SAT$/],
  ['invoice', undefined, /^$/],
])('a saved %s with the stamp %o', (documentType, stamp, text) => {
  const saved = { numberTemplate: { documentType }, stamp } as Invoice;
  const said = mexico.confirmation!(saved, open()) ?? '';
  expect(typeof said === 'string' ? said : said.alert).toMatch(text);
});
