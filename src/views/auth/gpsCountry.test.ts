/*
 * Runs the real country detection and storage against mocked Capacitor plugins. Each test sets
 * what the plugins answer, then checks the returned country and, in most cases, what was stored.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { storage } from '@/core/storage';
import { detectGpsCountry } from './gpsCountry';

const { checkPermissions, getCurrentPosition, reverseGeocode } = vi.hoisted(() => ({
  checkPermissions: vi.fn(),
  getCurrentPosition: vi.fn(),
  reverseGeocode: vi.fn(),
}));
vi.mock('@/device/platform', () => ({ isNative: true }));
vi.mock('@capacitor/geolocation', () => ({ Geolocation: { checkPermissions, getCurrentPosition } }));
vi.mock('@capgo/nativegeocoder', () => ({ NativeGeocoder: { reverseGeocode } }));

beforeEach(() => {
  localStorage.clear();
  vi.clearAllMocks();
  // `clearAllMocks` forgets the calls but not the implementations, so the position is set again.
  // Otherwise the rejection from a failing row would last into the next test.
  getCurrentPosition.mockResolvedValue({ coords: { latitude: 4.6, longitude: -74.1 } });
});

// A code without an entry, such as 'US', gives 'other'. An empty code or an empty list means that
// the country is unknown, which isn't the same.
test.each([
  [[{ countryCode: 'CO' }], 'colombia'],
  [[{ countryCode: 'DO' }], 'republicaDominicana'],
  [[{ countryCode: 'US' }], 'other'],
  [[{ countryCode: '' }], undefined],
  [[], undefined],
])('the country of a phone at %j is %s', async (addresses, country) => {
  reverseGeocode.mockResolvedValue({ addresses });
  expect(await detectGpsCountry()).toBe(country);
  // `read` gives `null` for a key that was never written.
  expect(storage.read('gps_country')).toBe(country ?? null);
  expect(reverseGeocode).toHaveBeenCalledWith(expect.objectContaining({ latitude: 4.6, longitude: -74.1 }));
});

test.each([getCurrentPosition, reverseGeocode])(
  'the country is unknown if the phone can’t find its position or the address',
  async (step) => {
    step.mockRejectedValue(new Error('Denied'));
    expect(await detectGpsCountry()).toBeUndefined();
    expect(storage.has('gps_country')).toBe(false);
  },
);

test('if the location is off, no position is requested, because Android would ask the user to switch it on', async () => {
  checkPermissions.mockRejectedValueOnce(new Error('Location services are not enabled.'));
  expect(await detectGpsCountry()).toBeUndefined();
  expect(getCurrentPosition).not.toHaveBeenCalled();
});
