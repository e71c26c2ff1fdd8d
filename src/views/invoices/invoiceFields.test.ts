/*
 * Checks the fields and validation rules of the invoice form without a rendered form: the tests
 * build a context, change fields on it and read the record or the first problem. The two list
 * services are mocked, so a test decides what a reload returns. The date tests cover how the date,
 * the term, the client and a typed due date affect each other, where the order of the user's steps
 * matters. The others cover number templates and the changes that a country can make to the common
 * fields.
 */
import { expect, test, vi } from 'vitest';
import { contextOf as documentContext, line } from '@/documents/testContext';
import { createChangeQueue } from '@/forms/changeQueue';
import { firstProblem } from '@/forms/checks';
import { type ReloadList, stateOf } from '@/forms/fields';
import { label } from '@/i18n';
import { getNumberTemplates, type NumberTemplate } from '@/services/numberTemplates';
import { getTerms } from '@/services/terms';
import peru from './countries/peru';
import plain from './countries/plain';
import type { InvoiceContext, InvoiceCountryRules, InvoiceDraft, InvoiceField } from './invoice';
import { checksOf, fieldsOf, numberTemplateFields, selectNumberTemplate } from './invoiceFields';
import { changeField, contextOf, errorOf } from './testContext';

// Vitest moves these mocks above the imports, so invoiceFields already gets the mocked functions
// when it is loaded.
vi.mock('@/services/numberTemplates', () => ({ getNumberTemplates: vi.fn() }));
vi.mock('@/services/terms', () => ({ getTerms: vi.fn() }));

const notANumber = 'RememberThatTheFieldNumberMustBeNumericValueGreaterThan0Here';
/**
 * With autoincrement off, the user has to type the number, so the strict number checks apply.
 */
const manual = { id: 1, name: 'Talonario', autoincrement: false, number: '8' };

/**
 * The context describes a new invoice that passes all checks, so each row breaks only what it
 * names. Typed values override the filled ones.
 */
function contextWithManualNumber(
  typed: Partial<InvoiceDraft> = {},
  countryRules: InvoiceCountryRules = plain,
): InvoiceContext {
  const filled = { client: { id: 3, name: 'Ana' }, lines: [line()], numberTemplate: manual };
  const context = documentContext('invoice', { typed: { ...filled, ...typed } }) as InvoiceContext;
  // The lists are empty rather than undefined, which would mean that they couldn't be loaded and
  // would change the message for a missing number template.
  Object.assign(context.lists, { terms: [], numberTemplates: [], costCenters: [] });
  return { ...context, countryRules };
}

// The second row has two problems and expects the one about the client, which is checked first.
// "1.125" is wrong for a manual number because of its point, but passes with autoincrement, where
// the user can't type the number and it only has to be at least 0.
test.each<[Partial<InvoiceDraft>, string | undefined]>([
  [{}, undefined],
  [{ client: null, lines: [] }, 'itIsNecessaryToAssignAClient'],
  [{ lines: [] }, 'youNeedToAddAtLeastOneProductOrService'],
  [{ numberTemplate: undefined }, 'TheTypeOfDocumentYouSelectedHasNoActiveNumbers'],
  [{ numberTemplate: { ...manual, number: '' } }, 'RememberThatTheFieldNumberIsRequired'],
  [{ numberTemplate: { ...manual, number: '-1' } }, notANumber],
  [{ numberTemplate: { ...manual, number: '1.125' } }, notANumber],
  [{ numberTemplate: { id: 2, autoincrement: true } }, undefined],
  [{ numberTemplate: { id: 2, autoincrement: true, number: '1.125' } }, undefined],
])('an invoice with %o has the error %s', (typed, error) => {
  const context = contextWithManualNumber(typed);
  expect(firstProblem(context, checksOf(context))?.message).toBe(error && label(error as 'client'));
});

