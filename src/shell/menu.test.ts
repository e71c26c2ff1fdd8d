/*
 * Checks which menu entries a country gets, to which entry a screen belongs, and when push
 * registration starts. The last test writes user and company to `storage` and watches the mocked
 * `setUpPushNotifications`; the others only compare results.
 */
import { expect, test, vi } from 'vitest';
import { paths } from '@/core/paths';
import { storage } from '@/core/storage';
import { menuGroups, menuScreenOf, setUpLocaleAndPushMessages } from './menu';
import { setUpPushNotifications } from './push';

vi.mock('./router', () => ({}));
vi.mock('./push', () => ({ setUpPushNotifications: vi.fn() }));

const deliveryDocuments = ['remissions', 'transportationReceipts'];

test.each([
  ['colombia', ['remissions']],
  ['chile', ['remissions']],
  ['other', ['remissions']],
  ['peru', deliveryDocuments],
  ['usa', []],
  ['kenya', []],
  ['nigeria', []],
  ['southAfrica', []],
] as const)('the menu of %s has the delivery documents %j', (country, documents) => {
  const [records, ...rest] = menuGroups(country).map((rows) => rows.map(({ screen }) => screen));
  expect(records!.filter((name) => deliveryDocuments.includes(name!))).toEqual(documents);
  // Ten entries have no `when`. Peru passes both conditions and gets 12, Colombia gets 11 and
  // Kenya 10.
  expect(records).toHaveLength(10 + documents.length);
  // `signOff` runs an action and has no screen, hence `undefined`.
  expect(rest).toEqual([['settings', 'helpcenter'], [undefined]]);
});

test.each([
  ['invoicesPaymentDetail', 'invoices'],
  ['estimatesEdit', 'estimates'],
  ['estimatesConvertInvoice', 'invoices'],
  ['sellersDetail', 'settings'],
])('the screen %s belongs to %s in the menu', (screen, menuScreen) => {
  expect(menuScreenOf(screen)).toBe(menuScreen);
});

test('all screens have a menu entry, except those before sign-in', () => {
  const names = Object.keys(paths);
  // Relies on the order of `paths`: screens before `dashboard` must have no menu entry, and those
  // from `dashboard` on must have one.
  expect(names.filter((name) => !menuScreenOf(name))).toEqual(names.slice(0, names.indexOf('dashboard')));
});

test('a phone registers for push messages as soon as both user and company are known', () => {
  storage.write('userSesionData', { id: 1, language: 'en_US' });
  setUpLocaleAndPushMessages();
  expect(setUpPushNotifications).not.toHaveBeenCalled();
  storage.write('ledmor_companyDetails', { id: 7, applicationVersion: 'peru' });
  setUpLocaleAndPushMessages();
  expect(setUpPushNotifications).toHaveBeenCalledOnce();
});
