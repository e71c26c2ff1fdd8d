import { confirm } from '@/core/dialogs';
import type { ReleaseSettings } from '@/core/release';
import { settings } from '@/core/settings';
import { storage } from '@/core/storage';
import { appInfo } from '@/device/appInfo';
import { isIos, isNative } from '@/device/platform';
import { openStorePage } from '@/device/storePage';
import { label, sentence, t } from '@/i18n';

/** Whether to offer a newer build. Who has once gone to the store is never asked again. */
export const updateDue = (
  { os, number = 0 }: ReleaseSettings,
  build: number,
  platform: 'iOS' | 'Android',
  answered: boolean,
): boolean => !answered && (os === 'Both' || os === platform) && build < Number(number);

/** Resolves once the user has chosen, at once when there is nothing to offer. */
export async function offerUpdate(release: ReleaseSettings | undefined): Promise<void> {
  // A browser has nothing installed. On the sandbox it shows what phones are offered.
  if (!isNative && !settings.onSandbox) return;
  const build = parseInt((await appInfo()).build, 10) || 0;
  const answered = storage.has('showUpdateMessageStartController');
  if (!release || !updateDue(release, build, isIos ? 'iOS' : 'Android', answered)) return;
  const accepted = await confirm({
    message: sentence(t('Update'), release.version, t('isAvailable'), t('upgradeNow')),
    no: release.type === 'obligatory' ? undefined : label('rememberLater'),
    yes: label('updateAction'),
    persistent: true,
  });
  if (!accepted) return;
  storage.write('showUpdateMessageStartController', 'no');
  await openStorePage().catch(() => undefined);
}
