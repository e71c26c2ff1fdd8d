/*
 * Checks where the focus lands after `saveFocus` or `focusAlert`, by the tag name of the active
 * element. Plain elements stand for Ionic's, and the platform is mocked so that one run covers
 * iPhones and other devices. An expected "BODY" means that nothing was focused.
 */
import { expect, it, vi } from 'vitest';
import { focusAlert, saveFocus } from './focus';

/**
 * The mock below is moved above the imports, so its object must be hoisted as well. `focus.ts`
 * reads `isIos` at each call, so a test can change it.
 */
const phone = vi.hoisted(() => ({ isIos: false }));
vi.mock('@/device/platform', () => phone);

it.each([
  [false, 'input', 'INPUT'],
  [true, 'input', 'BODY'],
  [true, 'button', 'BUTTON'],
])(
  'restores the focus, except to a field on an iPhone (iPhone: %s, before: %s, after: %s)',
  (isIos, tagName, focused) => {
    phone.isIos = isIos;
    const element = document.body.appendChild(document.createElement(tagName));
    element.focus();
    const restoreFocus = saveFocus();
    // `restoreFocus` acts only while the body is the active element, so the focus has to be given
    // up first.
    element.blur();
    restoreFocus();
    expect(document.activeElement?.tagName).toBe(focused);
  },
);

it.each([
  ['a page goes to its heading', 'div', 'H1'],
  ['a dialog outside all pages goes nowhere', 'ion-app', 'BODY'],
])('the focus of a removed button in %s', (_place, tagName, focused) => {
  const page = document.body.appendChild(document.createElement(tagName));
  // `ion-app` has this class, too, but `saveFocus` excludes it, so its heading isn't used.
  page.className = 'ion-page';
  page.innerHTML = '<h1>Invoices</h1><button>Clean</button>';
  const button = page.querySelector('button')!;
  button.focus();
  const restoreFocus = saveFocus();
  // Removing the button moves the focus to the body. There is no `ion-card` to offer another
  // button, which leaves the heading.
  button.remove();
  restoreFocus();
  expect(document.activeElement?.tagName).toBe(focused);
});

it.each([
  ['its only button', '<button class="alert-button">OK</button>', 'BUTTON'],
  [
    'the alert itself if it has several buttons',
    '<button class="alert-button">No</button><button>Yes</button>',
    'DIV',
  ],
])('an alert above a new page gets the focus back, on %s', (_, buttons, focused) => {
  const alert = document.createElement('ion-alert');
  // A plain element lacks this Ionic method, which `focusAlert` calls. The promise never settles,
  // so the focus isn't handed back during the test.
  alert.onDidDismiss = () => new Promise(() => undefined);
  alert.innerHTML = `<div class="alert-wrapper" tabindex="0"><div>${buttons}</div></div>`;
  document.body.replaceChildren(alert);
  focusAlert();
  expect(document.activeElement?.tagName).toBe(focused);
});
