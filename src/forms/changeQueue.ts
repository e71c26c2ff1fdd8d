import { nextPaint } from '@/core/nextPaint';

type Task = () => unknown;

const debounceMs = 500;

/** Runs the `onChange` of fields: at once after a choice, after a pause while typing. A save waits for them. */
export function createChangeQueue() {
  const running = new Set<Promise<unknown>>();
  let taskAfterTyping: Task | undefined;
  let timer: ReturnType<typeof setTimeout>;

  function run(task: Task): void {
    const outcome = nextPaint()
      .then(task)
      .finally(() => running.delete(outcome));
    running.add(outcome);
  }

  /** Runs after the pause, or as soon as the user leaves the field. */
  function flushTyping(): void {
    clearTimeout(timer);
    const task = taskAfterTyping;
    taskAfterTyping = undefined;
    if (task) run(task);
  }

  function afterTyping(task: Task | undefined): void {
    clearTimeout(timer);
    taskAfterTyping = task;
    if (task) timer = setTimeout(flushTyping, debounceMs);
  }

  async function whenIdle(): Promise<void> {
    // A task may start another one.
    while (running.size) await Promise.allSettled(running);
  }

  return { run, afterTyping, flushTyping, whenIdle };
}
