import { type LazyModal, openModal } from '@/components/openModal';
import { label } from '@/i18n';

interface RecordPicker {
  /** The list and the form. Both are opened with `asModal`, and return a record or nothing. */
  list: LazyModal;
  create: LazyModal;
}

/** A list returns this if the user wants to create a record. */
export const createRequested = { loadCreateModal: true };

/**
 * Lets the user choose a record from its list, or create one. Returns `undefined` if the user closes the picker.
 * `props` are passed to both list and form.
 */
export async function pickRecord<Row extends object>(
  { list, create }: RecordPicker,
  props?: object,
  listProps?: object,
): Promise<Row | undefined> {
  const chosen = await openModal<Row | typeof createRequested>(list, {
    ...props,
    ...listProps,
    asModal: true,
  });
  if (chosen && 'loadCreateModal' in chosen)
    return openModal<Row>(create, { ...props, asModal: true }, { name: label('new') });
  return chosen;
}
