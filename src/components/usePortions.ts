import { ref } from 'vue';

// Each row is an Ionic component, so a list with hundreds of them would open slowly.
const portion = 50;

/** Limits how many rows of a long list are rendered. Scrolling renders more. */
export function usePortions() {
  const limit = ref(portion);
  return {
    limit,
    resetLimit: (): void => void (limit.value = portion),
    showMore: (): void => void (limit.value += portion),
  };
}
