import { useRecordForm } from '@/forms/useRecordForm';
import { clearPickerContext } from '@/views/items/pickers';

/** The form of a document. Its pickers begin anew, or they would go on with the prices and searches of the last one. */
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
