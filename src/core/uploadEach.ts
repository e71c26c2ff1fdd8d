import { label, type MessageKey } from '@/i18n';
import { ServiceError } from './api';
import { confirm } from './dialogs';
import { isOutcomeUnknown } from './failures';
import { withLoading } from './loading';
import { expireSession } from './session';
import { storage } from './storage';

/** A file that wasn't uploaded, and the reason. Without an error, it was never sent. */
interface FailedUpload {
  file: File;
  error?: Error;
}

/** No upload begins after this time, because uploads block the app. */
const uploadBudgetMs = 300_000;

const hasSessionExpired = ({ error }: FailedUpload): boolean =>
  error?.cause instanceof ServiceError && error.cause.status === 401;

const hasNoResponse = ({ error }: FailedUpload): boolean => Boolean(error) && isOutcomeUnknown(error?.cause);

/** Uploads one file at a time: on a slow network, several at once would all time out. */
async function uploadOneByOne<T>(files: readonly File[], upload: (file: File) => Promise<T>) {
  const end = performance.now() + uploadBudgetMs;
  const responses: T[] = [];
  const failed: FailedUpload[] = [];
  for (const file of files) {
    const shouldStop =
      performance.now() > end || failed.some((entry) => hasNoResponse(entry) || hasSessionExpired(entry));
    try {
      if (shouldStop) failed.push({ file });
      else responses.push(await upload(file));
    } catch (error) {
      failed.push({ file, error: error as Error });
    }
  }
  return { responses, failed };
}

function reasonOf(failed: FailedUpload): string[] {
  if (hasNoResponse(failed)) return [label('checkYourInternetConnection')];
  // "error" stands for an unknown reason.
  const { message = 'error' } = failed.error ?? {};
  return message === 'error' ? [] : [message];
}

function textsOf(failed: readonly FailedUpload[]): { header: string; message: string } {
  const names = failed.map(({ file }) => file.name).join(', ');
  return {
    header: label(failed.length > 1 ? 'filesUploadFailed' : 'fileUploadFailed'),
    // Some reasons already end with a full stop.
    message: [names, ...new Set(failed.flatMap(reasonOf))].join('. ').replaceAll('.. ', '. '),
  };
}

/**
 * Uploads files, and returns the responses. There may be no other copy of a photo, so the user can send failed files again
 * until they are uploaded. The alert shows `failureMessage`, or the files' names and the reasons.
 */
export async function uploadEach<T>(
  files: readonly File[],
  upload: (file: File) => Promise<T>,
  failureMessage?: MessageKey,
): Promise<T[]> {
  const session = storage.read('ledmor_authHeader');
  const isSameSession = () => storage.read('ledmor_authHeader') === session;
  const allResponses: T[] = [];
  let remaining = files;
  while (remaining.length) {
    const { responses, failed } = await withLoading('loading', () => uploadOneByOne(remaining, upload));
    allResponses.push(...responses);
    remaining = failed.map(({ file }) => file);
    if (!remaining.length) break;
    if (failed.some(hasSessionExpired)) void expireSession();
    const shouldRetry = await confirm({
      ...(failureMessage ? { message: label(failureMessage) } : textsOf(failed)),
      ...(isSameSession()
        ? { no: label('cancelAction'), yes: label('tryAgain'), staysOpen: 'onBackdropTap' }
        : { yes: 'OK' }),
    });
    // Another user may have signed in, for another company.
    if (!shouldRetry || !isSameSession()) break;
  }
  return allResponses;
}
