import { expect, it } from 'vitest';
import { storage } from '@/core/storage';
import { endSignup, isNewcomer, linkKindAfter } from './magicLink';

it.each([
  ['/login', 'login'],
  ['/login-with-magic-link/spent', 'login'],
  ['/signup', 'signup'],
  ['/slides', 'signup'],
  [null, 'signup'],
])('coming from %s a link is asked for to %s', (path, kind) => {
  expect(linkKindAfter(path)).toBe(kind);
});

it.each([
  ['ana@shop.example', false],
  ['luis@shop.example', true],
])('once %s has signed in, ana@shop.example is a newcomer: %s', (email, isNew) => {
  storage.write('typeMagicLink', 'signup');
  storage.write('emailMagicLinkSignupOrLogin', 'ana@shop.example');
  endSignup(email);
  expect(isNewcomer('ana@shop.example')).toBe(isNew);
});
