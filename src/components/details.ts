import { label, type MessageKey } from '@/i18n';

/** A line under a heading: a text, or one with a colour or something that a tap opens. */
export type DetailLine =
  | string
  | { text: string; tone?: 'accent' | 'success' | 'danger' | 'dark' | 'tertiary'; open?: () => unknown };

/** Lines under what they are called, if they don't say so themselves. */
export interface DetailRow {
  heading?: string;
  lines: DetailLine[];
}

export type OptionalText = string | false | null | undefined;

export const isNonEmptyText = (line: OptionalText): line is string => typeof line === 'string' && line !== '';

/** A fact behind what it is called, if there is one. */
export const namedValue = (name: string, fact: OptionalText): OptionalText => fact && `${name}: ${fact}`;

/** The same, with a word of the app. */
export const labeledValue = (word: MessageKey, fact?: string | null): OptionalText =>
  namedValue(label(word), fact);

/** A heading over the lines that there are; without any there is no row. */
export function optionalRow(heading: string, ...lines: OptionalText[]): DetailRow[] {
  const shown = lines.filter(isNonEmptyText);
  return shown.length ? [{ heading, lines: shown }] : [];
}

/** A sum under other sums; both texts as they are shown. */
export interface AmountRow {
  label: string;
  amount: string;
  /** Only says the sum above it once more. */
  isRepeated?: boolean;
}
