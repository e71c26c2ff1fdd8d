import { label, type MessageKey } from '@/i18n';

/** Data for the fields and checks of a form. Each form adds more, such as its lists. */
export interface FormContext {
  record: object;
  /** The record as the service has it. `undefined` for a new record. */
  stored?: object;
}

/** The path of a field in a record: "name", "address.city", "tax.0". */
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

/** One validation rule of a form. It never changes the record, and only applies while `when` is true. */
export interface Check<C extends FormContext> {
  when?: (context: C) => boolean;
  /** This field must not be empty. */
  required?: Path<C['record']>;
  /** Whether the record breaks the rule. */
  isInvalid?: (context: C) => boolean;
  /** Returns the first invalid line of a list. Only that line is marked. */
  findInvalidLine?: (context: C) => object | undefined;
  /** The field that shows the error and the required mark. Default: the `required` field. */
  path?: Path<C['record']>;
  /** A text key, or a function that returns the text. If it returns nothing, the check passes. */
  message: MessageKey | ((context: C) => string | undefined);
  /** The alert's text, if the problem concerns several fields. `message` is then only shown at the field. */
  alertMessage?: (context: C) => string;
  /** Shows another dialog instead of the alert. */
  showDialog?: () => Promise<unknown>;
}

/** The check that failed, with the invalid value: the error at the field disappears when the value changes. */
export interface Problem {
  message: string;
  /** The text at the field, if it differs from the alert's. */
  fieldMessage?: string;
  path?: string;
  value?: unknown;
  line?: object;
  showDialog?: () => Promise<unknown>;
}

/** The error of the field at this path, until the field's value changes. */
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

/** The first check that fails. Only its message is shown. */
export function firstProblem<C extends FormContext>(
  context: C,
  checks: readonly Check<C>[],
): Problem | undefined {
  for (const {
    when,
    required,
    isInvalid,
    findInvalidLine,
    path = required,
    message,
    alertMessage,
    showDialog,
  } of checks) {
    if (when && !when(context)) continue;
    if (required && !isEmpty(valueAt(context.record, required))) continue;
    if (isInvalid && !isInvalid(context)) continue;
    const line = findInvalidLine?.(context);
    if (findInvalidLine && !line) continue;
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

/** The error of a field, while its checks still fail: a change of another field may have solved the problem. */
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
