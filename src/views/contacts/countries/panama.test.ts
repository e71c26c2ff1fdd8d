/*
 * Checks Panama's contact rules from the outside: contexts are built from stored and typed values,
 * then the error, the sent fields or the record after a field change is compared. The first two
 * tests are tables whose rows feed the checks and the request body. The last two drive the change
 * handlers, which reset dependent values and load the check digit. All tests share the fetch stub
 * set at the top until the last one installs its own.
 */
import { expect, it, vi } from 'vitest';
import { setAt } from '@/forms/checks';
import { startTranslations } from '@/i18n';
import { changeField, contextOf, errorOf, sentFields } from '../testContext';
import panama from './panama';

vi.mock('@/shell/router', () => ({ router: { currentRoute: { value: { path: '/contacts-create' } } } }));
vi.mock('@/core/session', () => ({ expireSession: vi.fn() }));
// A request that never settles keeps a check digit lookup from changing the record while another
// test runs.
vi.stubGlobal('fetch', () => new Promise(() => undefined));

// Has to finish before the tests run, because they compare translated texts such as "The name is
// required".
await startTranslations();

const electronic = { electronicInvoicing: true };
const identity = 'identificationObjectTemp';
/**
 * Typed values are keyed by dotted path, so spreading a constant and repeating a path replaces
 * that one value: `{ ...taxpayer, [numberPath]: '' }` is a taxpayer with an empty number.
 */
const [numberPath, kindPath] = [`${identity}.number`, `${identity}.kindOfPerson`];
/**
 * Has a first name but no last name. That is an error without electronic invoicing and enough with
 * it.
 */
const person = { name: '', [kindPath]: 'PERSON_ENTITY', 'nameObject.firstName': 'Ana' };
const taxpayer = { thirdsType: 'TAXPAYER', [kindPath]: 'LEGAL_ENTITY', [numberPath]: '8-1-2' };
const foreigner = { thirdsType: 'FOREIGN', [numberPath]: 'PA1' };

// Some messages stay Spanish, except for field names ("first name").
it.each([
  [{}, {}, undefined],
  [{}, { name: '' }, 'The name is required'],
  [{}, { name: '', [kindPath]: 'PERSON_ENTITY' }, 'Recuerda que el first name es obligatorio'],
  [{}, person, 'Recuerda que los last name son obligatorios'],
  [{}, { ...person, 'nameObject.lastName': 'Ruiz' }, undefined],
  [electronic, {}, 'Recuerda que el tipo de receptor es obligatorio'],
  [electronic, { thirdsType: 'FINAL_CONSUMER', [kindPath]: 'PERSON_ENTITY' }, 'The name is required'],
  [electronic, { ...person, thirdsType: 'FINAL_CONSUMER' }, undefined],
  [electronic, { thirdsType: 'TAXPAYER' }, 'Recuerda que el tipo contribuyente es obligatorio'],
  [electronic, { ...taxpayer, [numberPath]: '' }, 'Recuerda que el RUC es obligatorio'],
  [electronic, taxpayer, 'Recuerda que la dirección es obligatoria'],
  [electronic, { ...taxpayer, 'address.address': 'Calle 50' }, 'Recuerda que el campo corregimiento'],
  [electronic, { ...taxpayer, 'address.address': 'Calle 50', 'address.township': 'Betania' }, undefined],
  [electronic, { thirdsType: 'FOREIGN' }, 'Recuerda que el Pasaporte es obligatorio'],
  [electronic, foreigner, 'Recuerda que el país es obligatorio'],
  [electronic, { ...foreigner, 'address.country': 'BRA' }, undefined],
  [electronic, { thirdsType: 'FOREIGN_COMPANY' }, 'Recuerda que el número de identificación es obligatorio'],
])('with the settings %o, the error for %o is: %s', (settings, typed, text) => {
  // The default name comes before `typed`, so a row with `name: ''` still tests the empty name.
  const message = errorOf(contextOf('panama', panama, { typed: { name: 'Sol', ...typed }, settings }));
  // Rows hold just a part of the message; `undefined` demands that there is no error at all.
  if (text) expect(message).toContain(text);
  else expect(message).toBeUndefined();
});

/**
 * The country is stored by name and the kind of person is filled in, so the record has to be
 * adapted on loading: "Brasil" becomes "BRA" and the kind is dropped.
 */
