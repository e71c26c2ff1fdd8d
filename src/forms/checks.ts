import { label, type MessageKey } from '@/i18n';

/** What the fields and checks of a form look at: its record, and whatever else decides (company, mode, lists). */
export interface FormContext {
  record: object;
  /** What the service has; a new record has nothing there yet. */
  stored?: object;
}

/** The way to a field of a record: "name", "address.city", "tax.0". */
export type Path<T> = T extends readonly unknown[]
  ? `${number}`
  : T extends object
    ? { [K in keyof T & string]: K | `${K}.${Path<NonNullable<T[K]>>}` }[keyof T & string]
    : never;

export const valueAt = (record: object, path: string): unknown =>
  path
    .split('.')
    .reduce<unknown>((part, name) => (part as Record<string, unknown> | null | undefined)?.[name], record);

export function setAt(record: object, path: string, value: unknown): void {
  const names = path.split('.');
  const last = names.pop()!;
  let part = record as Record<string, unknown>;
  for (const name of names) part = (part[name] ??= {}) as Record<string, unknown>;
  part[last] = value;
}

/** One thing that a form refuses: it never changes anything. It counts while `when` holds. */
export interface Check<C extends FormContext> {
  when?: (context: C) => boolean;
  /** Refuses this field while it is empty. The field shows the required mark. */
  needs?: Path<C['record']>;
  /** Refuses anything else. */
  fails?: (context: C) => boolean;
  /** Refuses a line of a list: gives the first that isn't right. Only that line is marked. */
  line?: (context: C) => object | undefined;
  /** The field that shows the marks, where it isn't the needed one. */
  at?: Path<C['record']>;
  /** A key, or a text as it stands. A function may also give nothing: then all is well. */
  says: MessageKey | ((context: C) => string | undefined);
  /** What the alert says in its place, where it speaks for several fields. */
  alert?: (context: C) => string;
  /** A dialog of its own in place of the alert. */
  tell?: () => Promise<unknown>;
}

/** What was refused, and the field's value then: once that has changed, the mark goes. */
export interface Problem {
  text: string;
  /** What the field says, if not the same. */
  own?: string;
  path?: string;
  value?: unknown;
  line?: object;
  tell?: () => Promise<unknown>;
}

/** Why the field at this path was refused, as long as it is still the same. */
export const refusalAt = (problem: Problem | undefined, record: object, path: string): string | undefined =>
  problem?.path === path && problem.value === valueAt(record, path)
    ? (problem.own ?? problem.text)
    : undefined;

export const isEmpty = (value: unknown): boolean => value === undefined || value === null || value === '';

export const isRequired = <C extends FormContext>(context: C, checks: readonly Check<C>[], path: string) =>
  checks.some(
    ({ needs, at = needs, when }) => needs !== undefined && at === path && (when?.(context) ?? true),
  );

/** The first check that refuses; only that one speaks. */
export function firstProblem<C extends FormContext>(
  context: C,
  checks: readonly Check<C>[],
): Problem | undefined {
  for (const { when, needs, fails, line: lineOf, at = needs, says, alert, tell } of checks) {
    if (when && !when(context)) continue;
    if (needs && !isEmpty(valueAt(context.record, needs))) continue;
    if (fails && !fails(context)) continue;
    const line = lineOf?.(context);
    if (lineOf && !line) continue;
    const text = typeof says === 'function' ? says(context) : label(says);
    if (!text) continue;
    const value = at && valueAt(context.record, at);
    const own = alert && text;
    return {
      text: alert?.(context) ?? text,
      own,
      path: at,
      value,
      ...(line && { line }),
      ...(tell && { tell }),
    };
  }
  return undefined;
}

/** Why a field was refused, while its own checks still refuse it: another field may have settled the matter. */
export const standingRefusal = <C extends FormContext>(
  problem: Problem | undefined,
  context: C,
  checks: readonly Check<C>[],
  path: string,
): string | undefined =>
  refusalAt(problem, context.record, path) &&
  refusalAt(
    firstProblem(
      context,
      checks.filter(({ needs, at = needs }) => at === path),
    ),
    context.record,
    path,
  );
