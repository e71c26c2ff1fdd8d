/** Upper-cases the first letter. Catalog texts start in lower case, since many are joined into sentences. */
export function ucfirst(text: string | null | undefined): string {
  const [first = ''] = text ?? '';
  return first.toUpperCase() + (text ?? '').slice(first.length);
}

/** The letter of a name's avatar. */
export function getfirstLetter(text: string | null | undefined): string {
  const [first = ''] = text ?? '';
  return first.toUpperCase();
}
