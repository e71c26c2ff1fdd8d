/*
 * Runs `uploadEach` with a scripted dialog and upload function, and checks which files are sent in
 * which round, what the user is asked and which responses come back. In `uploadWith`, each call of
 * `confirm` begins a new round, so the rounds show what was sent before and after the question.
 * The session header is kept in the real `storage`, where `uploadEach` compares it.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { ServiceError } from './api';
import { confirm } from './dialogs';
import { expireSession } from './session';
import { storage } from './storage';
import { uploadEach } from './uploadEach';

vi.mock('./dialogs', () => ({ confirm: vi.fn() }));
// Really removes the stored header, because `uploadEach` notices the end of the session only by
// comparing it.
vi.mock('./session', () => ({ expireSession: vi.fn(() => storage.endSession()) }));

const withoutResponse = () => new Error('error', { cause: new ServiceError('/') });
/**
 * `uploadEach` takes the status from `cause`; the message is only the text for the user.
 */
const rejected = (message: string, status = 400) =>
  new Error(message, { cause: new ServiceError('/', status) });

const files = ['1.png', '2.png', '3.png'].map((name) => new File([], name));

beforeEach(() => {
  vi.clearAllMocks();
  // An earlier test may have removed the header. Without one, null would equal null afterwards,
  // and the session would seem unchanged.
  storage.write('ledmor_authHeader', 'Bearer 1');
});

/** Uploads the files. Those in `failures` fail in the first round. */
async function uploadWith(failures: Record<string, Error>, answers: boolean[]) {
  const rounds: string[][] = [[]];
  // After a refusal, the new round stays empty.
  vi.mocked(confirm).mockImplementation(() => {
    rounds.push([]);
    return Promise.resolve(answers.shift()!);
  });
  const uploaded = await uploadEach(files, ({ name }) => {
    rounds.at(-1)!.push(name);
    const failure = rounds.length === 1 && failures[name];
    return failure ? Promise.reject(failure) : Promise.resolve(name);
  });
  return { rounds, uploaded, question: vi.mocked(confirm).mock.calls[0]?.[0] };
}

const allNames = ['1.png', '2.png', '3.png'];

test.each([
  ['is rejected', { '2.png': rejected('Too large.') }, allNames, '2.png. Too large.', ['2.png']],
  ['fails for an unknown reason', { '2.png': rejected('error', 500) }, allNames, '2.png', ['2.png']],
  [
    'gets no response, after which no other is sent',
    { '1.png': rejected('Too large.'), '2.png': withoutResponse() },
    ['1.png', '2.png'],
    '1.png, 2.png, 3.png. Too large. CheckYourInternetConnection',
    allNames,
  ],
])('the user can send a file again that %s', async (_, failures, firstRound, message, secondRound) => {
  const { rounds, uploaded, question } = await uploadWith(failures, [true]);
  expect(rounds).toEqual([firstRound, secondRound]);
  expect(question).toMatchObject({ message, yes: 'TryAgain', staysOpen: 'onBackdropTap' });
  // Sorted, because a file that succeeds in the second round comes last: 1, 3, 2.
  expect(uploaded.sort()).toEqual(allNames);
});

test('a failed file isn’t sent again if the user cancels', async () => {
  const { rounds, uploaded } = await uploadWith({ '2.png': withoutResponse() }, [false]);
  expect(rounds).toEqual([['1.png', '2.png'], []]);
  expect(uploaded).toEqual(['1.png']);
});

test('if the session has ended, the alert names the missing files, and none is sent in the next session', async () => {
  // The answer is yes, but the header is gone by then, so the loop ends.
  const { rounds, question } = await uploadWith({ '2.png': rejected('error', 401) }, [true]);
  expect(expireSession).toHaveBeenCalledOnce();
  expect(rounds).toEqual([['1.png', '2.png'], []]);
  expect(question).toMatchObject({ message: '2.png, 3.png', yes: 'OK' });
});

// Uploads take 101 s and start at 0, 101 and 202 s. The third ends at 303 s, past the limit of 300
// s, so the fourth isn't sent and is listed without a reason.
test('each file waits for the one before, and after five minutes no other is started', async () => {
  vi.useFakeTimers();
  vi.mocked(confirm).mockResolvedValue(false);
  const started: string[] = [];
  const uploads = uploadEach([...files, new File([], '4.png')], ({ name }) => {
    started.push(name);
    return new Promise<string>((resolve) => setTimeout(resolve, 101_000, name));
  });
  await vi.advanceTimersByTimeAsync(100_000);
  expect(started).toEqual(['1.png']);
  await vi.advanceTimersByTimeAsync(300_000);
  expect(await uploads).toEqual(allNames);
  expect(vi.mocked(confirm).mock.lastCall).toMatchObject([{ message: '4.png' }]);
  vi.useRealTimers();
});
