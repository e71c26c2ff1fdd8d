import { nextPaint } from '@/core/nextPaint';

type Task = () => unknown;

const debounceMs = 500;

/** What follows from changed fields: at once from a choice, after a pause from typing. A save waits for all of it. */
export function createChangeQueue() {
  const running = new Set<Promise<unknown>>();
  let waiting: Task | undefined;
  let timer: ReturnType<typeof setTimeout>;

  function run(task: Task): void {
    const outcome = nextPaint()
      .then(task)
      .finally(() => running.delete(outcome));
    running.add(outcome);
  }

  /** The typing has ended: the field was left. */
  function flushTyping(): void {
    clearTimeout(timer);
    const task = waiting;
    waiting = undefined;
    if (task) run(task);
  }

  function afterTyping(task: Task | undefined): void {
    clearTimeout(timer);
    waiting = task;
    if (task) timer = setTimeout(flushTyping, debounceMs);
  }

  /** One change may lead to another. */
  async function whenIdle(): Promise<void> {
    while (running.size) await Promise.allSettled(running);
  }

  return { run, afterTyping, flushTyping, whenIdle };
}
