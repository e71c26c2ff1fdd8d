/** Leaves "@" and "+" as they are, for e-mail addresses and phone numbers. */
const encode = (part: string): string =>
  encodeURIComponent(part.trim()).replaceAll('%40', '@').replaceAll('%2B', '+');

export function composeEmail(email: string): void {
  location.href = `mailto:${encode(email)}`;
}

export function callNumber(number: string): void {
  location.href = `tel:${encode(number)}`;
}
