import { beforeEach, expect, it, vi } from 'vitest';
import { ServiceError } from '@/core/api';
import { presentAlertOnce } from '@/core/dialogs';
import { expireSession } from '@/core/session';
import { startTranslations } from '@/i18n';
import { lookupContactByIdentification } from '@/services/contactLookup';
import { contextOf, refusalOf, sentLike } from '../testContext';
import peru from './peru';

vi.mock('@/shell/router', () => ({ router: { currentRoute: { value: { path: '/contacts-create' } } } }));
vi.mock('@/core/session', () => ({ expireSession: vi.fn() }));
vi.mock('@/core/dialogs', () => ({
  presentAlertOnce: vi.fn(),
}));
vi.mock('@/services/contactLookup', () => ({ lookupContactByIdentification: vi.fn() }));

await startTranslations();
beforeEach(() => vi.clearAllMocks());

const [type, number] = ['identificationObjectTemp.type', 'identificationObjectTemp.number'];
const company = { name: 'Sol', [type]: 'RUC', [number]: '20456789123' };

it.each([
  [{ name: 'Sol', [number]: '1' }, 'Recuerda que el identification type es obligatorio'],
  [{ name: 'Sol', [type]: 'DNI' }, 'Recuerda que the tax ID es obligatoria'],
  [{ ...company, [number]: '2045678912' }, 'documento es RUC el número de identificación debe tener 11'],
  [{ ...company, [number]: '30456789123' }, 'debe comenzar con 10 o 15 o 17 o 20'],
  [{ ...company, [type]: 'DNI', [number]: '045678912' }, 'es DNI el número de identificación debe tener 8'],
  [{ ...company, [type]: 'DNI', [number]: '0456789' }, undefined],
  [
    { ...company, [type]: 'CE', [number]: '0123456789012' },
    'es CE el número de identificación debe tener 12',
  ],
  [{ ...company, [type]: 'TIN', [number]: '0123456789012345' }, 'menor o igual a 15'],
  [{ ...company, 'address.ubigeoCode': '1501' }, 'debe contener 6 caracteres'],
  [{ ...company, 'address.ubigeoCode': '15012a' }, 'debe ser numérico'],
  [{ ...company, 'address.ubigeoCode': '050122' }, undefined],
])('%o is refused with %s', (typed, text) => {
  const refusal = refusalOf(contextOf('peru', peru, { typed }));
  if (text) expect(refusal).toContain(text);
  else expect(refusal).toBeUndefined();
});

const dni = { type: 'DNI', number: '04567891' };

it.each([
  [
    'a new contact',
    { typed: { name: 'Ana', [type]: 'DNI', [number]: '04567891' } },
    {
      identification: { ...dni, numberTemp: '04567891' },
      identificationObject: dni,
      identificationObjectTemp: { ...dni, numberTemp: '04567891' },
      address: {},
    },
  ],
  [
    'a stored contact',
    {
      stored: { identification: '04567891', identificationObject: { ...dni, dv: '3' }, address: {} },
      typed: { [number]: '00000001' },
    },
    {
      identification: { type: 'DNI', number: '00000001', numberTemp: '00000001', dv: '3' },
      identificationObject: { type: 'DNI', number: '00000001', numberTemp: '00000001', dv: '3' },
      identificationObjectTemp: undefined,
      address: { ubigeoCode: '' },
    },
  ],
])('%s is sent in its own shape', (_, how, sent) => {
  expect(sentLike(contextOf('peru', peru, how), sent)).toEqual(sent);
});

const [button] = peru.fields.identification.filter((field) => field.kind === 'button');
const typed = (text: string) =>
  contextOf('peru', peru, { typed: { [number]: text, name: 'Ana', 'address.address': 'Calle 1' } });

it.each([
  ['20456789123', 'Search RUC', false],
  ['30456789123', 'Search RUC', true],
  ['04567891', 'Search DNI', false],
  ['0456789', 'Search RUC', true],
])('the number %s offers "%s", locked: %s', (text, caption, isLocked) => {
  expect(typeof button?.label === 'function' && button.label(typed(text))).toBe(caption);
  expect(button!.locked!(typed(text))).toBe(isLocked);
});

async function typedAndSought(text: string) {
  const context = typed(text);
  await button!.press(context);
  return context;
}

it('takes over who is registered, with the zeros of the number and no part of an older address', async () => {
  vi.mocked(lookupContactByIdentification).mockResolvedValue({
    identification: '04567891',
    name: 'INÉS CABRERA',
    address: { department: 'Lima', city: 'Lince' },
  });
  const { record } = await typedAndSought('04567891');
  expect(lookupContactByIdentification).toHaveBeenCalledWith('04567891', 'DNI', 'peru');
  expect(record).toMatchObject({ name: 'INÉS CABRERA', identificationObjectTemp: dni });
  expect(record.address).toEqual({ state: 'Lima', district: 'Lince' });
});

it.each([
  [401, {}, 'El RUC o DNI ingresado no existe'],
  [404, {}, 'El RUC o DNI ingresado no existe'],
  [undefined, undefined, 'El RUC o DNI ingresado no existe'],
  [400, { code: 429 }, 'You have exceeded the limit'],
])('a lookup that fails with %s %o says so and changes nothing', async (status, data, text) => {
  vi.mocked(lookupContactByIdentification).mockRejectedValue(new ServiceError('lookup', status, '', data));
  const { record } = await typedAndSought('20456789123');
  expect(presentAlertOnce).toHaveBeenCalledExactlyOnceWith(expect.stringContaining(text));
  expect(expireSession).not.toHaveBeenCalled();
  expect(record).toMatchObject({ name: 'Ana', address: { address: 'Calle 1' } });
});
