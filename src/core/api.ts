import { type HttpRequest, sendHttp } from '@/device/http';
import { normalizeResponse } from './normalizeResponse';
import { settings } from './settings';
import { storage } from './storage';

export const apiConfig = {
  url: `${settings.apiHost}/api/v1`,
  webAppUrl: `${settings.webAppHost}/api/v1`,
  accountUrl: `${settings.accountHost}/v1`,
  configUrl: `${settings.configHost}/api/v1`,
  unitsUrl: settings.unitsUrl,
};

type GetHeaders = () => Record<string, string>;

const jsonHeader = { 'Content-Type': 'application/json' };
const sourceHeader = { 'X-Data-Source': 'mobile-app' };

/** Read from the storage for each request, so that a new sign-in applies at once. */
const authHeader = (): Record<string, string> => {
  const header = storage.read('ledmor_authHeader');
  return header ? { Authorization: header } : {};
};

/** The sets of headers that the endpoints expect. Default: `shared`. */
export const requestHeaders = {
  shared: () => ({ ...authHeader(), ...sourceHeader, ...jsonHeader }),
  preSession: () => ({ ...sourceHeader, ...jsonHeader }),
  sharedWithoutSource: () => ({ ...authHeader(), ...jsonHeader }),
  contentType: () => jsonHeader,
  none: () => ({}),
  upload: authHeader,
} satisfies Record<string, GetHeaders>;

/** The fields that error responses of all endpoints have in common. */
export interface ServiceErrorData {
  code?: number | string;
  message?: string;
  /** What went wrong after the record itself was saved. */
  error?: { code?: number | string; message?: string };
}

/** A failed request. Without `status` there was no usable response. */
export class ServiceError extends Error {
  constructor(
    readonly endpoint: string,
    readonly status?: number,
    readonly statusText?: string,
    readonly responseBody?: unknown,
    /** Whether the user was signed in when the request was sent. */
    readonly hadSession = false,
  ) {
    super(`${status ?? 'No answer'}: ${endpoint}`);
    this.name = 'ServiceError';
  }

  /** The body if it is an object: the service may also send a text. */
  get details(): ServiceErrorData {
    return typeof this.responseBody === 'object' && this.responseBody !== null ? this.responseBody : {};
  }
}

type Query = Record<string, string | number | boolean | null | undefined>;

export interface RequestOptions {
  /** The URL of the service. Default: the main one. */
  base?: string;
  query?: Query;
  /** Parameters that error reports may include. */
  loggableQuery?: Query;
  body?: unknown;
  headers?: GetHeaders;
}

/** Leaves "," and "@" as they are: the service takes lists of fields and e-mail addresses unencoded. */
const encode = (value: unknown): string =>
  encodeURIComponent(String(value)).replaceAll('%2C', ',').replaceAll('%40', '@');

const encodeQuery = (query: Query = {}): string =>
  Object.entries(query)
    .filter(([, value]) => value !== undefined && value !== null)
    // The key "" adds an empty parameter ("?&…"), which one endpoint needs.
    .map(([key, value]) => key && `${encode(key)}=${encode(value)}`)
    .join('&');

const appendQuery = (url: string, query: string): string =>
  query ? `${url}${url.includes('?') ? '&' : '?'}${query}` : url;

function parseJson(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}

/** Resolves with the response's body, rejects with a ServiceError. */
export async function send<T>(httpRequest: HttpRequest, endpoint = httpRequest.url): Promise<T> {
  const { Authorization: session } = authHeader();
  const response = await sendHttp(httpRequest).catch(() => undefined);
  if (!response) throw new ServiceError(endpoint);
  const { status, statusText, body } = response;
  const data = typeof body === 'string' ? parseJson(body) : body;
  if (status >= 200 && status < 300) {
    // HTML doesn't come from the service, but from a hotel's Wi-Fi, for example. A GET needs complete JSON. After a save,
    // an empty or broken body is no failure, because the save was processed.
    const isHtml = data === undefined && /^\s*</.test(body as string);
    if (httpRequest.method === 'GET' ? data == null : isHtml) throw new ServiceError(endpoint);
    return data as T;
  }
  // If the user has signed in again since this request was sent, ignore its status: a 401 for the old session must not
  // end the new one.
  const { Authorization: currentSession } = authHeader();
  if (currentSession && currentSession !== session) throw new ServiceError(endpoint);
  throw new ServiceError(endpoint, status, statusText, data, session !== undefined);
}

/** Sends a request to the service. Each segment of the path (`['contacts', id]`) is encoded. */
export async function request<T = void>(
  method: HttpRequest['method'],
  path: string | (string | number)[],
  { base = apiConfig.url, query, loggableQuery, body, headers = requestHeaders.shared }: RequestOptions = {},
): Promise<T> {
  const segments = [path].flat().map((segment) => encodeURIComponent(segment));
  const endpoint = appendQuery([base, ...segments].join('/'), encodeQuery(loggableQuery));
  const headerSet: Record<string, string> = headers();
  const httpRequest: HttpRequest = {
    method,
    url: appendQuery(endpoint, encodeQuery(query)),
    headers: body === undefined ? headerSet : { ...jsonHeader, ...headerSet },
    body: body === undefined ? undefined : JSON.stringify(body),
    // The user can load a page again. A save that times out may have been processed, so it gets more time.
    timeoutMs: method === 'GET' ? 30_000 : 60_000,
  };
  const response = await send<T>(httpRequest, endpoint);
  normalizeResponse(response);
  return response;
}
