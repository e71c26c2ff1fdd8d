import { painted } from '@/core/painted';

type Task = () => unknown;

const pause = 500;

/** What follows from changed fields: at once from a choice, after a pause from typing. A save waits for all of it. */
export function followChanges() {
  const running = new Set<Promise<unknown>>();
  let waiting: Task | undefined;
  let timer: ReturnType<typeof setTimeout>;

  function now(task: Task): void {
    const outcome = painted()
      .then(task)
      .finally(() => running.delete(outcome));
    running.add(outcome);
  }

  /** The typing has ended: the field was left. */
  function settle(): void {
    clearTimeout(timer);
    const task = waiting;
    waiting = undefined;
    if (task) now(task);
  }

  function afterTyping(task: Task | undefined): void {
    clearTimeout(timer);
    waiting = task;
    if (task) timer = setTimeout(settle, pause);
  }

  /** One change may lead to another. */
  async function settled(): Promise<void> {
    while (running.size) await Promise.allSettled(running);
  }

  return { now, afterTyping, settle, settled };
}
