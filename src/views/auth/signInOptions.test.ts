import { expect, test } from 'vitest';
import type { ReleaseSettings } from '@/core/release';
import { availableSignInOptions } from './signInOptions';

const release = (showGoogleButtonOniOS: boolean, showGoogleButton = true): ReleaseSettings => ({
  numberTestiOS: 41,
  settings: {
    showGoogleButton,
    showGoogleButtonOniOS,
    country: { peru: { showMagicLinkButton: true }, chile: {} },
  },
});

const android = { isIos: false, build: '41' };
const reviewed = { isIos: true, build: '41' };

test.each([
  ['Android', 'google magicLink signup', release(false), 'peru', android],
  ['the build under review, switched off', '', release(false), 'peru', reviewed],
  ['the build under review, switched on', 'google magicLink signup', release(true), 'peru', reviewed],
  ['another iOS build', 'google magicLink signup', release(false), 'peru', { isIos: true, build: '40' }],
  ['an unknown build', 'google magicLink signup', release(false), 'peru', { isIos: true, build: '' }],
  ['Google switched off', 'magicLink signup', release(true, false), 'peru', android],
  ['a country without links', 'google signup', release(true), 'chile', android],
  ['a country without settings', 'google signup', release(true), 'other', android],
  ['no country yet', 'google signup', release(true), '', android],
  ['empty settings', 'signup', {}, 'peru', android],
] as const)('for %s, these options are offered: %s', (_, offered, settings, country, device) => {
  const options = Object.entries(availableSignInOptions(settings, country, device));
  const names = options.filter(([, isOffered]) => isOffered).map(([name]) => name);
  expect(names.sort().join(' ')).toBe(offered);
});
