import { CapacitorCookies, CapacitorHttp, type HttpOptions } from '@capacitor/core';
import { isNative } from './platform';

export interface HttpRequest {
  method: 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE';
  url: string;
  headers: Record<string, string>;
  body?: string | FormData;
  timeoutMs: number;
}

interface HttpResponse {
  status: number;
  statusText?: string;
  /** A text. On a phone, JSON may already be parsed. */
  body: unknown;
}

/** When a phone wakes up, expired timers run before responses that came meanwhile. A second timer lets them arrive. */
const wakeUpMs = 5_000;

/** Rejects if the task takes longer. Native requests can't be cancelled: their responses are then ignored. */
function withTimeout<T>(timeoutMs: number, task: (signal: AbortSignal) => Promise<T>): Promise<T> {
  const timeout = new AbortController();
  const { signal } = timeout;
  let timer = setTimeout(() => {
    timer = setTimeout(() => timeout.abort(), wakeUpMs);
  }, timeoutMs - wakeUpMs);
  const timedOut = new Promise<never>((_, reject) => {
    signal.addEventListener('abort', () => reject(new Error('No answer in time')));
  });
  return Promise.race([task(signal), timedOut]).finally(() => clearTimeout(timer));
}

/** The content as Base64, without the type in front of it ("data:image/png;base64,"). */
export const base64Of = (content: Blob): Promise<string> =>
  new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve((reader.result as string).replace(/^.*,/, ''));
    reader.onerror = () => reject(reader.error!);
    reader.readAsDataURL(content);
  });

/** Encodes only quotes and line breaks, as browsers do. */
const quoted = (name: string) => `"${name.replace(/["\r\n]/g, encodeURIComponent)}"`;

/** Encodes a form as browsers do, because WebKit doesn't let the app read its own encoding of a form with a file. */
function toMultipart(form: FormData, boundary: string): Blob {
  const parts = [...form].flatMap(([field, value]) => {
    const start = `--${boundary}\r\nContent-Disposition: form-data; name=${quoted(field)}`;
    if (typeof value === 'string') return [start, '\r\n\r\n', value.replace(/\r\n?|\n/g, '\r\n'), '\r\n'];
    const type = value.type || 'application/octet-stream';
    return [start, `; filename=${quoted(value.name)}\r\nContent-Type: ${type}\r\n\r\n`, value, '\r\n'];
  });
  return new Blob([...parts, `--${boundary}--\r\n`]);
}

/** A form is sent as a file, because Capacitor's own encoding breaks file names with accents. */
async function toNativeOptions({
  headers,
  body,
}: Pick<HttpRequest, 'headers' | 'body'>): Promise<Partial<HttpOptions>> {
  if (!(body instanceof FormData)) return { headers, data: body };
  // Long enough not to occur in the form by chance.
  const boundary = crypto.getRandomValues(new Uint32Array(4)).join('-');
  const type = `multipart/form-data; boundary=${boundary}`;
  const data = await base64Of(toMultipart(body, boundary));
  return { headers: { ...headers, 'Content-Type': type }, data, dataType: 'file' };
}

/**
 * Sends a request natively, because CORS doesn't apply there. Capacitor's option to patch every `fetch` isn't used: on
 * Android it handles one request at a time, including those for the app's own code.
 */
const sendNatively = (timeoutMs: number, options: HttpOptions): Promise<{ status: number; data: unknown }> =>
  CapacitorHttp.request({ ...options, connectTimeout: timeoutMs, readTimeout: timeoutMs });

/** Sends a request. Rejects if there is no complete response in time, but not if the response is an error. */
export const sendHttp = ({ url, timeoutMs, method, ...content }: HttpRequest): Promise<HttpResponse> =>
  withTimeout(timeoutMs, async (signal) => {
    if (isNative) {
      const options = { url, method, ...(await toNativeOptions(content)) };
      const { status, data } = await sendNatively(timeoutMs, options);
      return { status, body: data };
    }
    const response = await fetch(url, { method, ...content, signal });
    const { status, statusText } = response;
    return { status, statusText, body: await response.text() };
  });

/** Not longer, because the app is blocked during a download. */
const downloadTimeoutMs = 60_000;

/** Downloads a file without the app's own headers. On a phone, returns Base64, as `Filesystem.writeFile` expects it. */
export const download = (url: string): Promise<Blob | string> =>
  withTimeout(downloadTimeoutMs, async (signal) => {
    const errorOf = (status: number) => new Error(`Status ${status}`);
    if (!isNative) {
      const response = await fetch(url, { credentials: 'omit', signal });
      if (!response.ok) throw errorOf(response.status);
      return response.blob();
    }
    const options = { url, method: 'GET', responseType: 'blob' } as const;
    const { status, data } = await sendNatively(downloadTimeoutMs, options);
    if (status < 200 || status > 299) throw errorOf(status);
    // JSON is returned as parsed data, in spite of `responseType`.
    return typeof data === 'string' ? data : base64Of(new Blob([JSON.stringify(data)]));
  });

/** Without this, a phone would send the service's cookies with the next user's requests. */
export async function forgetCookies(): Promise<void> {
  if (isNative) await CapacitorCookies.clearAllCookies();
}
