import { ref } from 'vue';

// Each row is an Ionic component, so hundreds of them would delay the opening.
const portion = 50;

/** Limits how many rows of a long list are rendered. Scrolling renders more. */
export function usePortions() {
  const limit = ref(portion);
  return {
    limit,
    restart: (): void => void (limit.value = portion),
    showMore: (): void => void (limit.value += portion),
  };
}
