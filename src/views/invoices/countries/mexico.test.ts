/*
 * Runs the Mexican invoice rules through the shared test context and compares the error shown, the
 * sent fields, the selectable options and the messages. A case starts from typed values for a new
 * invoice or stored values for an existing one, combined with company settings and lists that
 * `newContext` fills in. Dialogs, outside pages and `completeContact` are mocked, so a test
 * decides what the user answers. Recorded calls are cleared before each test.
 */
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
import { changeField, contextOf, type ContextOptions, errorOf, sentFields } from '../testContext';
import mexico from './mexico';

vi.mock('@/core/dialogs', () => ({ confirm: vi.fn() }));
vi.mock('@/device/outsidePages', () => ({ openOutsidePage: vi.fn() }));
// Only `completeContact` is replaced; the other exports of the module stay real.
vi.mock('@/views/contacts/pickers', async (original) => ({
  ...(await original<object>()),
  completeContact: vi.fn(),
}));
// Forgets earlier calls, which the `not.toHaveBeenCalled` check below relies on. `void` keeps the
// hook from returning a value, because Vitest would run a returned function as cleanup.
beforeEach(() => void vi.clearAllMocks());

/**
 * The company's version 3.3 makes the CFDI use required, even though the feature flag in
 * `newContext` gives new invoices version 4.0. So by default both the regime and the CFDI use are
 * checked.
 */
const settings = { electronicInvoicing: true, canStampInvoices: true, stampVersion: '3.3' };
const withCfdi4 = (activatedFE4_0: boolean) => ({ settings: { country: { mexico: { activatedFE4_0 } } } });
const regimes = [
  { key: 'NO_REGIME', value: 'None' },
  { key: 'LAW', value: 'Companies', kindOfPerson: 'LEGAL_ENTITY' as const },
  { key: 'SALARIED', value: 'Persons', kindOfPerson: 'PERSON_ENTITY' as const },
];
/**
 * The merge is shallow: a case with `company: { settings: {} }` loses all default settings, and
 * `lists: { remoteConfig: undefined }` really removes the feature flags.
 */
const newContext = ({ company, lists, ...more }: ContextOptions = {}) =>
  contextOf('mexico', mexico, {
    company: { settings, ...company },
    lists: { remoteConfig: withCfdi4(true), regimes, ...lists },
    ...more,
  });

/**
 * Complete enough to pass each check. `transfer` is paid from an account, but the account number
 * may stay empty.
 */
const filled = { regimeClient: 'LAW', paymentType: 'PUE', paymentMethod: 'transfer', cfdiUse: 'G03' };
const ticket = { documentInvoice: 'saleTicket' };
/**
 * Has no regime: the case "a stored invoice" passes without one.
 */
const stored = { paymentType: 'PUE', paymentMethod: 'cash' };

// Where several values are missing, the expected text is that of the earliest failing check. With
// the account number "123" and no CFDI use, the message about the 4 digits wins. The pattern `/el
// uso$/` fits only the message for new invoices, as the one for stored invoices goes on with "del
// CFDI".
it.each<[string, ContextOptions, RegExp | undefined]>([
  ['no client', { typed: { client: null } }, /client/i],
  ['no regime', { typed: { ...filled, regimeClient: '' } }, /Régimen fiscal/],
  [
    'no regime in an invoice that is not stamped',
    { typed: { ...filled, regimeClient: '', 'stamp.generateStamp': false } },
    undefined,
  ],
  [
    'no regime in an invoice with CFDI 3.3',
    { typed: { ...filled, regimeClient: '', 'stamp.version': '3.3' } },
    undefined,
  ],
  ['no payment type', { typed: { regimeClient: 'LAW' } }, /método de pago/],
  ['no payment method', { typed: { regimeClient: 'LAW', paymentType: 'PUE' } }, /forma de pago/],
  [
    'an account number of 3 digits, and no CFDI use',
    { typed: { ...filled, accountNumber: '123', cfdiUse: '' } },
    /4 dígitos/,
  ],
  ['an account number of 4 digits', { typed: { ...filled, accountNumber: '0123' } }, undefined],
  ['no CFDI use, if the company uses CFDI 3.3', { typed: { ...filled, cfdiUse: '' } }, /el uso$/],
  [
    'no CFDI use, if the company does not use CFDI 3.3',
    { typed: { ...filled, cfdiUse: '' }, company: { settings: {} } },
    undefined,
  ],
  ['a ticket without a payment method', { typed: { ...ticket, client: null } }, /forma de pago/],
  ['a ticket', { typed: { ...ticket, client: null, paymentMethod: 'cash' } }, undefined],
  ['a stored invoice without a CFDI use', { stored }, /uso del CFDI/],
  ['a stored invoice', { stored: { ...stored, cfdiUse: 'G03' } }, undefined],
])('%s: the error is $2', (_, options, error) => {
  // No error becomes an empty string, which `/^$/` matches, so an unexpected message fails the
  // case too.
  expect(errorOf(newContext(options)) ?? '').toMatch(error ?? /^$/);
});

