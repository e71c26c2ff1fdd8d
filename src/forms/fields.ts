import type { CodeRow } from '@/codes/labelOf';
import { type Message, textOf } from '@/i18n';
import { currentFieldError, type FormContext, isRequired, type Path, valueAt } from './checks';
import type { NumberKind } from './numberMask';
import type { FormState } from './useForm';

/** An option of a select: what is stored and what is shown. */
export interface Choice {
  value: unknown;
  text: string;
  /** Visible as the current value, but can't be chosen any more. */
  disabled?: boolean;
}

export type ReloadList = () => Promise<unknown>;

type ChoiceColumns<Row> = [text: (keyof Row & string) | ((row: Row) => string), stored?: keyof Row & string];

/** An option for each row. Its value is the whole row, or the property named by `stored`. */
export function choices<Row extends object>(rows: readonly Row[], ...columns: ChoiceColumns<Row>): Choice[];
/** `undefined` if the rows couldn't be loaded. */
export function choices<Row extends object>(
  rows: readonly Row[] | undefined,
  ...columns: ChoiceColumns<Row>
): Choice[] | undefined;
export function choices<Row extends object>(
  rows: readonly Row[] | undefined,
  ...[text, stored]: ChoiceColumns<Row>
): Choice[] | undefined {
  return rows?.map((row) => ({
    value: stored ? row[stored] : row,
    text: typeof text === 'function' ? text(row) : String(row[text]),
  }));
}

export const codeChoices = (rows: readonly CodeRow[]): Choice[] =>
  choices(rows, ({ option, label }) => option ?? label, 'code');

/** Keeps the allowed options. The current value stays visible, even if it can't be chosen any more. */
export const filterChoices = (
  options: readonly Choice[],
  value: unknown,
  isAllowed: (value: unknown) => boolean,
): Choice[] =>
  options.flatMap((option) => {
    if (isAllowed(option.value)) return [option];
    return isSameRecord(option.value, value) ? [{ ...option, disabled: true }] : [];
  });

/** Adds the record's stored values that the list lacks, such as a deleted tax, so that they can still be chosen. */
export const includeStored = <Row>(rows: readonly Row[] = [], ...stored: (Row | null | undefined)[]): Row[] =>
  stored.reduce<Row[]>(
    (all, row) => (!row || all.some((listed) => isSameRecord(listed, row)) ? all : [...all, row]),
    [...rows],
  );

/** Finds the row with the id of the given record. If the list couldn't be loaded, returns the given record. */
export const findInList = <Row, Given>(
  rows: readonly Row[] | undefined,
  record: Given,
): Row | Given | undefined => (rows ? rows.find((row) => isSameRecord(row, record)) : record);

/** The company's currency and those of documents have no id, so their code identifies them. */
const idOf = (value: unknown): unknown => {
  const { id, code } = (value ?? {}) as { id?: unknown; code?: unknown };
  return id ?? code ?? value;
};

/**
 * Records are the same if their ids are. "1" is the same id as 1. To find a document's currency in the service's list,
 * compare the codes instead, because only the currencies in that list have an id.
 */
export const isSameRecord = (one: unknown, other: unknown): boolean =>
  one === other || (one != null && other != null && String(idOf(one)) === String(idOf(other)));

/** What every control shows in addition to its value. */
export interface FieldState {
  label: string;
  required?: boolean;
  locked?: boolean;
  error?: string;
}

interface ConditionalField<C> {
  /** The field is only visible while this is true. */
  when?: (context: C) => boolean;
}

interface FieldBase<C extends FormContext> extends ConditionalField<C> {
  path: Path<C['record']>;
  label: Message<C>;
  locked?: (context: C) => boolean;
  /** Shows the required mark although no check requires the field. */
  showAsRequired?: (context: C) => boolean;
  /** Runs after a change: at once after a choice, after a pause while typing. */
  onChange?: (context: C, previousValue?: unknown) => unknown;
}

export type TextKind = 'text' | 'capitals' | 'multiline' | 'digits' | 'email' | 'phone';

export interface TextInputField<C extends FormContext> extends FieldBase<C> {
  kind: TextKind;
  maxLength?: number;
  /** Shown at the end of the field, such as a check digit. */
  note?: (context: C) => string | undefined;
}

