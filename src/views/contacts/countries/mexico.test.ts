/*
 * Tests the Mexican rules: required fields, the values sent, the effect of switching between
 * national and foreign, and the choices offered for a tax number. Several outcomes depend on the
 * company's `stampVersion`, so those cases pass settings along with the record. The generic
 * foreign number and zip code are written out here, so a change to them in the rules must be made
 * here as well.
 */
import { expect, it } from 'vitest';
import type { Choice } from '@/forms/fields';
import { startTranslations } from '@/i18n';
import type { TaxRegime } from '@/services/lookups';
import { changeField, contextOf, errorOf, sentFields } from '../testContext';
import mexico from './mexico';

await startTranslations();

const numberPath = 'identificationObjectTemp.number';
/**
 * The least that passes when no setting asks for more.
 */
const requiredFields = { name: 'Sol', regime: 'NO_REGIME' };

// The two bad numbers sit just outside the limits: 'ABC010203D4' has 11 characters and
// 'ABCD010203EF45' has 14.
it.each([
  [{}, {}, 'The name is required'],
  [{}, { ...requiredFields, [numberPath]: 'ABC010203D4' }, 'el campo tax ID no puede contener menos de 12'],
  [{}, { ...requiredFields, [numberPath]: 'ABCD010203EF45' }, 'tampoco mayor que 13 dígitos'],
  [{}, { name: 'Sol' }, 'régimen fiscal es obligatorio'],
  [{}, requiredFields, undefined],
  [{ canStampInvoices: true }, requiredFields, 'código postal es obligatorio'],
  [{ stampVersion: '3.2' }, requiredFields, 'estado es obligatorio'],
  [
    { canStampInvoices: true, stampVersion: '3.2' },
    { ...requiredFields, 'address.zipCode': '03100', 'address.state': 'Jalisco' },
    undefined,
  ],
])('with the settings %o, the error for %o is: %s', (settings, typed, text) => {
  const message = errorOf(contextOf('mexico', mexico, { typed, settings }));
  if (text) expect(message).toContain(text);
  else expect(message).toBeUndefined();
});

const foreignContact = {
  name: 'Sol',
  identification: 'XEXX010101000',
  thirdType: 'FOREIGN',
  address: { country: 'USA', zipCode: '90210' },
};
const cfdiVersion33 = { stampVersion: '3.3' };

// Under version 3.3 the number decides the country: the generic one keeps 'USA', while
// 'HPA990101AB2' moves the contact to 'MEX' and leaves its zip code alone. The last contact is
// foreign, so its missing country isn't filled in.
it.each([
  [
    'a new contact',
    { typed: { ...requiredFields, [numberPath]: 'hpa990101ab2' } },
    {
      name: 'SOL',
      identification: 'HPA990101AB2',
      identificationObjectTemp: undefined,
      thirdType: 'NATIONAL',
      address: { country: 'MEX' },
      regimeObject: undefined,
    },
  ],
  [
    'a contact of a company that invoices electronically',
    { typed: requiredFields, settings: { electronicInvoicing: true } },
    { regimeObject: ['NO_REGIME'], identification: undefined },
  ],
  [
    'a foreign contact',
    { stored: foreignContact, settings: cfdiVersion33 },
    { ...foreignContact, name: 'SOL' },
  ],
  [
    'a foreign contact with a Mexican number',
    { stored: { ...foreignContact, identification: 'HPA990101AB2' }, settings: cfdiVersion33 },
    { address: { country: 'MEX', zipCode: '90210' } },
  ],
  [
    'a contact without a country, which the user can’t choose',
    { stored: { name: 'Sol' }, settings: { stampVersion: '4.0' } },
    { address: { country: 'MEX' } },
  ],
  ['a foreign contact without a country', { stored: { thirdType: 'FOREIGN' } }, { address: undefined }],
])('%s (%o) is sent as %o', (_, options, sent) => {
  expect(sentFields(contextOf('mexico', mexico, options), sent)).toEqual(sent);
});