// Both templates use autoincrement. In a stored invoice the number can be typed for the active
// one, so the error belongs to that field. For the inactive one it can't, so the error moves to
// the choice of the template.
test.each([
  ['field for the number, if its number template is active', 1, 'numberTemplate.number'],
  ['field for the number template, if that is inactive', 2, 'numberTemplate'],
])('a draft without a number has its error at the %s', (_, id, path) => {
  const template = { name: '', documentType: 'invoice', autoincrement: true } as const;
  const numberTemplates = [
    { ...template, id: 1, status: 'active' },
    { ...template, id: 2, status: 'inactive' },
  ];
  const stored = { status: 'draft', numberTemplate: { id, number: null } } as const;
  const context = contextOf('spain', plain, { stored, lists: { numberTemplates } });
  const text = label('RememberThatTheFieldNumberIsRequired');
  expect(firstProblem(context, checksOf(context))).toMatchObject({ message: text, path });
  // Choosing a template in a stored invoice gives it the template's next number, here 9, which
  // solves the problem. Template 4 below has no next number, so the error stays for each kind of
  // empty number.
  changeField(context, 'numberTemplate', { ...template, id: 3, status: 'active', nextInvoiceNumber: '9' });
  expect(errorOf(context)).toBeUndefined();
  for (const number of [undefined, null, '']) {
    changeField(context, 'numberTemplate', { ...template, id: 4, status: 'active', number });
    expect(errorOf(context)).toBe(text);
  }
});

test('number templates that failed to load are loaded again from their field', async () => {
  const template = { id: 1, name: 'Factura', documentType: 'invoice', status: 'active', isDefault: true };
  vi.mocked(getNumberTemplates).mockResolvedValue([template as NumberTemplate]);
  const context = contextOf('colombia', plain, { lists: { numberTemplates: undefined } });
  expect(firstProblem(context, checksOf(context))?.message).toMatch('couldNotBeLoadedTryAgain');
  // The select is the first of the number template fields, and this test depends on that position.
  const [field] = numberTemplateFields;
  expect(field!.when!(context)).toBe(true);
  // Without a list, options returns a function that loads it instead of an array of choices.
  await ((field as Extract<InvoiceField, { kind: 'select' }>).options(context) as ReloadList)();
  // The reload also selects the default template, although the user hasn't chosen anything.
  expect(context.record.numberTemplate).toMatchObject(template);
});

// From the start of 2026-09-06 to the start of 2026-10-06 only 719 hours pass, so dividing by 24
// and rounding down would give 29 days. The last row really has 29 days, which match no term, so
// it is manual.
test.each<[string, string, InvoiceDraft['term']]>([
  ['2026-09-06', '2026-10-06', 30],
  ['2026-08-07', '2026-09-06', 30],
  ['2026-09-06 00:00:00', '2026-09-06 00:00:00', 0],
  ['2026-09-06', '2026-10-05', 'manual'],
])(
  'from %s to %s, the term is %s, although one of the days in Chile has only 23 hours',
  (date, dueDate, term) => {
    // The time zone matters only while the context works out the term. It is reset before the
    // expectation, so a failure there can't affect later tests.
    vi.stubEnv('TZ', 'America/Santiago');
    const context = contextOf('chile', plain, { stored: { date, dueDate } });
    vi.unstubAllEnvs();
    expect(context.record.term).toBe(term);
  },
);

// The stored dates are 30 days apart. Counted from the new date 2027-03-01, 30 days end on
// 2027-03-31, but the due date can move only after the terms have arrived.
test.each([
  ['moves the due date', {}, '2027-03-31'],
  ['keeps a due date that the user has entered', { dueDate: '2027-03-15' }, '2027-03-15'],
])('after the user has changed the date, a term that is loaded late %s', async (_, entered, due) => {
  vi.mocked(getTerms).mockResolvedValue([{ id: 2, name: '30 días', days: '30' }]);
  const stored = { date: '2027-01-01', dueDate: '2027-01-31' };
  const context = contextOf('spain', plain, { stored, lists: { terms: undefined } });
  // The date is changed before the due date, because the spread entries come after it.
  for (const [path, day] of Object.entries({ date: '2027-03-01', ...entered }))
    changeField(context, path, day);
  const termField = fieldsOf(plain).find((field) => field.kind === 'select' && field.path === 'term');
  await ((termField as Extract<InvoiceField, { kind: 'select' }>).options(context) as ReloadList)();
  expect(context.record.dueDate).toBe(due);
});

/**
 * Counted from the original date 2027-01-10, this client's 30 days end on 2027-02-09.
 */
const withTerm = { id: 4, name: 'Luz', term: { id: 2, name: '30 días', days: '30' } };
const withoutTerm = { id: 5, name: 'Eva' };

