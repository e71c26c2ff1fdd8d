import { expect, test, vi } from 'vitest';
import { contextOf, line } from '@/documents/testContext';
import { firstProblem } from '@/forms/checks';
import { type ReloadList, stateOf } from '@/forms/fields';
import { createChangeQueue } from '@/forms/followChanges';
import { label } from '@/i18n';
import { getNumberTemplates, type NumberTemplate } from '@/services/numberTemplates';
import { getTerms } from '@/services/terms';
import peru from './countries/peru';
import plain from './countries/plain';
import type { InvoiceContext, InvoiceCountryRules, InvoiceDraft, InvoiceField } from './invoice';
import { checksOf, documentChosen, fieldsOf, numberingFields } from './invoiceFields';
import { choose, contextOf as countryContext, refusalOf } from './testContext';

vi.mock('@/services/numberTemplates', () => ({ getNumberTemplates: vi.fn() }));
vi.mock('@/services/terms', () => ({ getTerms: vi.fn() }));

const notANumber = 'RememberThatTheFieldNumberMustBeNumericValueGreaterThan0Here';
const byHand = { id: 1, name: 'Talonario', autoincrement: false, number: '8' };

function invoice(
  typed: Partial<InvoiceDraft> = {},
  countryRules: InvoiceCountryRules = plain,
): InvoiceContext {
  const filled = { client: { id: 3, name: 'Ana' }, lines: [line()], numberTemplate: byHand };
  const context = contextOf('invoice', { typed: { ...filled, ...typed } }) as InvoiceContext;
  Object.assign(context.lists, { terms: [], numberings: [], costCenters: [] });
  return { ...context, countryRules };
}

test.each<[Partial<InvoiceDraft>, string | undefined]>([
  [{}, undefined],
  [{ client: null, lines: [] }, 'itIsNecessaryToAssignAClient'],
  [{ lines: [] }, 'youNeedToAddAtLeastOneProductOrService'],
  [{ numberTemplate: undefined }, 'TheTypeOfDocumentYouSelectedHasNoActiveNumbers'],
  [{ numberTemplate: { ...byHand, number: '' } }, 'RememberThatTheFieldNumberIsRequired'],
  [{ numberTemplate: { ...byHand, number: '-1' } }, notANumber],
  [{ numberTemplate: { ...byHand, number: '1.125' } }, notANumber],
  [{ numberTemplate: { id: 2, autoincrement: true } }, undefined],
  [{ numberTemplate: { id: 2, autoincrement: true, number: '1.125' } }, undefined],
])('an invoice with %j is refused for %s', (typed, refusal) => {
  const context = invoice(typed);
  expect(firstProblem(context, checksOf(context))?.message).toBe(refusal && label(refusal as 'client'));
});

test.each([
  ['in use', 1, 'numberTemplate.number'],
  ['that is no longer in use', 2, 'numberTemplate'],
])('a draft that has no number yet is refused in a series %s', (_, id, path) => {
  const series = { name: '', documentType: 'invoice', autoincrement: true } as const;
  const numberings = [
    { ...series, id: 1, status: 'active' },
    { ...series, id: 2, status: 'inactive' },
  ];
  const stored = { status: 'draft', numberTemplate: { id, number: null } } as const;
  const context = countryContext('spain', plain, { stored, lists: { numberings } });
  const text = label('RememberThatTheFieldNumberIsRequired');
  expect(firstProblem(context, checksOf(context))).toMatchObject({ message: text, path });
  choose(context, 'numberTemplate', { ...series, id: 3, status: 'active', nextInvoiceNumber: '9' });
  expect(refusalOf(context)).toBeUndefined();
  for (const number of [undefined, null, '']) {
    choose(context, 'numberTemplate', { ...series, id: 4, status: 'active', number });
    expect(refusalOf(context)).toBe(text);
  }
});

test('the numberings that didn’t come are asked for again where they are missed', async () => {
  const series = { id: 1, name: 'Factura', documentType: 'invoice', status: 'active', isDefault: true };
  vi.mocked(getNumberTemplates).mockResolvedValue([series as NumberTemplate]);
  const context = countryContext('colombia', plain, { lists: { numberings: undefined } });
  expect(firstProblem(context, checksOf(context))?.message).toMatch('couldNotBeLoadedTryAgain');
  const [field] = numberingFields;
  expect(field!.when!(context)).toBe(true);
  await ((field as Extract<InvoiceField, { kind: 'select' }>).options(context) as ReloadList)();
  expect(context.record.numberTemplate).toMatchObject(series);
});

test.each<[string, string, InvoiceDraft['term']]>([
  ['2026-09-06', '2026-10-06', 30],
  ['2026-08-07', '2026-09-06', 30],
  ['2026-09-06 00:00:00', '2026-09-06 00:00:00', 0],
  ['2026-09-06', '2026-10-05', 'manual'],
])('an invoice of %s, due on %s, has the term %s where that Sunday begins at one', (date, dueDate, term) => {
  vi.stubEnv('TZ', 'America/Santiago');
  const context = countryContext('chile', plain, { stored: { date, dueDate } });
  vi.unstubAllEnvs();
  expect(context.record.term).toBe(term);
});

