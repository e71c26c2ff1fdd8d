import type { ContentfulStatusCode } from 'hono/utils/http-status';

/** An answer that says no, in the shape that the service gives it. */
export class HttpError extends Error {
  constructor(
    readonly status: ContentfulStatusCode,
    /** Some refusals have only a text, some only a number. */
    readonly code?: number,
    message?: string,
    /** What else the answer holds, such as the record that was saved all the same. */
    readonly more: object = {},
  ) {
    super(message);
  }
}

/** Says no to what was sent. */
export const badRequest = (message: string, code?: number): never => {
  throw new HttpError(400, code, message);
};