// A due date that came from a client's term is temporary: a client without a term brings back
// 2027-01-20. Once the user enters a due date or chooses a term, that choice stays. So a chosen
// term of 30 days, counted from 2027-01-11, still gives 2027-02-10 after the client has changed.
test.each<[string, string, object[]]>([
  [
    'a client with a term, then a client without a term',
    '2027-01-20',
    [{ client: withTerm }, { client: withoutTerm }],
  ],
  [
    'a client with a term, another date, then a client without a term',
    '2027-01-20',
    [{ client: withTerm }, { date: '2027-01-11' }, { client: withoutTerm }],
  ],
  [
    'a later date, a client with a term, a client without a term, then the original date',
    '2027-01-20',
    [{ date: '2027-02-01' }, { client: withTerm }, { client: withoutTerm }, { date: '2027-01-10' }],
  ],
  [
    "a client's term, the same due date entered by the user, then a client without a term",
    '2027-02-09',
    [{ client: withTerm }, { dueDate: '2027-02-09' }, { client: withoutTerm }],
  ],
  [
    'a later date, another due date, then the original date',
    '2027-02-05',
    [{ date: '2027-02-01' }, { dueDate: '2027-02-05' }, { date: '2027-01-10' }],
  ],
  [
    "a client's term, a change to manual, then another date",
    '2027-02-09',
    [{ client: withTerm }, { term: 'manual' }, { date: '2027-01-11' }],
  ],
  [
    'a term, another date, then a client without a term',
    '2027-02-10',
    [{ term: 30 }, { date: '2027-01-11' }, { client: withoutTerm }],
  ],
])('after %s, an invoice with the manual due date 2027-01-20 is due on %s', (_, due, steps) => {
  const context = contextOf('spain', plain, { stored: { dueDate: '2027-01-20' } });
  // Each step is an object with one path and its new value, and the steps are applied in the order
  // of the row.
  for (const [path, value] of steps.flatMap(Object.entries)) changeField(context, path, value);
  expect(context.record.dueDate).toBe(due);
});

/**
 * Lists the paths of the fields that are visible now. A field without a condition counts as
 * visible, and info fields are left out because they have no path.
 */
const pathsOf = (context: InvoiceContext, fields: InvoiceField[]) =>
  fields.flatMap((field) => ('path' in field && (field.when?.(context) ?? true) ? field.path : []));

test('a country can add fields, and move, hide, lock or mark common fields as required', () => {
  const always = () => true;
  const countryRules: InvoiceCountryRules = {
    fields: {
      top: numberTemplateFields,
      afterDate: [{ kind: 'text', path: 'observations', label: 'observations' }],
    },
    hidden: { client: always },
    locked: { term: always },
    showAsRequired: { date: always },
  };
  const context = contextWithManualNumber({ client: null }, countryRules);
  const fields = fieldsOf(countryRules);
  const paths = pathsOf(context, fields);
  // The hidden client is missing at the start, the number fields have moved to the top, and the
  // added field follows the date.
  expect(paths.slice(0, 6)).toEqual([
    'numberTemplate',
    'numberTemplate.prefix',
    'numberTemplate.number',
    'date',
    'observations',
    'term',
  ]);
  // The number fields are also among the common fields, so without the removal of duplicates they
  // would appear twice.
  expect(new Set(paths).size).toBe(paths.length);
  const checks = checksOf(context);
  // The client is null, but a hidden field must not block saving, so its check is skipped.
  expect(firstProblem(context, checks)).toBeUndefined();
  const form = { context, checks, changeQueue: createChangeQueue() };
  const states = fields.flatMap((field) => ('path' in field ? [[field.path, stateOf(field, form)]] : []));
  expect(Object.fromEntries(states)).toMatchObject({
    date: { required: true, locked: false },
    term: { locked: true },
    dueDate: { required: false, locked: false },
  });
});

test('a new document type selects its number template, and the stored type restores the stored number', () => {
  const template = { status: 'active', autoincrement: true, name: '' };
  const lists = {
    numberTemplates: [
      { ...template, id: 1, documentType: 'invoice', nextInvoiceNumber: '8' } as const,
      { ...template, id: 2, documentType: 'saleTicket', nextInvoiceNumber: '5' } as const,
    ],
  };
  // The stored number 3 differs from the template's next number 8, which shows whether the stored
  // one is really restored.
  const numberTemplate = { id: 1, documentType: 'invoice', number: '3' } as const;
  const context = contextOf('peru', peru, { stored: { numberTemplate }, lists });
  // The type is set directly on the record, so no field handler runs and the template has to be
  // selected by hand.
  context.record.documentInvoice = 'saleTicket';
  selectNumberTemplate(context);
  expect(context.record.numberTemplate).toMatchObject({ id: 2, number: 5 });
  context.record.documentInvoice = 'invoice';
  selectNumberTemplate(context);
  expect(context.record.numberTemplate).toMatchObject({ id: 1, number: 3 });
});
