/** As long as two taps can be one double tap. */
export const doubleTap = 600;

export const pause = (milliseconds: number): Promise<void> =>
  new Promise((resolve) => setTimeout(resolve, milliseconds));
