/*
 * Opens the lazily imported category picker with the given options, under one label that also
 * names the modal.
 */
import { openModal } from '@/components/openModal';
import { label, type MessageKey } from '@/i18n';
import type { CategoryType } from '@/services/categories';
import type { CategoryPickerOptions, CategoryRow } from './categoryRows';

/** Lets the user choose one of the company's ledger accounts. */
export const pickCategory = (
  options: CategoryPickerOptions & { type?: CategoryType } = {},
  titleKey: MessageKey = 'category',
): Promise<CategoryRow | undefined> => {
  const title = label(titleKey);
  // `title` comes after the options, so it wins.
  return openModal(() => import('./CategoryPicker.vue'), { ...options, title }, { name: title });
};
