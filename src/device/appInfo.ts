import { App } from '@capacitor/app';
import { isNative } from './platform';

interface AppInfo {
  version: string;
  build: string;
}

let pendingInfo: Promise<AppInfo> | undefined;

/** The installed app's version and build number. Empty texts in a browser. */
export const appInfo = (): Promise<AppInfo> =>
  (pendingInfo ??= (isNative ? App.getInfo() : Promise.reject(new Error('Not installed'))).then(
    ({ version, build }) => ({ version, build }),
    () => ({ version: '', build: '' }),
  ));
