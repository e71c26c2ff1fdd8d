/** A code and its label. The rows have the order of the select. */
export interface CodeRow {
  code: string;
  label: string;
  /** The text that a select shows, where it differs from the label. */
  option?: string;
}

/** Rows from a record of code and label. */
export const codes = (labels: Record<string, string>): CodeRow[] =>
  Object.entries(labels).map(([code, label]) => ({ code, label }));

/** The label of a code, or "" for a missing code and one that the set lacks. */
export const labelOf = (rows: readonly CodeRow[], code: string | null | undefined): string =>
  rows.find((row) => row.code === code)?.label ?? '';
