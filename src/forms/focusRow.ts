/** The Ionic elements that take the focus themselves. */
const focusableControls = 'ion-input, ion-textarea, ion-checkbox, ion-radio-group, ion-segment-button';

/** Puts the focus into a field or onto a button, whatever its kind, and brings it into view. */
export function focusRow(row: HTMLElement): void {
  row.scrollIntoView({ block: 'center' });
  const control = row.querySelector<HTMLIonInputElement>(focusableControls);
  const inner = row.querySelector('ion-select') ?? row.closest('ion-button');
  if (control) void control.setFocus();
  else (inner?.shadowRoot ?? row).querySelector('button')?.focus();
}

/** Leads from one field to the next, and away from the last. */
export function focusNext(form: HTMLElement, from: HTMLElement): void {
  const rows = [...form.querySelectorAll<HTMLElement>('[data-path]')];
  const next = rows[rows.findIndex((row) => row.contains(from)) + 1];
  if (next) focusRow(next);
  else from.blur();
}
