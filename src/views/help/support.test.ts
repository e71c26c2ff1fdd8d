import { expect, test } from 'vitest';
import type { CountryVersion } from '@/core/company';
import { contactPage, helpArticles, supportOf } from './support';

const usual = 'mondayToFridayFromAndSaturdaysFrom';

test.each<[CountryVersion, string, boolean, boolean]>([
  ['colombia', `${usual}COL`, true, true],
  ['mexico', `${usual}MEX`, true, false],
  ['republicaDominicana', `${usual}DOM`, true, true],
  ['costaRica', `${usual}CRI`, true, true],
  ['peru', `${usual}PER`, true, true],
  ['argentina', `${usual}ARG`, true, true],
  ['panama', usual, true, true],
  ['spain', usual, false, false],
  ['other', usual, false, false],
])(
  'in %s the hours are %s, for the phone %s, which can be called %s',
  (country, hours, hasPhone, isShown) => {
    const supportPhone = '(601) 555-0100';
    expect(supportOf({ applicationVersion: country, interfaceSettings: { supportPhone } })).toEqual({
      hours,
      heading: hasPhone ? 'hoursOfOperationforChatAndPhone' : 'hoursOfOperationforChat',
      phone: isShown ? supportPhone : undefined,
      chat: true,
    });
  },
);

test('students have no chat, and an empty number is none', () => {
  const support = supportOf({
    applicationVersion: 'peru',
    interfaceSettings: { supportPhone: '' },
    profile: 'student',
  });
  expect(support).toMatchObject({ chat: false, phone: undefined });
});

test('every country has its articles, and a page that says how to reach somebody', () => {
  expect(helpArticles('mexico')).toMatch(/\/es\/m%C3%A9xico$/);
  expect(helpArticles('kenya')).toMatch(/\/es\/internacional$/);
  const country = { peru: { urlSupport: 'https://x.example/peru' } };
  const release = { settings: { country, urlPasswordChangeSupportCall: 'https://x.example/numbers' } };
  expect(contactPage(release, 'peru')).toBe('https://x.example/peru');
  expect(contactPage(release, 'chile')).toBe('https://x.example/numbers');
  expect(contactPage(undefined, 'chile')).toMatch(/^http/);
});
