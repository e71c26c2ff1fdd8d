/*
 * Checks the page that follows a sign-in, depending on whether an earlier sign-up got no response.
 */
import { expect, it, vi } from 'vitest';
import { storage } from '@/core/storage';
import { completeSignIn, hadNoSignupResponse } from './signUp';

// `completeSignIn` sends analytics events, which the mocked sinks receive here.
vi.mock('@/core/analytics/sinks');

it.each([
  ['whose sign-up got no response', '/wizard-onboarding', 'ana@shop.example', 'ana@shop.example'],
  ['who has already named the company', '/dashboard', 'ana@shop.example', 'Mi tienda'],
  ['whose sign-up got a response', '/dashboard', 'luis@shop.example', 'ana@shop.example'],
])('a user %s continues on %s', (_, page, unansweredEmail, name) => {
  const email = 'ana@shop.example';
  storage.write('signupWithoutAnswer', unansweredEmail);
  storage.write('ledmor_companyDetails', { id: 1, applicationVersion: 'peru', name });
  expect(completeSignIn(email, { method: 'email', source: 'login', usedSecondFactor: false })).toBe(page);
  // The first two rows remove the stored address. In the third it belongs to another user, so it
  // doesn't match.
  expect(hadNoSignupResponse(email)).toBe(false);
});
