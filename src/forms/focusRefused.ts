import { type Ref, watch } from 'vue';
import type { Problem } from './checks';
import { focusRow } from './focusRow';

const marked = (): string => '.refused, .missing';

/** Leads to the part of a card that a save has refused, if it is in this one. */
export function focusRefused(
  card: Readonly<Ref<{ $el: HTMLElement } | null>>,
  problem: () => Problem | undefined,
  selector: (problem?: Problem) => string = marked,
): void {
  watch(
    problem,
    (told) => {
      // A card without anything to show is a comment.
      const refused = card.value?.$el.querySelector?.<HTMLElement>(selector(told));
      if (refused) focusRow(refused);
    },
    { flush: 'post' },
  );
}
