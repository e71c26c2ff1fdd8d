import { openModal } from '@/components/openModal';
import { label, type MessageKey } from '@/i18n';
import type { CategoryType } from '@/services/categories';
import type { CategoryChoice, PlacedCategory } from './categoryRows';

/** Lets the user choose one of the company's accounts, whatever it is called where it is asked for. */
export const pickCategory = (
  choice: CategoryChoice & { type?: CategoryType } = {},
  word: MessageKey = 'category',
): Promise<PlacedCategory | undefined> => {
  const title = label(word);
  return openModal(() => import('./CategoryPicker.vue'), { ...choice, title }, { name: title });
};
