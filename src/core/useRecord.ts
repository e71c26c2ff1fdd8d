import { ref, shallowRef } from 'vue';
import { type FailureRules, loadReference } from './failures';
import { currentVisit } from './visit';

export type RecordState = 'loading' | 'ready' | 'refused' | 'missing' | 'offline';

interface RecordOptions<T> {
  rules?: FailureRules;
  /** The screen itself says that the user may not see the record, or that there is none. */
  tellsRefusal?: boolean;
  /** Runs with each record that has come, before it is shown. False keeps it from being shown. */
  open?: (record: T) => unknown;
}

const tellable: Record<number, RecordState | undefined> = { 403: 'refused', 404: 'missing' };

/** The record of a detail or form screen, read anew at each visit: `useScreen({ enter: load })`. */
export function useRecord<T extends object>(
  read: () => Promise<T>,
  { rules, tellsRefusal, open }: RecordOptions<T> = {},
) {
  const record = shallowRef<T>();
  const state = ref<RecordState>('loading');
  let turn = 0;

  function load(): Promise<void> {
    state.value = 'loading';
    return reload();
  }

  /** Reads again while the record stays on show, for what has just changed on the service. */
  async function reload(): Promise<void> {
    const asked = ++turn;
    const visit = currentVisit();
    let told: RecordState | undefined;
    const loaded = await loadReference(read(), {
      ...rules,
      first(error) {
        told = tellsRefusal ? tellable[error.status ?? 0] : undefined;
        return Boolean(told) || Boolean(rules?.first?.(error));
      },
    });
    if (asked !== turn || !visit.current) return;
    record.value = loaded;
    if (loaded && open?.(loaded) === false) return;
    state.value = loaded ? 'ready' : (told ?? 'offline');
  }

  return { record, state, load, reload };
}
