import { expect, test } from 'vitest';
import { loadingOverlay } from '@/core/loading';
import { storage } from '@/core/storage';
import { isBlocked } from './steps';

test.each<[string, string, string, boolean, { isUp?: boolean; header?: string }?]>([
  ['during a task', 'contactsDetail', 'contacts', true, { isUp: true }],
  ['within the session', 'contactsDetail', 'contacts', false],
  ['out of the session', 'dashboard', 'login', true],
  ['out of the wizard, which decides itself', 'wizardOnboarding', 'signup', false],
  ['back into a session that has ended', 'login', 'contacts', true, { header: '' }],
  ['between signed-out screens', 'signup', 'login', false, { header: '' }],
])(
  'a step %s (%s to %s) is blocked: %s',
  (_, from, to, blocked, { isUp = false, header = 'Bearer x' } = {}) => {
    loadingOverlay.isUp = isUp;
    storage.endSession();
    if (header) storage.write('ledmor_authHeader', header);
    expect(isBlocked(to, from)).toBe(blocked);
  },
);
