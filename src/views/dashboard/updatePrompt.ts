import { confirm } from '@/core/dialogs';
import type { RemoteConfig } from '@/core/remoteConfig';
import { settings } from '@/core/settings';
import { storage } from '@/core/storage';
import { appInfo } from '@/device/appInfo';
import { isIos, isNative } from '@/device/platform';
import { openStorePage } from '@/device/storePage';
import { label, sentence, t } from '@/i18n';

/** Whether to offer a newer build. A user who has opened the store once is never asked again. */
export const shouldOfferUpdate = (
  { os, number = 0 }: RemoteConfig,
  build: number,
  platform: 'iOS' | 'Android',
  hasOpenedStore: boolean,
): boolean => !hasOpenedStore && (os === 'Both' || os === platform) && build < Number(number);

export async function offerUpdate(remoteConfig: RemoteConfig | undefined): Promise<void> {
  // A browser has no installed build. On the sandbox, it shows the offer that phones get.
  if (!isNative && !settings.isSandbox) return;
  const build = parseInt((await appInfo()).build, 10) || 0;
  const hasOpenedStore = storage.has('showUpdateMessageStartController');
  if (!remoteConfig || !shouldOfferUpdate(remoteConfig, build, isIos ? 'iOS' : 'Android', hasOpenedStore))
    return;
  const accepted = await confirm({
    message: sentence(t('Update'), remoteConfig.version, t('isAvailable'), t('upgradeNow')),
    no: remoteConfig.type === 'obligatory' ? undefined : label('rememberLater'),
    yes: label('updateAction'),
    staysOpen: 'always',
  });
  if (!accepted) return;
  storage.write('showUpdateMessageStartController', 'no');
  await openStorePage().catch(() => undefined);
}
