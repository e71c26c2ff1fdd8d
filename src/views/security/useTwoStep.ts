/*
 * Drives the two-step authentication modal as a small state machine: `panel` names the visible
 * step, and each transition goes through `show`, which also tells the caller. Activation runs from
 * the introduction through `fetchKey` and `askCode` to `sendCode`, which ends at the backup codes
 * or closes the modal, as the current `codeMode` says. A password panel comes first if the account
 * needs it. Requests go through `sendOrShowError` or `verifyCredentials`, and a falsy result
 * leaves the user on the same panel.
 */
import { computed, ref } from 'vue';
import { accountFailures } from '@/core/accountFailures';
import { trackEcoTwoStepAuthenticationConfigured } from '@/core/analytics';
import { delay } from '@/core/delay';
import { presentAlert, presentSuccessToast } from '@/core/dialogs';
import { requestPasswordReset } from '@/core/session';
import { ignoreWhileBusy } from '@/core/tapGuards';
import { label, type MessageKey, t } from '@/i18n';
import { getTwoStepBackupCodes, getTwoStepKey, validateTwoStepCredentials } from '@/services/twoStep';
import { codeModes } from './codeModes';
import { sendOrShowError, verifyCredentials } from './twoStepRequests';

type Panel = 'password' | 'introduction' | 'key' | 'code' | 'backupCodes' | 'management';

export interface TwoStepAccount {
  email: string;
  /** The second factor is on. */
  isOn: boolean;
  /** False if the service has accepted the user's Google token. */
  needsPassword: boolean;
}

interface TwoStepCallbacks {
  onPanelChange: () => Promise<void>;
  onWrongCode: () => void;
  close: () => Promise<unknown>;
}

/** The title and text above each panel. Those of the code panel are in `codeModes`. */
const headingsOf = (
  isOn: boolean,
): Record<Exclude<Panel, 'code'>, { title: MessageKey; text: MessageKey }> => ({
  password: {
    title: 'enterYourCurrentPassword',
    text: 'youMustEnterThePasswordYouUseInLedmorToActivateAuthentication',
  },
  introduction: {
    title: 'TwoStepAuthentication',
    text: 'increaseTheSecurityOfYourAccountAndProtectYourselfFromPasswordTheftInCaseYouUseTheSameOneOnDifferentSites',
  },
  key: {
    title: 'authenticationApplication',
    text: 'youCanUseGoogleAuthenticatorOrAnotherRecommendedAppToGetACodeEveryTimeYouSignInToYourAccount',
  },
  backupCodes: {
    title: isOn ? 'backupCodes' : 'authenticationActivated',
    text: 'weRecommendYouToSaveInASafePlaceTheBackupCodesThatYouCanUseInCaseYouDontHaveYourPhoneHandyToAuthenticate',
  },
  management: {
    title: 'activeAuthenticationMethodsX',
    text: 'knowTheOptionsYouHaveActiveToVerifyThatYouAreYouWhenSignInToLedmor',
  },
});

/**
 * Each reset assigns this same array, so `code` has to be replaced as a whole: writing to one of
 * its elements would change the blank value too.
 */
const noCode = Array<string>(6).fill('');

/** The order of the panels that switch the second factor on and off. Secrets are only kept while the modal is open. */
export function useTwoStep(
  { email, isOn, needsPassword }: TwoStepAccount,
  { onPanelChange, onWrongCode, close }: TwoStepCallbacks,
) {
  // Also where `checkPassword` leads, so a user who must enter a password ends up on the same
  // panel as one who needn't.
  const firstPanel: Panel = isOn ? 'management' : 'introduction';
  const panel = ref<Panel>(needsPassword ? 'password' : firstPanel);
  const password = ref('');
  const key = ref('');
  const backupCodes = ref<string[]>([]);
  const codeMode = ref(codeModes.activation);
  const code = ref(noCode);
  const isCodeWrong = ref(false);

  // Built once from the value of `isOn` at opening, so the backup codes keep the title
  // "authenticationActivated" right after an activation.
  const headings = headingsOf(isOn);
  const heading = computed(() => (panel.value === 'code' ? codeMode.value : headings[panel.value]));

  // The panel changes before the callback runs, and callers that await the promise stay busy until
  // the callback has finished.
  function show(next: Panel): Promise<void> {
    panel.value = next;
    return onPanelChange();
  }

  return {
    panel,
    heading,
    password,
    key,
    backupCodes,
    codeMode,
    code,
    isCodeWrong,

    trackAndClose(): Promise<unknown> {
      trackEcoTwoStepAuthenticationConfigured('leave', 'successful');
      return close();
    },

    checkPassword: ignoreWhileBusy(async () => {
      const typed = password.value;
      // Emptied before the request, so the password isn't kept in the form, whether it is accepted
      // or not.
      password.value = '';
      if (await verifyCredentials(() => validateTwoStepCredentials(email, typed))) await show(firstPanel);
    }),

    sendResetMail: ignoreWhileBusy(async () => {
      // The result is mapped to `true` so that a success can be told from the falsy result of a
      // failure.
      const sent = await sendOrShowError(
        () => requestPasswordReset(email).then(() => true),
        accountFailures(email),
      );
      if (!sent) return;
      await presentSuccessToast(t('weHaveSentALinkToYourEmail'));
      // Ignores taps for another second, so that a double tap doesn't send two emails.
      await delay(1000);
    }),

    fetchKey: ignoreWhileBusy(async () => {
      const response = await sendOrShowError(() => getTwoStepKey(email), { isIdempotent: true });
      if (!response) return;
      // Without a secret there is nothing to show, so `key` and the panel stay as they are.
      if (!response.secret) return presentAlert(label('anErrorHasOccurredWithTheInformationSent'));
      key.value = response.secret;
      await show('key');
    }),

    // The mode must be set before the panel is shown, because both the heading and `sendCode` read
    // it.
    askCode(purpose: keyof typeof codeModes): Promise<void> {
      codeMode.value = codeModes[purpose];
      code.value = noCode;
      isCodeWrong.value = false;
      return show('code');
    },

    sendCode: ignoreWhileBusy(async () => {
      const { sendCode, track, showsBackupCodes } = codeMode.value;
      const isAccepted = await sendOrShowError(() => sendCode(email, code.value.join('')));
      // `undefined` means that the request failed, which says nothing about the code; only `false`
      // marks it as wrong.
      if (isAccepted === undefined) return;
      track?.(isAccepted);
      isCodeWrong.value = !isAccepted;
      if (!isAccepted) return onWrongCode();
      if (!showsBackupCodes) return close();
      key.value = '';
      await show('backupCodes');
      // Fetched after the panel is shown, so the list is empty at first, and stays empty if the
      // request fails.
      backupCodes.value = (await sendOrShowError(() => getTwoStepBackupCodes(email)))?.backupCodes ?? [];
    }),

    // `isOn` still has its value from the opening: after an activation it is false, so the modal
    // closes.
    leaveBackupCodes: (): Promise<unknown> => (isOn ? show('management') : close()),
  };
}
