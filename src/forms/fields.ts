import type { CodeRow } from '@/codes/labelOf';
import { type Message, textOf } from '@/i18n';
import { currentFieldError, type FormContext, isRequired, type Path, valueAt } from './checks';
import type { NumberKind } from './numberMask';
import type { FormState } from './useForm';

/** An option of a select: what is stored and what is shown. */
export interface Choice {
  value: unknown;
  text: string;
  /** Shown where it is the value, but not offered any more. */
  disabled?: boolean;
}

/** Reads a list that couldn't be read. */
export type ReloadList = () => Promise<unknown>;

type ChoiceColumns<Row> = [text: (keyof Row & string) | ((row: Row) => string), stored?: keyof Row & string];

/** The options that rows give. The whole row is stored, unless one of its properties is named. */
export function choices<Row extends object>(rows: readonly Row[], ...columns: ChoiceColumns<Row>): Choice[];
/** Nothing where the rows couldn't be read. */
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

/** The options of a code set. */
export const codeChoices = (rows: readonly CodeRow[]): Choice[] =>
  choices(rows, ({ option, label }) => option ?? label, 'code');

/** The options that count now. A value that was chosen before still shows. */
export const filterChoices = (
  options: readonly Choice[],
  value: unknown,
  isAllowed: (value: unknown) => boolean,
): Choice[] =>
  options.flatMap((option) => {
    if (isAllowed(option.value)) return [option];
    return isSameRecord(option.value, value) ? [{ ...option, disabled: true }] : [];
  });

/** The rows with what a record has of them already: it stays on offer, whatever has become of it. */
export const includeStored = <Row>(rows: readonly Row[] = [], ...stored: (Row | null | undefined)[]): Row[] =>
  stored.reduce<Row[]>(
    (all, row) => (!row || all.some((one) => isSameRecord(one, row)) ? all : [...all, row]),
    [...rows],
  );

/** The row of a list that a record names. Where the list couldn't be read, nobody knows better than the record. */
export const findInList = <Row, Named>(
  rows: readonly Row[] | undefined,
  named: Named,
): Row | Named | undefined => (rows ? rows.find((row) => isSameRecord(row, named)) : named);

/** Currencies go by their codes: the company's own has no id. */
const idOf = (value: unknown): unknown => {
  const { id, code } = (value ?? {}) as { id?: unknown; code?: unknown };
  return id ?? code ?? value;
};

/** Whole rows are one choice when their ids are, and "1" is the id 1. */
export const isSameRecord = (one: unknown, other: unknown): boolean =>
  one === other || (one != null && other != null && String(idOf(one)) === String(idOf(other)));

/** What a control shows beside its value, whatever its kind. */
export interface FieldState {
  label: string;
  required?: boolean;
  locked?: boolean;
  /** Why the value was refused. */
  error?: string;
}

interface ConditionalField<C> {
  /** The field is there only while this holds. */
  when?: (context: C) => boolean;
}

interface FieldBase<C extends FormContext> extends ConditionalField<C> {
  path: Path<C['record']>;
  label: Message<C>;
  locked?: (context: C) => boolean;
  /** Marks a field as required that no check needs. */
  showAsRequired?: (context: C) => boolean;
  /** What else follows from a new value: at once from a choice, after a pause in typing from a text. */
  onChange?: (context: C, before?: unknown) => unknown;
}

export type TextKind = 'text' | 'capitals' | 'multiline' | 'digits' | 'email' | 'phone';

export interface TypedField<C extends FormContext> extends FieldBase<C> {
  kind: TextKind;
  max?: number;
  /** What stands at the end of the field: a check digit. */
  note?: (context: C) => string | undefined;
}

/** Holds a number, or null. */
export interface AmountField<C extends FormContext> extends FieldBase<C> {
  kind: 'amount';
  number: NumberKind;
  /** Lets a minus through. */
  negative?: boolean;
  /** Has buttons for one less and one more. */
  steps?: boolean;
  /** Stands in the empty field, such as the most that it takes. */
  placeholder?: (context: C) => string;
}

/** Holds a day as "YYYY-MM-DD", of the years 2010 to 2100 unless the limits say otherwise. */
export interface DayField<C extends FormContext> extends FieldBase<C> {
  kind: 'day';
  /** There is always a day: it can be changed, but not taken back. */
  alwaysSet?: boolean;
  min?: (context: C) => string | undefined;
  max?: (context: C) => string | undefined;
}

export interface ChoiceField<C extends FormContext> extends FieldBase<C> {
  kind: 'select';
  /** Where their list couldn't be read, this gives what reads it again: the field says so, and a tap does it. */
  options: (context: C) => Choice[] | ReloadList;
  /** What was chosen can be taken back. */
  clearable?: boolean;
  /** What the record says while none of the options is chosen: their list may lack it, or not have come. */
  fallbackText?: (context: C) => string | undefined;
}

/** One of two or three options, all on show. */
export interface SegmentField<C extends FormContext> extends FieldBase<C> {
  kind: 'segment';
  options: (context: C) => Choice[];
}

/** Holds another record whole, chosen from its list. One that isn't required can be taken back. */
export interface RecordField<C extends FormContext> extends FieldBase<C> {
  kind: 'record';
  pick: (context: C) => Promise<object | undefined>;
  /** What is shown of it; its name unless said. */
  text?: (record: never) => string;
}

export interface TickedField<C extends FormContext> extends FieldBase<C> {
  kind: 'check';
  /** The box says whether the list at the path has this member. */
  member?: string;
}

/** Does something with what was typed, such as looking it up. */
export interface PressedField<C> extends ConditionalField<C> {
  kind: 'button';
  label: Message<C>;
  locked?: (context: C) => boolean;
  press: (context: C) => Promise<unknown>;
}

/** A text to read. One that can be corrected has a pencil. */
export interface InfoField<C> extends ConditionalField<C> {
  kind: 'info';
  label: Message<C>;
  text: (context: C) => string;
  edit?: (context: C) => Promise<unknown>;
  /** Stands out, for what had better be seen to. */
  isWarning?: boolean;
}

/** A control that only one screen has. The slot of this name draws it and gets what a control shows. */
export interface SlotField<C extends FormContext> extends FieldBase<C> {
  kind: 'slot';
  slot: string;
}

export type Field<C extends FormContext> =
  | TypedField<C>
  | AmountField<C>
  | DayField<C>
  | ChoiceField<C>
  | SegmentField<C>
  | RecordField<C>
  | TickedField<C>
  | PressedField<C>
  | InfoField<C>
  | SlotField<C>;

/** The fields that hold something. */
export type Control<C extends FormContext> = Extract<Field<C>, { path: unknown }>;

/**
 * What a choice leaves that was taken back. The service keeps what a stored record has unless it is told: by the empty
 * text that there is no code, by null that there is no day or row. A picked record is sent as its family does.
 */
export function clearedValue<C extends FormContext>(
  { kind, path }: Control<C>,
  { record, stored }: C,
): '' | null | undefined {
  const before = valueAt(record, path);
  if (!stored || before === undefined || kind === 'record') return undefined;
  if (kind === 'select' && typeof before !== 'object') return '';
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
