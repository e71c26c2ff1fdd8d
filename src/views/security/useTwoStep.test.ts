import { expect, test, vi } from 'vitest';
import type * as service from '@/services/twoStep';
import { useTwoStep } from './useTwoStep';

const requestPasswordReset = vi.hoisted(() => vi.fn(() => Promise.resolve()));

const isRight = (code: string): boolean => code === '246810';

vi.mock('@/core/analytics/sinks');
vi.mock('@/core/dialogs');
vi.mock('@/core/session', () => ({ requestPasswordReset }));
vi.mock('./asking', () => ({
  callOrShowError: (call: () => Promise<unknown>) => call().catch(() => undefined),
  verifyCredentials: async (check: () => Promise<{ auth: boolean }>) => (await check()).auth,
}));
vi.mock('@/services/twoStep', (): Partial<typeof service> => ({
  validateTwoStepCredentials: (_, password) => Promise.resolve({ auth: password === 'right' }),
  getTwoStepKey: () => Promise.resolve({ secret: 'JBSW' }),
  getTwoStepBackupCodes: () => Promise.resolve({ backupCodes: ['1111'] }),
  deactivateTwoStep: (_, code) => Promise.resolve({ deactivated: isRight(code) }),
  validateTwoStepCode: (_, code) =>
    code === 'offline' ? Promise.reject(new Error(code)) : Promise.resolve({ verified: isRight(code) }),
}));

const openTwoStep = (account: { isOn: boolean; isKnown: boolean }, closed?: () => void) =>
  useTwoStep(
    { email: 'ana@shop.example', ...account },
    {
      shown: () => Promise.resolve(),
      refused: () => undefined,
      close: () => Promise.resolve(closed?.()),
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
const deactivate: Step = (steps) => steps.askCode('desactivation');
const seeCodes: Step = (steps) => steps.askCode('verification');
const leave: Step = (steps) => steps.leaveBackupCodes();

test.each<[string, { isOn: boolean; isKnown: boolean }, Step[], string]>([
  [
    'is switched on',
    { isOn: false, isKnown: false },
    [password('wrong'), password('right'), start, activate, code('111111'), code('246810'), leave],
    'password password introduction key code refused backupCodes closed',
  ],
  [
    'shows its backup codes',
    { isOn: true, isKnown: true },
    [seeCodes, code('offline'), code('111111'), code('246810'), leave],
    'management code code refused backupCodes management',
  ],
  [
    'is switched off',
    { isOn: true, isKnown: false },
    [password('right'), deactivate, code('111111'), code('246810')],
    'password management code refused closed',
  ],
])('the second factor %s, and no secret stays', async (_, account, steps, panels) => {
  let isClosed = false;
  const twoStep = openTwoStep(account, () => (isClosed = true));
  const { panel, isRefused } = twoStep;
  const shown = () => (isClosed ? 'closed' : isRefused.value ? 'refused' : panel.value);
  const seen: string[] = [shown()];
  for (const step of steps) {
    await step(twoStep);
    seen.push(shown());
  }
  expect(seen.join(' ')).toBe(panels);
  expect([twoStep.password.value, twoStep.key.value]).toEqual(['', '']);
});

test('a double tap asks for one mail only', async () => {
  vi.useFakeTimers();
  const { sendResetMail } = openTwoStep({ isOn: true, isKnown: false });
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
