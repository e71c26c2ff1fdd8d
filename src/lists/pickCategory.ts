import { openModal } from '@/components/openModal';
import { label } from '@/i18n';
import type { CategoryType } from '@/services/categories';
import type { CategoryChoice, PlacedCategory } from './categoryRows';

/** Lets the user choose one of the company's accounts. */
export const pickCategory = (
  choice: CategoryChoice & { type?: CategoryType } = {},
): Promise<PlacedCategory | undefined> =>
  openModal(() => import('./CategoryPicker.vue'), choice, { name: label('category') });
