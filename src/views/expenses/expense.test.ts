/*
 * Checks an expense from the draft to the request's body, its amounts after a change of currency,
 * the order of the form's checks, and what a scanned receipt may replace. The tests get their
 * context from `expenseOf`, which puts the real draft functions on top of a test document, and
 * then read or change its `record`. The client, account and retention constants are shared between
 * tests, while `rentLine` makes a new line at each call.
 */
import { expect, test } from 'vitest';
import { reprice, saveLine } from '@/documents/changes';
import { copyLine, editedLine } from '@/documents/line';
import { withEnteredAmount } from '@/documents/retentions';
import { contextOf, dollar, iva, line, pesos } from '@/documents/testContext';
import { firstProblem } from '@/forms/checks';
import { bodyOf, draftOf, type ExpenseContext, type ExpenseDraft, newDraft } from './expense';
import type { Expense } from './expensesService';
import { valuesFromScan } from './scan';
import { expenseChecks } from './sections';
import { totalsOf } from './totals';

const client = { id: 3, name: 'Central', email: 'central@x.example' };
/**
 * The only account in the lists of `expenseOf`, so an expense with another one counts as having a
 * closed account.
 */
const bank = { id: 1, name: 'Banco 1' };
const retention = { id: 2, name: 'Fuente', percentage: '2.50', amount: 5 };
const ico = { ...iva, id: 4, name: 'ICO', percentage: '8.00' };

/**
 * `enteredPrice` holds the price as typed, with its currency. The currency test needs it to get
 * exactly 100 back.
 */
const rentLine = (tax = [iva]) => {
  const rent = line(
    { id: 5110, name: 'Arriendo', price: 100, quantity: 2, tax, typeItem: 'category' },
    { price: [] },
  );
  return { ...rent, enteredPrice: { price: 100, code: pesos.code } };
};

/**
 * With `stored`, the draft comes from `draftOf`, as for an existing expense, otherwise from
 * `newDraft`. The typed values are spread last, so they win over both.
 */
function expenseOf(typed: Partial<ExpenseDraft>, stored?: Partial<Expense>): ExpenseContext {
  const document = contextOf('expense', { stored });
  const lists = { ...document.lists, retentions: [], bankAccounts: [bank] };
  const { pricing } = document;
  const draft = stored
    ? draftOf({ stored: document.stored as unknown as Expense, pricing, lists })
    : newDraft();
  return { ...document, lists, record: { ...document.record, ...draft, ...typed } } as ExpenseContext;
}

/** The request's body as it arrives, without fields that are `undefined`. */
const sent = (expense: ExpenseContext): unknown => JSON.parse(JSON.stringify(bodyOf(expense)));

// The line's total is 254: 2 × 100 = 200, plus 16 for the ICO of 8% and 38 for the IVA.
test('a new expense is sent with all data of its client and bank account, and with the totals of its lines', () => {
  const expense = expenseOf({
    client,
    bankAccount: bank,
    paymentMethod: 'cash',
    lines: [rentLine([iva, ico])],
  });
  expense.record.date = '2027-01-05';
  // Adds an `enteredAmount`, which `bodyOf` has to take out again.
  expense.record.retentions = [withEnteredAmount(retention, expense.pricing)];
  // `toEqual` also fails on a field that isn't listed, so a leftover `enteredAmount` or `typeItem`
  // would be noticed.
  expect(sent(expense)).toEqual({
    type: 'out',
    date: '2027-01-05',
    client,
    clientTemp: client,
    bankAccount: bank,
    paymentMethod: 'cash',
    currencyTemp: pesos,
    categories: [
      {
        id: 5110,
        name: 'Arriendo',
        price: 100,
        quantity: 2,
        tax: [iva, ico],
        subtotal: 200,
        total: 254,
        currencyPrice: pesos,
        create: false,
      },
    ],
    retentions: [{ ...retention, currencyPrice: pesos }],
  });
  // The 254 of the line less the retention of 5.
  expect(totalsOf(expense.record).total).toBe(249);
});

test('a stored expense is sent with its stored fields, except a closed bank account and the number of the number template', () => {
  // Account 9 isn't in the lists, so `draftOf` finds none. Both numbers are 12, but only the
  // expense's own may be sent.
  const stored = { bankAccount: { id: 9, name: 'Banco 9' }, number: 12, numberTemplate: { number: 12 } };
  // `costCenter` stands for a line field that the form doesn't edit and that must survive saving.
  const lines = [Object.assign(rentLine(), { costCenter: 4 })];
  const expense = expenseOf({ currencyTemp: dollar, lines }, { ...stored, client, currency: dollar });
  expect(sent(expense)).toMatchObject({ id: 1, number: 12, numberTemplate: {}, currency: dollar });
  expect(sent(expense)).toMatchObject({ categories: [{ id: 5110, costCenter: 4 }] });
  // `toMatchObject` ignores additional properties, so absent fields need checks of their own.
  expect(sent(expense)).not.toHaveProperty('numberTemplate.number');
  expect(sent(expense)).not.toHaveProperty('bankAccount');
});

