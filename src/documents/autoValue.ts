/** A value that the app has set, such as the due date that follows from a client's term, and the one it replaced. */
export interface AutoValue<T> {
  current: T;
  previous: T;
}

/**
 * The value that counts without the automatic one: 10 January if the app has moved the due date from there to the 31st.
 * If the user has changed it since, that is the user's value.
 */
export const withoutAutoValue = <T>(
  value: T,
  auto: AutoValue<T> | undefined,
  isSame: (one: T, other: T) => boolean = Object.is,
): T => (auto && isSame(value, auto.current) ? auto.previous : value);
