import { ScreenOrientation } from '@capacitor/screen-orientation';
import { isNative } from './platform';

/** Lets the screen rotate with the phone. In a browser it always does. */
export function allowRotation(): void {
  if (isNative) void ScreenOrientation.unlock().catch(() => undefined);
}
