import { ref, shallowRef } from 'vue';
import { type FailureRules, tryLoad } from './failures';
import { trackRequests } from './trackRequests';
import { currentVisit } from './visit';

export type RecordState = 'loading' | 'ready' | 'refused' | 'missing' | 'failed';

interface RecordOptions<T> {
  rules?: FailureRules;
  /** The screen itself shows that the user may not see the record, or that it doesn't exist. */
  showsAccessErrorsInPage?: boolean;
  /** Runs with each loaded record. If it returns false, `state` stays as it is. */
  onLoaded?: (record: T) => unknown;
}

const accessErrorStates: Record<number, RecordState | undefined> = { 403: 'refused', 404: 'missing' };

/** The record of a detail or form screen, loaded again at each visit: `useScreen({ onEnter: load })`. */
export function useRecord<T extends object>(
  fetchRecord: () => Promise<T>,
  { rules, showsAccessErrorsInPage, onLoaded }: RecordOptions<T> = {},
) {
  const record = shallowRef<T>();
  const state = ref<RecordState>('loading');
  const startRequest = trackRequests();

  function load(): Promise<void> {
    state.value = 'loading';
    return reload();
  }

  /** Loads the record again after a change. Until then, the old one stays visible. */
  async function reload(): Promise<void> {
    const isLatest = startRequest();
    const visit = currentVisit();
    let accessError: RecordState | undefined;
    const loaded = await tryLoad(fetchRecord(), {
      ...rules,
      intercept(error) {
        accessError = showsAccessErrorsInPage ? accessErrorStates[error.status ?? 0] : undefined;
        return Boolean(accessError) || Boolean(rules?.intercept?.(error));
      },
    });
    if (!isLatest() || !visit.isActive) return;
    record.value = loaded;
    if (loaded && onLoaded?.(loaded) === false) return;
    state.value = loaded ? 'ready' : (accessError ?? 'failed');
  }

  return { record, state, load, reload };
}
