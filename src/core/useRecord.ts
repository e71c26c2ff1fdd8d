import { ref, shallowRef } from 'vue';
import { type FailureRules, tryLoad } from './failures';
import { trackRequests } from './latestRequest';
import { currentVisit } from './visit';

export type RecordState = 'loading' | 'ready' | 'refused' | 'missing' | 'offline';

interface RecordOptions<T> {
  rules?: FailureRules;
  /** The screen itself says that the user may not see the record, or that there is none. */
  handlesAccessErrors?: boolean;
  /** Runs with each record that has come, before it is shown. False keeps it from being shown. */
  open?: (record: T) => unknown;
}

const accessErrorStates: Record<number, RecordState | undefined> = { 403: 'refused', 404: 'missing' };

/** The record of a detail or form screen, read anew at each visit: `useScreen({ enter: load })`. */
export function useRecord<T extends object>(
  read: () => Promise<T>,
  { rules, handlesAccessErrors, open }: RecordOptions<T> = {},
) {
  const record = shallowRef<T>();
  const state = ref<RecordState>('loading');
  const startRequest = trackRequests();

  function load(): Promise<void> {
    state.value = 'loading';
    return reload();
  }

  /** Reads again while the record stays on show, for what has just changed on the service. */
  async function reload(): Promise<void> {
    const isLatest = startRequest();
    const visit = currentVisit();
    let accessError: RecordState | undefined;
    const loaded = await tryLoad(read(), {
      ...rules,
      intercept(error) {
        accessError = handlesAccessErrors ? accessErrorStates[error.status ?? 0] : undefined;
        return Boolean(accessError) || Boolean(rules?.intercept?.(error));
      },
    });
    if (!isLatest() || !visit.isActive) return;
    record.value = loaded;
    if (loaded && open?.(loaded) === false) return;
    state.value = loaded ? 'ready' : (accessError ?? 'offline');
  }

  return { record, state, load, reload };
}
