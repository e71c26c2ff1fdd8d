/*
 * Feeds hand-made errors to `handleSaveError` and `handleLoadError` and checks what follows: which
 * alert text appears, whether the session ends and what is reported. Dialogs, session, analytics
 * and router are mocked, while the rules and the translations are real, so an expected text has
 * passed through the whole choice of a reaction. The tables pair an error with its rules or its
 * expected record. The mocks are shared by all tests, so their call records are cleared before
 * each one.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { startTranslations } from '@/i18n';
import { trackAppErrorTriggered } from './analytics';
import { ServiceError } from './api';
import { presentAlert, presentAlertOnce } from './dialogs';
import { type FailureRules, handleLoadError, handleSaveError } from './failures';
import { expireSession } from './session';

// Vitest moves these mocks above the imports, so `failures.ts` already receives them when it
// loads. The two alert functions are separate mocks, because the tests tell the alert after a
// saved record from an ordinary one.
vi.mock('./dialogs', () => ({ presentAlert: vi.fn(), presentAlertOnce: vi.fn() }));
vi.mock('./session', () => ({ expireSession: vi.fn() }));
vi.mock('./analytics', () => ({ trackAppErrorTriggered: vi.fn() }));
// `reportFailure` reads the current path from the router, and this is the part of the router that
// it needs.
vi.mock('@/shell/router', () => ({ router: { currentRoute: { value: { path: '/here' } } } }));

// The rules hold text keys, so the catalog must be ready before a test compares the texts that are
// shown.
await startTranslations();

const loadFailed = 'An error occurred while loading data, please try again';
const saveFailed = 'An error has occurred with the information sent, please try again';
const noResponse = 'No answer came, but it may have arrived. Look before you do it again.';
/**
 * A matcher instead of a text: `toEqual` accepts a message that contains these words.
 */
const rateLimited = expect.stringContaining('limit of transactions') as string;

/**
 * Leaves out the last argument, as for a request without a session. A 401 made here is therefore
 * ignored only if its visit has ended.
 */
const failedWith = (status: number, data?: unknown) => new ServiceError('/sellers', status, '', data);

beforeEach(() => vi.clearAllMocks());

// Messages in the rules are text keys: 'save' is shown as "Save".
it.each<[string, ServiceError, FailureRules, unknown, { endsSession?: boolean }?]>([
  [
    'a rule for the status comes before one for the code and the service’s message',
    failedWith(403, { code: 7, message: 'No' }),
    { status: { 403: 'name' }, code: { 7: 'save' } },
    'Name',
  ],
  [
    'a rule for the code comes before the service’s message',
    failedWith(400, { code: '7', message: 'No' }),
    { code: { 7: 'save' } },
    'Save',
  ],
  ['the code 429 has a default message', failedWith(400, { code: 429, message: 'No' }), {}, rateLimited],
  ['the status 429 has the same default message', failedWith(429), {}, rateLimited],
  ['a rule for 429 replaces the default message', failedWith(429), { code: { 429: 'refresh' } }, 'Refresh'],
  ['the service’s own message is shown', failedWith(400, { message: 'ya existe' }), {}, 'ya existe'],
  [
    'a message from a function isn’t capitalised',
    failedWith(400),
    { otherwise: () => 'ya existe' },
    'ya existe',
  ],
  ['an error without a body has a general message', failedWith(500), {}, saveFailed],
  [
    'without a response, the form’s own rules don’t apply',
    new ServiceError('/sellers'),
    { intercept: () => true, status: { 0: 'save' }, otherwise: 'name' },
    noResponse,
  ],
  [
    'the form’s own rules don’t apply to a gateway’s 504 either',
    failedWith(504),
    { status: { 504: 'save' } },
    noResponse,
  ],
  [
    'a gateway’s own message isn’t shown',
    failedWith(504, { message: 'Endpoint request timed out' }),
    {},
    noResponse,
  ],
  ['a 504 with an error code comes from the service', failedWith(504, { code: 7, message: 'No' }), {}, 'No'],
  [
    'without a response, the rules of an idempotent request apply',
    new ServiceError('/login'),
    { isIdempotent: true, otherwise: 'name' },
    'Name',
  ],
  [
    'the rules of an idempotent request also apply to a gateway’s 504 with a message',
    failedWith(504, { message: 'Endpoint request timed out' }),
    { isIdempotent: true, otherwise: 'name' },
    'Name',
  ],
  ['a 502 with a body comes from the service', failedWith(502, { message: 'Sin timbre' }), {}, 'Sin timbre'],
  [
    'a 401 ends the session, which shows the only alert',
    failedWith(401, { message: 'No' }),
    {},
    undefined,
    { endsSession: true },
  ],
  [
    'nothing is shown if the session has ended since the request was sent',
    new ServiceError('/sellers', 500, '', undefined, true),
    {},
    undefined,
  ],
  [
    'a 401 keeps the session with the rule "keepSession"',
    failedWith(401, { message: 'No' }),
    { on401: 'keepSession' },
    'No',
  ],
  ['nothing else happens if `intercept` returns true', failedWith(401), { intercept: () => true }, undefined],
])('after a failed save: %s', async (_, error, rules, text, { endsSession = false } = {}) => {
  await handleSaveError(error, rules);
  // Compares the whole list, so a second alert would fail the test, too. The other arguments are
  // dropped, because a subheader may follow the message.
  expect(vi.mocked(presentAlertOnce).mock.calls.map(([message]) => message)).toEqual(text ? [text] : []);
  // Rows without `endsSession` also check that their error leaves the session alone.
  expect(expireSession).toHaveBeenCalledTimes(endsSession ? 1 : 0);
});

