import { openModal } from '@/components/openModal';
import { useTranslations } from '@/i18n';
import type { CategoryType } from '@/services/categories';
import type { CategoryChoice, PlacedCategory } from './categoryRows';

const { label } = useTranslations();

/** Lets the user choose one of the company's accounts. */
export const pickCategory = (
  choice: CategoryChoice & { type?: CategoryType } = {},
): Promise<PlacedCategory | undefined> =>
  openModal(() => import('./CategoryPicker.vue'), choice, { name: label('category') });
