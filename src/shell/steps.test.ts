import { expect, test } from 'vitest';
import { loadingOverlay } from '@/core/loading';
import { storage } from '@/core/storage';
import { isBlocked } from './steps';

test.each<[string, string, string, boolean, { isUp?: boolean; header?: string }?]>([
  ['during a wait', 'contactsDetail', 'contacts', true, { isUp: true }],
  ['from screen to screen', 'contactsDetail', 'contacts', false],
  ['out of the session', 'dashboard', 'login', true],
  ['out of the wizard, which hears of it', 'wizardOnboarding', 'signup', false],
  ['back into a session that has ended', 'login', 'contacts', true, { header: '' }],
  ['between ways in', 'signup', 'login', false, { header: '' }],
])('a step %s', (_, from, to, held, { isUp = false, header = 'Bearer x' } = {}) => {
  loadingOverlay.isUp = isUp;
  storage.endSession();
  if (header) storage.write('ledmor_authHeader', header);
  expect(isBlocked(to, from)).toBe(held);
});
