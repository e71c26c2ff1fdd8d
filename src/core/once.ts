/** A handler that ignores further taps until the first has been dealt with, so nothing is saved twice. */
export function once<A extends unknown[]>(
  handler: (...args: A) => Promise<unknown>,
): (...args: A) => Promise<void> {
  let busy = false;
  return async (...args) => {
    if (busy) return;
    busy = true;
    try {
      await handler(...args);
    } finally {
      busy = false;
    }
  };
}
