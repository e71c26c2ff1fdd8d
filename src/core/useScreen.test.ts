/*
 * Checks how successive screens set the shared `isMenuAvailable`; none is unmounted in between.
 */
import { mount } from '@vue/test-utils';
import { expect, it, vi } from 'vitest';
import { h, onMounted } from 'vue';
import { isMenuAvailable, useScreen } from './useScreen';

vi.mock('@ionic/vue', async (original) => ({
  ...(await original<object>()),
  // No Ionic outlet sends page events here, so mounting counts as entering. A modal enters during
  // `setup`, without this hook.
  onIonViewWillEnter: (enter: () => void) => onMounted(enter),
}));

const open = (options: Parameters<typeof useScreen>[0]) =>
  mount({ setup: () => void useScreen(options), render: () => h('div') });

it('the next page after the sign-in page shows the menu again, but a modal over the sign-in page doesn’t', () => {
  open({ menu: false });
  open({ asModal: true });
  expect(isMenuAvailable.value).toBe(false);
  open({});
  expect(isMenuAvailable.value).toBe(true);
});
