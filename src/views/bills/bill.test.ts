/*
 * These tests cover what a bill sends to the service, which checks and fields apply in a country,
 * and which actions a stored bill offers. `billOf` builds the context for most cases from a shared
 * document context and the actual rules of the country, so the country modules are tested along
 * with the general code. Bodies pass through JSON before they are compared, because many fields
 * are left out of a request merely by being `undefined`.
 */
import { expect, test } from 'vitest';
import type { CountryVersion } from '@/core/company';
import type { DocumentDraft } from '@/documents/document';
import { withEnteredAmount } from '@/documents/retentions';
import { contextOf, dollar, iva, line, pesos } from '@/documents/testContext';
import { firstProblem } from '@/forms/checks';
import { actionsOf, type BillContext, type BillDraft, bodyOf, draftOf, newDraft } from './bill';
import { checksOf, fieldsOf } from './billFields';
import type { Bill } from './billsService';
import { loadBillRules } from './countries';

const provider = { id: 3, name: 'Central' };
const warehouse = { id: 1, name: 'Principal', status: 'active' };
const bread = line({ id: 5, name: 'Pan' }, { price: [] });
/** An accounting category with the same id as the item. */
const rent = {
  ...line({ id: 5, name: 'Arriendo', typeItem: 'category' }),
  enteredPrice: { price: 8000, code: 'COP' },
};

/**
 * The order of the spreads decides who wins: typed values replace stored or initial ones, and
 * these replace the values of the general document. A case therefore only has to name the fields
 * that it is about.
 */
async function billOf(
  country: CountryVersion,
  typed: Partial<BillDraft>,
  stored?: Partial<Bill>,
): Promise<BillContext> {
  const document = contextOf('bill', { country, stored });
  const { pricing } = document;
  const storedBill = document.stored as Bill | undefined;
  const record = {
    ...document.record,
    ...(storedBill ? draftOf({ stored: storedBill, pricing }) : newDraft()),
    ...typed,
  };
  const lists = { ...document.lists, retentions: [] };
  return { ...document, record, lists, countryRules: await loadBillRules(country) } as BillContext;
}

/** The request's body as it arrives, without fields that are `undefined`. */
const sent = (bill: BillContext): unknown => JSON.parse(JSON.stringify(bodyOf(bill)));

test('a new bill is sent with items and categories in separate lists', async () => {
  const typed: Partial<DocumentDraft> = {
    client: provider,
    warehouse,
    date: '2027-01-05',
    dueDate: '2027-02-05',
  };
  // Both lines have the id 5, so the expected body proves that lines are separated by their type
  // and not by their id.
  const bill = await billOf('colombia', { ...typed, currencyTemp: dollar, lines: [rent, bread] });
  // This adds an entered amount to the retention, which the expected body no longer has.
  bill.record.retentions = [withEnteredAmount({ ...iva, amount: 5 }, bill.pricing)];
  const body = sent(bill);
  expect(body).toEqual({
    date: '2027-01-05',
    dueDate: '2027-02-05',
    currency: dollar,
    number: '',
    numberTemplate: { number: '', prexif: null, informalProvider: false },
    subjectToProportionality: false,
    informalProvider: false,
    provider: { id: 3 },
    warehouse: { id: 1 },
    purchases: {
      items: [expect.objectContaining({ id: 5, name: 'Pan' })],
      categories: [
        expect.objectContaining({
          id: 5,
          name: 'Arriendo',
          typeItem: 'category',
          initialPriceCategory: 8000,
          initialPriceCategoryCurrency: pesos,
        }),
      ],
    },
    retentions: [{ ...iva, amount: 5 }],
  });
});

test('a stored bill is sent without the fields that only the service sets', async () => {
  const stored = {
    status: 'open',
    provider,
    numberTemplate: { prefix: 'FC', number: 12 },
    total: 9,
  } as const;
  // The stored bill has neither retentions nor an answer about proportionality. The first stay
  // `undefined` and disappear from the body, while the second becomes `null` and is sent. The
  // number 12 arrives as the text '12', without its prefix.
  const body = sent(await billOf('colombia', {}, { ...stored, payments: [], termsConditions: 'x' }));
  expect(body).toMatchObject({ id: 1, provider: { id: 3 }, number: '12', subjectToProportionality: null });
  for (const name of ['status', 'total', 'payments', 'termsConditions', 'retentions', 'currency'])
    expect(body).not.toHaveProperty(name);
});

test('the bill of a Dominican informal provider is sent without its number, but the form keeps it', async () => {
  const stored = {
    provider,
    subjectToProportionality: 'yes',
    numberTemplate: { number: '7', informalProvider: true },
  } as const;
  const bill = await billOf('republicaDominicana', {}, stored);
  // The country's `body` sets `number` to `undefined` over the general value, and JSON then drops
  // the key. The record itself isn't touched, which the last expectation confirms.
  const body = sent(bill);
  expect(body).toMatchObject({ informalProvider: true, subjectToProportionality: true });
  expect(body).not.toHaveProperty('number');
  expect(body).toHaveProperty('numberTemplate', { prexif: null, informalProvider: true });
  expect(bill.record.number).toBe('7');
});

// Checks run in order, client first, then lines, then those of the country. The first row lacks
// both client and lines but gets only the client's message. Colombia accepts a bill without a
// warehouse, the Dominican Republic doesn't.
test.each<[CountryVersion, Partial<BillDraft>, RegExp | undefined]>([
  ['colombia', {}, /client/i],
  ['colombia', { client: provider }, /AtLeastOne/],
  ['colombia', { client: provider, lines: [rent] }, undefined],
  ['republicaDominicana', { client: provider, lines: [rent] }, /warehouse/i],
  ['republicaDominicana', { client: provider, lines: [rent], warehouse }, undefined],
])('in %s a bill with %j gets the error %s', async (country, typed, message) => {
  const bill = await billOf(country, typed);
  const text = firstProblem(bill, checksOf(bill))?.message;
  if (message) expect(text).toMatch(message);
  else expect(text).toBeUndefined();
});

test.each<[CountryVersion, Partial<Bill>, boolean]>([
  ['republicaDominicana', {}, true],
  ['republicaDominicana', { warehouse }, false],
  ['colombia', {}, false],
])(
  'in %s a stored bill with %j shows the warehouse field if there is only one warehouse: %s',
  async (country, stored, isShown) => {
    const bill = await billOf(country, {}, stored);
    // One warehouse is the decisive number: with several, or with no list at all, the field of a
    // stored bill is shown regardless of what the bill contains.
    bill.lists.warehouses = [warehouse];
    // Not every kind of field has a `path`, so its presence is tested before it is compared.
    const field = fieldsOf(bill.countryRules).find((field) => 'path' in field && field.path === 'warehouse');
    expect(field?.when?.(bill)).toBe(isShown);
  },
);

// An empty legal status counts as none, so such a draft can still be edited. A stamped open bill
// loses only 'edit', because payment doesn't depend on the stamp.
test.each<[Bill['status'], string | undefined, string[]]>([
  ['open', undefined, ['edit', 'payment']],
  ['open', 'STAMPED', ['payment']],
  ['draft', '', ['edit']],
  ['draft', 'STAMPED', []],
  ['closed', undefined, []],
  ['void', undefined, []],
])('a bill with the status %s and the legal status %s has the actions %j', (status, legalStatus, actions) => {
  expect(actionsOf({ status, stamp: { legalStatus } })).toEqual(actions);
});
