/*
 * Runs the company form without a screen, against the sandbox app. A case creates an account,
 * loads its context and enters values through the same `onChange` hooks that the fields declare.
 * The first table then looks at the first problem that the country's checks report, the second at
 * the body that would be sent. Each case gets its own account and context, while the auth header
 * in storage is shared and overwritten by each load, so the cases have to run one after the other.
 */
import { expect, it, vi } from 'vitest';
import type { CountryVersion } from '@/core/company';
import { fetchCompanyDetails } from '@/core/company';
import { storage } from '@/core/storage';
import { firstProblem, setAt } from '@/forms/checks';
import { startTranslations } from '@/i18n';
import { sandbox } from '../../../sandbox/app';
import { bodyOf, type CompanyContext } from './company';
import { cardsOf, checksOf } from './companyFields';
import { loadCompanyContext } from './loadCompanyContext';

// Vitest hoists this call above the imports, so the modules that import the sinks get the mocked
// ones from the start.
vi.mock('@/core/analytics/sinks');
// Requests are answered by the sandbox app itself. Unlike the mock above, this stub isn't hoisted:
// it takes effect after the imports have run, so a module must not keep its own reference to
// `fetch` while it loads.
vi.stubGlobal('fetch', (url: string, init: RequestInit) => sandbox.request(url, init));

/**
 * What sets a case apart from the plain demo company. An empty object loads the demo company as it
 * is and enters nothing.
 */
interface Case {
  /** Replaces fields of the country's demo company. */
  stored?: object;
  /** Replaces feature flags of Colombia. */
  flags?: object;
  /** The entered values by field path. Those in an array are entered one after the other. */
  typed?: Record<string, unknown>;
}

/**
 * Enters a value as a user would: it is written to the record, then the hook of the field that is
 * shown for this path runs. The hook is awaited, because it may be asynchronous and the next value
 * must find its results.
 */
async function changeField(context: CompanyContext, path: string, value: unknown): Promise<void> {
  // Written before the field is searched and its hook runs, because both `when` and `onChange`
  // read the record.
  setAt(context.record, path, value);
  const fields = cardsOf(context.countryRules).flatMap((card) => card.fields);
  // A path alone isn't enough: Colombia declares `kindOfPerson` twice, once for the newer and once
  // for the older form, and `when` picks the one that is shown. A field without `when` counts as
  // shown. If none matches, the value is still set, but no hook runs.
  const field = fields.find((item) => 'path' in item && item.path === path && (item.when?.(context) ?? true));
  if (field && 'onChange' in field) await field.onChange?.(context);
}

/**
 * Creates a sandbox account for the country, signs in with its token, loads the company and the
 * form's context, and finally enters the typed values. The steps depend on each other in this
 * order.
 */
async function loadDemoContext(
  country: CountryVersion,
  { stored, flags, typed = {} }: Case,
): Promise<CompanyContext> {
  // Sent only if the case has flags. Otherwise the value below is `undefined`, which
  // `JSON.stringify` leaves out, so the sandbox gets no replacement at all.
  const remoteConfig = { settings: { country: { colombia: flags } } };
  const response = await sandbox.request('/sandbox/accounts', {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify({ country, company: stored, remoteConfig: flags && remoteConfig }),
  });
  // The two loads below get no token as an argument, so it has to be in storage before them.
  storage.write('ledmor_authHeader', `Bearer ${((await response.json()) as { jwt: string }).jwt}`);
  await fetchCompanyDetails();
  const context = await loadCompanyContext();
  // Wrapping and flattening lets one loop serve both forms: 'B' becomes ['B'], and
  // ['LEGAL_ENTITY', 'PERSON_ENTITY'] stays two entries. A bare `undefined` becomes [undefined],
  // so clearing a field is entered once, too. The paths are entered in the order in which the case
  // lists them, which matters when a type has to be chosen before its number.
  for (const [path, values] of Object.entries(typed))
    for (const value of [values].flat()) await changeField(context, path, value);
  return context;
}

// Awaited at the top level, because the checks translate parts of their messages and the expected
// texts contain those translations.
await startTranslations();

/**
 * Turns off the checks that apply only with electronic invoicing. Several cases repeat an input
 * that fails with it and expect no problem without it.
 */
const notElectronic = { settings: { electronicInvoicing: false, electronicInvoicingVersion: '' } };
/**
 * Switches Colombia to the older form, which takes its types and regimes from the app. That is why
 * the same stored regime is expected as 'Responsable del IVA' there and as 'COMMON_REGIME' in the
 * newer form.
 */