// A saved record comes before the rules for codes, so even a 429 opens it. With the 504, the
// record under `invoice` shows that the service itself has answered: `isOutcomeUnknown` returns
// false, and the form's rules stay in force instead of being replaced by the "no answer" message.
it.each([
  ['is opened', failedWith(400, { invoice: { id: 7 }, error: { message: 'Sin timbre' } }), 7],
  [
    'is also opened after a 429',
    failedWith(429, { invoice: { id: 7 }, error: { message: 'Sin timbre' } }),
    7,
  ],
  [
    'is also opened after a 504',
    failedWith(504, { invoice: { id: 7 }, error: { message: 'Sin timbre' } }),
    7,
  ],
  ['isn’t opened if the response doesn’t contain it', failedWith(400, { message: 'No' }), undefined],
])('a record that was saved in spite of an error %s', async (_, error, id) => {
  const open = vi.fn();
  await handleSaveError(error, { savedDespiteError: { responseField: 'invoice', open } });
  // `open` gets the record alone, `{ id: 7 }`, and not the whole body.
  expect(open.mock.calls).toEqual(id ? [[{ id }]] : []);
  // After opening a record, its error message goes through `presentAlert`. Without a record, the
  // service's "No" goes through `presentAlertOnce`, so each row expects exactly one of the two.
  expect(presentAlert).toHaveBeenCalledTimes(id ? 1 : 0);
  expect(presentAlertOnce).toHaveBeenCalledTimes(id ? 0 : 1);
});

// `handleLoadError` doesn't set `showServiceMessage`, so "No" is passed over in favour of
// `otherwise`. Its default for `on401` ends the session and still asks for the message.
it('after a failed load, shows the general message and never the service’s, even if the session ends', async () => {
  await handleLoadError(failedWith(401, { message: 'No' }));
  expect(expireSession).toHaveBeenCalledOnce();
  expect(presentAlertOnce).toHaveBeenCalledWith(loadFailed);
});

it('after a 401 to a request without a session, the sign-in page opens only if the user is still on the same screen', async () => {
  const error = new ServiceError('/taxes', 401);
  await handleLoadError(error, { visit: { isActive: false } });
  expect(expireSession).not.toHaveBeenCalled();
  // The count includes the call above, so "once" means that only the active visit has ended the
  // session.
  await handleLoadError(error, { visit: { isActive: true } });
  expect(expireSession).toHaveBeenCalledOnce();
});

it('reports a 401 while the user’s data is still stored, and never reports a missing response', async () => {
  const order: string[] = [];
  // Both mocks write to the same list, which shows their order and not just that they were called.
  // They do so for one call only.
  vi.mocked(expireSession).mockImplementationOnce(() => Promise.resolve(void order.push('end of session')));
  vi.mocked(trackAppErrorTriggered).mockImplementationOnce(() => void order.push('report'));
  await handleSaveError(failedWith(401), { onFailure: () => order.push('must not run without a body') });
  expect(order).toEqual(['report', 'end of session']);
  // The error has no body, so the report carries the fallback object.
  expect(trackAppErrorTriggered).toHaveBeenCalledWith('/sellers', { error: 'No error data' }, '/here');
  await handleSaveError(new ServiceError('/sellers'));
  // Still one call, the one for the 401: the error without a status has added none.
  expect(trackAppErrorTriggered).toHaveBeenCalledOnce();
});
