/*
 * Feeds text to an input element with the number mask attached, then compares what the field
 * shows, or the number parsed from it, with tables of expected results. Nearly all cases go
 * through `enter`, which builds a field, replays the input and returns the final text, so no case
 * inherits another's state. A spread such as `[...text]` types character by character, while
 * `[text]` pastes the whole. Displayed numbers use a comma for thousands and a point for decimals,
 * whatever was typed. The composition test drives its own field, and the step and format tests
 * need none.
 */
import { Maskito, type MaskitoOptions } from '@maskito/core';
import { expect, test } from 'vitest';
import type { CompanyDetails } from '@/core/company';
import { addStep, decimalsFor, formatNumber, type NumberKind, numberMask, parseNumber } from './numberMask';

/**
 * The scale may be text or a number, and an omitted precision stays undefined; the first table
 * covers these cases. The company is always Colombian: tests of other countries pass the country
 * to the mask instead.
 */
const company = (calculationScale: number | string, decimalPrecision?: string): CompanyDetails => ({
  id: 1,
  applicationVersion: 'colombia',
  calculationScale,
  decimalPrecision,
});

/**
 * Returns what a field shows after this input. Single characters are typed, longer texts are pasted. "<" deletes, "^"
 * moves to the start of the number and "$" to its end, "|" leaves the field and enters it again, "!" leaves the window.
 */
function enter(parts: string[], mask: MaskitoOptions, stored = ''): string {
  // The field has to be in the document, because a detached input can't take the focus.
  const field = document.body.appendChild(document.createElement('input'));
  // Set before the mask is attached, so this text is the field's initial content and not input.
  field.value = stored;
  const masked = new Maskito(field, mask);
  const goTo = (position: number) => field.setSelectionRange(position, position);
  const moves: Record<string, () => void> = {
    '^': () => goTo(0),
    $: () => goTo(field.value.length),
    '|'() {
      // A real blur changes the document's active element, while the bare event of "!" leaves the
      // field active. That is why "1.5|00" keeps its decimal point and "1.5!00" can still become
      // 1,500.
      field.blur();
      field.focus();
    },
    '!': () => field.dispatchEvent(new Event('blur')),
  };
  field.focus();
  // Input continues after the stored text: "3" typed into "12.5" goes behind the 5.
  moves.$!();
  for (const data of parts) {
    // Only a part that is exactly one of these keys is a move. A "$" inside a longer pasted text
    // stays text.
    if (moves[data]) {
      moves[data]();
      continue;
    }
    const deletes = data === '<';
    const action = deletes ? { inputType: 'deleteContentBackward' } : { inputType: 'insertText', data };
    const event = { ...action, bubbles: true, cancelable: true };
    // `dispatchEvent` returns false if the mask has cancelled the event. The browser would then
    // make no edit of its own, so the simulated edit has to be skipped too.
    if (!field.dispatchEvent(new InputEvent('beforeinput', event))) continue;
    const caret = field.selectionStart!;
    // Events from a script don't edit the field, so the edit is made here, between the two events
    // as in a browser. A deletion replaces the character before the caret with nothing, so there
    // must be one; an insertion replaces an empty range.
    field.setRangeText(deletes ? '' : data, deletes ? caret - 1 : caret, caret, 'end');
    field.dispatchEvent(new InputEvent('input', event));
  }
  masked.destroy();
  field.remove();
  // A removed element keeps its value, so it can be read after the clean-up.
  return field.value;
}

/** For a company without a country, only the phone's language decides about the separators. */
const pointPhone = { language: 'es-US' };
const commaPhone = { language: 'es-ES' };
/**
 * The point comes first: tables with two expected numbers list them in this order.
 */
const phones = [pointPhone, commaPhone];

/**
 * The first two differ only in the phone's language. The expected texts in the tables below follow
 * this order, so a new entry needs a new column in each of them.
 */
const locales = [
  { language: 'es-CO', country: 'colombia' },
  { language: 'es-US', country: 'colombia' },
  { language: 'es-ES', country: 'spain' },
  { language: 'es-MX', country: 'mexico' },
] as const;

