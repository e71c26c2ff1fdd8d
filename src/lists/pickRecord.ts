import { type LazyModal, openModal } from '@/components/openModal';
import { label } from '@/i18n';

interface RecordPicker {
  /** The list and the form. Both take `asModal` and end with a record, or with nothing. */
  list: LazyModal;
  create: LazyModal;
}

/** What a list ends with when a new record is asked for. */
export const newRecord = { loadCreateModal: true };

/**
 * Lets the user choose a record from its list, or make a new one. The properties go to both, the last ones to the list.
 * Gives nothing when the user closes it: then everything stays as it was.
 */
export async function pickRecord<Row extends object>(
  { list, create }: RecordPicker,
  props?: object,
  listProps?: object,
): Promise<Row | undefined> {
  const chosen = await openModal<Row | typeof newRecord>(list, { ...props, ...listProps, asModal: true });
  if (chosen && 'loadCreateModal' in chosen)
    return openModal<Row>(create, { ...props, asModal: true }, { name: label('new') });
  return chosen;
}