const foreignContact = {
  name: 'Sol',
  thirdsType: 'FOREIGN',
  identification: 'PA1',
  identificationObject: { number: 'PA1', kindOfPerson: 'PERSON_ENTITY' },
  address: { country: 'Brasil' },
};

it.each([
  [
    'a new person',
    { typed: { ...person, [numberPath]: '08-1', [`${identity}.dv`]: '05' } },
    {
      name: { firstName: 'Ana' },
      identificationObject: { number: '08-1', dv: '05', kindOfPerson: 'PERSON_ENTITY' },
      identificationObjectTemp: undefined,
    },
  ],
  [
    'a company',
    { typed: { name: 'Sol', [kindPath]: 'LEGAL_ENTITY' } },
    { name: 'Sol', nameString: 'Sol', nameObject: undefined },
  ],
  ['a contact without identification', { typed: { name: 'Sol' } }, { identificationObject: undefined }],
  [
    'a contact whose number was cleared',
    { stored: { identificationObject: { number: '8-1' } }, typed: { [numberPath]: '' } },
    { identificationObject: { number: '' } },
  ],
  [
    'a stored foreign contact',
    { stored: foreignContact },
    {
      name: 'Sol',
      identification: 'PA1',
      identificationObject: { number: 'PA1' },
      address: { country: 'BRA' },
    },
  ],
])('%s (%o) is sent as %o', (_, options, sent) => {
  // `toEqual` treats an undefined property like an absent one, so `identificationObject: { number:
  // 'PA1' }` also proves that no kind of person is sent.
  expect(sentFields(contextOf('panama', panama, options), sent)).toEqual(sent);
});

it('choosing another type of customer sets the kind of person and clears the country', () => {
  const context = contextOf('panama', panama, { stored: foreignContact });
  changeField(context, 'thirdsType', 'GOVERNMENT');
  expect(context.record).toMatchObject({
    identificationObjectTemp: { kindOfPerson: 'LEGAL_ENTITY' },
    address: { country: undefined },
  });
  // A taxpayer may be a company or a person, so the kind set for the government must not stay.
  changeField(context, 'thirdsType', 'TAXPAYER');
  expect(context.record.identificationObjectTemp.kindOfPerson).toBeUndefined();
  // Writes the digit directly, without a handler, so that the next change has something to clear.
  setAt(context.record, `${identity}.dv`, '05');
  changeField(context, 'thirdsType', 'FOREIGN_COMPANY');
  expect(context.record.identificationObjectTemp.dv).toBe('');
});

it('shows the check digit of the current number, never of an earlier one, and none after an error', async () => {
  // Holds one resolver for each request, in the order of the requests, so that the test can answer
  // them in another order.
  const responses: ((digit: string) => void)[] = [];
  const fetchMock = vi.fn(
    () =>
      new Promise<Response>((resolve) =>
        responses.push((checkDigit) => resolve(Response.json({ data: { body: { checkDigit } } }))),
      ),
  );
  vi.stubGlobal('fetch', fetchMock);
  const stored = { identificationObject: { number: '8-1', dv: '05', kindOfPerson: 'LEGAL_ENTITY' } };
  const context = contextOf('panama', panama, { stored });
  const digit = () => context.record.identificationObjectTemp.dv;

  changeField(context, numberPath, '8-12');
  // The digit "05" belonged to "8-1" and disappears at once, before any answer arrives.
  expect(digit()).toBe('');
  changeField(context, numberPath, '8-123');
  expect(fetchMock).toHaveBeenLastCalledWith(expect.stringMatching(/ruc=8-123&type=1$/), expect.anything());
  // Answers the second request, for "8-123", first.
  responses[1]!('33');
  await vi.waitFor(() => expect(digit()).toBe('33'));
  // The late answer for "8-12" must not replace the digit of the current number.
  responses[0]!('22');
  // Lets the pending promise callbacks run first. Waiting for "33" would succeed at once, as it is
  // already shown, and prove nothing.
  await new Promise((resolve) => setTimeout(resolve));
  expect(digit()).toBe('33');

  // Without a kind of person the request ends in `type=0`, whereas LEGAL_ENTITY gave `type=1`
  // above.
  setAt(context.record, kindPath, undefined);
  fetchMock.mockResolvedValueOnce(new Response('{}', { status: 429 }));
  changeField(context, numberPath, '9');
  expect(fetchMock).toHaveBeenLastCalledWith(expect.stringMatching(/type=0$/), expect.anything());
  await new Promise((resolve) => setTimeout(resolve));
  expect(digit()).toBe('');
});
