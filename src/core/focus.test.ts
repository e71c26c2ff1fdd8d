import { expect, it, vi } from 'vitest';
import { holdFocus } from './focus';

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
  const giveFocusBack = holdFocus();
  element.blur();
  giveFocusBack();
  expect(document.activeElement?.tagName).toBe(focused);
});
