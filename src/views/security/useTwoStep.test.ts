/*
 * Walks through the panels of the two-step settings as a user would, and checks that repeated taps
 * don't send repeated emails. Services, dialogs and session are stubbed, so the panels depend only
 * on the account and on what is typed. Each user action is a function that takes the object from
 * `useTwoStep`, which lets a test case list its steps in order and compare the panels seen on the
 * way.
 */
import { expect, test, vi } from 'vitest';
import type * as service from '@/services/twoStep';
import { useTwoStep } from './useTwoStep';

/**
 * `vi.mock` is moved above the imports, so a value that its factory uses directly must be hoisted
 * as well.
 */
const requestPasswordReset = vi.hoisted(() => vi.fn(() => Promise.resolve()));

/**
 * The one code that the stubbed service accepts. The stubs read this function only when they are
 * called, so it needs no hoisting.
 */
const isValid = (code: string): boolean => code === '246810';

vi.mock('@/core/analytics/sinks');
vi.mock('@/core/dialogs');
vi.mock('@/core/session', () => ({ requestPasswordReset }));
vi.mock('./twoStepRequests', () => ({
  // Like the real function, it turns a failure into `undefined`, but shows no message.
  sendOrShowError: (send: () => Promise<unknown>) => send().catch(() => undefined),
  verifyCredentials: async (check: () => Promise<{ auth: boolean }>) => (await check()).auth,
}));
vi.mock('@/services/twoStep', (): Partial<typeof service> => ({
  validateTwoStepCredentials: (_, password) => Promise.resolve({ auth: password === 'right' }),
  getTwoStepKey: () => Promise.resolve({ secret: 'JBSW' }),
  getTwoStepBackupCodes: () => Promise.resolve({ backupCodes: ['1111'] }),
  deactivateTwoStep: (_, code) => Promise.resolve({ deactivated: isValid(code) }),
  // "offline" stands for a request that fails, which must not be taken for a wrong code.
  validateTwoStepCode: (_, code) =>
    code === 'offline' ? Promise.reject(new Error(code)) : Promise.resolve({ verified: isValid(code) }),
}));

const openTwoStep = (account: { isOn: boolean; needsPassword: boolean }, onClose?: () => void) =>
  useTwoStep(
    { email: 'ana@shop.example', ...account },
    {
      onPanelChange: () => Promise.resolve(),
      onWrongCode: () => undefined,
      // Only the test that follows the panels passes `onClose`, to learn that the modal has
      // closed.
      close: () => Promise.resolve(onClose?.()),
    },
  );

type TwoStep = ReturnType<typeof useTwoStep>;
type UserAction = (twoStep: TwoStep) => Promise<unknown>;

function password(typed: string): UserAction {
  return (twoStep) => {
    twoStep.password.value = typed;
    return twoStep.checkPassword();
  };
}

function code(typed: string): UserAction {
  return (twoStep) => {
    // `code` holds an array. The whole code goes into its first element.
    twoStep.code.value = [typed];
    return twoStep.sendCode();
  };
}

const start: UserAction = (twoStep) => twoStep.fetchKey();
const activate: UserAction = (twoStep) => twoStep.askCode('activation');
const deactivate: UserAction = (twoStep) => twoStep.askCode('deactivation');
const showBackupCodes: UserAction = (twoStep) => twoStep.askCode('verification');
const leave: UserAction = (twoStep) => twoStep.leaveBackupCodes();

// The last column has one panel more than there are actions, because the panel at the start
// counts, too. After the backup codes, an activation closes the modal, but a look at the codes
// leads back to `management`. A failed request leaves `code` on show without an error mark.
test.each<[string, { isOn: boolean; needsPassword: boolean }, UserAction[], string]>([
  [
    'is switched on',
    { isOn: false, needsPassword: true },
    [password('wrong'), password('right'), start, activate, code('111111'), code('246810'), leave],
    'password password introduction key code wrongCode backupCodes closed',
  ],
  [
    'shows its backup codes',
    { isOn: true, needsPassword: false },
    [showBackupCodes, code('offline'), code('111111'), code('246810'), leave],
    'management code code wrongCode backupCodes management',
  ],
  [
    'is switched off',
    { isOn: true, needsPassword: true },
    [password('right'), deactivate, code('111111'), code('246810')],
    'password management code wrongCode closed',
  ],
])('the second factor %s, and the password and the key are deleted', async (_, account, actions, panels) => {
  let isClosed = false;
  const twoStep = openTwoStep(account, () => (isClosed = true));
  const { panel, isCodeWrong } = twoStep;
  // "closed" and "wrongCode" aren't panels. They come first because `panel` alone wouldn't show
  // either of them.
  const currentPanel = () => (isClosed ? 'closed' : isCodeWrong.value ? 'wrongCode' : panel.value);
  const seen: string[] = [currentPanel()];
  for (const action of actions) {
    // The actions must run one after another, as each needs the panel that the one before has
    // opened.
    await action(twoStep);
    seen.push(currentPanel());
  }
  expect(seen.join(' ')).toBe(panels);
  // Checked at the end of all three ways, whether the modal has closed or is back at `management`.
  expect([twoStep.password.value, twoStep.key.value]).toEqual(['', '']);
});

test('a double tap sends only one email', async () => {
  vi.useFakeTimers();
  const { sendResetMail } = openTwoStep({ isOn: true, needsPassword: true });
  // Each wait is added to the ones before, so the taps come at 0, 900 and 1100 ms, and the counts
  // are totals. The tap at 900 ms sends nothing and doesn't prolong the pause either, or the one
  // at 1100 ms would be ignored, too.
  for (const [wait, mails] of [
    [0, 1],
    [900, 1],
    [200, 2],
  ] as const) {
    await vi.advanceTimersByTimeAsync(wait);
    // Not awaited, so the email must already be requested when the tap returns.
    void sendResetMail();
    expect(requestPasswordReset).toHaveBeenCalledTimes(mails);
  }
  vi.useRealTimers();
});
