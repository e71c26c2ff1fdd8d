/** A line under a heading: a text, or one with a colour or something that a tap opens. */
export type DetailLine =
  string | { text: string; tone?: 'success' | 'danger' | 'dark' | 'tertiary'; open?: () => unknown };

export interface DetailRow {
  heading: string;
  lines: DetailLine[];
}

/** A sum under other sums; both texts as they are shown. */
export interface AmountRow {
  label: string;
  amount: string;
}
