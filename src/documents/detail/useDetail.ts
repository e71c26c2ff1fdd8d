import { useRecord } from '@/core/useRecord';
import { useScreen } from '@/core/useScreen';
import { refreshCompany } from '@/services/company';

/** A stored document for its `DetailPage`, read anew at each visit. */
export function useDetail<Stored extends object>(read: () => Promise<Stored>) {
  const { record, state, load } = useRecord(read, {
    rules: { session: 'end', otherwise: 'silent' },
    handlesAccessErrors: true,
  });

  function enter(): Promise<void> {
    refreshCompany();
    return load();
  }

  useScreen({ onEnter: enter });

  return { record, state, load };
}

export type Detail<Stored extends object> = ReturnType<typeof useDetail<Stored>>;