// A scale of 6 gives prices six decimals despite the precision of 2, and discounts one. In the
// other rows the precision sets the decimals of prices, or 2 if it is missing, and discounts keep
// at least one. Quantities have four throughout.
test.each([
  ['a calculation scale of "6"', '1,234.567891', '1,234.5', '1,234.5678', company('6', '2')],
  ['a calculation scale of 6', '1,234.567891', '1,234.5', '1,234.5678', company(6, '2')],
  ['a decimal precision of 3', '1,234.567', '1,234.567', '1,234.5678', company('2', '3')],
  ['a decimal precision of 0', '1,234', '1,234.5', '1,234.5678', company('2', '0')],
  ['a missing decimal precision', '1,234.56', '1,234.56', '1,234.5678', company('2')],
])(
  'with %s, a company’s fields show a price as %s, a discount as %s, a quantity as %s',
  (_, price, discount, quantity, companyDetails) => {
    // These kinds show six decimals for every company in the table.
    const sixDecimals = '1,234.567891';
    const expected: Record<NumberKind, string> = {
      price,
      discount,
      quantity,
      itemPrice: sixDecimals,
      stockOrCustomField: sixDecimals,
      rate: sixDecimals,
    };
    for (const [kind, text] of Object.entries(expected)) {
      const mask = numberMask(decimalsFor(kind as NumberKind, companyDetails));
      // The minus disappears because these masks don't allow it. Surplus digits are cut, not
      // rounded: four decimals of .56789123 are .5678, not .5679.
      expect(enter(['-1234.56789123'], mask), kind).toBe(text);
    }
  },
);

// With a decimal point, the comma in "1500,50" counts as a thousands separator, so the digits join
// to 150050. The point in "1500.50" starts the decimals on both phones.
test.each([
  ['1,500', 1500, 1.5],
  ['1500,50', 150050, 1500.5],
  ['1500.50', 1500.5, 1500.5],
  ['12.3456', 12.34, 12.34],
])(
  '"%s" typed on a phone with a decimal point is %d, with a decimal comma %d',
  (text, withPoint, withComma) => {
    const type = (phone: object) => parseNumber(enter([...text], numberMask(2, phone)));
    expect(phones.map(type)).toEqual([withPoint, withComma]);
  },
);

// The list in the middle holds the decimal limits that lead to the same text. In "3.4590", the
// third decimal turns 3.459 into 3,459 and the 0 makes it 34,590. In "1.0805", the 5 turns 1,080
// back into 1.0805.
test.each([
  // A point before three digits separates thousands.
  ['32.000', [0, 1, 2, 3, 4, 6], '32,000'],
  ['-32.000', [0, 2, 6], '-32,000'],
  ['32.5000', [0, 2], '325,000'],
  ['32.50', [2, 3, 4, 6], '32.50'],
  ['32.5', [0], '32.'],
  ['1.480', [3, 4, 6], '1,480'],
  ['3.459', [3, 4, 6], '3,459'],
  // Another 0 makes it ten times as much. Any other digit starts the decimals.
  ['3.4590', [4, 6], '34,590'],
  ['1.0805', [4, 6], '1.0805'],
  ['12.5000', [0, 2, 3, 4, 6], '125,000'],
  // A second separator shows that the first one separated thousands.
  ['1.250.000', [0, 2, 3, 6], '1,250,000'],
  ['1.250.0005', [0, 2, 3, 6], '12,500,005'],
  ['1.234.567', [0, 2, 3, 6], '1,234,567'],
  ['12.500,50', [2, 3, 6], '12,500.50'],
  ['12.345,50', [2, 3, 6], '12,345.50'],
  ['32..000', [0, 2, 6], '32,000'],
  // These separators start the decimals.
  ['1,500', [3, 6], '1.500'],
  ['0.500', [3, 6], '0.500'],
  ['1500.120', [3, 6], '1,500.120'],
  ['1500.125', [2], '1,500.12'],
  // Until the user leaves the field, a decimal point can become a thousands separator. A deletion doesn't turn it back.
  ['32.1<000', [0, 2, 6], '32,000'],
  ['1.480<5', [2, 6], '1,485'],
  ['1.5|00', [2], '1.50'],
  ['1.5|00', [3, 6], '1.500'],
  ['1.5!00', [2, 3, 6], '1,500'],
])(
  '"%s" typed into an amount with up to %j decimals shows "%s" on a phone with a decimal comma',
  (keys, decimals, shown) => {
    const type = (maxDecimals: number) =>
      enter([...keys], numberMask(maxDecimals, { kind: 'price', allowsNegative: true, ...commaPhone }));
    expect(decimals.map(type)).toEqual(decimals.map(() => shown));
  },
);

