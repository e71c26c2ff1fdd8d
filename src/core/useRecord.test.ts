/*
 * Checks how `useRecord` divides failures between the page and an alert.
 */
import { expect, it, vi } from 'vitest';
import { ServiceError } from './api';
import { presentAlertOnce } from './dialogs';
import { useRecord } from './useRecord';

vi.mock('./dialogs', () => ({ presentAlertOnce: vi.fn() }));
vi.mock('./analytics', () => ({ trackAppErrorTriggered: vi.fn() }));
vi.mock('@/shell/router', () => ({ router: { currentRoute: { value: { path: '/items-detail/1' } } } }));

// An access error that the page shows raises no alert. The two rows with 404 differ only in the
// option; 500 has no state of its own, so it alerts even with the option on.
it.each([
  [403, true, 'refused', 0],
  [404, true, 'missing', 0],
  [500, true, 'failed', 1],
  [404, false, 'failed', 1],
])(
  'after a %i, with showsAccessErrorsInPage %s, the state is %s',
  async (status, showsAccessErrorsInPage, state, alerts) => {
    vi.mocked(presentAlertOnce).mockClear();
    const fetchRecord = () => Promise.reject(new ServiceError('items/1', status));
    const detail = useRecord(fetchRecord, { showsAccessErrorsInPage });
    await detail.load();
    expect(detail.state.value).toBe(state);
    expect(presentAlertOnce).toHaveBeenCalledTimes(alerts);
  },
);
