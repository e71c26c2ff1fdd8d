import { expect, it } from 'vitest';
import { linkKindAfter } from './magicLink';

it.each([
  ['/login', 'login'],
  ['/login-with-magic-link/spent', 'login'],
  ['/signup', 'signup'],
  ['/slides', 'signup'],
  [null, 'signup'],
])('coming from %s a link is asked for to %s', (path, kind) => {
  expect(linkKindAfter(path)).toBe(kind);
});