test.each([
  // A single separator starts the decimals until three digits follow.
  ['9.999', 2, '9,999', '9,999', '9,999', '9.99'],
  ['9.999', 6, '9,999', '9,999', '9,999', '9.999'],
  ['1,500', 2, '1,500', '1,500', '1,500', '1,500'],
  ['25,125', 6, '25,125', '25,125', '25.125', '25,125'],
  ['12,5', 2, '12.5', '12.5', '12.5', '125'],
  ['0.500', 6, '0.500', '0.500', '0.500', '0.500'],
  // After three digits, a 0 keeps a thousands separator. Any other digit makes it a decimal point.
  ['1.0850', 6, '10,850', '10,850', '10,850', '1.0850'],
  ['1.0805', 6, '1.0805', '1.0805', '1.0805', '1.0805'],
  ['1,0805', 6, '1.0805', '1.0805', '1.0805', '10,805'],
  // A second separator starts the decimals, unless it is the same as the first and three digits follow.
  ['1.500.50', 2, '1,500.50', '1,500.50', '1,500.50', '1.50'],
  ['1,500.50', 2, '1,500.50', '1,500.50', '1,500.50', '1,500.50'],
  ['1,250,000', 6, '1,250,000', '1,250,000', '1,250,000', '1,250,000'],
  ['1.500,125', 6, '1,500.125', '1,500.125', '1,500.125', '1.500125'],
  // A deletion doesn't turn a thousands separator into a decimal one.
  ['1.480<5', 6, '1,485', '1,485', '1,485', '1.485'],
  ['8.397<5.456', 2, '8,395,456', '8,395,456', '8,395,456', '8.35'],
  ['25.0005<', 6, '25,000', '25,000', '25,000', '25.000'],
  ['1.480<<<<<1500.125', 6, '1,500.125', '1,500.125', '1,500.125', '1,500.125'],
  // Some keys are typed at the start of the number.
  ['32.00^1$0', 2, '132,000', '132,000', '132,000', '132.00'],
  ['32.000^7.$1', 6, '7.320001', '7.320001', '7.320001', '732.0001'],
])(
  '"%s" typed into an amount with up to %i decimals shows, in the order of `locales`: %s | %s | %s | %s',
  (keys, decimals, ...shown) => {
    const type = (locale: object) => enter([...keys], numberMask(decimals, { kind: 'price', ...locale }));
    expect(locales.map(type)).toEqual(shown);
  },
);

// Without a `kind`, "1.500" keeps its decimal point in all locales, unlike a price. In Mexico the
// comma of "1.500,50" is ignored, so the 5 becomes the fourth decimal and the last 0 no longer
// fits.
test.each([
  ['1.500', 4, '1.500', '1.500', '1.500', '1.500'],
  ['1,500', 4, '1.500', '1,500', '1.500', '1,500'],
  ['12,5', 1, '12.5', '12.5', '12.5', '125'],
  ['1.500,50', 4, '1,500.50', '1,500.50', '1,500.50', '1.5005'],
])(
  '"%s" typed into a quantity with up to %i decimals shows, in the order of `locales`: %s | %s | %s | %s',
  (keys, decimals, ...shown) => {
    expect(locales.map((locale) => enter([...keys], numberMask(decimals, locale)))).toEqual(shown);
  },
);

test('if prices have no decimals, "1.000" is a quantity of 1000, except where users type a decimal point', () => {
  // Apart from the flag, this is the mask of the table above, where "1.500" kept its point
  // everywhere.
  const type = (locale: object) => enter([...'1.000'], numberMask(4, { hasWholePrices: true, ...locale }));
  expect(locales.map(type)).toEqual(['1,000', '1,000', '1,000', '1.000']);
});

// This includes Mexico, where the same "12,5" typed as a quantity or price becomes 125.
test.each(['12,5', '12.5'])('a discount typed as "%s" is 12.5 in all `locales`', (keys) => {
  const type = (locale: object) => enter([...keys], numberMask(1, { kind: 'discount', ...locale }));
  expect(locales.map(type)).toEqual(locales.map(() => '12.5'));
});

test.each([
  ['argentina', '9,999', '12.5', '25,000'],
  ['chile', '9,999', '12.5', '25,000'],
  ['costaRica', '9,999', '12.5', '25,000'],
  ['southAfrica', '9.999', '12.5', '25.000'],
  ['spain', '9,999', '12.5', '25,000'],
  ['peru', '9.999', '125', '25.000'],
] as const)(
  'in %s, a phone with a decimal point shows "9.999" as %s, "12,5" as %s, and "25.000", if pasted, as %s',
  (country, ...shown) => {
    const mask = () => numberMask(6, { kind: 'price', language: 'es-US', country });
    // The first two inputs are spread into single keys. The third remains one part and is
    // therefore pasted.
    expect([[...'9.999'], [...'12,5'], ['25.000']].map((parts) => enter(parts, mask()))).toEqual(shown);
  },
);

