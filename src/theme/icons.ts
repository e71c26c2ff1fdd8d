/**
 * Builds an SVG data URI with a circle and the given path inside it. The two exported icons differ
 * only in the direction of their arrow.
 */
const arrowInCircle = (path: string): string =>
  "data:image/svg+xml;utf8,<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 512 512' class='ionicon'>" +
  "<circle cx='256' cy='256' r='192' class='ionicon-fill-none ionicon-stroke-width'/>" +
  `<path d='${path}' stroke-linecap='round' stroke-linejoin='round' class='ionicon-fill-none ionicon-stroke-width'/></svg>`;

/** For sales. */
export const incomingIcon = arrowInCircle('M318 194 194 318M194 212v106h106');

/** For purchases and deliveries. */
export const outgoingIcon = arrowInCircle('M194 318 318 194M212 194h106v106');
