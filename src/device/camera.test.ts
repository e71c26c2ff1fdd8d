/*
 * Checks taking a photo on Android, from the camera's answer to the finished file, and the alerts
 * for failures. The camera, the file system and the dialogs are mocks, while the texts come from
 * the real `label`.
 */
import { expect, test, vi } from 'vitest';
import { presentAlert } from '@/core/dialogs';
import { label } from '@/i18n';
import { takePhoto } from './camera';

const { getPhoto, rmdir } = vi.hoisted(() => ({ getPhoto: vi.fn(), rmdir: vi.fn() }));
vi.mock('@/core/dialogs', () => ({ presentAlert: vi.fn() }));
vi.mock('./platform', () => ({ isNative: true, isIos: false }));
vi.mock('@capacitor/camera', () => ({
  Camera: { getPhoto },
  CameraResultType: { Uri: 'uri' },
  CameraSource: { Camera: 'CAMERA' },
}));
vi.mock('@capacitor/filesystem', () => ({ Directory: { External: 'EXTERNAL' }, Filesystem: { rmdir } }));

test('returns the photo as a file with the time as its name, and deletes it from the phone', async () => {
  vi.setSystemTime(1_800_000_000_000);
  // The response repeats its URL, which proves that the file's content was loaded from the photo's
  // `webPath`.
  vi.stubGlobal(
    'fetch',
    vi.fn((url: string) => Promise.resolve(new Response(`content of ${url}`))),
  );
  // Deleting the folder fails here, and the photo must be returned all the same.
  rmdir.mockRejectedValueOnce(new Error('Folder not found'));
  getPhoto.mockResolvedValueOnce({ webPath: 'https://localhost/a.jpg', format: 'jpeg' });
  const photo = await takePhoto();
  expect(getPhoto).toHaveBeenCalledWith({ quality: 80, resultType: 'uri', source: 'CAMERA' });
  expect(photo?.name).toBe('1800000000000.jpeg');
  expect(await photo?.text()).toBe('content of https://localhost/a.jpg');
  expect(rmdir).toHaveBeenCalledWith({ path: 'Pictures', directory: 'EXTERNAL', recursive: true });
});

// The start of the message decides between a refused permission and the general error. A message
// with "cancel" in it shows nothing.
test.each([
  ['User cancelled photos app', undefined],
  ['User denied access to camera', 'allowTheCameraInThePhonesSettings'],
  ['Unable to create photo on disk', 'anErrorHasOccurredPleaseTryAgain'],
] as const)('shows an error unless the user has cancelled: %s', async (message, text) => {
  // The cases share this mock, so calls from the previous case would be counted too.
  vi.mocked(presentAlert).mockClear();
  getPhoto.mockRejectedValueOnce(new Error(message));
  expect(await takePhoto()).toBeUndefined();
  // Expects one alert with the text as its only argument, or no alert at all.
  expect(vi.mocked(presentAlert).mock.calls).toEqual(text ? [[label(text)]] : []);
});
