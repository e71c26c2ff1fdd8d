import { expect, it, vi } from 'vitest';
import { storage } from '@/core/storage';
import { completeSignIn, mayHaveAccount } from './signUp';

vi.mock('@/core/analytics/sinks');

it.each([
  ['whose sign-up got no response', 'ana@shop.example', 'ana@shop.example', '/wizard-onboarding'],
  ['who has named the company since', 'ana@shop.example', 'Mi tienda', '/dashboard'],
  ['whose sign-up got a response', 'luis@shop.example', 'ana@shop.example', '/dashboard'],
])('a user %s continues on the right page', (_, unansweredEmail, name, page) => {
  const email = 'ana@shop.example';
  storage.write('signupWithoutAnswer', unansweredEmail);
  storage.write('ledmor_companyDetails', { id: 1, applicationVersion: 'peru', name });
  expect(completeSignIn(email, { method: 'email', source: 'login', secondFactor: false })).toBe(page);
  expect(mayHaveAccount(email)).toBe(false);
});
