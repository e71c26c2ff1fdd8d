/*
 * Checks the Dominican contact rules by comparing the first error for typed values and the
 * identification fields that are sent. The error table runs with and without electronic invoicing,
 * which adds required fields. The second table shows that new and stored contacts send their
 * identification in different shapes.
 */
import { expect, it } from 'vitest';
import { startTranslations } from '@/i18n';
import { contextOf, errorOf, sentFields } from '../testContext';
import republicaDominicana from './republicaDominicana';

await startTranslations();

const electronic = { electronicInvoicing: true };
const [typePath, numberPath] = ['identificationObjectTemp.type', 'identificationObjectTemp.number'];
/**
 * The number begins with zeros, so a conversion to a numeric value would show up as a wrong
 * length.
 */
const rnc = { [typePath]: 'RNC', [numberPath]: '001234567' };
/**
 * Each constant from here on adds one more required value to the one before. A row with electronic
 * invoicing therefore fails at exactly the next value: with the street given, the province is
 * demanded.
 */
const withEmail = { ...rnc, email: 'sol@cliente.example' };
const withStreet = { ...withEmail, 'address.description': 'Av. Duarte 87' };
const withProvince = { ...withStreet, 'address.province': 'Duarte' };

// Number formats are checked in both modes. "12345678A" has the 9 characters of an RNC but a
// letter, the CED has 10 digits instead of 11, and the IE has 13 characters where 12 are allowed.
// An IE without a number is an error just with electronic invoicing.
it.each([
  [{}, {}, undefined],
  [{}, { [typePath]: 'RNC' }, 'tipo de documento RNC el campo número RNC es obligatorio'],
  [{}, { [typePath]: 'CED' }, 'tipo de documento Cédula el campo número Cédula es obligatorio'],
  [{}, { [typePath]: 'IE' }, undefined],
  [{}, { [typePath]: 'IE', [numberPath]: '00X9876543210' }, 'tamaño máximo de 12 caracteres'],
  [{}, { ...rnc, [numberPath]: '12345678A' }, 'el Número RNC debe ser un valor numérico de 9 dígitos'],
  [
    {},
    { [typePath]: 'CED', [numberPath]: '0011234567' },
    'el Número Cédula debe ser un valor numérico de 11 dígitos',
  ],
  [{}, rnc, undefined],
  [electronic, {}, 'el tipo de identificación es obligatorio'],
  [electronic, { [typePath]: 'RNC' }, 'el campo Número RNC es obligatorio'],
  [electronic, { [typePath]: 'IE' }, 'el campo Número es obligatorio'],
  [electronic, rnc, 'correo electrónico es obligatorio'],
  [electronic, withEmail, 'la dirección es obligatoria'],
  [electronic, withStreet, 'la provincia es obligatoria'],
  [electronic, withProvince, 'el municipio es obligatorio'],
  [electronic, { ...withProvince, 'address.municipality': 'Arenoso' }, undefined],
])('with the settings %o, the error for %o is: %s', (settings, typed, text) => {
  const message = errorOf(
    contextOf('republicaDominicana', republicaDominicana, { typed: { name: 'Sol', ...typed }, settings }),
  );
  // The comparison respects case, which tells "campo número RNC" from the "campo Número RNC" of
  // electronic invoicing.
  if (text) expect(message).toContain(text);
  else expect(message).toBeUndefined();
});

const identity = { type: 'RNC', number: '001234567' };
/**
 * The digit `dv` has no typed counterpart here, so the test shows that saving keeps it.
 */
const stored = { identification: '001234567', identificationObject: { ...identity, dv: '1' } };

it.each([
  [
    'a new contact',
    { typed: rnc },
    { identificationObject: identity, identificationObjectTemp: { ...identity, numberTemp: '001234567' } },
  ],
  [
    'a stored contact',
    { stored },
    {
      identification: undefined,
      identificationObject: { ...identity, dv: '1', numberTemp: '001234567' },
      identificationObjectTemp: undefined,
    },
  ],
])('%s (%o) is sent as %o', (_, options, body) => {
  // `toEqual` equates undefined with absent: a stored contact must send no value for
  // `identification`, although the record was loaded with one.
  expect(sentFields(contextOf('republicaDominicana', republicaDominicana, options), body)).toEqual(body);
});