test('a sale ticket is sent with the generic client and without CFDI data, but the form keeps the entered values for an invoice', () => {
  // `ticket` comes last, so the record is a ticket that still holds all the values entered for an
  // invoice.
  const context = newContext({ typed: { ...filled, ...ticket } });
  const none = { stamp: undefined, cfdiUse: undefined, regimeClient: undefined };
  const sent = { client: { id: '1' }, paymentMethod: 'transfer', ...none };
  expect(sentFields(context, sent)).toEqual(sent);
  // Switches the same record back. The values can only reappear if the ticket's body left the
  // record untouched.
  context.record.documentInvoice = 'invoice';
  const invoice = {
    client: { id: 3 },
    stamp: { generateStamp: true, version: '4.0' },
    ...filled,
  };
  expect(sentFields(context, invoice)).toMatchObject(invoice);
});

it.each([
  ['4.0 if it is switched on', withCfdi4(true), '4.0'],
  ['3.3 if 4.0 is switched off', withCfdi4(false), '3.3'],
  ['of the company if the feature flags are missing', undefined, '3.2'],
])('a new invoice has the CFDI version %s', (_, remoteConfig, version) => {
  // The company's version is 3.2 here, so that the fallback can't be mistaken for either result of
  // the feature flag.
  const company = { settings: { ...settings, stampVersion: '3.2' } };
  expect(newContext({ company, lists: { remoteConfig } }).record.stamp).toEqual({
    generateStamp: true,
    version,
  });
  // Without `canStampInvoices`, a new invoice gets no stamp at all, whatever the flags say.
  expect(newContext({ company: { settings: {} } }).record.stamp).toBeUndefined();
});

// Both conditions are needed: the draft fails on its status, and the last case on the missing
// `canStampInvoices` setting.
it.each([
  ['open', settings, { generateStamp: true }],
  ['draft', settings, undefined],
  ['open', {}, undefined],
] as const)(
  'an edited invoice with the status "%s" and the settings %o is sent with the stamp %o',
  (status, company, stamp) => {
    expect(sentFields(newContext({ stored: { status }, company: { settings: company } }), { stamp })).toEqual(
      { stamp },
    );
  },
);

/**
 * The tax number has 12 characters, the length for companies, and a person's has 13. It is in
 * lower case to show that choosing the client turns it into capitals.
 */
const firm = { id: 5, name: 'Palmas', identification: 'hpa990101ab2', regime: 'LAW' };
const person = { id: 6, name: 'Ana', identification: 'DUMA850312AB1', cfdiUse: 'D01', regime: 'SALARIED' };

/** The options of a select that can be chosen. */
function optionsOf(context: InvoiceContext, path: string): unknown[] {
  // Info fields have no `path`, hence the `in` test before the comparison.
  const select = fieldsOf(mexico).find((field) => 'path' in field && field.path === path);
  if (select?.kind !== 'select') throw new Error(`${path} is no select`);
  const options = select.options(context) as Choice[];
  // Options that no longer fit may stay in the list as disabled, so these are dropped before
  // comparing.
  return options.filter(({ disabled }) => !disabled).map(({ value }) => value);
}

test('choosing another client sets the regime, and clears a CFDI use that the client can’t have', () => {
  const context = newContext();
  changeField(context, 'client', person);
  expect(context.record).toMatchObject({ cfdiUse: 'D01', regimeClient: 'SALARIED' });
  expect(optionsOf(context, 'regimeClient')).toEqual(['NO_REGIME', 'SALARIED']);
  // D01 is a use for persons. The firm brings no use of its own, so the field ends up empty
  // instead of keeping the person's value.
  changeField(context, 'client', firm);
  expect(context.record).toMatchObject({ cfdiUse: undefined, regimeClient: 'LAW' });
  expect(context.record.client).toMatchObject({ name: 'PALMAS', identification: 'HPA990101AB2' });
  expect(optionsOf(context, 'regimeClient')).toEqual(['NO_REGIME', 'LAW']);
  expect(optionsOf(context, 'cfdiUse')).not.toContain('D01');
  // Three characters fit neither a company nor a person, which leaves only the regime without a
  // `kindOfPerson`.
  changeField(context, 'client', { ...firm, identification: 'HPA' });
  expect(optionsOf(context, 'regimeClient')).toEqual(['NO_REGIME']);
  // With no tax number there is nothing to filter by, so all three regimes can be chosen.
  changeField(context, 'client', { id: 7, name: 'Eva' });
  expect(optionsOf(context, 'regimeClient')).toHaveLength(3);
});

