import { type Handler, Hono } from 'hono';
import { html } from 'hono/html';
import { page } from '../outside/pages';

/** The start page: links to the mailbox, the receipts and the faults. */
export const overview: Handler = (c) =>
  c.html(
    page(
      'Sandbox',
      html`<article>
          <a href="/sandbox/mailbox">Mailbox</a>
          What the service mails, such as sign-in links, and the code of the authenticator app.
        </article>
        <article>
          <a href="/sandbox/receipts">Receipts</a>
          To save, and to choose where the app asks for a photo of one.
        </article>
        <article>
          <a href="/sandbox/faults">Faults</a>
          Makes the next answers to an account fail or come late.
        </article>`,
    ),
  );

/** Pages outside the app that it links to. */
const pages = new Map([
  ['terms', ['Terms and conditions', 'Here stand the terms on which the service is used.']],
  ['personal-data', ['Personal data', 'Here stands how personal data is treated.']],
  ['support', ['Talk to support', 'Here stand the telephone numbers and hours of each country.']],
  ['support-form', ['Write to support', 'Here is the form in which a case is described.']],
  ['app-questions-es', ['Preguntas frecuentes', 'Aquí se responden las preguntas sobre la app.']],
  ['app-questions-en', ['Frequent questions', 'Here questions about the app are answered.']],
  ['news', ['News', 'Here stands what is new.']],
  ['feedback', ['Feedback', 'Here is the form for whoever has an idea.']],
  ['two-step', ['Two-step authentication', 'Here stands why a second factor protects an account.']],
  ['caea-video', ['CAEA video', 'Here a video shows how a CAEA point of sale is set up.']],
  ['caea-guide', ['CAEA guide', 'Here stands what a CAEA point of sale is good for.']],
  ['store', ['App store', 'Here the newest version of the app is installed.']],
]);

/** The service's web application, where the user changes settings that this app doesn't have. */
export const webPages = new Hono().get('/company/edit', (c) =>
  c.html(page('Empresa', html`<p>Aquí se configura la empresa, también su CSD y llave.</p>`)),
);

export const outsidePages = new Hono()
  .get('/help/es/:section', (c) =>
    c.html(page('Help', html`<p>Here stand the articles for ${c.req.param('section')}.</p>`)),
  )
  .get('/chat', (c) =>
    c.html(page('Chat', html`<p>Here ${c.req.query('email') ?? 'a visitor'} talks to an advisor.</p>`)),
  )
  .get('/:name', (c) => {
    const [title, text] = pages.get(c.req.param('name')) ?? [];
    return title ? c.html(page(title, html`<p>${text}</p>`)) : c.notFound();
  });
