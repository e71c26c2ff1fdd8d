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

/** Gives the parts their Spanish names, also those that the calendar draws later. */
export function nameInSpanish({ shadowRoot }: Element): void {
  if (!shadowRoot) return;
  const rename = (): void => {
    for (const part of shadowRoot.querySelectorAll('[aria-label]')) {
      const name = part.getAttribute('aria-label')!;
      if (translated(name) !== name) part.setAttribute('aria-label', translated(name));
    }
  };
  rename();
  new MutationObserver(rename).observe(shadowRoot, {
    subtree: true,
    childList: true,
    attributeFilter: ['aria-label'],
  });
}
