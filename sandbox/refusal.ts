import type { ContentfulStatusCode } from 'hono/utils/http-status';

/** An answer that says no, in the shape that the service gives it. */
export class Refusal extends Error {
  constructor(
    readonly status: ContentfulStatusCode,
    /** Some refusals have only a text, some only a number. */
    readonly code?: number,
    message?: string,
  ) {
    super(message);
  }
}
