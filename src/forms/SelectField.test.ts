import { flushPromises, mount } from '@vue/test-utils';
import { expect, it, vi } from 'vitest';
import { openModal } from '@/components/openModal';
import SelectField from './SelectField.vue';

vi.mock('@/components/openModal');

it('says that there are no options, where a sheet would only offer to cancel', async () => {
  const props = { label: 'Account', options: [], required: true, locked: false };
  await mount(SelectField, { props }).get('button').trigger('click');
  await flushPromises();
  const [list, rows] = vi.mocked(openModal).mock.lastCall!;
  expect(mount(list as object, { props: rows }).text()).toMatch(/thereIsNothingToChoose/i);
});
