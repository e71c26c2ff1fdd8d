/*
 * Taps a select field that has no options and reads the list it opens.
 */
import { flushPromises, mount } from '@vue/test-utils';
import { expect, it, vi } from 'vitest';
import { openModal } from '@/components/openModal';
import SelectField from './SelectField.vue';

vi.mock('@/components/openModal');

it('without options, a tap opens a list with the text that there is nothing to choose', async () => {
  const props = { label: 'Account', options: [], required: true, locked: false };
  await mount(SelectField, { props }).get('button').trigger('click');
  await flushPromises();
  const [component, listProps] = vi.mocked(openModal).mock.lastCall!;
  // The mocked `openModal` shows nothing, so the component and props it received are mounted here
  // to get the list's text.
  expect(mount(component as object, { props: listProps }).text()).toMatch(/thereIsNothingToChoose/i);
});
