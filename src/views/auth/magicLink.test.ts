/*
 * Checks which kind of link follows from the previous page, and which sign-in ends the wait for a
 * new account's first one.
 */
import { expect, it } from 'vitest';
import { storage } from '@/core/storage';
import { endSignup, isAwaitingFirstSignIn, linkKindAfter } from './magicLink';

// `null` becomes the text 'null', which doesn't match the login paths, so it counts as a signup.
it.each([
  ['/login', 'login'],
  ['/login-with-magic-link/spent', 'login'],
  ['/signup', 'signup'],
  ['/slides', 'signup'],
  [null, 'signup'],
])('if the previous page was %s, the user requests a link for %s', (path, kind) => {
  expect(linkKindAfter(path)).toBe(kind);
});

it.each([
  ['ana@shop.example', false],
  ['luis@shop.example', true],
])(
  'after a sign-in of %s, the first sign-in of ana@shop.example is still awaited: %s',
  (email, isAwaiting) => {
    storage.write('typeMagicLink', 'signup');
    storage.write('emailMagicLinkSignupOrLogin', 'ana@shop.example');
    endSignup(email);
    expect(isAwaitingFirstSignIn('ana@shop.example')).toBe(isAwaiting);
  },
);
