import { apiConfig, requestHeaders, send, ServiceError } from './api';
import type { Id } from './company';

interface UploadOptions {
  /** The form field that the service reads the file from. */
  field: 'file' | 'image';
  /** Off for services that know no session. */
  auth?: boolean;
}

const reasonOf = ({ status, body: { code, message } }: ServiceError): string => {
  if (Number(code) === 1712) return 'Error 1712';
  if (status === 429 || Number(code) === 429)
    return 'Has sobrepasado el límite de transacciones por minuto, debes esperar (1 minuto) para seguir realizando tu operación';
  return (code && message) || 'error';
};

/**
 * Sends one file. Resolves with the answer's body, if it has one; rejects with an Error whose message can be shown,
 * "error" where nobody knows the reason.
 */
async function sendFile<T>(
  address: string,
  file: File,
  { field, auth = true }: UploadOptions,
): Promise<T | undefined> {
  const body = new FormData();
  body.append(field, file, file.name);
  const headers = auth ? requestHeaders.upload() : {};
  try {
    // A photo takes its time on a slow network.
    return await send<T | undefined>({ method: 'POST', address, headers, body, timeoutMs: 180_000 });
  } catch (cause) {
    throw new Error(reasonOf(cause as ServiceError), { cause });
  }
}

/** For a file that is of no use without the answer. */
export async function uploadFile<T = { url: string }>(
  address: string,
  file: File,
  options: UploadOptions,
): Promise<T> {
  const answer = await sendFile<T>(address, file, options);
  if (answer) return answer;
  throw new Error('error', { cause: new ServiceError(address) });
}

/** Adds a file to a stored record, and gives its address if the answer names it. */
export async function attachFile(
  file: File,
  resource: string,
  id: Id,
  field: UploadOptions['field'] = 'file',
): Promise<string | undefined> {
  const address = `${apiConfig.url}/${resource}/${encodeURIComponent(id)}/attachment`;
  return (await sendFile<{ url?: string }>(address, file, { field }))?.url;
}