test.each([
  ['moves the due date with it', {}, '2027-03-31'],
  ['leaves a due date that was set by hand', { dueDate: '2027-03-15' }, '2027-03-15'],
])('a term that is read after another date was chosen %s', async (_, byHand, due) => {
  vi.mocked(getTerms).mockResolvedValue([{ id: 2, name: '30 días', days: '30' }]);
  const stored = { date: '2027-01-01', dueDate: '2027-01-31' };
  const context = countryContext('spain', plain, { stored, lists: { terms: undefined } });
  for (const [path, day] of Object.entries({ date: '2027-03-01', ...byHand })) choose(context, path, day);
  const field = fieldsOf(plain).find((one) => one.kind === 'select' && one.path === 'term');
  await ((field as Extract<InvoiceField, { kind: 'select' }>).options(context) as ReloadList)();
  expect(context.record.dueDate).toBe(due);
});

const agreed = { id: 4, name: 'Luz', term: { id: 2, name: '30 días', days: '30' } };
const free = { id: 5, name: 'Eva' };

test.each<[string, string, object[]]>([
  ['a client with a term, then one without', '2027-01-20', [{ client: agreed }, { client: free }]],
  [
    'the same with another date in between',
    '2027-01-20',
    [{ client: agreed }, { date: '2027-01-11' }, { client: free }],
  ],
  [
    'the same between a later date and the right one',
    '2027-01-20',
    [{ date: '2027-02-01' }, { client: agreed }, { client: free }, { date: '2027-01-10' }],
  ],
  [
    "a client's term, its very day by hand and a client without a term",
    '2027-02-09',
    [{ client: agreed }, { dueDate: '2027-02-09' }, { client: free }],
  ],
  [
    'a later date, another due date and the right date',
    '2027-02-05',
    [{ date: '2027-02-01' }, { dueDate: '2027-02-05' }, { date: '2027-01-10' }],
  ],
  [
    "a client's term that was made the user's own, then another date",
    '2027-02-09',
    [{ client: agreed }, { term: 'manual' }, { date: '2027-01-11' }],
  ],
  [
    'a term, another date and a client without one',
    '2027-02-10',
    [{ term: 30 }, { date: '2027-01-11' }, { client: free }],
  ],
])('after %s, what was due on 2027-01-20 by hand is due on %s', (_, due, steps) => {
  const context = countryContext('spain', plain, { stored: { dueDate: '2027-01-20' } });
  for (const [path, value] of steps.flatMap(Object.entries)) choose(context, path, value);
  expect(context.record.dueDate).toBe(due);
});

const pathsOf = (context: InvoiceContext, fields: InvoiceField[]) =>
  fields.flatMap((field) => ('path' in field && (field.when?.(context) ?? true) ? field.path : []));

test('a country has rows among the common ones, which it can move, hide, shut and mark', () => {
  const always = () => true;
  const countryRules: InvoiceCountryRules = {
    fields: {
      top: numberingFields,
      terms: [{ kind: 'text', path: 'observations', label: 'observations' }],
    },
    hidden: { client: always },
    locked: { term: always },
    showAsRequired: { date: always },
  };
  const context = invoice({ client: null }, countryRules);
  const fields = fieldsOf(countryRules);
  const paths = pathsOf(context, fields);
  expect(paths.slice(0, 6)).toEqual([
    'numberTemplate',
    'numberTemplate.prefix',
    'numberTemplate.number',
    'date',
    'observations',
    'term',
  ]);
  expect(new Set(paths).size).toBe(paths.length);
  const checks = checksOf(context);
  expect(firstProblem(context, checks)).toBeUndefined();
  const form = { context, checks, changes: createChangeQueue() };
  const states = fields.flatMap((field) => ('path' in field ? [[field.path, stateOf(field, form)]] : []));
  expect(Object.fromEntries(states)).toMatchObject({
    date: { required: true, locked: false },
    term: { locked: true },
    dueDate: { required: false, locked: false },
  });
});

test('another kind of document gets its own series, and a stored one goes back to its number', () => {
  const series = { status: 'active', autoincrement: true, name: '' };
  const lists = {
    numberings: [
      { ...series, id: 1, documentType: 'invoice', nextInvoiceNumber: '8' } as const,
      { ...series, id: 2, documentType: 'saleTicket', nextInvoiceNumber: '5' } as const,
    ],
  };
  const numberTemplate = { id: 1, documentType: 'invoice', number: '3' } as const;
  const context = countryContext('peru', peru, { stored: { numberTemplate }, lists });
  context.record.documentInvoice = 'saleTicket';
  documentChosen(context);
  expect(context.record.numberTemplate).toMatchObject({ id: 2, number: 5 });
  context.record.documentInvoice = 'invoice';
  documentChosen(context);
  expect(context.record.numberTemplate).toMatchObject({ id: 1, number: 3 });
});
