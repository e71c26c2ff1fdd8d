import { openModal } from '@/components/openModal';
import { label, type MessageKey } from '@/i18n';
import type { CategoryType } from '@/services/categories';
import type { CategoryChoice, PlacedCategory } from './categoryRows';

/** Lets the user choose one of the company's ledger accounts. */
export const pickCategory = (
  choice: CategoryChoice & { type?: CategoryType } = {},
  titleKey: MessageKey = 'category',
): Promise<PlacedCategory | undefined> => {
  const title = label(titleKey);
  return openModal(() => import('./CategoryPicker.vue'), { ...choice, title }, { name: title });
};
