import { ScreenOrientation } from '@capacitor/screen-orientation';
import { isNative } from './platform';

/** Lets the page follow the way the phone is held. A browser's page always does. */
export function allowRotation(): void {
  if (isNative) void ScreenOrientation.unlock().catch(() => undefined);
}
