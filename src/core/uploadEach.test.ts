import { beforeEach, expect, test, vi } from 'vitest';
import { ServiceError } from './api';
import { confirm } from './dialogs';
import { expireSession } from './session';
import { storage } from './storage';
import { uploadEach } from './uploadEach';

vi.mock('./dialogs', () => ({ confirm: vi.fn(), withLoading: (_: string, task: () => unknown) => task() }));
vi.mock('./session', () => ({ expireSession: vi.fn(() => storage.endSession()) }));

const lost = () => new Error('error', { cause: new ServiceError('/') });
const refused = (message: string, status = 400) =>
  new Error(message, { cause: new ServiceError('/', status) });

const files = ['1.png', '2.png', '3.png'].map((name) => new File([], name));

beforeEach(() => {
  vi.clearAllMocks();
  storage.write('ledmor_authHeader', 'Bearer 1');
});

/** What is sent in each round, while the files that are named fail, and what is said after the first. */
async function follow(failures: Record<string, Error>, answers: boolean[]) {
  const rounds: string[][] = [[]];
  vi.mocked(confirm).mockImplementation(() => {
    rounds.push([]);
    return Promise.resolve(answers.shift()!);
  });
  const stored = await uploadEach(files, ({ name }) => {
    rounds.at(-1)!.push(name);
    const failure = rounds.length === 1 && failures[name];
    return failure ? Promise.reject(failure) : Promise.resolve(name);
  });
  return { rounds, stored, question: vi.mocked(confirm).mock.calls[0]?.[0] };
}

const all = ['1.png', '2.png', '3.png'];

test.each([
  ['that is refused', { '2.png': refused('Too large.') }, all, '2.png. Too large.', ['2.png']],
  ['for no known reason', { '2.png': refused('error', 500) }, all, '2.png', ['2.png']],
  [
    'without an answer, after which none is begun',
    { '1.png': refused('Too large.'), '2.png': lost() },
    ['1.png', '2.png'],
    '1.png, 2.png, 3.png. Too large. CheckYourInternetConnection',
    all,
  ],
])('a file %s can be sent again', async (_, failures, first, message, second) => {
  const { rounds, stored, question } = await follow(failures, [true]);
  expect(rounds).toEqual([first, second]);
  expect(question).toMatchObject({ message, yes: 'TryAgain', persistent: 'backdrop' });
  expect(stored.sort()).toEqual(all);
});

test('a file that is given up isn’t sent again', async () => {
  const { rounds, stored } = await follow({ '2.png': lost() }, [false]);
  expect(rounds).toEqual([['1.png', '2.png'], []]);
  expect(stored).toEqual(['1.png']);
});

test('once the session is over, the files are named, and none is sent with the next one', async () => {
  const { rounds, question } = await follow({ '2.png': refused('error', 401) }, [true]);
  expect(expireSession).toHaveBeenCalledOnce();
  expect(rounds).toEqual([['1.png', '2.png'], []]);
  expect(question).toMatchObject({ message: '2.png, 3.png', yes: 'OK' });
});

test('each file waits for the one before, and after five minutes none is begun', async () => {
  vi.useFakeTimers();
  vi.mocked(confirm).mockResolvedValue(false);
  const begun: string[] = [];
  const uploads = uploadEach([...files, new File([], '4.png')], ({ name }) => {
    begun.push(name);
    return new Promise<string>((resolve) => setTimeout(resolve, 101_000, name));
  });
  await vi.advanceTimersByTimeAsync(100_000);
  expect(begun).toEqual(['1.png']);
  await vi.advanceTimersByTimeAsync(300_000);
  expect(await uploads).toEqual(all);
  expect(vi.mocked(confirm).mock.lastCall).toMatchObject([{ message: '4.png' }]);
  vi.useRealTimers();
});
