import { type Ref, watch } from 'vue';
import type { Problem } from './checks';
import { focusRow } from './focusRow';

const invalidParts = (): string => '.refused, .missing';

/** After a save that a check has stopped, focuses the invalid field or line, if it is in this card. */
export function focusInvalidField(
  card: Readonly<Ref<{ $el: HTMLElement } | null>>,
  problem: () => Problem | undefined,
  getSelector: (problem?: Problem) => string = invalidParts,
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
