/** Ionic's labels are always English. */
const spanish: Record<string, string> = {
  'Show year picker': 'Elegir mes y año',
  'Hide year picker': 'Volver a los días',
  'Previous month': 'Mes anterior',
  'Next month': 'Mes siguiente',
  'Select a month': 'Mes',
  'Select a year': 'Año',
};

const translated = (name: string): string => spanish[name] ?? name.replace(/^Today,/, 'Hoy,');

/** Adds the visible month, which is in Ionic's `toggle-wrapper`, to the button's label, and announces new months. */
function labelMonth(button: Element | null): void {
  if (!button || button.id) return;
  button.id = 'month-button';
  button.setAttribute('aria-labelledby', 'toggle-wrapper month-button');
  button.parentElement!.setAttribute('aria-live', 'polite');
}

/** Labels the parts of Ionic's calendar, also those that it draws later. */
export function labelForScreenReaders({ shadowRoot }: Element, isSpanish: boolean): void {
  if (!shadowRoot) return;
  const update = (): void => {
    labelMonth(shadowRoot.querySelector('.calendar-month-year-toggle'));
    if (!isSpanish) return;
    for (const part of shadowRoot.querySelectorAll('[aria-label]')) {
      const name = part.getAttribute('aria-label')!;
      // Not with `setAttribute`, because the wheels for month and year read the attribute only once.
      if (translated(name) !== name) part.ariaLabel = translated(name);
    }
  };
  update();
  new MutationObserver(update).observe(shadowRoot, {
    subtree: true,
    childList: true,
    attributeFilter: ['aria-label'],
  });
}
