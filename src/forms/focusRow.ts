/** The Ionic elements that are focused with `setFocus`. */
const focusableControls = 'ion-input, ion-textarea, ion-checkbox, ion-radio-group, ion-segment-button';

/** Focuses a row's field or button of any kind, and scrolls to it. */
export function focusRow(row: HTMLElement): void {
  row.scrollIntoView({ block: 'center' });
  const control = row.querySelector<HTMLIonInputElement>(focusableControls);
  const shadowHost = row.querySelector('ion-select') ?? row.closest('ion-button');
  if (control) void control.setFocus();
  else (shadowHost?.shadowRoot ?? row).querySelector('button')?.focus();
}

/** Focuses the next field. After the last one, no field has the focus. */
export function focusNext(form: HTMLElement, current: HTMLElement): void {
  const rows = [...form.querySelectorAll<HTMLElement>('[data-path]')];
  const next = rows[rows.findIndex((row) => row.contains(current)) + 1];
  if (next) focusRow(next);
  else current.blur();
}
