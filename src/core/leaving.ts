import { storage } from './storage';

type Question = () => Promise<boolean>;

let question: Question | undefined;
let asked: Promise<boolean> | undefined;

/** Whatever leads away from the page on show asks this first. */
export const askBeforeLeaving = (next: Question | undefined): void => void (question = next);

/** Whether the page on show lets the user go. Who tries again while the question stands waits for the same answer. */
export function mayLeave(): Promise<boolean> | true {
  // A session's end takes every page along.
  if (!question || !storage.has('ledmor_authHeader')) return true;
  return (asked ??= question()
    .then((may) => {
      if (may) question = undefined;
      return may;
    })
    .finally(() => (asked = undefined)));
}