const olderFormFlags = { activateKindofPersonNationalityFE: false };
const [typePath, numberPath] = ['identificationObjectTemp.type', 'identificationObjectTemp.number'];
const panamaKindPath = 'identificationObjectTemp.kindOfPerson';
/**
 * Clears the number in both places where a company can hold it, together with the type. Such a
 * company can be saved as it is, but entering the number '5' without a type is refused.
 */
const withoutType = { ...notElectronic, identification: '', identificationObject: { type: '', number: '' } };

// Some messages stay Spanish, except for field names ("first name").
it.each<[CountryVersion, Case, string | undefined]>([
  ['colombia', { typed: { [numberPath]: '' } }, 'the tax ID es obligatoria'],
  ['colombia', { typed: { [numberPath]: '90-1' } }, 'debe ser un valor numérico'],
  ['colombia', { typed: { [numberPath]: '1234567890123456' } }, 'no more than 15 characters'],
  ['colombia', { typed: { kindOfPerson: 'PERSON_ENTITY' } }, 'el first name es obligatorio'],
  ['colombia', { typed: { [typePath]: 'PP', 'nameObject.firstName': 'Ana' } }, 'los last name son'],
  ['colombia', { typed: { regime: undefined } }, 'debes seleccionar un tax liability'],
  ['colombia', { typed: { email: '' } }, 'el campo email es obligatorio'],
  ['colombia', { typed: { 'address.address': '' } }, 'escribir una dirección'],
  ['colombia', { typed: { 'address.zipCode': '' } }, 'debe tener 6 dígitos'],
  ['colombia', { typed: { decimalPrecision: undefined } }, 'la precisión decimal es obligatoria'],
  ['colombia', { stored: { ...notElectronic, email: '' } }, undefined],
  ['colombia', { stored: withoutType }, undefined],
  ['colombia', { stored: withoutType, typed: { [numberPath]: '5' } }, 'identification type es obligatorio'],
  ['costaRica', { typed: { regime: undefined } }, 'el campo tax liability es obligatorio'],
  ['costaRica', { typed: { [numberPath]: '' } }, 'the tax ID es obligatoria'],
  ['costaRica', { typed: { [typePath]: 'CF' } }, 'un valor de 9 caracteres'],
  ['costaRica', { typed: { 'address.address': '' } }, 'el campo address es obligatorio'],
  ['costaRica', { stored: { address: { city: 'Escazu' } } }, undefined],
  ['costaRica', { stored: notElectronic, typed: { [numberPath]: '' } }, 'un valor sin guiones'],
  ['costaRica', { stored: notElectronic, typed: { 'address.address': '', email: '' } }, undefined],
  ['mexico', { typed: { [numberPath]: '' } }, 'Por favor completa the tax ID'],
  ['mexico', { typed: { 'address.colony': '' } }, 'Los campos de domicilio fiscal'],
  ['peru', { typed: { [numberPath]: '123456789012' } }, 'menos de 12 caracteres'],
  ['peru', { typed: { [numberPath]: '2051A' } }, 'debe ser numérica'],
  ['peru', { typed: { 'address.ubigeoCode': '15011' } }, 'contener 6 caracteres'],
  ['peru', { typed: { 'address.ubigeoCode': '' } }, undefined],
  ['argentina', { typed: { name: '' } }, 'la razón social es obligatoria'],
  ['argentina', { typed: { [numberPath]: '12' } }, '3 o más dígitos'],
  ['argentina', { typed: { numberIibb: '0' } }, 'el número IIBB es obligatorio'],
  ['argentina', { stored: { numberIibb: 0 } }, 'el número IIBB es obligatorio'],
  ['argentina', { stored: notElectronic, typed: { [numberPath]: '-12' } }, 'al principio ni al final'],
  ['argentina', { stored: notElectronic, typed: { [numberPath]: '', conditionIibb: undefined } }, undefined],
  ['argentina', { stored: notElectronic, typed: { activityStartDate: undefined } }, 'inicio de actividades'],
  ['panama', { typed: { phoneTemp: '' } }, 'el teléfono es obligatorio'],
  ['panama', { typed: { name: '' } }, 'la razón social es obligatoria'],
  ['panama', { typed: { [panamaKindPath]: 'PERSON_ENTITY' } }, 'el first name es obligatorio'],
  ['panama', { typed: { 'address.township': null } }, 'Provincia / Distrito / corregimiento'],
  ['panama', { stored: notElectronic, typed: { phoneTemp: '', [numberPath]: '' } }, undefined],
  ['kenya', { typed: { name: '' } }, 'The name is required'],
  ['spain', { typed: { name: '' } }, 'The name is required'],
  ['republicaDominicana', { typed: { name: '' } }, 'The name is required'],
  ['chile', { typed: { name: '' } }, undefined],
  ['usa', { typed: { name: '' } }, undefined],
])('in %s, the error for %o is: %s', async (country, changes, text) => {
  const context = await loadDemoContext(country, changes);
  // Only the first problem is compared, so a case also depends on the order of the country's
  // checks: an earlier check that fails would hide the expected one.
  const message = firstProblem(context, checksOf(context.countryRules))?.message;
  // A fragment is enough, as the messages are long. A case without a text expects the form to be
  // valid.
  if (text) expect(message).toContain(text);
  else expect(message).toBeUndefined();
});