// Conversions must start from the typed amount, not from the rounded one on display. At the rate
// 40, the typed 100 gives 2.5 and the retention of 5 gives 0.125, rounded to 0.13. Starting from
// the displayed 0.03 and 0 instead, the way back could never reach 100 and 5.
test('typed amounts are the same again after a change to another currency and back, even if its rate was changed', () => {
  const expense = expenseOf({ lines: [rentLine()] });
  const { record, lists } = expense;
  record.retentions = [withEnteredAmount(retention, expense.pricing)];
  // A function, so that the amounts are read anew after each change of currency.
  const amounts = () => [record.lines[0]?.price, record.retentions?.[0]?.amount];
  const setCurrency = (currencyTemp: typeof dollar | typeof pesos) => {
    record.currencyTemp = currencyTemp;
    reprice(expense);
  };
  setCurrency(dollar);
  expect(amounts()).toEqual([0.03, 0]);
  const corrected = { ...dollar, exchangeRate: '40' };
  expense.lists = { ...lists, currencies: [pesos, corrected] };
  setCurrency(corrected);
  expect(amounts()).toEqual([2.5, 0.13]);
  setCurrency(pesos);
  expect(amounts()).toEqual([100, 5]);
});

// Each row leaves some later fields empty too, so the rows also fix the order of the checks:
// client, date, bank account, then categories. The third row types no date and still gets past
// that check, so the draft must begin with one.
test.each<[Partial<ExpenseDraft>, RegExp | undefined]>([
  [{}, /client/i],
  [{ client, date: '' }, /fecha/],
  [{ client }, /TheAccount/],
  [{ client, bankAccount: bank }, /LeastOneCategory/],
  [{ client, bankAccount: bank, lines: [rentLine()] }, undefined],
])('an expense with %j gets the error %s', (typed, message) => {
  const text = firstProblem(expenseOf(typed), expenseChecks)?.message;
  if (message) expect(text).toMatch(message);
  else expect(text).toBeUndefined();
});

// The total 45.905 is rounded to 45.91 and replaces both the typed line and the retentions. A
// total of 0 means that no amount was read, so the line and the retention stay.
test.each([
  [45.905, { id: '5074', name: 'Gastos generales', price: 45.91, quantity: 1, tax: [] }, []],
  [0, { name: 'Arriendo' }, [retention]],
])(
  'after scanning a receipt with the total %d, the expense has the line %j and the retentions %j',
  (total, expectedLine, retentions) => {
    // Begins with an account that isn't in the lists. Both rows expect `bank` afterwards, so the
    // account is replaced even if the receipt has no amount.
    const expense = expenseOf({
      lines: [rentLine()],
      retentions: [retention],
      bankAccount: { id: 2, name: 'Caja' },
    });
    const { record } = expense;
    Object.assign(record, valuesFromScan(expense, { vendorName: 'X', date: '', total }));
    expect(record).toMatchObject({
      date: '',
      paymentMethod: 'cash',
      bankAccount: bank,
      lines: [expectedLine],
    });
    expect(record.retentions).toEqual(retentions);
  },
);

const chosenClient = { id: 4, name: 'Norte' };

// The third argument of `valuesFromScan` holds what the previous receipt filled in. Only a client
// that is still the one from there may be removed.
test.each([
  ['replaces the client if it names one', chosenClient, { client }, client],
  ['removes the client of the previous receipt', client, {}, null],
  ['keeps a client that the user has chosen', chosenClient, {}, chosenClient],
])('a receipt %s', (_, before, found, after) => {
  const expense = expenseOf({ client: before });
  const scanned = { vendorName: '', date: '', total: 0, ...found };
  // `toBe` compares identity, so a copy of the client would fail here.
  expect(valuesFromScan(expense, scanned, { client }).client).toBe(after);
});

/**
 * Imitates the user's edit of a line: the changes go into a copy, which then passes through
 * `editedLine` and `saveLine`. The expense must already have a line.
 */
const editFirstLine = (expense: ExpenseContext, edits: object): void => {
  const record = { ...copyLine(expense.record.lines[0]!), ...edits };
  saveLine(expense, editedLine({ record, document: expense }));
};

// Each row names a change made between two scans, and the lines that must be left after the
// second.
test.each<[string, (expense: ExpenseContext) => void, object[]]>([
  ['removes the line of the previous receipt', () => undefined, []],
  [
    'removes the line of the previous receipt if the user has saved it unchanged',
    (expense) => editFirstLine(expense, {}),
    [],
  ],
  [
    'removes the line of the previous receipt, but not a line that the user has added',
    (expense) => saveLine(expense, rentLine()),
    [{ name: 'Arriendo' }],
  ],
  [
    'keeps the line of the previous receipt if the user has changed its price',
    (expense) => editFirstLine(expense, { price: 90 }),
    [{ price: 90 }],
  ],
  [
    'keeps the line of the previous receipt if the user has added a tax',
    (expense) => editFirstLine(expense, { tax: [iva] }),
    [{ price: 4000, tax: [iva] }],
  ],
  [
    'removes the line of the previous receipt if only the currency was changed',
    (expense) => {
      // Repricing alters the line's price of 4000 although the user hasn't touched it, so
      // comparing the displayed price alone would wrongly keep the line.
      expense.record.currencyTemp = dollar;
      reprice(expense);
    },
    [],
  ],
])('a receipt without an amount %s', (_, change, remaining) => {
  const expense = expenseOf({});
  const { record } = expense;
  const scanned = { vendorName: 'X', date: '2027-03-09', total: 4000 };
  Object.assign(record, valuesFromScan(expense, scanned));
  // Taken after the first scan and before the change, since this is the line that the receipt
  // itself has added.
  const [line] = record.lines;
  change(expense);
  // With the total 0, the second receipt adds no line of its own, so the result shows just what
  // has survived.
  const { lines } = valuesFromScan(expense, { ...scanned, total: 0 }, { line });
  expect(lines).toMatchObject(remaining);
  expect(lines).toHaveLength(remaining.length);
});
