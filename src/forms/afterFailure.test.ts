/*
 * Follows one lost save through `failed` and `isCurrent`. Forms are told apart by identity, so two
 * equal records are still two forms.
 */
import { expect, it, vi } from 'vitest';
import { ServiceError } from '@/core/api';
import { presentAlert } from '@/core/dialogs';
import { createStaleFormCheck } from './afterFailure';

vi.mock('@/core/dialogs', () => ({
  presentAlert: vi.fn(),
}));

it('says that a save was lost on the form that sent it, but not on one that was opened anew', async () => {
  const lost = new ServiceError('');
  // The reading in `failed` is rejected, which keeps the form out of date until `isCurrent` reads
  // again.
  const after = createStaleFormCheck(vi.fn().mockRejectedValueOnce(lost).mockResolvedValue({}));
  const [form, anew] = [{ record: {} }, { record: {} }];
  await after.failed(form, lost);
  expect(await after.isCurrent(anew)).toBe(true);
  expect(presentAlert).not.toHaveBeenCalled();
  expect(await after.isCurrent(form)).toBe(false);
  expect(presentAlert).toHaveBeenCalledOnce();
  expect(await after.isCurrent(form)).toBe(true);
});
