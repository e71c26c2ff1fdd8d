import { label, type MessageKey } from '@/i18n';
import { ServiceError } from './api';
import { confirm } from './dialogs';
import { withLoading } from './loading';
import { isUnanswered } from './failures';
import { expireSession } from './session';
import { storage } from './storage';

/** A file that isn't there, and why. Without an error it was never sent. */
interface FailedUpload {
  file: File;
  error?: Error;
}

/** The app can't be used meanwhile: once this is over, no other file is begun. */
const uploadBudgetMs = 300_000;

const isExpired = ({ error }: FailedUpload): boolean =>
  error?.cause instanceof ServiceError && error.cause.status === 401;

const isLost = ({ error }: FailedUpload): boolean => Boolean(error) && isUnanswered(error?.cause);

/** On a slow line none of several arrives in time, so each waits for the one before. */
async function uploadInTurn<T>(files: readonly File[], upload: (file: File) => Promise<T>) {
  const end = performance.now() + uploadBudgetMs;
  const answers: T[] = [];
  const missing: FailedUpload[] = [];
  for (const file of files) {
    const isOver = performance.now() > end || missing.some((one) => isLost(one) || isExpired(one));
    try {
      if (isOver) missing.push({ file });
      else answers.push(await upload(file));
    } catch (error) {
      missing.push({ file, error: error as Error });
    }
  }
  return { answers, missing };
}

function reasonOf(one: FailedUpload): string[] {
  if (isLost(one)) return [label('checkYourInternetConnection')];
  const { message = 'error' } = one.error ?? {};
  return message === 'error' ? [] : [message];
}

function textsOf(missing: readonly FailedUpload[]): { header: string; message: string } {
  const names = missing.map(({ file }) => file.name).join(', ');
  return {
    header: label(missing.length > 1 ? 'filesUploadFailed' : 'fileUploadFailed'),
    // Some reasons end with a full stop of their own.
    message: [names, ...new Set(missing.flatMap(reasonOf))].join('. ').replaceAll('.. ', '. '),
  };
}

/**
 * Uploads files, and gives the answers. Of a photo nobody else may have a copy, so what didn't come through can be sent
 * again until it is there or the user gives it up. `failure` is said in place of names and reasons.
 */
export async function uploadEach<T>(
  files: readonly File[],
  upload: (file: File) => Promise<T>,
  failure?: MessageKey,
): Promise<T[]> {
  const session = storage.read('ledmor_authHeader');
  const isSameSession = () => storage.read('ledmor_authHeader') === session;
  const all: T[] = [];
  let left = files;
  while (left.length) {
    const { answers, missing } = await withLoading('loading', () => uploadInTurn(left, upload));
    all.push(...answers);
    left = missing.map(({ file }) => file);
    if (!left.length) break;
    if (missing.some(isExpired)) void expireSession();
    const isWanted = await confirm({
      ...(failure ? { message: label(failure) } : textsOf(missing)),
      ...(isSameSession()
        ? { no: label('cancelAction'), yes: label('tryAgain'), persistent: 'backdrop' }
        : { yes: 'OK' }),
    });
    // Whoever has signed in since may work for another company.
    if (!isWanted || !isSameSession()) break;
  }
  return all;
}
