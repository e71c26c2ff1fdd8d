/*
 * Saves forms through `useForm` with stubbed requests, covering a change that is still pending and
 * a response without a record.
 */
import { expect, it, vi } from 'vitest';
import { handleSaveError } from '@/core/failures';
import { useForm } from './useForm';

// Automocked, so `handleSaveError` only records its calls and `save` resolves even after an error.
vi.mock('@/core/failures');

it('a save waits for values that the last change has requested, and sends them, too', async () => {
  const context = { record: { number: '900', digit: '' } };
  const send = vi.fn().mockResolvedValue({});
  const form = useForm(
    { checks: [], body: ({ record }) => record, send },
    { context: () => context, onSaved: () => undefined },
  );
  // Not awaited, so the change is still pending when `save` starts.
  form.changeQueue.run(async () => {
    const digit = await Promise.resolve('8');
    // `body` reads `context.record` only once the queue is idle, so it gets this new object.
    context.record = { ...context.record, digit };
  });
  await form.save();
  expect(send).toHaveBeenCalledWith({ number: '900', digit: '8' });
});

it('handles an empty response as an error if `afterSave` needs the record', async () => {
  const context = { record: {} };
  const onSaved = vi.fn();
  const form = useForm<typeof context, object, { id: number }>(
    {
      checks: [],
      body: ({ record }) => record,
      send: vi.fn().mockResolvedValue(undefined),
      // Destructuring `undefined` throws before the body runs, in the same `try` as `send`, so
      // `onSaved` is skipped.
      afterSave: async ({ id }) => Promise.resolve(id),
    },
    { context: () => context, onSaved },
  );
  await form.save();
  expect(handleSaveError).toHaveBeenCalledOnce();
  expect(onSaved).not.toHaveBeenCalled();
});
