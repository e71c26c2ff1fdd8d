/** Resolves when the browser has painted, so that the effect of a tap is visible before a longer task runs. */
export const nextPaint = (): Promise<void> =>
  new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)));
