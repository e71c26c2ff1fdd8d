import { expect, it, vi } from 'vitest';
import { storage } from '@/core/storage';
import { mayExist, signedIn } from './signUp';

vi.mock('@/core/analytics/sinks');

it.each([
  ['got no answer to their sign-up', 'ana@shop.example', 'ana@shop.example', '/wizard-onboarding'],
  ['have told their name since', 'ana@shop.example', 'Mi tienda', '/dashboard'],
  ['never lost one', 'luis@shop.example', 'ana@shop.example', '/dashboard'],
])('whoever signs in after they %s begins where they left off', (_, lost, name, page) => {
  const email = 'ana@shop.example';
  storage.write('signupWithoutAnswer', lost);
  storage.write('ledmor_companyDetails', { id: 1, applicationVersion: 'peru', name });
  expect(signedIn(email, { method: 'email', source: 'login', secondFactor: false })).toBe(page);
  expect(mayExist(email)).toBe(false);
});
