/*
 * Each case puts a counter in storage, asks whether a scan is allowed and then counts one,
 * comparing the stored entry after both steps. The count works on the entry that the check leaves
 * behind, so the two calls must stay in this order.
 */
import dayjs from 'dayjs';
import { expect, test, vi } from 'vitest';
import { presentAlert } from '@/core/dialogs';
import { storage } from '@/core/storage';
import { canScanToday, countScan } from './scanLimit';

vi.mock('@/core/dialogs');
vi.mock('@/core/analytics/sinks');

const key = 'count_expenses_ocr_documents';
const date = dayjs().format('YYYY-MM-DD');
const yesterday = dayjs().subtract(1, 'day').format('YYYY-MM-DD');

// Yesterday's 20 is reset to 0 by the check, but yesterday's 7 stays, because a count below the
// limit is accepted before its date is compared. Counting gives 1 in both cases.
test.each([
  { stored: undefined, allowed: true, afterCheck: null, afterSave: { count: 1, date } },
  {
    stored: { count: 19, date },
    allowed: true,
    afterCheck: { count: 19, date },
    afterSave: { count: 20, date },
  },
  {
    stored: { count: 20, date },
    allowed: false,
    afterCheck: { count: 20, date },
    afterSave: { count: 21, date },
  },
  {
    stored: { count: 20, date: yesterday },
    allowed: true,
    afterCheck: { count: 0, date: yesterday },
    afterSave: { count: 1, date },
  },
  {
    stored: { count: 7, date: yesterday },
    allowed: true,
    afterCheck: { count: 7, date: yesterday },
    afterSave: { count: 1, date },
  },
])('another scan after $stored is allowed: $allowed', ({ stored, allowed, afterCheck, afterSave }) => {
  // The first case stores nothing, so an entry left in storage would change its result.
  storage.remove(key);
  if (stored) storage.write(key, stored);
  vi.mocked(presentAlert).mockClear();
  expect(canScanToday()).toBe(allowed);
  expect(presentAlert).toHaveBeenCalledTimes(allowed ? 0 : 1);
  expect(storage.read(key)).toEqual(afterCheck);
  countScan();
  expect(storage.read(key)).toEqual(afterSave);
});
