/*
 * Tests how custom fields get their initial values, how missing ones are reported and what is sent
 * back on saving. Each test builds a form context with `contextOf` from stored values, typed
 * values and the company's fields, then looks at the record, the first problem or the request
 * body.
 */
import { expect, it, vi } from 'vitest';
import { fieldError, firstProblem } from '@/forms/checks';
import { startTranslations } from '@/i18n';
import { bodyOf } from './item';
import { checksOf } from './itemFields';
import { contextOf, customField } from './testContext';

await startTranslations();
// In UTC it is already 6 March at this moment, so the expected "2027-03-05" shows that a new item
// gets the local day.
vi.setSystemTime('2027-03-05T23:00:00-05:00');

/**
 * The id is text on purpose, because stored values and fields are matched by their ids as text.
 */
const entry = (value: string | number | boolean | null) => ({ id: '7', value });

it.each([
  [{ type: 'text', defaultValue: 'Rojo' }, undefined, 'Rojo'],
  [{ type: 'decimal', defaultValue: '2.75' }, undefined, 2.75],
  [{ type: 'decimal', defaultValue: '2.75' }, entry('0.5'), 0.5],
  [{ type: 'int', defaultValue: '12' }, entry(0), 0],
  [{ type: 'boolean', defaultValue: '0' }, undefined, true], // any default ticks the checkbox
  [{ type: 'boolean', defaultValue: '1' }, entry(false), false],
  [{ type: 'boolean' }, undefined, false],
  [{ type: 'date', defaultValue: '05-01-2024' }, undefined, '2024-01-05'],
  [{ type: 'date', defaultValue: '2024-01-05' }, undefined, '2024-01-05'],
  [{ type: 'date' }, entry('2024-01-05T00:00:00Z'), '2024-01-05'],
  [{ type: 'date' }, undefined, '2027-03-05'],
  [{ type: 'date' }, entry(null), null],
  [{ type: 'date', defaultValue: '05/01/2024' }, entry(null), null],
  [{ type: 'text', defaultValue: 'Rojo', settings: { isRequired: true } }, entry(null), 'Rojo'],
] as const)(
  'the field %o with the stored value %o has the initial value %o',
  async (field, stored, value) => {
    // Without an entry the item is new, so defaults apply. An entry with the value null belongs to
    // a stored item whose field was cleared, which stays empty unless the field is required.
    const customFields = stored && [stored];
    const context = await contextOf('colombia', {
      stored: customFields && { customFields },
      lists: { customFields: [customField(field)] },
    });
    expect(context.record.custom).toEqual({ 7: value });
  },
);

it('names all missing fields in one alert', async () => {
  const required = { settings: { isRequired: true } };
  const customFields = [
    customField({ id: 1, name: 'Talla', ...required }),
    customField({ id: 2, name: 'Color' }),
    customField({ id: 3, name: 'Cajas', type: 'int', ...required }),
    customField({ id: 4, name: 'Frágil', type: 'boolean', ...required }),
    customField({ id: 5, name: 'Vieja', status: 'inactive', ...required }),
  ];
  // The name and the price are filled in so that their own checks don't come first. The 0 for
  // field 3 counts as missing.
  const typed = { name: 'Pan', basePrice: 1, 'custom.3': 0 };
  const context = await contextOf('colombia', { typed, lists: { customFields } });
  const problem = firstProblem(context, checksOf(context));
  // Color is optional and Vieja is inactive, so neither is named.
  expect(problem?.message).toBe(
    'The field Talla is required. The field Cajas is required. The field Frágil is required',
  );
  // At the field itself, the error leaves out the other missing fields.
  expect(fieldError(problem, context.record, 'custom.1')).toBe('The field Talla is required');
});

it('sends back stored values that the form doesn’t show', async () => {
  const customFields = [
    customField({ id: 1, key: 'barcode' }),
    customField({ id: 2, name: 'Color' }),
    customField({ id: 3, status: 'inactive' }),
  ];
  const stored = {
    customFields: [
      { id: '1', key: 'barcode', value: '0770' },
      { id: '3', value: 'old' },
    ],
  };
  // A cleared option is sent as null, like one that was never chosen.
  const typed = { 'custom.2': undefined };
  // Gives the custom values that a save would send. Without `item`, the context is that of a new
  // item.
  const sent = async (item?: object) =>
    bodyOf(await contextOf('colombia', { stored: item, lists: { customFields }, typed })).customFields;
  // The order is that of `customFieldsBody`: fields of the form, stored values of other fields,
  // then the barcode. The barcode has no id here because it is rebuilt from the main field.
  expect(await sent(stored)).toEqual([
    { ...customFields[1], value: null },
    { id: '3', value: 'old' },
    { key: 'barcode', value: '0770' },
  ]);
  // An item that had no custom values gets none.
  expect(await sent({})).toEqual([]);
});
