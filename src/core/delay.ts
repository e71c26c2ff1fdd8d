/** The longest time between the two taps of a double tap. */
export const doubleTapMs = 600;

export const delay = (milliseconds: number): Promise<void> =>
  new Promise((resolve) => setTimeout(resolve, milliseconds));
