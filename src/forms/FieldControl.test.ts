/*
 * Checks which value `FieldControl` writes into the record when its input is cleared. The input
 * reports `null` each time, so the difference between `null`, an empty text and `undefined` comes
 * from `FieldControl`, which goes by the old value and the stored record.
 */
import { mount } from '@vue/test-utils';
import { expect, test } from 'vitest';
import { createChangeQueue } from './changeQueue';
import DayInput from './DayInput.vue';
import FieldControl from './FieldControl.vue';
import SelectField from './SelectField.vue';

const select = { kind: 'select', options: () => [] } as const;
const day = { kind: 'day' } as const;
const today = '2027-01-02';

// `stored` is `undefined` for a new record and `{}` for a stored one that lacks the field. A code
// is cleared to an empty text in both cases of a stored record that matter here, but an object or
// day becomes `null` only if the field was stored.
test.each([
  ['a code of a new record', undefined, select, 'CASH', undefined],
  ['a code of a stored record', '', select, 'CASH', {}],
  ['a stored object', null, select, { id: 1 }, { choice: { id: 2 } }],
  ['an object that was never stored', undefined, select, { id: 1 }, {}],
  ['a stored day', null, day, today, { choice: today }],
  ['a day that was never stored', undefined, day, today, {}],
  ['an empty field', undefined, select, undefined, {}],
])('after the user has cleared %s, the value is %j', (_, valueAfter, definition, choice, stored) => {
  const context = { record: { choice }, stored };
  const field = { ...definition, path: 'choice', label: 'paymentMethod' } as const;
  const form = { context, checks: [], changeQueue: createChangeQueue() };
  const control = mount(FieldControl<typeof context>, { props: { field, form } });
  control.getComponent(definition === day ? DayInput : SelectField).vm.$emit('update:modelValue', null);
  expect(context.record.choice).toBe(valueAfter);
});
