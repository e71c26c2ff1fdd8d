/*
 * Draws sample receipts as SVG images and reads them back when they are uploaded. No image
 * recognition takes place: `drawing` writes each text with its type in an attribute, and `textsIn`
 * finds them again with a pattern. The two must therefore agree on the markup. The upload route
 * answers with the texts, or with the refusal written in the image.
 */
import dayjs from 'dayjs';
import { Hono } from 'hono';
import { html } from 'hono/html';
import { badRequest } from '../httpError';
import { page } from '../outside/pages';

/** Replaces the service that reads photos of receipts. It offers SVG images of receipts and reads their texts. */

type Text = [type: string, text: string];

/**
 * A receipt with a `refusal` has no texts, because both would be drawn from the same position.
 */
interface Receipt {
  title: string;
  texts: Text[];
  /** Why the receipt can't be read. */
  refusal?: string;
}

const yesterday = (): string => dayjs().subtract(1, 'day').format('MMMM D, YYYY');

/**
 * A function rather than a constant, so that yesterday's date is worked out anew on each call and
 * doesn't grow old while the server runs.
 */
const receipts = (): Record<string, Receipt> => ({
  knownSupplier: {
    title: 'From a supplier that every demo company has',
    texts: [
      ['VENDOR_NAME', 'Central'],
      ['INVOICE_RECEIPT_DATE', yesterday()],
      ['SUBTOTAL', '$ 50,000.00'],
      ['TOTAL', '$ 58,400.00'],
      ['AMOUNT_PAID', '$ 58,400.00'],
    ],
  },
  unknownSupplier: {
    title: 'From a supplier that is not a contact yet',
    texts: [
      ['VENDOR_NAME', 'Ferretería El Tornillo'],
      ['INVOICE_RECEIPT_DATE', yesterday()],
      ['TOTAL', '$ 23.750,50'],
    ],
  },
  withoutDate: {
    title: 'Without a date',
    texts: [
      ['VENDOR_NAME', 'Central'],
      ['TOTAL', '$ 7,200.00'],
    ],
  },
  withoutAmount: {
    title: 'Without an amount',
    texts: [
      ['VENDOR_NAME', 'Central'],
      ['INVOICE_RECEIPT_DATE', yesterday()],
    ],
  },
  severalTotals: {
    title: 'With several totals',
    texts: [
      ['INVOICE_RECEIPT_DATE', yesterday()],
      ['TOTAL', '3 items'],
      ['TOTAL', '$ 41,300.00'],
      ['TOTAL', '$ 50,000.00'],
    ],
  },
  refused: { title: 'Refused', texts: [], refusal: 'La imagen no es de un recibo' },
});

/**
 * The `data-` attribute must stay first in each `text` element, as `textsIn` looks for it right
 * after the tag name. Lines are 60 apart: the third one is at 70 + 60 * 2 = 190.
 */
const drawing = ({ texts, refusal }: Receipt) =>
  html`<svg
    xmlns="http://www.w3.org/2000/svg"
    width="360"
    height="440"
    viewBox="0 0 360 440"
    font-family="monospace"
    font-size="20"
  >
    <rect width="360" height="440" fill="#fbf8f0" />
    ${texts.map(
      ([type, text], index) => html`<text data-type="${type}" x="30" y="${70 + 60 * index}">${text}</text>`,
    )}
    ${refusal && html`<text data-refusal="" x="30" y="70">${refusal}</text>`}
  </svg>`;

/**
 * Types may hold only letters, digits and underscores, and a text ends at the next "<". A picture
 * without matches gives an empty list.
 */
const textsIn = (picture: string, attribute: string): Text[] =>
  [...picture.matchAll(new RegExp(`<text ${attribute}="(\\w*)"[^>]*>([^<]*)</text>`, 'g'))].map(
    ([, type = '', text = '']) => [type, text],
  );

export const receiptReader = new Hono()
  .get('/', (c) =>
    c.html(
      page(
        'Sample receipts',
        html`<p>Save one, then choose it when the app asks for a photo.</p>
          ${Object.entries(receipts()).map(
            ([name, { title }]) =>
              html`<article>
                <a href="/sandbox/receipts/${name}.svg" download>${title}</a>
                <img src="/sandbox/receipts/${name}.svg" alt="" width="180" />
              </article>`,
          )}`,
      ),
    ),
  )
  .get('/:name{\\w+\\.svg}', async (c) => {
    // The route's pattern ensures the ending, so cutting 4 characters turns "refused.svg" into
    // "refused".
    const receipt = receipts()[c.req.param('name').slice(0, -4)];
    if (!receipt) return c.notFound();
    return c.body((await drawing(receipt)).toString(), 200, { 'Content-Type': 'image/svg+xml' });
  })
  .post('/test/upload-image', async (c) => {
    const { file } = await c.req.parseBody();
    // `parseBody` gives a string for a plain form field, and undefined if the field is missing.
    if (!(file instanceof File)) return badRequest('Falta la imagen', 400);
    const picture = await file.text();
    // The refusal is looked for before the texts. Otherwise a refused receipt, which has none,
    // would be answered as the first sample.
    const [refusal] = textsIn(picture, 'data-refusal');
    if (refusal) badRequest(refusal[1], 422);
    const texts = textsIn(picture, 'data-type');
    // Any other image is read as the first receipt.
    const readTexts = texts.length ? texts : receipts().knownSupplier!.texts;
    return c.json(readTexts.map(([typeText, valueDetectionText]) => ({ typeText, valueDetectionText })));
  });