// Only the stored contact is expected to get the generic zip code.
it.each([
  ['a new contact', undefined, {}],
  ['a stored contact', foreignContact, { zipCode: '83280' }],
])('%s gets the generic tax number while its type is foreign', (_, stored, expectedZipCode) => {
  const context = contextOf('mexico', mexico, { stored });
  changeField(context, 'thirdType', 'FOREIGN');
  changeField(context, 'address.country', 'USA');
  expect(context.record.identificationObjectTemp.number).toBe('XEXX010101000');
  expect(context.record.address).toMatchObject({ country: 'USA', ...expectedZipCode });
  changeField(context, 'thirdType', 'NATIONAL');
  expect(context.record.identificationObjectTemp.number).toBe('');
  // No `stampVersion` is set, so a national contact can't choose its country and 'USA' goes back
  // to 'MEX'. `toEqual` treats an undefined zip code like a missing one, so this fits both cases.
  expect(context.record.address).toEqual({ country: 'MEX', zipCode: undefined });
});

it('keeps a Mexican tax number when the type changes to national', () => {
  const stored = { identification: 'HPA990101AB2', address: { country: 'MEX', zipCode: '03100' } };
  const context = contextOf('mexico', mexico, { stored });
  // Neither the number nor the zip code is the generic one, so the switch must leave both.
  changeField(context, 'thirdType', 'NATIONAL');
  expect(sentFields(context, stored)).toEqual(stored);
});

function selectableOptions(context: ReturnType<typeof contextOf>, path: string): unknown[] {
  const { identification, taxes = [], address } = mexico.fields;
  const field = [...identification, ...taxes, ...address].find(
    (item) => 'path' in item && item.path === path,
  );
  // Also covers a path that isn't found, and narrows the type so that `options` can be called.
  if (field?.kind !== 'select') throw new Error(`${path} is not a select`);
  // The cast holds only if the context has its lists; for regimes that aren't loaded, a function
  // comes back instead.
  const options = field.options(context) as Choice[];
  return options.filter(({ disabled }) => !disabled).map(({ value }) => value);
}

it('offers the regimes and CFDI uses that the tax number allows, in the order of the service', () => {
  const keys = ['LEASEHOLD_REGIME', 'SIMPLIFIED_REGIME', 'PRIMARY_SECTOR_REGIME', 'NO_REGIME'];
  const regimes = keys.map((key): TaxRegime => ({ key, value: key }));
  const withNumber = (text: string) =>
    contextOf('mexico', mexico, {
      typed: { [numberPath]: text, regime: 'LEASEHOLD_REGIME' },
      lists: { regimes },
    });
  // The numbers have 12, 13 and 3 characters, so each one leads to a different set of regimes.
  const [company, person, incomplete] = ['HPA990101AB2', 'DUMA850312AB1', 'HPA'].map(withNumber);
  expect(selectableOptions(company!, 'regime')).toEqual([
    'SIMPLIFIED_REGIME',
    'PRIMARY_SECTOR_REGIME',
    'NO_REGIME',
  ]);
  expect(selectableOptions(person!, 'regime')).toEqual([
    'LEASEHOLD_REGIME',
    'SIMPLIFIED_REGIME',
    'NO_REGIME',
  ]);
  expect(selectableOptions(incomplete!, 'regime')).toEqual(['SIMPLIFIED_REGIME']);
  // This regime isn't allowed for 12 characters, but working out the choices must not change the
  // record.
  expect(company!.record.regime).toBe('LEASEHOLD_REGIME');
  expect(selectableOptions(company!, 'cfdiUse')).not.toContain('D01');
  expect(selectableOptions(person!, 'cfdiUse')).toContain('D01');
  // 'MEX' is the record's own country here and still can't be picked.
  expect(selectableOptions(person!, 'address.country')).not.toContain('MEX');
});
