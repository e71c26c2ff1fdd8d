import { expect, it, vi } from 'vitest';
import { focusAlert, saveFocus } from './focus';

const phone = vi.hoisted(() => ({ isIos: false }));
vi.mock('@/device/platform', () => phone);

it.each([
  [false, 'input', 'INPUT'],
  [true, 'input', 'BODY'],
  [true, 'button', 'BUTTON'],
])('on an iPhone: %s, what was left on an %s is given to the %s', (isIos, held, focused) => {
  phone.isIos = isIos;
  const element = document.body.appendChild(document.createElement(held));
  element.focus();
  const restoreFocus = saveFocus();
  element.blur();
  restoreFocus();
  expect(document.activeElement?.tagName).toBe(focused);
});

it.each([
  ['a page', 'div', 'H1'],
  ['a dialog over all pages', 'ion-app', 'BODY'],
])('what went from %s leaves the focus to the heading there, if any', (_place, around, focused) => {
  const page = document.body.appendChild(document.createElement(around));
  page.className = 'ion-page';
  page.innerHTML = '<h1>Invoices</h1><button>Clean</button>';
  const button = page.querySelector('button')!;
  button.focus();
  const restoreFocus = saveFocus();
  button.remove();
  restoreFocus();
  expect(document.activeElement?.tagName).toBe(focused);
});

it.each([
  ['what is said at its only answer', '<button class="alert-button">OK</button>', 'BUTTON'],
  ['a question at its beginning', '<button class="alert-button">No</button><button>Yes</button>', 'DIV'],
])('whoever uses keys goes on in an alert over a new page: %s', (_, buttons, focused) => {
  const alert = document.createElement('ion-alert');
  alert.onDidDismiss = () => new Promise(() => undefined);
  alert.innerHTML = `<div class="alert-wrapper" tabindex="0"><div>${buttons}</div></div>`;
  document.body.replaceChildren(alert);
  focusAlert();
  expect(document.activeElement?.tagName).toBe(focused);
});
