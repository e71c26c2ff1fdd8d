import { amountInputMode } from '@/device/platform';

/** Text copied from messengers may contain these. U+200D isn't in the list, because it joins emoji. */
const invisibleCharacters = /[\u200B\u200E\u200F\u202A-\u202E\u2060-\u2069\uFEFF]/g;

export const stripInvisibleCharacters = (text: string): string => text.replace(invisibleCharacters, '');

/** Passwords must stay as they are. Fields for amounts clean their text themselves. */
const mustBeCleaned = (field: HTMLInputElement): boolean =>
  field.matches('textarea, input:not([type="file"], [autocomplete$="password"])') &&
  field.inputMode !== amountInputMode;

/**
 * Cleans a field before other handlers read its value. Otherwise a number would be rejected or not found, and the user
 * couldn't see why.
 */
function cleanField(event: Event): void {
  const field = event.target as HTMLInputElement;
  // If the field changes while a keyboard composes a word, the keyboard writes the word a second time.
  if ((event as InputEvent).isComposing || !mustBeCleaned(field)) return;
  const { value, selectionEnd } = field;
  const text = stripInvisibleCharacters(value);
  if (text === value) return;
  field.value = text;
  // In fields for e-mail addresses, `selectionEnd` is null.
  if (selectionEnd !== null) {
    const caret = stripInvisibleCharacters(value.slice(0, selectionEnd)).length;
    field.setSelectionRange(caret, caret);
  }
  // No `input` event follows, but other handlers need one to read the clean text.
  if (event.type === 'compositionend') field.dispatchEvent(new Event('input', { bubbles: true }));
}

/** Cleans text before it is pasted. Otherwise `maxlength` could cut it first, and users couldn't undo the change. */
function cleanPastedText(event: ClipboardEvent): void {
  const field = event.target as HTMLInputElement;
  if (!mustBeCleaned(field)) return;
  const pasted = event.clipboardData?.getData('text/plain') ?? '';
  const text = stripInvisibleCharacters(pasted);
  // Only `execCommand` writes text that the user can undo.
  if (text !== pasted && document.execCommand('insertText', false, text)) event.preventDefault();
}

window.addEventListener('paste', cleanPastedText, true);
for (const change of ['input', 'compositionend']) window.addEventListener(change, cleanField, true);
