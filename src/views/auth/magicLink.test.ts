import { expect, it } from 'vitest';
import { storage } from '@/core/storage';
import { endSignup, isNewAccount, linkKindAfter } from './magicLink';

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
])('after %s has signed in, the account of ana@shop.example counts as new: %s', (email, isNew) => {
  storage.write('typeMagicLink', 'signup');
  storage.write('emailMagicLinkSignupOrLogin', 'ana@shop.example');
  endSignup(email);
  expect(isNewAccount('ana@shop.example')).toBe(isNew);
});
