/*
 * Mounts the login page with the token of a sign-in link while the remote configuration fails to
 * load, and expects a change to the plain login route.
 */
import { mount } from '@vue/test-utils';
import { expect, it, vi } from 'vitest';
import LoginPage from './LoginPage.vue';

/**
 * Hoisted, because Vitest moves the `vi.mock` calls above the imports.
 */
const replace = vi.hoisted(() => vi.fn());

vi.mock('@/core/failures', () => ({ handleSaveError: vi.fn() }));
vi.mock('@/core/remoteConfig', () => ({
  getRemoteConfig: () => Promise.reject(new Error('No connection')),
}));
vi.mock('@/device/platform', () => ({ isNative: true, isIos: false }));
vi.mock('@/shell/router', () => ({
  router: { currentRoute: { value: { params: { ledmorUrlToken: 'abc' } } }, replace },
}));
vi.mock('./useAuthScreen', () => ({
  useAuthScreen: ({ onEnter }: { onEnter: (visit: object) => unknown }) => onEnter({ isActive: true }),
}));

it('leaves the page after a sign-in link failed without a connection, so that another tap on the link works', async () => {
  mount(LoginPage, { props: { ledmorUrlToken: 'abc' }, global: { stubs: ['router-link'] } });
  // The page gets here through a rejected promise, so the call doesn't happen during mounting.
  await vi.waitUntil(() => replace.mock.calls.length);
  expect(replace).toHaveBeenCalledWith('/login');
});
