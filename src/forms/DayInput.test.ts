/*
 * Checks what `DayInput` hands to the calendar's modal when its picker field asks to open.
 */
import { mount } from '@vue/test-utils';
import { expect, test, vi } from 'vitest';
import { openModal } from '@/components/openModal';
import DayInput from './DayInput.vue';
import PickerField from './PickerField.vue';

vi.mock('@/components/openModal', () => ({ openModal: vi.fn() }));

test('the calendar gets the stored day and the earliest allowed day without their times', () => {
  // One value has a space before its time, the other a `T` and an offset; both have to arrive as
  // plain days.
  const [modelValue, min] = ['2027-03-09 14:05:00', '2027-03-01T00:00:00-05:00'];
  const field = mount(DayInput, { props: { label: 'Date', notClearable: true, modelValue, min } });
  field.getComponent(PickerField).vm.$emit('open');
  expect(vi.mocked(openModal).mock.lastCall?.[1]).toEqual({ day: '2027-03-09', min: '2027-03-01' });
});
