/** Upper-cases the first letter. Catalog texts start in lower case, since many are joined into sentences. */
export function ucfirst(text: string | null | undefined): string {
  const [first = ''] = text ?? '';
  return first.toUpperCase() + (text ?? '').slice(first.length);
}

/** Joins the texts of one message with single spaces. Some texts begin or end with a space, and some are empty. */
export function sentence(...parts: (string | number | null | undefined)[]): string {
  const texts = parts.map((part) => String(part ?? '').trim());
  return ucfirst(texts.filter(Boolean).join(' '));
}

/** The text in lower case, without accents. */
export const normalizeForSearch = (text: string): string =>
  text.normalize('NFD').replace(/\p{M}/gu, '').toLowerCase();
