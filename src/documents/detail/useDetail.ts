import { useRecord } from '@/core/useRecord';
import { useScreen } from '@/core/useScreen';
import { refreshCompany } from '@/services/company';

/** A stored document for its `DetailPage`, loaded again at each visit. */
export function useDetail<Stored extends object>(fetchDocument: () => Promise<Stored>) {
  const { record, state, load } = useRecord(fetchDocument, {
    rules: { on401: 'endSession', otherwise: 'silent' },
    showsAccessErrorsInPage: true,
  });

  useScreen({
    onEnter() {
      refreshCompany();
      return load();
    },
  });

  return { record, state, load };
}

export type Detail<Stored extends object> = ReturnType<typeof useDetail<Stored>>;
