/*
 * Checks which sign-in options are offered for combinations of remote config, country and device.
 * Each row names the expected options in one string.
 */
import { expect, test } from 'vitest';
import type { RemoteConfig } from '@/core/remoteConfig';
import { availableSignInOptions } from './signInOptions';

/**
 * Build 41 is the one under review. Peru has the flag for links, Chile has an entry without it,
 * and other countries have no entry.
 */
const remoteConfig = (showGoogleButtonOniOS: boolean, showGoogleButton = true): RemoteConfig => ({
  numberTestiOS: 41,
  settings: {
    showGoogleButton,
    showGoogleButtonOniOS,
    country: { peru: { showMagicLinkButton: true }, chile: {} },
  },
});

/**
 * Has the same build number as `underReview`, so only the platform tells them apart.
 */
const android = { isIos: false, build: '41' };
const underReview = { isIos: true, build: '41' };

// An empty build parses to NaN, which equals no number, so it doesn't count as under review. The
// empty config still offers sign-up, which depends on no flag.
test.each([
  ['on Android', 'google magicLink signup', remoteConfig(false), 'peru', android],
  ['in the build under review', '', remoteConfig(false), 'peru', underReview],
  [
    'in the build under review, with Google on iOS',
    'google magicLink signup',
    remoteConfig(true),
    'peru',
    underReview,
  ],
  [
    'in another iOS build',
    'google magicLink signup',
    remoteConfig(false),
    'peru',
    { isIos: true, build: '40' },
  ],
  ['in an unknown build', 'google magicLink signup', remoteConfig(false), 'peru', { isIos: true, build: '' }],
  ['with Google switched off', 'magicLink signup', remoteConfig(true, false), 'peru', android],
  ['in a country without links', 'google signup', remoteConfig(true), 'chile', android],
  ['in a country without feature flags', 'google signup', remoteConfig(true), 'other', android],
  ['before the country is known', 'google signup', remoteConfig(true), '', android],
  ['with an empty remote config', 'signup', {}, 'peru', android],
] as const)('%s, these options are offered: "%s"', (_, offered, config, country, device) => {
  const options = Object.entries(availableSignInOptions(config, country, device));
  const names = options.filter(([, isOffered]) => isOffered).map(([name]) => name);
  // Sorting makes the result independent of the order of the keys, so the rows list the names
  // alphabetically. No options give an empty string.
  expect(names.sort().join(' ')).toBe(offered);
});
