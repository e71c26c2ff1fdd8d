import { expect, it } from 'vitest';
import { storage } from '@/core/storage';
import { endSignup, isAwaitingFirstSignIn, linkKindAfter } from './magicLink';

it.each([
  ['/login', 'login'],
  ['/login-with-magic-link/spent', 'login'],
  ['/signup', 'signup'],
  ['/slides', 'signup'],
  [null, 'signup'],
])('after %s, the user requests a link of the kind %s', (path, kind) => {
  expect(linkKindAfter(path)).toBe(kind);
});

it.each([
  ['ana@shop.example', false],
  ['luis@shop.example', true],
])('after %s has signed in, ana@shop.example is awaiting her first sign-in: %s', (email, isAwaiting) => {
  storage.write('typeMagicLink', 'signup');
  storage.write('emailMagicLinkSignupOrLogin', 'ana@shop.example');
  endSignup(email);
  expect(isAwaitingFirstSignIn('ana@shop.example')).toBe(isAwaiting);
});
