import { expect, test, vi } from 'vitest';
import { takePhoto } from './camera';

const { getPhoto } = vi.hoisted(() => ({ getPhoto: vi.fn() }));
vi.mock('./platform', () => ({ isNative: true }));
vi.mock('@capacitor/camera', () => ({
  Camera: { getPhoto },
  CameraResultType: { Uri: 'uri' },
  CameraSource: { Camera: 'CAMERA' },
}));

test('the phone’s photo becomes a file, named by the time', async () => {
  vi.setSystemTime(1_800_000_000_000);
  vi.stubGlobal(
    'fetch',
    vi.fn((url: string) => Promise.resolve(new Response(`content of ${url}`))),
  );
  getPhoto.mockResolvedValueOnce({ webPath: 'https://localhost/a.jpg', format: 'jpeg' });
  const photo = await takePhoto();
  expect(getPhoto).toHaveBeenCalledWith({ quality: 80, resultType: 'uri', source: 'CAMERA' });
  expect(photo?.name).toBe('1800000000000.jpeg');
  expect(await photo?.text()).toBe('content of https://localhost/a.jpg');

  getPhoto.mockRejectedValueOnce(new Error('User cancelled photos app'));
  expect(await takePhoto()).toBeUndefined();
});
