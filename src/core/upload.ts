import { headerForms, type ServiceErrorData } from './api';

interface UploadOptions {
  /** The form field that the service reads the file from. */
  field: 'file' | 'image';
  /** Off for services that know no session. */
  auth?: boolean;
}

const failureText = (status: number | undefined, { code, message }: ServiceErrorData): string => {
  if (Number(code) === 1712) return 'Error 1712';
  if (status === 429 || Number(code) === 429)
    return 'Has sobrepasado el límite de transacciones por minuto, debes esperar (1 minuto) para seguir realizando tu operación';
  return (code && message) || 'error';
};

/** Sends one file. Resolves with the answer's body; rejects with an Error whose message can be shown. */
export async function uploadFile<T = { url: string }>(
  address: string,
  file: File,
  { field, auth = true }: UploadOptions,
): Promise<T> {
  const form = new FormData();
  form.append(field, file, file.name);
  const response = await fetch(address, {
    method: 'POST',
    headers: auth ? headerForms.upload() : {},
    body: form,
  }).catch(() => undefined);
  const body: unknown = await response?.json().catch(() => undefined);
  if (!response?.ok || !body) throw new Error(failureText(response?.status, body ?? {}));
  return body as T;
}
