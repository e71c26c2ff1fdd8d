/** Ionic names its calendar's parts in English only. */
const spanish: Record<string, string> = {
  'Show year picker': 'Elegir mes y año',
  'Hide year picker': 'Volver a los días',
  'Previous month': 'Mes anterior',
  'Next month': 'Mes siguiente',
  'Select a month': 'Mes',
  'Select a year': 'Año',
};

const translated = (name: string): string => spanish[name] ?? name.replace(/^Today,/, 'Hoy,');

/** The `aria-label` hides the visible month from screen readers, so they get both. New months are announced, too. */
function nameMonth(button: Element | null): void {
  if (!button || button.id) return;
  button.id = 'month-button';
  button.setAttribute('aria-labelledby', 'toggle-wrapper month-button');
  button.parentElement!.setAttribute('aria-live', 'polite');
}

/** Names the parts for screen readers, also those that the calendar draws later. */
export function nameParts({ shadowRoot }: Element, isSpanish: boolean): void {
  if (!shadowRoot) return;
  const rename = (): void => {
    nameMonth(shadowRoot.querySelector('.calendar-month-year-toggle'));
    if (!isSpanish) return;
    for (const part of shadowRoot.querySelectorAll('[aria-label]')) {
      const name = part.getAttribute('aria-label')!;
      // As a property: the wheels of months and years read the attribute only once.
      if (translated(name) !== name) part.ariaLabel = translated(name);
    }
  };
  rename();
  new MutationObserver(rename).observe(shadowRoot, {
    subtree: true,
    childList: true,
    attributeFilter: ['aria-label'],
  });
}
