import { label, type MessageKey } from '@/i18n';

/** A text, optionally with a colour or an action on tap. */
export type DetailLine =
  | string
  | { text: string; tone?: 'accent' | 'success' | 'danger' | 'dark' | 'tertiary'; open?: () => unknown };

/** Lines with a heading, which is left out if they are clear without it. */
export interface DetailRow {
  heading?: string;
  lines: DetailLine[];
}

export type OptionalText = string | false | null | undefined;

export const isNonEmptyText = (line: OptionalText): line is string => typeof line === 'string' && line !== '';

/** "Name: value", or nothing if there is no value. */
export const namedValue = (name: string, value: OptionalText): OptionalText => value && `${name}: ${value}`;

/** Like `namedValue`, with a text key as the name. */
export const labeledValue = (key: MessageKey, value?: string | null): OptionalText =>
  namedValue(label(key), value);

/** A list with one row, or an empty list if all lines are empty. */
export function optionalRow(heading: string, ...lines: OptionalText[]): DetailRow[] {
  const shown = lines.filter(isNonEmptyText);
  return shown.length ? [{ heading, lines: shown }] : [];
}

/** Both texts are formatted. */
export interface AmountRow {
  label: string;
  amount: string;
  /** The row above has the same amount in another currency. */
  isConverted?: boolean;
}
