/*
 * Builds the simple HTML pages that stand outside the app: the sandbox's start page, the company
 * settings page and placeholders for external pages. Most placeholders are a title and a text in a
 * map, looked up by the name in the path. Help and chat have their own handlers because their text
 * depends on the request. Nothing here reads an account or changes data.
 */
import { type Handler, Hono } from 'hono';
import { html } from 'hono/html';
import { page } from '../outside/pages';

/** The sandbox's start page. */
export const overview: Handler = (c) =>
  c.html(
    page(
      'Sandbox',
      html`<article>
          <a href="/sandbox/mailbox">Mailbox</a>
          E-mails from the service, such as sign-in links, and the code of the authenticator app.
        </article>
        <article>
          <a href="/sandbox/receipts">Receipts</a>
          Sample images. Save one, then choose it when the app asks for a photo of a receipt.
        </article>
        <article>
          <a href="/sandbox/faults">Faults</a>
          Make an account's next requests fail, or delay their responses.
        </article>`,
    ),
  );

/** The external pages that the app opens. */
const pages = new Map([
  ['terms', ['Terms and conditions', 'Placeholder for the terms and conditions of the service.']],
  ['personal-data', ['Personal data', 'Placeholder for the privacy policy.']],
  ['support', ['Talk to support', 'Placeholder for the list of support phone numbers and opening hours.']],
  ['support-form', ['Write to support', 'Placeholder for the form to contact support.']],
  ['app-questions-es', ['Preguntas frecuentes', 'Página de prueba para las preguntas sobre la app.']],
  ['app-questions-en', ['Frequently asked questions', 'Placeholder for the questions about the app.']],
  ['news', ['News', 'Placeholder for the news about the service.']],
  ['feedback', ['Feedback', 'Placeholder for the feedback form.']],
  ['two-step', ['Two-step authentication', 'Placeholder for the explanation of two-step sign-in.']],
  ['caea-video', ['CAEA video', 'Placeholder for the video about setting up a CAEA point of sale.']],
  ['caea-guide', ['CAEA guide', 'Placeholder for the guide to CAEA points of sale.']],
  ['store', ['App store', 'Placeholder for the app in the store, where users install its newest version.']],
]);

/** The service's web application, where the user changes settings that this app doesn't have. */
export const webPages = new Hono().get('/company/edit', (c) =>
  c.html(page('Empresa', html`<p>Página de prueba para configurar la empresa, su CSD y su llave.</p>`)),
);

/**
 * Hono tries handlers in the order they were added, so `/chat` has to come before `/:name`. The
 * other way round, "chat" would be looked up in the map, which has no such entry, and answered as
 * not found. The help path has more segments and can't clash with `/:name`.
 */
export const outsidePages = new Hono()
  .get('/help/es/:section', (c) =>
    c.html(page('Help', html`<p>Placeholder for the help articles about ${c.req.param('section')}.</p>`)),
  )
  .get('/chat', (c) =>
    c.html(
      page(
        'Chat',
        html`<p>Placeholder for the chat of ${c.req.query('email') ?? 'a visitor'} with an advisor.</p>`,
      ),
    ),
  )
  .get('/:name', (c) => {
    // The empty array lets an unknown name be destructured: `title` is then undefined and the
    // answer is a 404. A name from the map, such as "news", gives its title and text. To add a
    // plain page, an entry in the map is enough.
    const [title, text] = pages.get(c.req.param('name')) ?? [];
    return title ? c.html(page(title, html`<p>${text}</p>`)) : c.notFound();
  });
