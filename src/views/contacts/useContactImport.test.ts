import { flushPromises } from '@vue/test-utils';
import { beforeEach, expect, it, vi } from 'vitest';
import { ServiceError } from '@/core/api';
import type { PhoneContact } from '@/device/addressBook';
import { startTranslations } from '@/i18n';
import { importedBody, useContactImport } from './useContactImport';

const presentAlert = vi.hoisted(() => vi.fn());
const createContact = vi.hoisted(() => vi.fn());
vi.mock('@/core/dialogs', () => ({ presentAlert }));
vi.mock('./contactsService', () => ({ createContact }));
vi.mock('./countries', () => ({
  contactCountry: () => Promise.resolve({ imported: { address: { country: 'MEX' } } }),
}));

await startTranslations();
beforeEach(() => vi.clearAllMocks());

const contact = (fields: Partial<PhoneContact>): PhoneContact => ({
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
])('sends of %j what a contact needs', (fields, body) => {
  expect(JSON.parse(JSON.stringify(importedBody(contact(fields))))).toEqual(body);
});

it('lets a stopped import end by itself while another one runs', async () => {
  const answers: { resolve: () => void; reject: (error: ServiceError) => void }[] = [];
  createContact.mockImplementation(
    () => new Promise<void>((resolve, reject) => answers.push({ resolve, reject })),
  );
  const said = () =>
    presentAlert.mock.calls.map(([text, heading = text]: string[]) => Number.parseInt(heading!));
  const { followed, start } = useContactImport();

  start([contact({ name: 'Ana' }), contact({ name: 'Bea' }), contact({ name: 'Cleo' })]);
  await flushPromises();
  expect(createContact).toHaveBeenCalledWith(
    expect.objectContaining({ name: 'Ana', address: { country: 'MEX' } }),
  );
  answers[0]!.resolve();
  await flushPromises();
  expect(followed.value).toMatchObject({ settled: 1, total: 3 });
  answers[1]!.reject(new ServiceError('contacts'));
  await flushPromises();
  expect([followed.value, said()]).toEqual([undefined, [1]]);
  expect(presentAlert).toHaveBeenCalledWith(
    expect.stringMatching(/^Bea: .*may have arrived/),
    expect.anything(),
  );

  start([contact({ name: 'Dora' })]);
  answers[2]!.resolve();
  await flushPromises();
  expect([followed.value, said()]).toEqual([{ settled: 0, created: 0, total: 1, missing: {} }, [1, 2]]);
  answers[3]!.reject(new ServiceError('contacts', 400, '', { message: 'No RFC' }));
  await flushPromises();
  expect([followed.value, said()]).toEqual([undefined, [1, 2, 0]]);
  expect(presentAlert).toHaveBeenLastCalledWith('Dora: No RFC', expect.anything());
});
