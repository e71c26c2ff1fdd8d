import { headerForms, send, ServiceError } from './api';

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
 * Sends one file. Resolves with the answer's body; rejects with an Error whose message can be shown, "error" where
 * nobody knows the reason.
 */
export async function uploadFile<T = { url: string }>(
  address: string,
  file: File,
  { field, auth = true }: UploadOptions,
): Promise<T> {
  const body = new FormData();
  body.append(field, file, file.name);
  const headers = auth ? headerForms.upload() : {};
  try {
    // A photo takes its time on a slow network.
    const answer = await send<T | undefined>({ method: 'POST', address, headers, body, limit: 180_000 });
    if (answer) return answer;
    // It has arrived, but nobody knows where it is.
    throw new ServiceError(address);
  } catch (cause) {
    throw new Error(reasonOf(cause as ServiceError), { cause });
  }
}
