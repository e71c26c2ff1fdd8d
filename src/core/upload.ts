import { apiConfig, requestHeaders, send, ServiceError } from './api';
import type { Id } from './company';

interface UploadOptions {
  /** The form field that the service reads the file from. */
  field: 'file' | 'image';
  /** False for services that don't know the session. */
  auth?: boolean;
}

const messageOf = ({ status, details: { code, message } }: ServiceError): string => {
  if (Number(code) === 1712) return 'Error 1712';
  // This text is Spanish in every language.
  if (status === 429 || Number(code) === 429)
    return 'Has sobrepasado el límite de transacciones por minuto, debes esperar (1 minuto) para seguir realizando tu operación';
  return (code && message) || 'error';
};

/**
 * Sends one file. Resolves with the response's body, if there is one. Rejects with an Error whose message can be shown,
 * or is "error" if the reason is unknown.
 */
async function sendFile<T>(
  url: string,
  file: File,
  { field, auth = true }: UploadOptions,
): Promise<T | undefined> {
  const body = new FormData();
  body.append(field, file, file.name);
  const headers = auth ? requestHeaders.upload() : {};
  try {
    // On a slow network, a photo needs more time than other requests.
    return await send<T | undefined>({ method: 'POST', url, headers, body, timeoutMs: 180_000 });
  } catch (cause) {
    throw new Error(messageOf(cause as ServiceError), { cause });
  }
}

/** Uploads a file whose response is needed, such as the data that the service reads from a receipt. */
export async function uploadFile<T = { url: string }>(
  url: string,
  file: File,
  options: UploadOptions,
): Promise<T> {
  const response = await sendFile<T>(url, file, options);
  if (response) return response;
  throw new Error('error', { cause: new ServiceError(url) });
}

/** Attaches a file to a stored record. Returns the file's URL if the response has it. */
export async function attachFile(
  file: File,
  resource: string,
  id: Id,
  field: UploadOptions['field'] = 'file',
): Promise<string | undefined> {
  const url = `${apiConfig.url}/${resource}/${encodeURIComponent(id)}/attachment`;
  return (await sendFile<{ url?: string }>(url, file, { field }))?.url;
}
