import { computed, ref } from 'vue';
import { accountFailures } from '@/core/accountFailures';
import { trackEcoTwoStepAuthenticationConfigured } from '@/core/analytics';
import { presentAlert, presentSuccessToast } from '@/core/dialogs';
import { ignoreWhileBusy } from '@/core/tapGuards';
import { delay } from '@/core/delay';
import { requestPasswordReset } from '@/core/session';
import { label, type MessageKey, t } from '@/i18n';
import { getTwoStepBackupCodes, getTwoStepKey, validateTwoStepCredentials } from '@/services/twoStep';
import { callOrShowError, verifyCredentials as isKnownBy } from './asking';
import { codeModes } from './codeModes';

type Panel = 'password' | 'introduction' | 'key' | 'code' | 'backupCodes' | 'management';

export interface TwoStepAccount {
  email: string;
  /** The second factor is on. */
  isOn: boolean;
  /** The user has proved who they are. */
  isKnown: boolean;
}

interface TwoStepHost {
  /** Another panel has taken the place of the one before. */
  shown: () => Promise<void>;
  /** The code was wrong. */
  refused: () => void;
  close: () => Promise<unknown>;
}

/** What stands above a panel. A code says for itself what it is asked for. */
const headsOf = (isOn: boolean): Record<Exclude<Panel, 'code'>, { title: MessageKey; text: MessageKey }> => ({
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

const noCode = Array<string>(6).fill('');

/** Which panel follows which while the second factor is switched on or off. What is secret goes with the modal. */
export function useTwoStep({ email, isOn, isKnown }: TwoStepAccount, { shown, refused, close }: TwoStepHost) {
  const beginning: Panel = isOn ? 'management' : 'introduction';
  const panel = ref<Panel>(isKnown ? beginning : 'password');
  const password = ref('');
  const key = ref('');
  const backupCodes = ref<string[]>([]);
  const mode = ref(codeModes.activation);
  const code = ref(noCode);
  const isRefused = ref(false);

  const heads = headsOf(isOn);
  const head = computed(() => (panel.value === 'code' ? mode.value : heads[panel.value]));

  function show(next: Panel): Promise<void> {
    panel.value = next;
    return shown();
  }

  return {
    panel,
    head,
    password,
    key,
    backupCodes,
    mode,
    code,
    isRefused,

    giveUp(): Promise<unknown> {
      trackEcoTwoStepAuthenticationConfigured('leave', 'successful');
      return close();
    },

    checkPassword: ignoreWhileBusy(async () => {
      const typed = password.value;
      password.value = '';
      if (await isKnownBy(() => validateTwoStepCredentials(email, typed))) await show(beginning);
    }),

    sendResetMail: ignoreWhileBusy(async () => {
      const sent = await callOrShowError(
        () => requestPasswordReset(email).then(() => true),
        accountFailures(email),
      );
      if (!sent) return;
      await presentSuccessToast(t('weHaveSentALinkToYourEmail'));
      // The link stays under the finger, and one mail is enough.
      await delay(1000);
    }),

    fetchKey: ignoreWhileBusy(async () => {
      const answer = await callOrShowError(() => getTwoStepKey(email), { isIdempotent: true });
      if (!answer) return;
      if (!answer.secret) return presentAlert(label('anErrorHasOccurredWithTheInformationSent'));
      key.value = answer.secret;
      await show('key');
    }),

    askCode(purpose: keyof typeof codeModes): Promise<void> {
      mode.value = codeModes[purpose];
      code.value = noCode;
      isRefused.value = false;
      return show('code');
    },

    sendCode: ignoreWhileBusy(async () => {
      const { accepts, report, showsCodes } = mode.value;
      const isAccepted = await callOrShowError(() => accepts(email, code.value.join('')));
      if (isAccepted === undefined) return;
      report?.(isAccepted);
      isRefused.value = !isAccepted;
      if (!isAccepted) return refused();
      if (!showsCodes) return close();
      key.value = '';
      await show('backupCodes');
      backupCodes.value = (await callOrShowError(() => getTwoStepBackupCodes(email)))?.backupCodes ?? [];
    }),

    leaveBackupCodes: (): Promise<unknown> => (isOn ? show('management') : close()),
  };
}
