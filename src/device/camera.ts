import { Camera, CameraResultType, CameraSource } from '@capacitor/camera';
import { Directory, Filesystem } from '@capacitor/filesystem';
import { presentAlert } from '@/core/dialogs';
import { label } from '@/i18n';
import { chooseFile } from './files';
import { isIos, isNative } from './platform';

/** Photos have no names of their own. */
const photoOf = (content: Blob, format = 'jpeg'): File =>
  new File([content], `${Date.now()}.${format}`, { type: content.type || `image/${format}` });

/** Says why the camera gave nothing, but not to a user who has left it. */
export async function tellCameraFailure({ message }: Error): Promise<undefined> {
  if (/cancel/i.test(message)) return;
  const isRefused = message.startsWith('User denied access');
  await presentAlert(
    label(isRefused ? 'allowTheCameraInThePhonesSettings' : 'anErrorHasOccurredPleaseTryAgain'),
  );
}

/** Android keeps every photo in this folder for good. An iPhone clears its own away. */
async function forgetPhotos(): Promise<void> {
  if (isIos) return;
  const folder = { path: 'Pictures', directory: Directory.External, recursive: true };
  await Filesystem.rmdir(folder).catch(() => undefined);
}

/** Lets the user take a photo; nothing when they leave the camera or it fails. A browser also offers files. */
export async function takePhoto(types = 'image/jpeg,image/png'): Promise<File | undefined> {
  if (!isNative) {
    const file = await chooseFile(types, { camera: true });
    return file && photoOf(file, file.name.split('.').pop());
  }
  try {
    const { webPath, format } = await Camera.getPhoto({
      quality: 80,
      resultType: CameraResultType.Uri,
      source: CameraSource.Camera,
    });
    const photo = photoOf(await (await fetch(webPath!)).blob(), format);
    await forgetPhotos();
    return photo;
  } catch (error) {
    return tellCameraFailure(error as Error);
  }
}
