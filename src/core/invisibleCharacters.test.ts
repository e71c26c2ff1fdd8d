/*
 * Types text into real fields and checks what the window's listeners, registered by the import,
 * make of it. In the table, "|" marks the caret and isn't part of the value.
 */
import { expect, it } from 'vitest';
import './invisibleCharacters';

it.each([
  ['<input>', '\u202A\uFEFF900|123\u202C', '900|123'],
  ['<textarea></textarea>', 'A \u2068Ana\u2069| y Sol 👩\u200D🍳', 'A Ana| y Sol 👩\u200D🍳'],
  ['<input autocomplete="new-password">', 'a\u200Bb|', 'a\u200Bb|'],
  // Fields for amounts clean their text themselves.
  ['<input inputmode="decimal">', '1.500,50\u200E|', '1.500,50\u200E|'],
])('%s: %j becomes %j, and the caret (|) keeps its place', (html, typed, cleaned) => {
  document.body.innerHTML = html;
  const field = document.body.firstElementChild as HTMLInputElement;
  field.value = typed.replace('|', '');
  // In the first row the caret starts at 5, after two invisible characters and "900", and must end
  // at 3.
  field.setSelectionRange(typed.indexOf('|'), typed.indexOf('|'));
  field.dispatchEvent(new Event('input', { bubbles: true }));
  const { value, selectionEnd } = field;
  expect(`${value.slice(0, selectionEnd!)}|${value.slice(selectionEnd!)}`).toBe(cleaned);
});

it('doesn’t clean a word while the keyboard composes it', () => {
  document.body.innerHTML = '<input>';
  const field = document.querySelector('input')!;
  const values: string[] = [];
  // This listener runs after the one on the window, so it records the text that other handlers
  // would read.
  field.addEventListener('input', () => values.push(field.value));
  field.value = 'Ana\u200Em';
  field.dispatchEvent(new InputEvent('input', { bubbles: true, isComposing: true }));
  // Cleaning waits for this event, and `cleanField` then sends an `input` event of its own, which
  // adds the second value.
  field.dispatchEvent(new Event('compositionend', { bubbles: true }));
  expect(values).toEqual(['Ana\u200Em', 'Anam']);
});
