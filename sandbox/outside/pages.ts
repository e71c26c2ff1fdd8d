/*
 * Wraps a title and a body fragment in a complete HTML document. The styles are inline, so a page
 * depends on no other request. Hono's `html` tag escapes plain strings, so a title with "<" shows
 * up as text, while content made with the same tag goes in as markup.
 */
import { html } from 'hono/html';

/**
 * Taken from the tag itself, because `html` returns a promise instead of a string if a nested
 * value is asynchronous. Pages can therefore hold either.
 */
type Content = ReturnType<typeof html>;

/** A plain page for people who try the app by hand. */
export const page = (title: string, content: Content): Content =>
  html`<!doctype html>
    <html lang="en">
      <head>
        <meta charset="utf-8" />
        <meta name="viewport" content="width=device-width, initial-scale=1" />
        <title>${title}</title>
        <style>
          body {
            margin: 0 auto;
            max-width: 40rem;
            padding: 1.5rem;
            font:
              1rem/1.5 system-ui,
              sans-serif;
            color: #23303d;
            background: #f2f5f9;
          }
          h1 {
            font-size: 1.4rem;
          }
          form,
          article {
            display: grid;
            gap: 1rem;
            margin: 1rem 0;
            padding: 1rem;
            background: #fff;
            border-radius: 0.5rem;
          }
          label {
            display: grid;
            gap: 0.25rem;
          }
          input,
          select,
          button {
            font: inherit;
            padding: 0.6rem;
            border: 1px solid #c3ccd6;
            border-radius: 0.375rem;
          }
          button {
            color: #fff;
            background: #00796b;
            border: 0;
            cursor: pointer;
          }
          a {
            color: #00695c;
            overflow-wrap: anywhere;
          }
        </style>
      </head>
      <body>
        <h1>${title}</h1>
        ${content}
      </body>
    </html>`;
