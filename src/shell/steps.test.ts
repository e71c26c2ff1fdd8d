/*
 * Checks which steps back or forward are undone at once, by calling `isBlocked` with two screens
 * after preparing the loading flag and the session that it reads.
 */
import { expect, test } from 'vitest';
import { loadingOverlay } from '@/core/loading';
import { storage } from '@/core/storage';
import { isBlocked } from './steps';

test.each<[string, string, string, boolean, { isLoading?: boolean; authHeader?: string }?]>([
  ['during a task', 'contactsDetail', 'contacts', true, { isLoading: true }],
  ['within the session', 'contactsDetail', 'contacts', false],
  ['out of the session', 'dashboard', 'login', true],
  ['out of the onboarding wizard, which handles this itself,', 'wizardOnboarding', 'signup', false],
  ['into a session that has ended', 'login', 'contacts', true, { authHeader: '' }],
  ['between signed-out screens', 'signup', 'login', false, { authHeader: '' }],
])(
  'going back or forward %s (from %s to %s) is blocked: %s',
  (_, from, to, isExpected, { isLoading = false, authHeader = 'Bearer x' } = {}) => {
    loadingOverlay.isBlocking = isLoading;
    storage.endSession();
    // An empty header leaves the session ended. The last two rows rely on this: 'contacts' is then
    // blocked, but 'login' isn't.
    if (authHeader) storage.write('ledmor_authHeader', authHeader);
    expect(isBlocked(to, from)).toBe(isExpected);
  },
);