/**
 * Replaces the kind and the name of the demo company, but not its identification. A case that
 * needs another type stores or enters it in addition.
 */
const person = {
  kindOfPerson: 'PERSON_ENTITY',
  nameObject: { firstName: 'Ana', secondName: '', lastName: 'Ruiz' },
  // Shows the search button.
  settings: { hasSeenFAJ43b: false },
};

/**
 * The main regime comes first in the list. Choosing B moves it to the front and gives B, A, while
 * clearing the regime removes the first entry and leaves B.
 */
const regimes = { regimes: ['A', 'B'] };

// The columns are the country, a description that is used only in the test's name, the changes,
// and the part of the body that matters.
it.each<[CountryVersion, string, Case, object]>([
  [
    'colombia',
    'a person',
    { stored: person },
    { name: person.nameObject, nameString: 'Panadería La Espiga S.A.S.', tempFiscalResp7: true },
  ],
  [
    'colombia',
    'a changed NIT',
    { typed: { [numberPath]: ' 123 ' } },
    { identificationObject: { type: 'NIT', number: '123', dv: '8', kindOfPerson: 'LEGAL_ENTITY' } },
  ],
  [
    'colombia',
    'a passport',
    { stored: person, typed: { [typePath]: 'PP', [numberPath]: 'AB1' } },
    { identificationObject: { type: 'PP', number: 'AB1', dv: '' }, kindOfPerson: 'PERSON_ENTITY' },
  ],
  [
    'colombia',
    'a person after a tap on "company" by mistake',
    {
      stored: { ...person, identificationObject: { type: 'CC', number: '1020304050', dv: '' } },
      typed: { kindOfPerson: ['LEGAL_ENTITY', 'PERSON_ENTITY'] },
    },
    { identificationObject: { type: 'CC', dv: '' }, kindOfPerson: 'PERSON_ENTITY' },
  ],
  [
    'colombia',
    'a company without a type of identification',
    { stored: withoutType },
    { identificationObject: {}, name: 'Panadería La Espiga S.A.S.' },
  ],
  [
    'colombia',
    'an empty nationality',
    { stored: { identificationObject: { nationalityKindOfPerson: '' } } },
    { identificationObject: { number: '900123456', nationalityKindOfPerson: undefined } },
  ],
  ['colombia', 'a regime', {}, { regime: 'COMMON_REGIME' }],
  ['colombia', 'a regime in the older form', { flags: olderFormFlags }, { regime: 'Responsable del IVA' }],
  [
    'colombia',
    'a regime that isn’t offered any more',
    { stored: { regime: 'Gran contribuyente' } },
    { regime: 'Gran contribuyente' },
  ],
  [
    'costaRica',
    'an address with a place that isn’t in the list',
    { stored: { address: { department: 'Nicoya' } } },
    { address: { department: 'Nicoya', city: 'Escazú' } },
  ],
  [
    'costaRica',
    'a changed province',
    { typed: { 'address.departmentTemp': { id: 4, value: 'Heredia' } } },
    { address: { department: 'Heredia', city: null, district: null, neighborhood: null } },
  ],
  ['mexico', 'a name in small letters', { typed: { name: 'El Yunque' } }, { name: 'EL YUNQUE' }],
  [
    'mexico',
    'a changed regime',
    { stored: regimes, typed: { regime: 'B' } },
    { regime: 'B', regimes: ['B', 'A'] },
  ],
  [
    'mexico',
    'a cleared regime',
    { stored: regimes, typed: { regime: undefined } },
    { regime: '', regimes: ['B'] },
  ],
  [
    'peru',
    'a changed number',
    { typed: { [numberPath]: '20' } },
    { identification: '20', regime: 'Régimen MYPE tributario' },
  ],
  [
    'peru',
    'a regime that sign-up stored as a code',
    { stored: { regime: 'NEW_RUS' } },
    { regime: 'Nuevo RUS' },
  ],
  ['panama', 'a regime that no field shows', { stored: { regime: 'NEW_RUS' } }, { regime: 'NEW_RUS' }],
  ['peru', 'a company without a regime', { stored: { regime: '' } }, { regime: undefined }],
  [
    'peru',
    'a cleared regime',
    { typed: { regime: undefined, [numberPath]: '' } },
    { identification: '', regime: '' },
  ],
  [
    'argentina',
    'an empty IIBB condition',
    { stored: { conditionIibb: '', identificationObject: { type: '' } } },
    { conditionIibb: undefined, identificationObject: { type: 'CUIT', number: '30-71234567-1' } },
  ],
  [
    'panama',
    'a changed kind of person',
    { typed: { [panamaKindPath]: 'PERSON_ENTITY' } },
    {
      identificationObject: {
        type: 'RUC',
        number: '155612345-2-2016',
        dv: '05',
        kindOfPerson: 'PERSON_ENTITY',
      },
    },
  ],
  [
    'chile',
    'a company with activities',
    { stored: { economicActivities: ['1'] } },
    { economicActivities: undefined },
  ],
  ['usa', 'an unchanged phone', { stored: { phone: '+1305' } }, { phone: '+1305', phoneTemp: '305' }],
  ['usa', 'a changed phone', { typed: { phoneTemp: '305' } }, { phone: '+1 305' }],
  ['usa', 'a cleared phone', { typed: { phoneTemp: '' } }, { phone: '' }],
  ['usa', 'a precision of 0', { stored: { decimalPrecision: 0 } }, { decimalPrecision: 0 }],
  ['usa', 'an empty precision', { stored: { decimalPrecision: '' } }, { decimalPrecision: null }],
])('in %s, %s (%o) is sent as %o', async (country, _, changes, sent) => {
  // Keys that aren't listed are ignored, also in nested objects. Arrays such as `regimes` have to
  // match in length and order.
  expect(bodyOf(await loadDemoContext(country, changes))).toMatchObject(sent);
});