// The middle column is the text in the field, which keeps typed zeros such as those of "18.2500";
// the last is the parsed number.
test.each([
  ['18.2450', '18.2450', 18.245],
  ['18.2500', '18.2500', 18.25],
  ['18.250', '18.250', 18.25],
  ['2.500', '2.500', 2.5],
  ['2,500', '2,500', 2500],
  ['12,50', '12.50', 12.5],
  ['1234,5', '1,234.5', 1234.5],
  ['1,500.50', '1,500.50', 1500.5],
])('a South African amount of "%s" shows "%s" when typed, and is %d when pasted', (text, typed, pasted) => {
  // Both languages must give the same result, because the country's way of writing prices takes
  // precedence over the phone's.
  for (const language of ['en-ZA', 'en-US']) {
    const mask = () => numberMask(6, { kind: 'price', language, country: 'southAfrica' });
    expect([enter([...text], mask()), parseNumber(enter([text], mask()))], language).toEqual([typed, pasted]);
  }
});

test.each([
  ['spain', 'es-ES', 'itemPrice', '1.499', 1499],
  ['colombia', 'es-CO', 'itemPrice', '$ 99.999', 99999],
  ['colombia', 'es-CO', 'itemPrice', '99,999', 99999],
  ['colombia', 'es-CO', 'rate', '4.105', 4105],
  ['colombia', 'es-CO', 'rate', '4,105', 4105],
  ['chile', 'es-CL', 'rate', '950,2500', 950.25],
  ['nigeria', 'en-NG', 'rate', '1,550', 1550],
  ['nigeria', 'en-NG', 'rate', '1,550.5', 1550.5],
  // In other countries, no currency costs a thousand.
  ['southAfrica', 'en-ZA', 'rate', '18,245', 18.245],
  ['southAfrica', 'en-ZA', 'rate', '18,2450', 18.245],
  ['spain', 'es-ES', 'rate', '1.1600', 1.16],
  ['peru', 'es-PE', 'rate', '3.745', 3.745],
  ['mexico', 'es-MX', 'rate', '18,245', 18.245],
  ['mexico', 'es-MX', 'rate', '18.245', 18.245],
  ['chile', 'es-CL', 'quantity', '2,5', 2.5],
  ['chile', 'es-CL', 'discount', '5,5', 5.5],
] as const)('in %s (%s), the %s "%s" is %d, typed or pasted', (country, language, kind, text, number) => {
  // The precision of 0 doesn't limit item prices and rates, which get six decimals; discounts
  // still get one and quantities four.
  const decimals = decimalsFor(kind, company('2', '0'));
  for (const phone of [language, 'es-US']) {
    const mask = () => numberMask(decimals, { kind, country, language: phone });
    // In the typed run, the "$" of "$ 99.999" is a move to the end, so only the pasted run
    // contains the sign.
    const shown = [enter([...text], mask()), enter([text], mask())];
    expect(shown.map(parseNumber), phone).toEqual([number, number]);
  }
});

// One field and one mask serve all three steps, so each starts from the text that the previous one
// left. Position 6 is the end of "32,000".
test('a number typed with an input method (IME) is read when the composition ends', () => {
  const field = document.body.appendChild(document.createElement('input'));
  const masked = new Maskito(field, numberMask(2, { kind: 'price', ...commaPhone }));
  for (const [from, keys, shown] of [
    [0, '32.000', '32,000'],
    [6, ',5', '32,000.5'],
    // The selected text is replaced.
    [0, '2,5', '2.5'],
  ] as const) {
    field.setSelectionRange(from, field.value.length);
    field.dispatchEvent(new Event('compositionstart'));
    // Without a range, `setRangeText` replaces the selection. No `beforeinput` or `input` event is
    // sent, so the mask can only react to the end of the composition.
    field.setRangeText(keys);
    field.dispatchEvent(new Event('compositionend'));
    expect(field.value).toBe(shown);
  }
  masked.destroy();
});

