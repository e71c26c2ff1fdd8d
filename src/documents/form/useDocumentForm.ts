import { useRecordForm } from '@/forms/useRecordForm';
import { clearPickerContext } from '@/views/items/pickers';

/** The form of a document. Its pickers must not use the prices and searches of the previous document. */
export const useDocumentForm: typeof useRecordForm = ({ loadContext, onLeave, ...options }) =>
  useRecordForm({
    ...options,
    loadContext() {
      clearPickerContext();
      return loadContext();
    },
    onLeave() {
      clearPickerContext();
      onLeave?.();
    },
  });
