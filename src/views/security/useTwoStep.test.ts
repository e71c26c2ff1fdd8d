import { expect, test, vi } from 'vitest';
import type * as service from '@/services/twoStep';
import { useTwoStep } from './useTwoStep';

const requestPasswordReset = vi.hoisted(() => vi.fn(() => Promise.resolve()));

const isValid = (code: string): boolean => code === '246810';

vi.mock('@/core/analytics/sinks');
vi.mock('@/core/dialogs');
vi.mock('@/core/session', () => ({ requestPasswordReset }));
vi.mock('./twoStepRequests', () => ({
  sendOrShowError: (send: () => Promise<unknown>) => send().catch(() => undefined),
  verifyCredentials: async (check: () => Promise<{ auth: boolean }>) => (await check()).auth,
}));
vi.mock('@/services/twoStep', (): Partial<typeof service> => ({
  validateTwoStepCredentials: (_, password) => Promise.resolve({ auth: password === 'right' }),
  getTwoStepKey: () => Promise.resolve({ secret: 'JBSW' }),
  getTwoStepBackupCodes: () => Promise.resolve({ backupCodes: ['1111'] }),
  deactivateTwoStep: (_, code) => Promise.resolve({ deactivated: isValid(code) }),
  validateTwoStepCode: (_, code) =>
    code === 'offline' ? Promise.reject(new Error(code)) : Promise.resolve({ verified: isValid(code) }),
}));

const openTwoStep = (account: { isOn: boolean; isVerified: boolean }, onClose?: () => void) =>
  useTwoStep(
    { email: 'ana@shop.example', ...account },
    {
      onPanelChange: () => Promise.resolve(),
      onWrongCode: () => undefined,
      close: () => Promise.resolve(onClose?.()),
    },
  );

type Steps = ReturnType<typeof useTwoStep>;
type Step = (steps: Steps) => Promise<unknown>;

function password(typed: string): Step {
  return (steps) => {
    steps.password.value = typed;
    return steps.checkPassword();
  };
}

function code(typed: string): Step {
  return (steps) => {
    steps.code.value = [typed];
    return steps.sendCode();
  };
}

const start: Step = (steps) => steps.fetchKey();
const activate: Step = (steps) => steps.askCode('activation');
const deactivate: Step = (steps) => steps.askCode('deactivation');
const showBackupCodes: Step = (steps) => steps.askCode('verification');
const leave: Step = (steps) => steps.leaveBackupCodes();

test.each<[string, { isOn: boolean; isVerified: boolean }, Step[], string]>([
  [
    'is switched on',
    { isOn: false, isVerified: false },
    [password('wrong'), password('right'), start, activate, code('111111'), code('246810'), leave],
    'password password introduction key code wrongCode backupCodes closed',
  ],
  [
    'shows its backup codes',
    { isOn: true, isVerified: true },
    [showBackupCodes, code('offline'), code('111111'), code('246810'), leave],
    'management code code wrongCode backupCodes management',
  ],
  [
    'is switched off',
    { isOn: true, isVerified: false },
    [password('right'), deactivate, code('111111'), code('246810')],
    'password management code wrongCode closed',
  ],
])('the second factor %s, and no secret is kept', async (_, account, steps, panels) => {
  let isClosed = false;
  const twoStep = openTwoStep(account, () => (isClosed = true));
  const { panel, isCodeWrong } = twoStep;
  const currentPanel = () => (isClosed ? 'closed' : isCodeWrong.value ? 'wrongCode' : panel.value);
  const seen: string[] = [currentPanel()];
  for (const step of steps) {
    await step(twoStep);
    seen.push(currentPanel());
  }
  expect(seen.join(' ')).toBe(panels);
  expect([twoStep.password.value, twoStep.key.value]).toEqual(['', '']);
});

test('a double tap sends only one email', async () => {
  vi.useFakeTimers();
  const { sendResetMail } = openTwoStep({ isOn: true, isVerified: false });
  for (const [wait, mails] of [
    [0, 1],
    [900, 1],
    [200, 2],
  ] as const) {
    await vi.advanceTimersByTimeAsync(wait);
    void sendResetMail();
    expect(requestPasswordReset).toHaveBeenCalledTimes(mails);
  }
  vi.useRealTimers();
});
