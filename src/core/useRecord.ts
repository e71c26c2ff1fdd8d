import { ref, shallowRef } from 'vue';
import { type FailureRules, loadReference } from './failures';
import { currentVisit } from './visit';

export type RecordState = 'loading' | 'ready' | 'refused' | 'offline';

interface RecordOptions<T> {
  rules?: FailureRules;
  /** The screen itself says that the user may not see the record. */
  tellsRefusal?: boolean;
  /** Runs with each record that has come, before it is shown. */
  open?: (record: T) => unknown;
}

/** The record of a detail or form screen, read anew at each visit: `useScreen({ enter: load })`. */
export function useRecord<T extends object>(
  read: () => Promise<T>,
  { rules, tellsRefusal, open }: RecordOptions<T> = {},
) {
  const record = shallowRef<T>();
  const state = ref<RecordState>('loading');
  let turn = 0;

  async function load(): Promise<void> {
    const asked = ++turn;
    const visit = currentVisit();
    state.value = 'loading';
    let isRefused = false;
    const loaded = await loadReference(read(), {
      ...rules,
      first(error) {
        isRefused = Boolean(tellsRefusal) && error.status === 403;
        return isRefused || Boolean(rules?.first?.(error));
      },
    });
    if (asked !== turn || !visit.current) return;
    record.value = loaded;
    if (loaded) open?.(loaded);
    state.value = loaded ? 'ready' : isRefused ? 'refused' : 'offline';
  }

  return { record, state, load };
}
