/*
 * Tests what the item form does with responses that arrive late, fail late or come after the user
 * has left. The services are mocked, so each test decides when a request settles. Usually the test
 * lets `loadItemContext` finish first, then settles the rest and looks at the same context object
 * again.
 */
import { flushPromises } from '@vue/test-utils';
import { beforeEach, expect, it, vi } from 'vitest';
import type { CompanyDetails } from '@/core/company';
import { storage } from '@/core/storage';
import { beginVisit } from '@/core/visit';
import { retryList } from '@/forms/optionLists';
import { getCustomFields } from '@/services/customFields';
import { searchProductKeys } from '@/services/productKeys';
import { getTaxes } from '@/services/taxes';
import { getWarehouses } from '@/services/warehouses';
import { getItemById, type Item } from './itemsService';
import { loadItemContext } from './loadItemContext';

vi.mock('@/services/customFields');
vi.mock('@/services/productKeys');
vi.mock('@/services/taxes');
vi.mock('@/services/units');
vi.mock('@/services/warehouses');
// Replaces only `getItemById`. The other exports stay real, because code such as `stockOf` needs
// the real `asNumber`.
vi.mock('./itemsService', async (original) => ({ ...(await original<object>()), getItemById: vi.fn() }));

const item: Item = { id: 1, name: 'Pan', status: 'active', price: [{ price: 10 }], productKey: '0101' };
const tax = { id: 1, name: 'IVA', percentage: 19, status: 'active' };
const warehouse = { id: 1, name: 'Principal', status: 'active' };
const bread = { key: '0101', name: 'Bread' };

/** Mocks a request that stays pending until the test calls the returned function with the response. */
function deferResponse<T>(request: (...parts: never[]) => Promise<T>): (response: T) => Promise<unknown> {
  // Assigned while the promise is constructed, because its executor runs at once. So it is set
  // before the returned function can be called.
  let resolve: (response: T) => void;
  vi.mocked(request).mockReturnValue(new Promise((settle) => (resolve = settle)));
  return (response) => {
    resolve(response);
    // Lets the loader's `then` callbacks run before the test goes on to its expectations.
    return flushPromises();
  };
}

beforeEach(() => {
  // Forgets the calls of earlier tests; otherwise the last test could see lookups that it didn't
  // cause.
  vi.clearAllMocks();
  storage.write('ledmor_companyDetails', { applicationVersion: 'costaRica' } as CompanyDetails);
  vi.mocked(getItemById).mockResolvedValue(item);
  vi.mocked(getCustomFields).mockResolvedValue([]);
});

it('doesn’t wait for lists and names, which don’t count as unsaved changes when they arrive', async () => {
  // Both requests are still pending during the `await` below, so the test would time out if the
  // loader waited for either.
  const [resolveTaxes, resolveKeys] = [deferResponse(getTaxes), deferResponse(searchProductKeys)];
  const context = await loadItemContext(1);
  const { record } = context;
  const loaded = JSON.stringify(record);
  expect(record.productKeyTemp?.name).toBe('0101');
  await resolveTaxes([tax]);
  await resolveKeys([bread]);
  expect(context.lists.taxes).toEqual([tax]);
  expect(record.productKeyTemp?.name).toBe('0101 - Bread');
  // The JSON of a code is only its key.
  expect(JSON.stringify(record)).toBe(loaded);
});

it('keeps a reloaded list if the first request for it fails later', async () => {
  let fail: (error: Error) => void;
  // The order of the two mocked results matters: the loader takes the first, which is still
  // pending, and `retryList` takes the second.
  vi.mocked(getWarehouses).mockReturnValueOnce(new Promise((_, reject) => (fail = reject)));
  vi.mocked(getWarehouses).mockResolvedValueOnce([warehouse]);
  const context = await loadItemContext(1);
  await retryList(context, 'warehouses', getWarehouses);
  fail!(new Error('offline'));
  await flushPromises();
  expect(context.lists.warehouses).toEqual([warehouse]);
});

it('doesn’t change a newly chosen code when the name of the stored one arrives', async () => {
  const resolveKeys = deferResponse(searchProductKeys);
  const { record } = await loadItemContext(1);
  // The lookup was started for the key 0101, so its answer must not replace the key 0202.
  record.productKeyTemp = { key: '0202', name: '0202 - Milk' };
  await resolveKeys([bread]);
  expect(record.productKeyTemp).toEqual({ key: '0202', name: '0202 - Milk' });
});

it('doesn’t look up names after the user has left the page', async () => {
  const resolveFields = deferResponse(getCustomFields);
  // Has to come before the load, because `loadItemContext` reads the current visit at its start.
  const { end } = beginVisit();
  const loading = loadItemContext(1);
  // The visit ends while the custom fields are still pending, so the loader finds it inactive when
  // it would adapt the stored record.
  end();
  await resolveFields([]);
  await loading;
  expect(searchProductKeys).not.toHaveBeenCalled();
});
