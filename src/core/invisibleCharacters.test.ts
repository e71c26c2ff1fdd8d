import { expect, it } from 'vitest';
import './invisibleCharacters';

it.each([
  ['<input>', '\u202A\uFEFF900|123\u202C', '900|123'],
  ['<textarea></textarea>', 'A \u2068Ana\u2069| y Sol 👩\u200D🍳', 'A Ana| y Sol 👩\u200D🍳'],
  ['<input autocomplete="new-password">', 'a\u200Bb|', 'a\u200Bb|'],
  // The mask of an amount reads the text as a whole.
  ['<input inputmode="decimal">', '1.500,50\u200E|', '1.500,50\u200E|'],
])('%s keeps of %j what can be seen, and the caret’s place', (html, typed, kept) => {
  document.body.innerHTML = html;
  const field = document.body.firstElementChild as HTMLInputElement;
  field.value = typed.replace('|', '');
  field.setSelectionRange(typed.indexOf('|'), typed.indexOf('|'));
  field.dispatchEvent(new Event('input', { bubbles: true }));
  const { value, selectionEnd } = field;
  expect(`${value.slice(0, selectionEnd!)}|${value.slice(selectionEnd!)}`).toBe(kept);
});

it('waits for the end of a word that a keyboard composes', () => {
  document.body.innerHTML = '<input>';
  const field = document.querySelector('input')!;
  const heard: string[] = [];
  field.addEventListener('input', () => heard.push(field.value));
  field.value = 'Ana\u200Em';
  field.dispatchEvent(new InputEvent('input', { bubbles: true, isComposing: true }));
  field.dispatchEvent(new Event('compositionend', { bubbles: true }));
  expect(heard).toEqual(['Ana\u200Em', 'Anam']);
});
