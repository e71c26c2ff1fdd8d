import type { CodeRow } from '@/codes/labelOf';
import type { Message } from '@/i18n';
import type { FormContext, Path } from './checks';

/** An option of a select: what is stored and what is shown. */
export interface Choice {
  value: unknown;
  text: string;
  /** Shown where it is the value, but not offered any more. */
  disabled?: boolean;
}

/** The options that rows give. The whole row is stored, unless one of its properties is named. */
export const choices = <Row extends object>(
  rows: readonly Row[],
  text: (keyof Row & string) | ((row: Row) => string),
  stored?: keyof Row & string,
): Choice[] =>
  rows.map((row) => ({
    value: stored ? row[stored] : row,
    text: typeof text === 'function' ? text(row) : String(row[text]),
  }));

/** The options of a code set. */
export const codeChoices = (rows: readonly CodeRow[]): Choice[] =>
  choices(rows, ({ option, label }) => option ?? label, 'code');

/** The options that count now. A value that was chosen before still shows. */
export const narrowed = (
  options: readonly Choice[],
  value: unknown,
  counts: (value: unknown) => boolean,
): Choice[] =>
  options.flatMap((option) => {
    if (counts(option.value)) return [option];
    return isSameChoice(option.value, value) ? [{ ...option, disabled: true }] : [];
  });

const idOf = (value: unknown): unknown =>
  typeof value === 'object' && value !== null && 'id' in value ? value.id : value;

/** Whole rows are one choice when their ids are, and "1" is the id 1. */
export const isSameChoice = (one: unknown, other: unknown): boolean =>
  one === other || (one != null && other != null && String(idOf(one)) === String(idOf(other)));

interface Shown<C> {
  /** The field is there only while this holds. */
  when?: (context: C) => boolean;
}

interface Control<C extends FormContext> extends Shown<C> {
  path: Path<C['record']>;
  label: Message<C>;
  locked?: (context: C) => boolean;
  /** Marks a field as required that no check needs. */
  mark?: (context: C) => boolean;
  /** What else follows from a new value: at once from a choice, after a pause in typing from a text. */
  change?: (context: C) => unknown;
}

export interface TypedField<C extends FormContext> extends Control<C> {
  kind: 'text' | 'capitals' | 'lines' | 'digits' | 'email' | 'phone';
  max?: number;
  /** What stands at the end of the field: a check digit. */
  note?: (context: C) => string | undefined;
}

export interface ChosenField<C extends FormContext> extends Control<C> {
  kind: 'select';
  options: (context: C) => Choice[];
  /** What was chosen can be taken back. */
  clearable?: boolean;
  /** What the record says while none of the options is chosen: their list may lack it, or not have come. */
  kept?: (context: C) => string | undefined;
}

export interface TickedField<C extends FormContext> extends Control<C> {
  kind: 'check';
  /** The box stands for this entry of the list at the path. */
  entry?: string;
}

/** Does something with what was typed, such as looking it up. */
export interface PressedField<C> extends Shown<C> {
  kind: 'button';
  label: Message<C>;
  locked?: (context: C) => boolean;
  press: (context: C) => Promise<unknown>;
}

/** A control of the screen's own, drawn by the slot of this name. */
export interface OwnField<C> extends Shown<C> {
  kind: 'own';
  slot: string;
}

export type Field<C extends FormContext> =
  TypedField<C> | ChosenField<C> | TickedField<C> | PressedField<C> | OwnField<C>;