test('the CFDI uses depend on the client’s current contact record, once it is loaded', () => {
  // The stored client has no tax number. Until the contact is loaded, no CFDI use can be ruled
  // out.
  const context = newContext({ stored: { client: { id: 5, name: 'Palmas' } }, company: { settings } });
  expect(optionsOf(context, 'cfdiUse')).toContain('D01');
  context.contact = firm;
  expect(optionsOf(context, 'cfdiUse')).not.toContain('D01');
  // The loaded contact still belongs to the firm, so it must no longer count once another client
  // is chosen.
  changeField(context, 'client', person);
  expect(optionsOf(context, 'cfdiUse')).toContain('D01');
});

test('deferred payments only have the method "other", which clears the account number', () => {
  const context = newContext({ typed: { ...filled, accountNumber: '12' } });
  // `PUE` allows each method except "other".
  expect(optionsOf(context, 'paymentMethod')).toHaveLength(19);
  changeField(context, 'paymentType', 'PPD');
  expect(optionsOf(context, 'paymentMethod')).toEqual(['other']);
  // Changing the payment type only limits the options. The method chosen before stays in the
  // record until the user picks another.
  expect(context.record.paymentMethod).toBe('transfer');
  changeField(context, 'paymentMethod', 'other');
  expect(context.record.accountNumber).toBeUndefined();
});

test('completing the client’s data keeps the invoice’s seller and term', async () => {
  const context = newContext({ typed: { client: firm, seller: { id: 2, name: 'Eva' }, term: 30 } });
  const notice = fieldsOf(mexico).find((field) => field.kind === 'info' && field.isWarning);
  if (notice?.kind !== 'info') throw new Error('There is no notice about missing data');
  expect(notice.when!(context)).toBe(true);
  // The mock returns undefined here, as if nothing had been completed, and the client must remain
  // the very same object.
  await notice.edit!(context);
  expect(context.record.client).toBe(firm);

  const address = { country: 'MEX', zipCode: '03100' };
  const seller = { id: 9, name: 'Other' };
  // The completed contact brings a seller of its own, which must not replace the seller with id 2
  // on the invoice.
  vi.mocked(completeContact).mockResolvedValue({ ...firm, thirdType: 'NATIONAL', address, seller });
  await notice.edit!(context);
  expect(notice.when!(context)).toBe(false);
  expect(context.record).toMatchObject({ seller: { id: 2 }, term: 30, regimeClient: 'LAW' });
});

test('if the company has no certificate, the user can open the page to set one up', async () => {
  // 3030 is the key under which the Mexican rules register their failure handler.
  const missingCertificate = new ServiceError('invoices', 400, '', { code: 3030, message: 'CSD' });
  const failSave = () => handleSaveError(missingCertificate, { code: mexico.failures });
  // `confirm` has no answer yet and gives undefined, which counts as a refusal, so no page opens.
  await failSave();
  expect(openOutsidePage).not.toHaveBeenCalled();
  vi.mocked(confirm).mockResolvedValue(true);
  await failSave();
  expect(openOutsidePage).toHaveBeenCalledWith(expect.stringMatching(/\/company\/edit$/));
});

// The last case is an invoice without a stamp: it has no message, which shows up as an empty
// string.
it.each([
  ['saleTicket', undefined, /^Hemos registrado tu /],
  ['invoice', { generateStamp: true }, /certificación.* SAT$/],
  ['invoice', undefined, /^$/],
])('a saved %s with the stamp %o shows the message %s', (documentType, stamp, text) => {
  const saved = { numberTemplate: { documentType }, stamp } as Invoice;
  const message = mexico.successMessage!(saved, newContext()) ?? '';
  // A message is either plain text or an object that holds its text in `alert`.
  expect(typeof message === 'string' ? message : message.alert).toMatch(text);
});
