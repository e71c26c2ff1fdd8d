import { expect, it, vi } from 'vitest';
import { useForm } from './useForm';

it('sends what has followed from the last change', async () => {
  const context = { record: { number: '900', digit: '' } };
  const send = vi.fn().mockResolvedValue({});
  const form = useForm(
    { checks: [], body: ({ record }) => record, send },
    { context: () => context, saved: () => undefined },
  );
  form.changes.now(async () => {
    const digit = await Promise.resolve('8');
    context.record = { ...context.record, digit };
  });
  await form.save();
  expect(send).toHaveBeenCalledWith({ number: '900', digit: '8' });
});
