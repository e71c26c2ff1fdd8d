/*
 * Plays the part of the user's inbox. Requesting a magic link issues a token and stores an e-mail,
 * which the mailbox page then lists for its address. The password pages work with another set of
 * tokens: opening the link looks the token up, and submitting the form redeems it and changes the
 * account.
 */
import { Hono } from 'hono';
import { html } from 'hono/html';
import { findAccount } from '../accounts';
import { bodyOf } from '../fields';
import { HttpError } from '../httpError';
import { mailFor, passwordTokens, sendMail, signInTokens } from '../outside/mail';
import { page } from '../outside/pages';
import { authenticatorCode, twoStepOf } from './twoStep';

export const magicLinks = new Hono().post('/send-magic-link', async (c) => {
  const { email, type, productKey } = await bodyOf(c.req);
  const account = findAccount(email);
  if (!account) throw new HttpError(404, undefined, 'user not found');
  // The token and the e-mail use the address stored in the account, not the text that was sent.
  const token = signInTokens.issue(account.email);
  sendMail(account.email, {
    subject: type === 'signup' ? 'Welcome! Start here' : 'Your link to sign in',
    action: 'Open the app',
    link: `${new URL(c.req.url).origin}/?token=${token}&solution=${String(productKey)}`,
  });
  // The answer has no body. The link can be read only in the mailbox.
  return c.body(null, 204);
});

/** Shows the e-mails that the service would send, and the code of the authenticator app. */
export const mailbox = new Hono()
  .get('/', (c) => {
    const email = (c.req.query('to') ?? '').trim().toLowerCase();
    const account = findAccount(email);
    // The code appears while two-step sign-in is active or still being set up, since the user
    // needs it to finish the setup too.
    const twoStep = account && twoStepOf(account);
    return c.html(
      page(
        email ? `Mail for ${email}` : 'Mailbox',
        html`<form>
            <label>E-mail address <input name="to" type="email" value="${email}" required /></label>
            <button>Open</button>
          </form>
          ${
            twoStep && (twoStep.isA2fActive || twoStep.pending)
              ? html`<article>
                  <span>Code in the authenticator app: <strong>${authenticatorCode}</strong></span>
                  <button onclick="navigator.clipboard.writeText('${authenticatorCode}')">
                    Copy the code
                  </button>
                </article>`
              : ''
          }
          ${mailFor(email).map(
            ({ sentAt, subject, action, link }) =>
              html`<article>
                <strong>${subject}</strong>
                <span>${sentAt.toLocaleTimeString('en-GB')}</span>
                <a href="${link}">${action}</a>
              </article>`,
          )}
          ${email && !mailFor(email).length ? html`<p>No mail yet.</p>` : ''}`,
      ),
    );
  })
  .get('/password', (c) => {
    // Opening the page only looks up the token's address. The form has no `action`, so the browser
    // posts to the same address and the token in the query reaches the next handler.
    const email = passwordTokens.emailOf(c.req.query('token'));
    return c.html(
      page(
        'Set a new password',
        email
          ? html`<form method="post">
              <label
                >New password for ${email}
                <input name="password" type="password" minlength="8" autocomplete="new-password" required
              /></label>
              <button>Save</button>
            </form>`
          : html`<p>This link was used already or has expired. Ask for a new one in the app.</p>`,
      ),
    );
  })
  .post('/password', async (c) => {
    const { password } = await c.req.parseBody();
    const account = findAccount(passwordTokens.redeem(c.req.query('token')));
    // The length is checked here as well, because `minlength` binds only the browser. A password
    // of 7 characters is refused, one of 8 is saved.
    if (!account || typeof password !== 'string' || password.length < 8) {
      return c.html(page('Not saved', html`<p>Ask for a new link in the app.</p>`), 400);
    }
    account.password = password;
    // Only this state is lifted by a new password. An account in another state keeps it.
    if (account.state === 'mustChangePassword') account.state = undefined;
    return c.html(
      page('Saved', html`<p>Now you can <a href="/login">sign in</a> with the new password.</p>`),
    );
  });
