import { mount } from '@vue/test-utils';
import { expect, test } from 'vitest';
import FieldControl from './FieldControl.vue';
import { followChanges } from './followChanges';
import SelectField from './SelectField.vue';

test.each([
  ['a code', 'CASH', ''],
  ['another record', { id: 1 }, undefined],
  ['nothing', undefined, undefined],
])('%s that is taken back leaves %j', (_, choice, left) => {
  const context = { record: { choice } };
  const field = { kind: 'select', path: 'choice', label: 'paymentMethod', options: () => [] } as const;
  const form = { context, checks: [], changes: followChanges() };
  const control = mount(FieldControl<typeof context>, { props: { field, form } });
  control.getComponent(SelectField).vm.$emit('update:modelValue', null);
  expect(context.record.choice).toBe(left);
});
