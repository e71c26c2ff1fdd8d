import dayjs from 'dayjs';
import { expect, test, vi } from 'vitest';
import { presentAlert } from '@/core/dialogs';
import { storage } from '@/core/storage';
import { countScan, mayScan } from './scanLimit';

vi.mock('@/core/dialogs');
vi.mock('@/core/analytics/sinks');

const key = 'count_expenses_ocr_documents';
const date = dayjs().format('YYYY-MM-DD');
const before = dayjs().subtract(1, 'day').format('YYYY-MM-DD');

test.each([
  { stored: undefined, may: true, left: null, next: { count: 1, date } },
  { stored: { count: 19, date }, may: true, left: { count: 19, date }, next: { count: 20, date } },
  { stored: { count: 20, date }, may: false, left: { count: 20, date }, next: { count: 21, date } },
  {
    stored: { count: 20, date: before },
    may: true,
    left: { count: 0, date: before },
    next: { count: 1, date },
  },
  {
    stored: { count: 7, date: before },
    may: true,
    left: { count: 7, date: before },
    next: { count: 1, date },
  },
])('after $stored another scan: $may', ({ stored, may, left, next }) => {
  storage.remove(key);
  if (stored) storage.write(key, stored);
  vi.mocked(presentAlert).mockClear();
  expect(mayScan()).toBe(may);
  expect(presentAlert).toHaveBeenCalledTimes(may ? 0 : 1);
  expect(storage.read(key)).toEqual(left);
  countScan();
  expect(storage.read(key)).toEqual(next);
});
