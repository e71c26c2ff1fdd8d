/*
 * Tests the import of phone contacts: how one is turned into a request body, and what the user
 * sees while several are being sent. `createContact` and `presentAlert` are mocks, so the second
 * test settles the requests by hand and reads the results from the alerts. Its steps depend on
 * each other, because a second import starts while the first still has an open request.
 */
import { flushPromises } from '@vue/test-utils';
import { beforeEach, expect, it, vi } from 'vitest';
import { ServiceError } from '@/core/api';
import type { PhoneContact } from '@/device/addressBook';
import { startTranslations } from '@/i18n';
import { importedBody, useContactImport } from './useContactImport';

/**
 * `vi.mock` is moved above the other statements, so the mocks that its factories use have to be
 * created with `vi.hoisted`.
 */
const presentAlert = vi.hoisted(() => vi.fn());
const createContact = vi.hoisted(() => vi.fn());
vi.mock('@/core/dialogs', () => ({ presentAlert }));
vi.mock('./contactsService', () => ({ createContact }));
vi.mock('./countries', () => ({
  loadContactRules: () => Promise.resolve({ phoneImportDefaults: { address: { country: 'MEX' } } }),
}));

await startTranslations();
beforeEach(() => vi.clearAllMocks());

const phoneContact = (fields: Partial<PhoneContact>): PhoneContact => ({
  id: '1',
  name: '',
  phones: [],
  emails: [],
  ...fields,
});

it.each([
  [
    { name: 'Ana', phones: ['1', '2', '3'], emails: ['a@x.example', 'b@x.example'] },
    { name: 'Ana', mobile: '1', phonePrimary: '1', phoneSecondary: '2', email: 'a@x.example' },
  ],
  [{ phones: ['1'] }, { name: '1', mobile: '1', phonePrimary: '1' }],
  [{ emails: ['a@x.example'] }, { name: 'a@x.example', email: 'a@x.example' }],
])('a phone contact with %j is sent as %j', (fields, body) => {
  // The round trip through JSON leaves out undefined members, as a JSON request would. In the
  // first row the third phone and the second email are dropped.
  expect(JSON.parse(JSON.stringify(importedBody(phoneContact(fields))))).toEqual(body);
});

it('after an error, the progress is hidden, but the final result still follows, even during another import', async () => {
  // Holds the requests in the order of the calls: 0 is Ana, 1 Bea, 2 Cleo and 3 Dora.
  const requests: { resolve: () => void; reject: (error: ServiceError) => void }[] = [];
  createContact.mockImplementation(
    () => new Promise<void>((resolve, reject) => requests.push({ resolve, reject })),
  );
  // Reads the number at the start of the heading, or of the text if an alert has no heading.
  const createdCounts = () =>
    presentAlert.mock.calls.map(([text, heading = text]: string[]) => Number.parseInt(heading!));
  const { shownImport, start } = useContactImport();

  start([phoneContact({ name: 'Ana' }), phoneContact({ name: 'Bea' }), phoneContact({ name: 'Cleo' })]);
  await flushPromises();
  expect(createContact).toHaveBeenCalledWith(
    expect.objectContaining({ name: 'Ana', address: { country: 'MEX' } }),
  );
  requests[0]!.resolve();
  await flushPromises();
  expect(shownImport.value).toMatchObject({ settled: 1, total: 3 });
  requests[1]!.reject(new ServiceError('contacts'));
  await flushPromises();
  // Bea's error hides the progress while Cleo is still open. The alert counts 1 created contact,
  // Ana.
  expect([shownImport.value, createdCounts()]).toEqual([undefined, [1]]);
  expect(presentAlert).toHaveBeenCalledWith(
    expect.stringMatching(/^Bea: .*may have arrived/),
    expect.anything(),
  );

  start([phoneContact({ name: 'Dora' })]);
  // Cleo belongs to the first import, which now ends with 2 created contacts. Dora's progress has
  // to stay at 0 settled.
  requests[2]!.resolve();
  await flushPromises();
  expect([shownImport.value, createdCounts()]).toEqual([
    { settled: 0, created: 0, total: 1, failed: {} },
    [1, 2],
  ]);
  // This error carries a message from the service, so the alert gives it as the reason, unlike
  // Bea's, which says that the contact may have arrived.
  requests[3]!.reject(new ServiceError('contacts', 400, '', { message: 'No RFC' }));
  await flushPromises();
  expect([shownImport.value, createdCounts()]).toEqual([undefined, [1, 2, 0]]);
  expect(presentAlert).toHaveBeenLastCalledWith('Dora: No RFC', expect.anything());
});
