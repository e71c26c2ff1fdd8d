import { type HttpRequest, sendHttp } from '@/device/http';
import { normalizeResponse } from './normalizeResponse';
import { settings } from './settings';
import { storage } from './storage';

export const apiConfig = {
  url: `${settings.apiHost}/api/v1`,
  oldUrl: `${settings.webAppHost}/api/v1`,
  urlEco: `${settings.accountHost}/v1`,
  configUrl: `${settings.configHost}/api/v1`,
  unitsUrl: settings.unitsUrl,
};

type HeaderForm = () => Record<string, string>;

const json = { 'Content-Type': 'application/json' };
const source = { 'X-Data-Source': 'mobile-app' };

/** The session is read at each call, so nobody has to be told of a new sign-in. */
const session = (): Record<string, string> => {
  const header = storage.read('ledmor_authHeader');
  return header ? { Authorization: header } : {};
};

/** What a call says of itself; each service function that isn't `shared` names its form. */
export const requestHeaders = {
  shared: () => ({ ...session(), ...source, ...json }),
  preSession: () => ({ ...source, ...json }),
  storedSession: () => ({ ...session(), ...json }),
  contentType: () => json,
  clientDefaults: () => ({}),
  upload: session,
} satisfies Record<string, HeaderForm>;

/** The body of a refusal, as far as the service's answers have one shape. */
export interface ServiceErrorData {
  code?: number | string;
  message?: string;
  /** What went wrong after the record itself was saved. */
  error?: { code?: number | string; message?: string };
}

/** A failed call. Without `status` there was no answer at all. */
export class ServiceError extends Error {
  constructor(
    readonly endpoint: string,
    readonly status?: number,
    readonly statusText?: string,
    readonly data?: unknown,
    /** Whether somebody was signed in when the call was made. */
    readonly hadSession = false,
  ) {
    super(`${status ?? 'No answer'}: ${endpoint}`);
    this.name = 'ServiceError';
  }

  /** The service's error number and text, wherever the body has them. */
  get body(): ServiceErrorData {
    return typeof this.data === 'object' && this.data !== null ? this.data : {};
  }
}

type Query = Record<string, string | number | boolean | null | undefined>;

export interface RequestOptions {
  /** The service asked; the main one unless said. */
  base?: string;
  /** Left out of the address that a failure reports. */
  query?: Query;
  /** Part of the address that a failure reports. */
  reportedQuery?: Query;
  body?: unknown;
  headers?: HeaderForm;
}

/** The service takes lists of fields and e-mail addresses as people write them. */
const encode = (value: unknown): string =>
  encodeURIComponent(String(value)).replaceAll('%2C', ',').replaceAll('%40', '@');

const encodeQuery = (query: Query = {}): string =>
  Object.entries(query)
    .filter(([, value]) => value !== undefined && value !== null)
    // An empty name stands for an empty parameter ("?&…"), which one address has.
    .map(([key, value]) => key && `${encode(key)}=${encode(value)}`)
    .join('&');

const join = (address: string, query: string): string =>
  query ? `${address}${address.includes('?') ? '&' : '?'}${query}` : address;

/** Nothing when it isn't JSON: such an answer says no more than its status. */
function parse(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}

/** Resolves with the answer's body, rejects with a ServiceError. */
export async function send<T>(call: HttpRequest, endpoint = call.address): Promise<T> {
  const { Authorization: before } = session();
  const answer = await sendHttp(call).catch(() => undefined);
  if (!answer) throw new ServiceError(endpoint);
  const { status, statusText, body } = answer;
  const data = typeof body === 'string' ? parse(body) : body;
  if (status >= 200 && status < 300) {
    // A web page (a hotel's sign-in page) isn't the service's answer. To a read, half a list or nothing is none either;
    // a save has been done, whatever the words.
    const isLost = call.method === 'GET' ? data == null : data === undefined && /^\s*</.test(body as string);
    if (isLost) throw new ServiceError(endpoint);
    return data as T;
  }
  // What an earlier session is refused says nothing about the one that somebody has opened since.
  const { Authorization: now = before } = session();
  if (now !== before) throw new ServiceError(endpoint);
  throw new ServiceError(endpoint, status, statusText, data, before !== undefined);
}

/** One call to the service. The path is given in segments ("contacts", id), each of which is encoded. */
export async function request<T = void>(
  method: HttpRequest['method'],
  path: string | (string | number)[],
  { base = apiConfig.url, query, reportedQuery, body, headers = requestHeaders.shared }: RequestOptions = {},
): Promise<T> {
  const segments = [path].flat().map((segment) => encodeURIComponent(segment));
  const endpoint = join([base, ...segments].join('/'), encodeQuery(reportedQuery));
  const sent: Record<string, string> = headers();
  const call: HttpRequest = {
    method,
    address: join(endpoint, encodeQuery(query)),
    headers: body === undefined ? sent : { ...json, ...sent },
    body: body === undefined ? undefined : JSON.stringify(body),
    // A page can be asked for again. A save that is given up may have arrived, so it gets more time.
    timeoutMs: method === 'GET' ? 30_000 : 60_000,
  };
  const answer = await send<T>(call, endpoint);
  normalizeResponse(answer);
  return answer;
}
