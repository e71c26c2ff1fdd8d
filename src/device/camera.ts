import { Camera, CameraResultType, CameraSource } from '@capacitor/camera';
import { chooseFile } from './files';
import { isNative } from './platform';

/** Photos have no names of their own. */
const photoOf = (content: Blob, format = 'jpeg'): File =>
  new File([content], `${Date.now()}.${format}`, { type: content.type || `image/${format}` });

/** Lets the user take a photo; nothing when they leave the camera, or when there is none. A browser also offers files. */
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
    return photoOf(await (await fetch(webPath!)).blob(), format);
  } catch {
    return undefined;
  }
}
