/*
 * Checks which support each country is offered, and that the help and support URLs have fallbacks
 * for countries without their own entry.
 */
import { expect, test } from 'vitest';
import type { CountryVersion } from '@/core/company';
import { helpArticlesUrl, supportOf, supportPageUrl } from './support';

const defaultHours = 'mondayToFridayFromAndSaturdaysFrom';

// Mexico is the row where the last two columns differ: its heading mentions the phone, but no
// number is returned. Panama has phone support with the default hours, so the hours alone don't
// show whether a country has it.
test.each<[CountryVersion, string, boolean, boolean]>([
  ['colombia', `${defaultHours}COL`, true, true],
  ['mexico', `${defaultHours}MEX`, true, false],
  ['republicaDominicana', `${defaultHours}DOM`, true, true],
  ['costaRica', `${defaultHours}CRI`, true, true],
  ['peru', `${defaultHours}PER`, true, true],
  ['argentina', `${defaultHours}ARG`, true, true],
  ['panama', defaultHours, true, true],
  ['spain', defaultHours, false, false],
  ['other', defaultHours, false, false],
])(
  'in %s, the hours are %s, there is phone support: %s, the app shows its number: %s',
  (country, hours, hasPhone, isShown) => {
    // Every country gets the same number, so an undefined `phone` can only result from the
    // country.
    const supportPhone = '(601) 555-0100';
    expect(supportOf({ applicationVersion: country, interfaceSettings: { supportPhone } })).toEqual({
      hours,
      heading: hasPhone ? 'hoursOfOperationforChatAndPhone' : 'hoursOfOperationforChat',
      phone: isShown ? supportPhone : undefined,
      hasChat: true,
    });
  },
);

test('students have no chat, and an empty phone number isn’t shown', () => {
  // Peru has phone support, so here the number is missing because it is empty and not because of
  // the country.
  const support = supportOf({
    applicationVersion: 'peru',
    interfaceSettings: { supportPhone: '' },
    profile: 'student',
  });
  expect(support).toMatchObject({ hasChat: false, phone: undefined });
});

test('every country has URLs of help articles and of a support page', () => {
  // The accent is percent-encoded in the URL. Kenya has no section of its own and gets the
  // international one.
  expect(helpArticlesUrl('mexico')).toMatch(/\/es\/m%C3%A9xico$/);
  expect(helpArticlesUrl('kenya')).toMatch(/\/es\/internacional$/);
  const country = { peru: { urlSupport: 'https://x.example/peru' } };
  const remoteConfig = {
    settings: { country, urlPasswordChangeSupportCall: 'https://x.example/numbers' },
  };
  expect(supportPageUrl(remoteConfig, 'peru')).toBe('https://x.example/peru');
  expect(supportPageUrl(remoteConfig, 'chile')).toBe('https://x.example/numbers');
  // Even without a remote configuration there must be a URL, whose exact value isn't checked.
  expect(supportPageUrl(undefined, 'chile')).toMatch(/^http/);
});
