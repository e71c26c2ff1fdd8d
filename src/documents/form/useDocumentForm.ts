import { useRecordForm } from '@/forms/useRecordForm';
import { clearPickerContext } from '@/views/items/pickers';

/** The form of a document. Its pickers must not use the prices and searches of the previous document. */
export const useDocumentForm: typeof useRecordForm = ({ open, onLeave, ...options }) =>
  useRecordForm({
    ...options,
    open() {
      clearPickerContext();
      return open();
    },
    onLeave() {
      clearPickerContext();
      onLeave?.();
    },
  });
