/** As long as two taps can be one double tap. */
export const doubleTapMs = 600;

export const delay = (milliseconds: number): Promise<void> =>
  new Promise((resolve) => setTimeout(resolve, milliseconds));
