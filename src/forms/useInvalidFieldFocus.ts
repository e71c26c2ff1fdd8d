import { type Ref, watch } from 'vue';
import type { Problem } from './checks';
import { focusRow } from './focusRow';

/** An invalid line or `SummaryCard`. */
const getInvalidPartSelector = (): string => '.refused, .missing';

/** After a failed check has stopped a save, focuses the invalid field or line if this card contains it. */
export function useInvalidFieldFocus(
  card: Readonly<Ref<{ $el: HTMLElement } | null>>,
  problem: () => Problem | undefined,
  getSelector: (problem?: Problem) => string = getInvalidPartSelector,
): void {
  watch(
    problem,
    (newProblem) => {
      // Vue renders an empty card as a comment, which has no `querySelector`.
      const invalidPart = card.value?.$el.querySelector?.<HTMLElement>(getSelector(newProblem));
      if (invalidPart) focusRow(invalidPart);
    },
    { flush: 'post' },
  );
}