// One context goes through all the steps, so each expectation builds on the choices before it.
it('choosing a type of identification or a kind of person adapts the other, and decides which name fields are shown', async () => {
  const context = await loadDemoContext('colombia', { stored: person });
  const { record } = context;
  // A function, because `when` depends on the record and has to be evaluated again after each
  // change. The first card holds the identity fields; the pattern finds `name`, `tradeName` and
  // the paths in `nameObject`.
  const nameFields = () =>
    cardsOf(context.countryRules)[0]!.fields.flatMap((field) =>
      'path' in field && /name/i.test(field.path) && (field.when?.(context) ?? true) ? field.path : [],
    );
  const parts = ['nameObject.firstName', 'nameObject.secondName', 'nameObject.lastName'];
  await changeField(context, typePath, 'CC');
  // CC isn't a NIT, so the kind stays a person. The parts replace `name`, and `tradeName` is
  // hidden, because it is shown only for a NIT.
  expect([record.kindOfPerson, ...nameFields()]).toEqual(['PERSON_ENTITY', ...parts]);
  await changeField(context, 'kindOfPerson', 'LEGAL_ENTITY');
  // A legal entity forces the type from CC to NIT, which brings back the single name and the trade
  // name.
  expect([record.identificationObjectTemp.type, ...nameFields()]).toEqual(['NIT', 'name', 'tradeName']);
  // Persons can have a NIT, too, so the type stays if the tax register finds a person.
  await changeField(context, numberPath, '1020304050');
  // A button has no path, so `changeField` can't reach it. It is found by its kind and pressed
  // directly.
  const search = cardsOf(context.countryRules)[0]!.fields.find(({ kind }) => kind === 'button');
  if (search?.kind === 'button') await search.press(context);
  // The lookup turns the kind back into a person, but it sets a type only for legal entities.
  expect(record).toMatchObject({ kindOfPerson: 'PERSON_ENTITY', identificationObjectTemp: { type: 'NIT' } });
});

// `draftOf` compares the stored name with the email address and empties the name if they are
// equal, so that the address isn't offered as a company name. The address itself has to stay.
it('the name field is empty if the stored name is only the owner’s email address', async () => {
  const email = 'ana@sol.example';
  const { record } = await loadDemoContext('usa', { stored: { email, name: email } });
  expect(record).toMatchObject({ email, name: '' });
});
