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

/** Lets screen readers read the visible month, not only the `aria-label`, and announce new months. */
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
      // Sets the property, because the wheels for month and year only read the attribute once.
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
