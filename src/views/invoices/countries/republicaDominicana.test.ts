/*
 * Tests the Dominican rules through a form context: which error is shown, which payment fields are
 * sent, which number template a client selects and which message follows a save. The number
 * templates are shared by the tests, and newContext puts them into the lists unless a test
 * overrides them. Tests of several steps change one context in sequence, so each expected value
 * depends on the choices before it.
 */
import { expect, it, test, vi } from 'vitest';
import type { ReloadList } from '@/forms/fields';
import type { NumberTemplate } from '@/services/numberTemplates';
import type { InvoiceContext, InvoiceField } from '../invoice';
import { numberTemplateFields } from '../invoiceFields';
import type { Invoice } from '../invoicesService';
import { changeField, contextOf, type ContextOptions, errorOf, sentFields } from '../testContext';
import republicaDominicana from './republicaDominicana';

/**
 * The template with the id '1' is the default. Each has 50 as its next number, so a 50 in a result
 * shows that the number came from the template and not from a stored invoice.
 */
const template = (id: string, code: string): NumberTemplate => ({
  id,
  name: code || 'Sin NCF',
  subDocumentType: { code },
  documentType: 'invoice',
  status: 'active',
  autoincrement: true,
  isDefault: id === '1',
  nextInvoiceNumber: '50',
});
/**
 * Two templates with an NCF code and one without: an empty code makes an invoice non-fiscal.
 */
const numberTemplates = [template('1', 'E31'), template('2', 'E32'), template('3', '')];
const [fiscalTemplate, , templateWithoutNcf] = numberTemplates;
// Vitest moves this call above the imports, so the factory must not read numberTemplates itself.
// The inner function reads it later, when the list is requested.
vi.mock('@/services/numberTemplates', () => ({ getNumberTemplates: () => Promise.resolve(numberTemplates) }));

/**
 * The given lists are spread last, so a test can pass undefined to start without number templates.
 */
const newContext = ({ lists, ...more }: ContextOptions = {}) =>
  contextOf('republicaDominicana', republicaDominicana, { lists: { numberTemplates, ...lists }, ...more });

const cash = { paymentType: 'CASH', paymentMethod: 'transfer' };
const none = { paymentType: undefined, paymentMethod: undefined };
/**
 * Without any settings, the company has no electronic invoicing, and the payment checks don't
 * apply.
 */
const notElectronic = { settings: {} };

// The first row breaks two rules and expects the payment type to be reported before the notes. The
// notes have 251 characters, one more than allowed.
it.each<[string, ContextOptions, RegExp | undefined]>([
  ['no payment type, and long notes', { typed: { anotation: 'x'.repeat(251) } }, /tipo de pago/],
  ['cash without a payment method', { typed: { paymentType: 'CASH' } }, /método de pago/],
  ['cash', { typed: cash }, undefined],
  ['credit', { typed: { paymentType: 'CREDIT' } }, undefined],
  ['a number template without NCF', { typed: { numberTemplate: templateWithoutNcf } }, undefined],
  ['no electronic invoicing', { company: notElectronic }, undefined],
  ['long notes', { typed: { anotation: 'x'.repeat(251) }, company: notElectronic }, /250 caracteres/],
  ['a stored invoice without a payment type', { stored: {} }, /tipo de pago/],
])('%s: the error is $2', (_, options, error) => {
  // If no error is expected, the pattern matches just an empty text, so an unexpected error fails
  // the test.
  expect(errorOf(newContext(options)) ?? '').toMatch(error ?? /^$/);
});

// The payment method is hidden after the change to credit, yet its value 'transfer' is still sent.
// The last step shows that a non-fiscal template leaves the values in the record.
test('the form keeps the payment fields, but sends them only with a fiscal receipt', () => {
  const context = newContext({ typed: cash });
  changeField(context, 'paymentType', 'CREDIT');
  const credit = { paymentType: 'CREDIT', paymentMethod: 'transfer' };
  expect(sentFields(context, credit)).toEqual(credit);
  changeField(context, 'numberTemplate', templateWithoutNcf);
  expect(sentFields(context, none)).toEqual(none);
  changeField(context, 'numberTemplate', fiscalTemplate);
  expect(sentFields(context, credit)).toEqual(credit);
});

/**
 * Chooses clients (by the id of their default template) or number templates, and returns the selected template after
 * each: "2 #50" is template 2 with the number 50.
 */
const templatesAfter = (context: InvoiceContext, ...chosen: (number | string | NumberTemplate)[]) =>
  chosen.map((choice) => {
    // A changed client differs in its default template, not in its id, which is 3 each time.
    if (typeof choice === 'object') changeField(context, 'numberTemplate', choice);
    else changeField(context, 'client', { id: 3, name: 'Ana', defaultInvoiceResolution: choice });
    // A template without a number gives just its id, and no template gives an empty text.
    const { id, number } = context.record.numberTemplate ?? {};
    return [id, number].filter(Boolean).join(' #');
  });

test('a client’s default number template is selected; for a client without one, the previous template comes back', () => {
  // No template has the id 99, so the default template 1 returns, and not template 2 of the client
  // before.
  expect(templatesAfter(newContext(), 2, 3, 99)).toEqual(['2', '3', '1']);
  expect(templatesAfter(newContext(), templateWithoutNcf!, 2, '')).toEqual(['3', '2', '3']);
  // A template that the user has chosen stays.
  expect(templatesAfter(newContext(), 2, templateWithoutNcf!, '')).toEqual(['2', '3', '3']);
  // Here the client's default equals the user's choice, so the choice must survive the next
  // client.
  expect(templatesAfter(newContext(), templateWithoutNcf!, 3, '')).toEqual(['3', '3', '3']);
});

test('a stored invoice gets the next number of a client’s template, and its stored number back with its stored template', () => {
  // Template 1 is stored with the number 7 although its next number is 50, so the two sources can
  // be told apart.
  const stored = { ...cash, numberTemplate: { id: '1', number: '7' } };
  expect(templatesAfter(newContext({ stored }), '1', 2, '', 2, '1')).toEqual([
    '1 #7',
    '2 #50',
    '1 #7',
    '2 #50',
    '1 #7',
  ]);
});

test('a client’s number template is also selected if the templates are loaded later', async () => {
  // Nothing can be selected for the client until the list is there.
  const context = newContext({ lists: { numberTemplates: undefined } });
  expect(templatesAfter(context, 2)).toEqual(['']);
  const [field] = numberTemplateFields as Extract<InvoiceField, { kind: 'select' }>[];
  // For a list that isn't loaded, options returns a function that loads it. Calling it triggers
  // the late selection.
  await (field!.options(context) as ReloadList)();
  expect(context.record.numberTemplate?.id).toBe('2');
  // The default template returns, although it was never selected while the list was missing.
  expect(templatesAfter(context, '')).toEqual(['1']);
});

test('only a new invoice that was sent to the tax authority shows that it is being certified', () => {
  const saved = { stamp: { legalStatus: 'PENDING' } } as Invoice;
  const messageFor = (options?: ContextOptions) =>
    republicaDominicana.successMessage?.(saved, newContext(options));
  // The end of the pattern makes sure that the authority's name closes the message.
  expect(messageFor()).toMatchObject({
    alert: expect.stringMatching(/en proceso de certificación.* DGII$/) as string,
  });
  expect(messageFor({ stored: {} })).toBeUndefined();
});
