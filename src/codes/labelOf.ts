/** A code and its label. Selects show the rows in this order. */
export interface CodeRow {
  code: string;
  label: string;
  /** The text that a select shows, where it differs from the label. */
  option?: string;
}

/** Makes a row from each code and its label. */
export const codes = (labels: Record<string, string>): CodeRow[] =>
  Object.entries(labels).map(([code, label]) => ({ code, label }));

/** Returns "" if no row has this code. */
export const labelOf = (rows: readonly CodeRow[], code: string | null | undefined): string =>
  rows.find((row) => row.code === code)?.label ?? '';
