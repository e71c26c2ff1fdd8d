/** A value that the app has set, such as the due date that follows from a client's term, and the one it replaced. */
export interface AutoValue<T> {
  current: T;
  previous: T;
}

/**
 * Undoes an automatic change: 10 January, if the app has moved the due date from 10 to 31 January. If the user has
 * changed the value since, it stays.
 */
export const withoutAutoValue = <T>(
  value: T,
  auto: AutoValue<T> | undefined,
  isSame: (one: T, other: T) => boolean = Object.is,
): T => (auto && isSame(value, auto.current) ? auto.previous : value);
