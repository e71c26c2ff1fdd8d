import { amountKeys } from '@/device/platform';

/** They come along with what is copied from phones and messengers. The one that joins emoji (U+200D) isn't among them. */
const marks = /[\u200B\u200E\u200F\u202A-\u202E\u2060-\u2069\uFEFF]/g;

export const stripInvisibleCharacters = (text: string): string => text.replace(marks, '');

/** Passwords count as they are. The mask of an amount reads by itself what is pasted or composed. */
const isText = (field: HTMLInputElement): boolean =>
  field.matches('textarea, input:not([type="file"], [autocomplete$="password"])') &&
  field.inputMode !== amountKeys;

/** Nobody would see why a number is refused or not found: the marks go before the field's own code reads them. */
function clean(event: Event): void {
  const field = event.target as HTMLInputElement;
  // A keyboard that is in the middle of a word would write it once more.
  if ((event as InputEvent).isComposing || !isText(field)) return;
  const { value, selectionEnd } = field;
  const text = stripInvisibleCharacters(value);
  if (text === value) return;
  field.value = text;
  // Fields for e-mail addresses don't tell where the caret is.
  if (selectionEnd !== null) {
    const caret = stripInvisibleCharacters(value.slice(0, selectionEnd)).length;
    field.setSelectionRange(caret, caret);
  }
  // Nothing else tells of a change at the word's end.
  if (event.type === 'compositionend') field.dispatchEvent(new Event('input', { bubbles: true }));
}

/** What is pasted comes without them: a field with a length would count them, and nobody could undo what `clean` writes. */
function paste(event: ClipboardEvent): void {
  const field = event.target as HTMLInputElement;
  if (!isText(field)) return;
  const pasted = event.clipboardData?.getData('text/plain') ?? '';
  const text = stripInvisibleCharacters(pasted);
  // Nothing else writes into a field so that it can be undone.
  if (text !== pasted && document.execCommand('insertText', false, text)) event.preventDefault();
}

window.addEventListener('paste', paste, true);
for (const change of ['input', 'compositionend']) window.addEventListener(change, clean, true);
