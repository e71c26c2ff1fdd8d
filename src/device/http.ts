import { CapacitorCookies, CapacitorHttp, type HttpOptions } from '@capacitor/core';
import { isNative } from './platform';

export interface HttpRequest {
  method: 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE';
  address: string;
  headers: Record<string, string>;
  body?: string | FormData;
  /** After so many milliseconds nobody waits any longer. */
  timeoutMs: number;
}

interface HttpAnswer {
  status: number;
  statusText?: string;
  /** A text, unless the phone has read its JSON already. */
  body: unknown;
}

/** An answer that came while the phone slept is heard only after the timers that have run out meanwhile. */
const wakeUpMs = 5_000;

/** Fails when the task takes longer. A phone can't take back what it has sent, but nobody waits for it any more. */
function withTimeout<T>(timeoutMs: number, task: (signal: AbortSignal) => Promise<T>): Promise<T> {
  const timeout = new AbortController();
  const { signal } = timeout;
  let timer = setTimeout(() => {
    timer = setTimeout(() => timeout.abort(), wakeUpMs);
  }, timeoutMs - wakeUpMs);
  const end = new Promise<never>((_, reject) => {
    signal.addEventListener('abort', () => reject(new Error('No answer in time')));
  });
  return Promise.race([task(signal), end]).finally(() => clearTimeout(timer));
}

/** The content without the words in front of it that name its type. */
export const base64Of = (content: Blob): Promise<string> =>
  new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve((reader.result as string).replace(/^.*,/, ''));
    reader.onerror = () => reject(reader.error!);
    reader.readAsDataURL(content);
  });

/** All else in a name stays as it is, backslashes, too. */
const quoted = (name: string) => `"${name.replace(/["\r\n]/g, encodeURIComponent)}"`;

/** A form as browsers write it. WebKit sends one that holds a file, but lets nobody read it. */
function toMultipart(form: FormData, boundary: string): Blob {
  const parts = [...form].flatMap(([field, value]) => {
    const start = `--${boundary}\r\nContent-Disposition: form-data; name=${quoted(field)}`;
    if (typeof value === 'string') return [start, '\r\n\r\n', value.replace(/\r\n?|\n/g, '\r\n'), '\r\n'];
    const type = value.type || 'application/octet-stream';
    return [start, `; filename=${quoted(value.name)}\r\nContent-Type: ${type}\r\n\r\n`, value, '\r\n'];
  });
  return new Blob([...parts, `--${boundary}--\r\n`]);
}

/** A form goes out as a file: the phone itself would spoil names with accents. */
async function toNativeBody({
  headers,
  body,
}: Pick<HttpRequest, 'headers' | 'body'>): Promise<Partial<HttpOptions>> {
  if (!(body instanceof FormData)) return { headers, data: body };
  // Too long to be met by chance in what the form holds.
  const boundary = crypto.getRandomValues(new Uint32Array(4)).join('-');
  const type = `multipart/form-data; boundary=${boundary}`;
  const data = await base64Of(toMultipart(body, boundary));
  return { headers: { ...headers, 'Content-Type': type }, data, dataType: 'file' };
}

/**
 * Through the phone itself, where no service has to allow foreign pages. Call by call: with the shell's switch for every
 * `fetch`, Android reads one thing at a time, the app's own screens among them.
 */
const callFromPhone = (timeoutMs: number, options: HttpOptions): Promise<{ status: number; data: unknown }> =>
  CapacitorHttp.request({ ...options, connectTimeout: timeoutMs, readTimeout: timeoutMs });

/** Where calls leave the app. Fails unless the whole answer comes in time; a refusal is an answer, too. */
export const sendHttp = ({ address, timeoutMs, method, ...content }: HttpRequest): Promise<HttpAnswer> =>
  withTimeout(timeoutMs, async (signal) => {
    if (isNative) {
      const options = { url: address, method, ...(await toNativeBody(content)) };
      const { status, data } = await callFromPhone(timeoutMs, options);
      return { status, body: data };
    }
    const response = await fetch(address, { method, ...content, signal });
    const { status, statusText } = response;
    return { status, statusText, body: await response.text() };
  });

/** The app can't be used while a file is on its way. */
const downloadTimeoutMs = 60_000;

/** Reads a file without any of the app's own headers. A phone has it as Base64, as its folders take it. */
export const download = (address: string): Promise<Blob | string> =>
  withTimeout(downloadTimeoutMs, async (signal) => {
    const refuse = (status: number) => new Error(`Status ${status}`);
    if (!isNative) {
      const response = await fetch(address, { credentials: 'omit', signal });
      if (!response.ok) throw refuse(response.status);
      return response.blob();
    }
    const options = { url: address, method: 'GET', responseType: 'blob' } as const;
    const { status, data } = await callFromPhone(downloadTimeoutMs, options);
    if (status < 200 || status > 299) throw refuse(status);
    // JSON comes as its value, whatever was asked for.
    return typeof data === 'string' ? data : base64Of(new Blob([JSON.stringify(data)]));
  });

/** A phone keeps the service's cookies and sends them along, also with the next user's calls. */
export async function forgetCookies(): Promise<void> {
  if (isNative) await CapacitorCookies.clearAllCookies();
}
