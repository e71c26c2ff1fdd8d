import type { ContentfulStatusCode } from 'hono/utils/http-status';

/** Routes throw it to respond with an error, in the service's format. */
export class HttpError extends Error {
  constructor(
    readonly status: ContentfulStatusCode,
    /** Some errors have only a message, some only a code. */
    readonly code?: number,
    message?: string,
    /** Such as the record that was saved despite the error. */
    readonly otherFields: object = {},
  ) {
    super(message);
  }
}

export const badRequest = (message: string, code?: number): never => {
  throw new HttpError(400, code, message);
};
