import { Camera, CameraResultType, CameraSource } from '@capacitor/camera';
import { Directory, Filesystem } from '@capacitor/filesystem';
import { presentAlert } from '@/core/dialogs';
import { label } from '@/i18n';
import { chooseFile } from './files';
import { isIos, isNative } from './platform';

/** A photo as a file. Its name is the time, because photos have no names. */
const photoOf = (content: Blob, format = 'jpeg'): File =>
  new File([content], `${Date.now()}.${format}`, { type: content.type || `image/${format}` });

/** Shows why the camera failed. Nothing if the user has closed it. */
export async function showCameraError({ message }: Error): Promise<undefined> {
  if (/cancel/i.test(message)) return;
  const isRefused = message.startsWith('User denied access');
  await presentAlert(
    label(isRefused ? 'allowTheCameraInThePhonesSettings' : 'anErrorHasOccurredPleaseTryAgain'),
  );
}

/** Android never deletes the photos in this folder. An iPhone deletes its copies itself. */
async function deletePhotos(): Promise<void> {
  if (isIos) return;
  const folder = { path: 'Pictures', directory: Directory.External, recursive: true };
  await Filesystem.rmdir(folder).catch(() => undefined);
}

/** Lets the user take a photo. Returns `undefined` if they cancel or it fails. A browser also offers files. */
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
    await deletePhotos();
    return photo;
  } catch (error) {
    return showCameraError(error as Error);
  }
}
