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
  ['Android', release(false), 'peru', android, 'google magicLink signup'],
  ['the build under review, switched off', release(false), 'peru', reviewed, ''],
  ['the build under review, switched on', release(true), 'peru', reviewed, 'google magicLink signup'],
  ['another iOS build', release(false), 'peru', { isIos: true, build: '40' }, 'google magicLink signup'],
  ['an unknown build', release(false), 'peru', { isIos: true, build: '' }, 'google magicLink signup'],
  ['Google switched off', release(true, false), 'peru', android, 'magicLink signup'],
  ['a country without links', release(true), 'chile', android, 'google signup'],
  ['a country without settings', release(true), 'other', android, 'google signup'],
  ['no country yet', release(true), '', android, 'google signup'],
  ['empty settings', {}, 'peru', android, 'signup'],
] as const)('%s', (_, settings, country, device, offered) => {
  const options = Object.entries(availableSignInOptions(settings, country, device));
  const names = options.filter(([, isOffered]) => isOffered).map(([name]) => name);
  expect(names.sort().join(' ')).toBe(offered);
});