/** Holds a number, or null. */
export interface AmountField<C extends FormContext> extends FieldBase<C> {
  kind: 'amount';
  numberKind: NumberKind;
  allowsNegative?: boolean;
  /** Shows buttons that subtract and add 1. */
  steps?: boolean;
  /** Shown in the empty field, such as the largest possible amount. */
  placeholder?: (context: C) => string;
}

/** Holds a day as "YYYY-MM-DD". By default, the calendar goes from 2010 to 2100. */
export interface DayField<C extends FormContext> extends FieldBase<C> {
  kind: 'day';
  /** The user can change the day, but not clear it. */
  notClearable?: boolean;
  min?: (context: C) => string | undefined;
  max?: (context: C) => string | undefined;
}

export interface ChoiceField<C extends FormContext> extends FieldBase<C> {
  kind: 'select';
  /**
   * If the list couldn't be loaded, returns the function that loads it again. The field then shows an error, and a tap
   * calls the function.
   */
  options: (context: C) => Choice[] | ReloadList;
  clearable?: boolean;
  /** Shown if the value isn't among the options: the list may lack it, or may not have loaded. */
  fallbackText?: (context: C) => string | undefined;
}

/** One of two or three options, which are all visible. */
export interface SegmentField<C extends FormContext> extends FieldBase<C> {
  kind: 'segment';
  options: (context: C) => Choice[];
}

/** Holds another record, chosen from its list. If the field isn't required, the user can clear it. */
export interface RecordField<C extends FormContext> extends FieldBase<C> {
  kind: 'record';
  pick: (context: C) => Promise<object | undefined>;
  /** The visible text. Default: the record's name. */
  text?: (record: never) => string;
}

export interface CheckboxField<C extends FormContext> extends FieldBase<C> {
  kind: 'checkbox';
  /** If the path leads to a list of texts: the text that a ticked checkbox adds to it. */
  value?: string;
}

/** A button among the fields, such as to look up an identification number. */
export interface ButtonField<C> extends ConditionalField<C> {
  kind: 'button';
  label: Message<C>;
  locked?: (context: C) => boolean;
  press: (context: C) => Promise<unknown>;
}

/** A text that the user can't type into. With `edit`, it has a pencil. */
export interface InfoField<C> extends ConditionalField<C> {
  kind: 'info';
  label: Message<C>;
  text: (context: C) => string;
  edit?: (context: C) => Promise<unknown>;
  /** Shown in the warning colour. */
  isWarning?: boolean;
}

/** A control that only one screen has. The screen draws it in the slot with this name, which gets the `FieldState`. */
export interface SlotField<C extends FormContext> extends FieldBase<C> {
  kind: 'slot';
  slot: string;
}

export type Field<C extends FormContext> =
  | TextInputField<C>
  | AmountField<C>
  | DayField<C>
  | ChoiceField<C>
  | SegmentField<C>
  | RecordField<C>
  | CheckboxField<C>
  | ButtonField<C>
  | InfoField<C>
  | SlotField<C>;

/** The fields that have a value. */
export type Control<C extends FormContext> = Extract<Field<C>, { path: unknown }>;

/**
 * The value after the user has cleared a field. The service keeps stored values that a request leaves out, so a cleared
 * code is sent as "", a cleared day or object as null. For a `RecordField`, the form's `body` decides.
 */
export function clearedValue<C extends FormContext>(
  { kind, path }: Control<C>,
  { record, stored }: C,
): '' | null | undefined {
  const oldValue = valueAt(record, path);
  if (!stored || oldValue === undefined || kind === 'record') return undefined;
  if (kind === 'select' && typeof oldValue !== 'object') return '';
  return valueAt(stored, path) ? null : undefined;
}

export const stateOf = <C extends FormContext>(
  { path, label, showAsRequired, locked }: Control<C>,
  { context, checks, problem }: FormState<C>,
): FieldState => ({
  label: textOf(label, context),
  required: (showAsRequired?.(context) ?? false) || isRequired(context, checks, path),
  locked: locked?.(context) ?? false,
  error: currentFieldError(problem, context, checks, path),
});
