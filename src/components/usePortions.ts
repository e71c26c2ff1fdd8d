import { ref } from 'vue';

// Every row is an Ionic component: hundreds at once would hold up the opening.
const portion = 50;

/** How many rows of a long table are drawn, and more of them on scrolling. */
export function usePortions() {
  const limit = ref(portion);
  return {
    limit,
    restart: (): void => void (limit.value = portion),
    showMore: (): void => void (limit.value += portion),
  };
}
