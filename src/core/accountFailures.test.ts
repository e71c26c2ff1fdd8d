/*
 * Sends failed requests through handleSaveError with the rules of accountFailures and compares the
 * texts that reach the alert. Analytics, router and dialogs are replaced, so a case depends only
 * on its status and body.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { accountFailures } from './accountFailures';
import { ServiceError } from './api';
import { handleSaveError } from './failures';

vi.mock('./analytics', () => ({ trackAppErrorTriggered: vi.fn() }));
vi.mock('@/shell/router', () => ({ router: { currentRoute: { value: { path: '/login' } } } }));
/**
 * Vitest moves vi.mock calls above the imports, so a plain constant wouldn't exist yet when the
 * dialogs factory reads it.
 */
const presentAlert = vi.hoisted(() => vi.fn<(...texts: unknown[]) => void>());
vi.mock('./dialogs', () => ({ presentAlert, presentAlertOnce: presentAlert }));

beforeEach(() => vi.clearAllMocks());

// No translations are loaded, so each text is shown as its key.
test.each([
  [400, { code: 22017, message: 'Clave' }, 'InvalidUserNameOrPasswordPleaseTryAgain'],
  [400, { code: 22011 }, 'EmailEnteredIsNotRegisteredInOurSystemana@x.co'],
  [404, { message: 'user not found' }, 'EmailEnteredIsNotRegisteredInOurSystemana@x.co'],
  [401, { code: 401, message: 'No' }, 'AnErrorHasOccurredWithTheInformationSent'],
  [400, { code: 429 }, 'TooManyRequest'],
  [500, undefined, 'CheckYourInternetConnection', 'CouldNotLog'],
  [undefined, undefined, 'CheckYourInternetConnection', 'CouldNotLog'],
])('a failed request with the status %s and the body %j shows %s', async (status, data, ...texts) => {
  await handleSaveError(new ServiceError('/login', status, '', data), accountFailures('ana@x.co'));
  // Empty and missing arguments are dropped, so a row lists only visible texts. The outer array
  // also demands exactly one alert.
  expect(presentAlert.mock.calls.map((call) => call.filter(Boolean))).toEqual([texts]);
});
