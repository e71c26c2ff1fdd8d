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
  required?: Path<C['record']>;
  /** Refuses anything else. */
  isInvalid?: (context: C) => boolean;
  /** Refuses a line of a list: gives the first that isn't right. Only that line is marked. */
  findInvalidLine?: (context: C) => object | undefined;
  /** The field that shows the marks, where it isn't the needed one. */
  path?: Path<C['record']>;
  /** A key, or a text as it stands. A function may also give nothing: then all is well. */
  message: MessageKey | ((context: C) => string | undefined);
  /** What the alert says in its place, where it speaks for several fields. */
  alertMessage?: (context: C) => string;
  /** A dialog of its own in place of the alert. */
  showDialog?: () => Promise<unknown>;
}

/** What was refused, and the field's value then: once that has changed, the mark goes. */
export interface Problem {
  message: string;
  /** What the field says, if not the same. */
  fieldMessage?: string;
  path?: string;
  value?: unknown;
  line?: object;
  showDialog?: () => Promise<unknown>;
}

/** Why the field at this path was refused, as long as it is still the same. */
export const fieldError = (problem: Problem | undefined, record: object, path: string): string | undefined =>
  problem?.path === path && problem.value === valueAt(record, path)
    ? (problem.fieldMessage ?? problem.message)
    : undefined;

export const isEmpty = (value: unknown): boolean => value === undefined || value === null || value === '';

export const isRequired = <C extends FormContext>(
  context: C,
  checks: readonly Check<C>[],
  fieldPath: string,
) =>
  checks.some(
    ({ required, path = required, when }) =>
      required !== undefined && path === fieldPath && (when?.(context) ?? true),
  );

/** The first check that refuses; only that one speaks. */
export function firstProblem<C extends FormContext>(
  context: C,
  checks: readonly Check<C>[],
): Problem | undefined {
  for (const {
    when,
    required,
    isInvalid,
    findInvalidLine: lineOf,
    path = required,
    message,
    alertMessage,
    showDialog,
  } of checks) {
    if (when && !when(context)) continue;
    if (required && !isEmpty(valueAt(context.record, required))) continue;
    if (isInvalid && !isInvalid(context)) continue;
    const line = lineOf?.(context);
    if (lineOf && !line) continue;
    const text = typeof message === 'function' ? message(context) : label(message);
    if (!text) continue;
    const value = path && valueAt(context.record, path);
    const fieldMessage = alertMessage && text;
    return {
      message: alertMessage?.(context) ?? text,
      fieldMessage,
      path,
      value,
      ...(line && { line }),
      ...(showDialog && { showDialog }),
    };
  }
  return undefined;
}

/** Why a field was refused, while its own checks still refuse it: another field may have settled the matter. */
export const currentFieldError = <C extends FormContext>(
  problem: Problem | undefined,
  context: C,
  checks: readonly Check<C>[],
  fieldPath: string,
): string | undefined =>
  fieldError(problem, context.record, fieldPath) &&
  fieldError(
    firstProblem(
      context,
      checks.filter(({ required, path = required }) => path === fieldPath),
    ),
    context.record,
    fieldPath,
  );
