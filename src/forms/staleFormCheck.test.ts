/*
 * Takes a stale-form check through a lost response, with the alert mocked so its calls can be
 * counted.
 */
import { expect, it, vi } from 'vitest';
import { ServiceError } from '@/core/api';
import { presentAlert } from '@/core/dialogs';
import { createStaleFormCheck } from './staleFormCheck';

vi.mock('@/core/dialogs', () => ({
  presentAlert: vi.fn(),
}));

it('after a save without a response, only the next save of the same form is stopped', async () => {
  const noResponse = new ServiceError('');
  // The refresh within `onFailure` fails, so the failed save is still remembered when `isCurrent`
  // runs.
  const check = createStaleFormCheck(vi.fn().mockRejectedValueOnce(noResponse).mockResolvedValue({}));
  // Equal but separate objects: forms are told apart by identity.
  const [form, laterForm] = [{ record: {} }, { record: {} }];
  await check.onFailure(form, noResponse);
  expect(await check.isCurrent(laterForm)).toBe(true);
  expect(presentAlert).not.toHaveBeenCalled();
  expect(await check.isCurrent(form)).toBe(false);
  expect(presentAlert).toHaveBeenCalledOnce();
  // The previous call's refresh worked and cleared the failed save.
  expect(await check.isCurrent(form)).toBe(true);
});
