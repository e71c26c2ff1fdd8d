import { shallowReactive } from 'vue';
import { label } from '@/i18n';

type LoadingKey = 'loading' | 'saving' | 'updating' | 'removing' | 'sending' | 'downloading';

/** State of the layer that blocks all taps while a task runs. It shows a text only during longer tasks. */
export const loadingOverlay = shallowReactive({ isBlocking: false, text: '' });

let runningTasks = 0;
let hideTimer: ReturnType<typeof setTimeout>;
/** The text stays at least until this time, so that users can read it. */
let visibleUntil = 0;

function showLoadingText(key: LoadingKey): void {
  loadingOverlay.text = label(key);
  visibleUntil = performance.now() + 500;
}

function endTask(): void {
  runningTasks--;
  if (runningTasks) return;
  loadingOverlay.isBlocking = false;
  // If another task starts within 60 ms, the text stays, so that it doesn't flicker.
  hideTimer = setTimeout(() => (loadingOverlay.text = ''), Math.max(60, visibleUntil - performance.now()));
}

/**
 * Blocks the app while the task runs. Tasks that overlap or follow one another share one overlay.
 * The overlay lies above alerts, so show error messages after this promise has settled, not inside the task.
 */
export async function withLoading<T>(key: LoadingKey, task: () => Promise<T>): Promise<T> {
  runningTasks++;
  loadingOverlay.isBlocking = true;
  clearTimeout(hideTimer);
  // A busy main thread delays both this timer and the end of the task. The second timer lets the task end first:
  // otherwise the text would flash.
  let showTimer = setTimeout(() => (showTimer = setTimeout(() => showLoadingText(key), 50)), 400);
  try {
    return await task();
  } finally {
    clearTimeout(showTimer);
    endTask();
  }
}