// A repeated separator marks thousands, and of two different ones the last starts the decimals. A
// single one before three digits is decimal if a thousands group can't precede it, as in "0,125"
// or "1500,125". The point of "S/.50" belongs to the currency sign, so the result is 50, while
// ".5" is 0.5.
test.each([
  ['1500,50', 1500.5],
  ['1.500,75', 1500.75],
  ['1,500.75', 1500.75],
  ['1.500.000', 1500000],
  ['1,500,000', 1500000],
  ['1.234.567,89', 1234567.89],
  ['1,500', 1500],
  ['1.5', 1.5],
  ['12,5', 12.5],
  ['0,125', 0.125],
  ['1500,125', 1500.125],
  ['.5', 0.5],
  ['S/.50', 50],
  ['S/. 1,500.00', 1500],
  ["$1'500.000", 1500000],
  ['$1’500,000', 1500000],
  ["CHF 1'500.50", 1500.5],
  ['Total: 1 500,75 €.', 1500.75],
  ['gratis', null],
])('"%s" pasted is read as %s, whatever the phone’s decimal separator', (text, number) => {
  const paste = (phone: object) => parseNumber(enter([text], numberMask(6, phone)));
  expect(phones.map(paste)).toEqual([number, number]);
});

// Only "25.000" and "25.125" are ambiguous, so only there do the phones differ. Four digits or a
// lone 0 before the point make it decimal on both, and the third decimal is cut: 1500.125 becomes
// 1500.12.
test.each([
  ['$ 25.000', 2, 25, 25000],
  ['25.000', 0, 25, 25000],
  ['25.000', 3, 25, 25000],
  ['25.125', 3, 25.125, 25125],
  ['25.125', 2, 25.12, 25125],
  ['1500.125', 2, 1500.12, 1500.12],
  ['0.125', 2, 0.12, 0.12],
])(
  '"%s" pasted into an amount with up to %i decimals is %d, on a phone with a decimal comma %d',
  (text, decimals, ...numbers) => {
    const paste = (phone: object) =>
      parseNumber(enter([text], numberMask(decimals, { kind: 'price', ...phone })));
    expect(phones.map(paste)).toEqual(numbers);
  },
);

// Stored decimals survive a limit of 0: "12.5" stays, and only the new 3 is refused. Pasting
// "3.75" after 12.5 adds the 3 and drops the rest, because the number already has its decimal
// point.
test.each([
  ['typed as decimals of a whole number', 0, '', [...'12.5'], 12],
  ['typed after all decimals of a stored price', 0, '12.5', ['3'], 12.5],
  ['pasted as decimals of a whole number', 0, '', ['1.500,75'], 1500],
  ['pasted as the decimals of "3.75" after 12.5', 6, '12.5', ['3.75'], 12.53],
])('digits that don’t fit are left out when %s', (_, decimals, stored, parts, number) => {
  const type = (phone: object) => parseNumber(enter(parts, numberMask(decimals, phone), stored));
  expect(phones.map(type)).toEqual([number, number]);
});

// Null counts as 0. A plain 2.3 - 1 gives 1.2999999999999998 in floating point, which `toBe` would
// reject. Exactly 0 is allowed, but 0.5 stays as it is because the result would be -0.5.
test.each([
  [null, 1, 1],
  [1234.5, 1, 1235.5],
  [2.3, -1, 1.3],
  [1, -1, 0],
  [0.5, -1, 0.5],
] as const)(
  'a step adds or subtracts 1, unless the result is negative: %s and %i make %s',
  (value, step, result) => {
    expect(addStep(value, step)).toBe(result);
  },
);

test('a number is shown with all its decimals, and null as an empty text', () => {
  // The eight decimals exceed any limit used for typing here, yet none is cut. An empty text is
  // read as null, not 0, so an empty field stays empty.
  expect([1234.56789012, 0.1, 0, null].map(formatNumber)).toEqual(['1,234.56789012', '0.1', '0', '']);
  expect(parseNumber('')).toBeNull();
});

// The invisible character is a left-to-right mark; the minus behind it must still count. A minus
// alone is no number yet and gives null.
test.each([
  ['a typed "-4.5"', -4.5, [...'-4.5']],
  ['a pasted "-1.500,5"', -1500.5, ['-1.500,5']],
  ['an invisible character before a pasted "-1.500,5"', -1500.5, ['\u200E-1.500,5']],
  ['a minus without digits', null, ['-']],
])('a field that allows a minus reads %s as %s', (_, number, parts) => {
  expect(parseNumber(enter(parts, numberMask(2, { allowsNegative: true, ...pointPhone })))).toBe(number);
});
