/*
 * Checks Peru's contact rules: the errors for typed values, the fields sent for new and stored
 * contacts, and the button that looks up a person or company by number. Router, session, dialogs
 * and the lookup service are mocked, so each lookup test decides the answer and can observe
 * alerts. The lookup tests press the real button field of the rules and then inspect the record it
 * changed.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { ServiceError } from '@/core/api';
import { presentAlertOnce } from '@/core/dialogs';
import { expireSession } from '@/core/session';
import { startTranslations } from '@/i18n';
import { lookupContactByIdentification } from '@/services/contactLookup';
import { contextOf, errorOf, sentFields } from '../testContext';
import peru from './peru';

vi.mock('@/shell/router', () => ({ router: { currentRoute: { value: { path: '/contacts-create' } } } }));
vi.mock('@/core/session', () => ({ expireSession: vi.fn() }));
// Vitest moves these mocks above the imports, so the rules and the helpers they use already get
// the mocked modules when they load.
vi.mock('@/core/dialogs', () => ({
  presentAlertOnce: vi.fn(),
}));
vi.mock('@/services/contactLookup', () => ({ lookupContactByIdentification: vi.fn() }));

await startTranslations();
// The failure table expects exactly one alert in each row, so calls recorded by earlier rows must
// be forgotten.
beforeEach(() => vi.clearAllMocks());

const [typePath, numberPath] = ['identificationObjectTemp.type', 'identificationObjectTemp.number'];
/**
 * Passes all checks: 11 digits beginning with 20. Rows that spread it change what they test, so
 * the error comes from that change.
 */
const company = { name: 'Sol', [typePath]: 'RUC', [numberPath]: '20456789123' };

// Some messages stay Spanish, except for field names ("first name").
it.each([
  [{ name: 'Sol', [numberPath]: '1' }, 'Recuerda que el identification type es obligatorio'],
  [{ name: 'Sol', [typePath]: 'DNI' }, 'Recuerda que the tax ID es obligatoria'],
  [{ ...company, [numberPath]: '2045678912' }, 'documento es RUC el número de identificación debe tener 11'],
  [{ ...company, [numberPath]: '30456789123' }, 'debe comenzar con 10 o 15 o 17 o 20'],
  [
    { ...company, [typePath]: 'DNI', [numberPath]: '045678912' },
    'es DNI el número de identificación debe tener 8',
  ],
  [{ ...company, [typePath]: 'DNI', [numberPath]: '0456789' }, undefined],
  [
    { ...company, [typePath]: 'CE', [numberPath]: '0123456789012' },
    'es CE el número de identificación debe tener 12',
  ],
  [{ ...company, [typePath]: 'TIN', [numberPath]: '0123456789012345' }, 'menor o igual a 15'],
  [{ ...company, 'address.ubigeoCode': '1501' }, 'debe contener 6 caracteres'],
  [{ ...company, 'address.ubigeoCode': '15012a' }, 'debe ser numérico'],
  [{ ...company, 'address.ubigeoCode': '050122' }, undefined],
])('the error for %o is: %s', (typed, text) => {
  // The rows sit at the limits: 13 characters are one too many for CE, and 16 for TIN, which has
  // no limit of its own. A DNI of seven digits passes, because 8 is its maximum length.
  const message = errorOf(contextOf('peru', peru, { typed }));
  if (text) expect(message).toContain(text);
  else expect(message).toBeUndefined();
});

/**
 * The leading zero shows that numbers stay strings all the way; as a numeric value it would be
 * lost.
 */
const dni = { type: 'DNI', number: '04567891' };

it.each([
  [
    'a new contact',
    { typed: { name: 'Ana', [typePath]: 'DNI', [numberPath]: '04567891' } },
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
      typed: { [numberPath]: '00000001' },
    },
    {
      identification: { type: 'DNI', number: '00000001', numberTemp: '00000001', dv: '3' },
      identificationObject: { type: 'DNI', number: '00000001', numberTemp: '00000001', dv: '3' },
      identificationObjectTemp: undefined,
      address: { ubigeoCode: '' },
    },
  ],
])('%s (%o) is sent as %o', (_, options, sent) => {
  // New and stored contacts differ in shape: a new one keeps `identificationObjectTemp`, a stored
  // one sends `identificationObject` with its old `dv` and an empty `ubigeoCode`. Undefined
  // properties count as absent here.
  expect(sentFields(contextOf('peru', peru, options), sent)).toEqual(sent);
});

/**
 * Found by its kind, not by its position, so that fields can be added before it.
 */
const [button] = peru.fields.identification.filter((field) => field.kind === 'button');
/**
 * The name and street are filled in so that the tests can see whether a lookup replaced or kept
 * them.
 */
const contextWith = (text: string) =>
  contextOf('peru', peru, { typed: { [numberPath]: text, name: 'Ana', 'address.address': 'Calle 1' } });

it.each([
  ['20456789123', 'Search RUC', false],
  ['30456789123', 'Search RUC', true],
  ['04567891', 'Search DNI', false],
  ['0456789', 'Search RUC', true],
])('for the number %s, the button "%s" is locked: %s', (text, caption, isLocked) => {
  // The type test narrows the label to a function; any other label would give false and fail the
  // comparison.
  expect(typeof button?.label === 'function' && button.label(contextWith(text))).toBe(caption);
  // "30456789123" has the length of a RUC but not its beginning, and "0456789" is one digit short
  // of a DNI, so both stay locked.
  expect(button!.locked!(contextWith(text))).toBe(isLocked);
});

/**
 * Waits until the lookup has finished and returns the context, whose record the button changes in
 * place.
 */
async function lookUp(text: string) {
  const context = contextWith(text);
  await button!.press(context);
  return context;
}

it('fills in the person found, keeps leading zeros of the number and replaces the whole address', async () => {
  // Contains neither street nor province, so anything left from the typed address would show up in
  // the comparison.
  vi.mocked(lookupContactByIdentification).mockResolvedValue({
    identification: '04567891',
    name: 'INÉS CABRERA',
    address: { department: 'Lima', city: 'Lince' },
  });
  const { record } = await lookUp('04567891');
  expect(lookupContactByIdentification).toHaveBeenCalledWith('04567891', 'DNI', 'peru');
  expect(record).toMatchObject({ name: 'INÉS CABRERA', identificationObjectTemp: dni });
  // The department lands in `state` and the city in `district`. "Calle 1" is gone, as the address
  // is replaced and not merged.
  expect(record.address).toEqual({ state: 'Lima', district: 'Lince' });
});

it.each([
  [401, {}, 'El RUC o DNI ingresado no existe'],
  [404, {}, 'El RUC o DNI ingresado no existe'],
  [undefined, undefined, 'El RUC o DNI ingresado no existe'],
  [400, { code: 429 }, 'You have exceeded the limit'],
])(
  'a lookup that fails with status %s and body %o shows an error and changes nothing',
  async (status, data, text) => {
    // The status may be undefined, as in the third row. In the last row the limit is recognised by
    // the code 429 in the body, although the status is 400.
    vi.mocked(lookupContactByIdentification).mockRejectedValue(new ServiceError('lookup', status, '', data));
    const { record } = await lookUp('20456789123');
    expect(presentAlertOnce).toHaveBeenCalledExactlyOnceWith(expect.stringContaining(text));
    // A 401 from this lookup means that the number was not found, so it must not log the user out.
    expect(expireSession).not.toHaveBeenCalled();
    expect(record).toMatchObject({ name: 'Ana', address: { address: 'Calle 1' } });
  },
);
