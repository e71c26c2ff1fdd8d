import { beforeEach, expect, it, vi } from 'vitest';
import { startTranslations } from '@/i18n';
import { trackAppErrorTriggered } from './analytics';
import { ServiceError } from './api';
import { presentAlert, presentAlertOnce } from './dialogs';
import { type FailureRules, handleLoadError, handleSaveError } from './failures';
import { expireSession } from './session';

vi.mock('./dialogs', () => ({ presentAlert: vi.fn(), presentAlertOnce: vi.fn() }));
vi.mock('./session', () => ({ expireSession: vi.fn() }));
vi.mock('./analytics', () => ({ trackAppErrorTriggered: vi.fn() }));
vi.mock('@/shell/router', () => ({ router: { currentRoute: { value: { path: '/here' } } } }));

await startTranslations();

const general = 'An error occurred while loading data, please try again';
const unsent = 'An error has occurred with the information sent, please try again';
const unanswered = 'No answer came, but it may have arrived. Look before you do it again.';
const tooMany = expect.stringContaining('limit of transactions') as string;

const refused = (status: number, data?: unknown) => new ServiceError('/sellers', status, '', data);

beforeEach(() => vi.clearAllMocks());

it.each<[string, ServiceError, FailureRules, unknown, { ends?: boolean }?]>([
  [
    'a status comes before the code and the text',
    refused(403, { code: 7, message: 'No' }),
    { status: { 403: 'name' }, code: { 7: 'save' } },
    'Name',
  ],
  [
    'a code comes before the text',
    refused(400, { code: '7', message: 'No' }),
    { code: { 7: 'save' } },
    'Save',
  ],
  ['too many calls have a text everywhere', refused(400, { code: 429, message: 'No' }), {}, tooMany],
  ['also when only the status says so', refused(429), {}, tooMany],
  ['unless a row replaces it', refused(429), { code: { 429: 'refresh' } }, 'Refresh'],
  ['the service speaks for itself', refused(400, { message: 'ya existe' }), {}, 'ya existe'],
  ['a composed text stays as it is', refused(400), { otherwise: () => 'ya existe' }, 'ya existe'],
  ['no body, no silence', refused(500), {}, unsent],
  [
    'without an answer no text of a form’s own holds',
    new ServiceError('/sellers'),
    { intercept: () => true, status: { 0: 'save' }, otherwise: 'name' },
    unanswered,
  ],
  ['nor when a gateway got none', refused(504), { status: { 504: 'save' } }, unanswered],
  ['nor when it says so in words', refused(504, { message: 'Endpoint request timed out' }), {}, unanswered],
  ['words with a code are the service’s', refused(504, { code: 7, message: 'No' }), {}, 'No'],
  [
    'unless trying again is safe',
    new ServiceError('/login'),
    { isIdempotent: true, otherwise: 'name' },
    'Name',
  ],
  [
    'also when a gateway says so in words',
    refused(504, { message: 'Endpoint request timed out' }),
    { isIdempotent: true, otherwise: 'name' },
    'Name',
  ],
  ['a gateway’s status with a body is an answer', refused(502, { message: 'Sin timbre' }), {}, 'Sin timbre'],
  ['the end of the session says enough', refused(401, { message: 'No' }), {}, undefined, { ends: true }],
  ['or has said so over another call', new ServiceError('/sellers', 500, '', undefined, true), {}, undefined],
  ['some saves leave it alone', refused(401, { message: 'No' }), { session: 'stay' }, 'No'],
  ['a special answer ends the handling', refused(401), { intercept: () => true }, undefined],
])('after a save: %s', async (_, error, rules, text, { ends = false } = {}) => {
  await handleSaveError(error, rules);
  expect(vi.mocked(presentAlertOnce).mock.calls.map(([message]) => message)).toEqual(text ? [text] : []);
  expect(expireSession).toHaveBeenCalledTimes(ends ? 1 : 0);
});

it.each([
  ['the record is opened', refused(400, { invoice: { id: 7 }, error: { message: 'Sin timbre' } }), 7],
  ['also after too many calls', refused(429, { invoice: { id: 7 }, error: { message: 'Sin timbre' } }), 7],
  [
    'also after a gateway’s status',
    refused(504, { invoice: { id: 7 }, error: { message: 'Sin timbre' } }),
    7,
  ],
  ['a failure without a record has its own text', refused(400, { message: 'No' }), undefined],
])('after "saved, but": %s', async (_, error, id) => {
  const open = vi.fn();
  await handleSaveError(error, { savedDespiteError: { key: 'invoice', open } });
  expect(open.mock.calls).toEqual(id ? [[{ id }]] : []);
  expect(presentAlert).toHaveBeenCalledTimes(id ? 1 : 0);
  expect(presentAlertOnce).toHaveBeenCalledTimes(id ? 0 : 1);
});

it('after a load: says the general text, also when the session ends, never the service’s', async () => {
  await handleLoadError(refused(401, { message: 'No' }));
  expect(expireSession).toHaveBeenCalledOnce();
  expect(presentAlertOnce).toHaveBeenCalledWith(general);
});

it('ends no session for a page that went with it, but for one that finds none', async () => {
  const late = new ServiceError('/taxes', 401);
  await handleLoadError(late, { visit: { isActive: false } });
  expect(expireSession).not.toHaveBeenCalled();
  await handleLoadError(late, { visit: { isActive: true } });
  expect(expireSession).toHaveBeenCalledOnce();
});

it('reports before the session’s end wipes what a report needs, and only what was answered', async () => {
  const order: string[] = [];
  vi.mocked(expireSession).mockImplementationOnce(() => Promise.resolve(void order.push('end')));
  vi.mocked(trackAppErrorTriggered).mockImplementationOnce(() => void order.push('report'));
  await handleSaveError(refused(401), { onFailure: () => order.push('event without a body') });
  expect(order).toEqual(['report', 'end']);
  expect(trackAppErrorTriggered).toHaveBeenCalledWith('/sellers', { error: 'No error data' }, '/here');
  await handleSaveError(new ServiceError('/sellers'));
  expect(trackAppErrorTriggered).toHaveBeenCalledOnce();
});
