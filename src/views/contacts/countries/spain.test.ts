/*
 * Tests the Spanish rules for contacts: the first error of a form, the fields that are sent, and
 * the effect of another identification type on the address. `contextOf` builds the contexts
 * without requests, and `errorOf` and `sentFields` read the outcome. Within a type, the rows of
 * the first table fill in more and more fields, so that the next check comes to light.
 */
import { expect, it } from 'vitest';
import { startTranslations } from '@/i18n';
import { changeField, contextOf, errorOf, sentFields } from '../testContext';
import spain from './spain';

// The expected texts contain translated labels, such as "identification type", so the translations
// have to be ready before the tests run.
await startTranslations();

/**
 * The typed values are keyed by field path, so these serve as computed keys in the tables below.
 */
const [typePath, numberPath] = ['identificationObjectTemp.type', 'identificationObjectTemp.number'];
const getafe = { id: '1', value: 'Getafe', provinceValue: 'Madrid' };
/**
 * Fits the NIF pattern: the letter B, the seven digits 0123456 and a final 7. The row with
 * "B0123456" is one character short and fails.
 */
const nif = { [typePath]: 'NIF', [numberPath]: 'B01234567' };
/**
 * A foreign number has no pattern. "00-7" passes because it isn't empty and has no more than 50
 * characters.
 */
const foreigner = { [typePath]: 'EXT', [numberPath]: '00-7' };

// Some messages stay Spanish, except for field names ("first name").
it.each([
  [{ name: '' }, 'The name is required'],
  [{}, 'Recuerda que el identification type es obligatorio'],
  [{ [typePath]: 'DNI', [numberPath]: '0123456789' }, 'no puede exceder los 9 dígitos'],
  [{ [typePath]: 'DNI' }, 'El DNI no es válido'],
  [{ [typePath]: 'DNI', [numberPath]: '0123456L' }, 'El DNI no es válido'],
  [{ [typePath]: 'DNI', [numberPath]: '01234567l' }, undefined],
  [{ [typePath]: 'NIE', [numberPath]: '01234567L' }, 'El NIE no es válido'],
  [{ [typePath]: 'NIE', [numberPath]: 'X0123456L' }, undefined],
  [{ [typePath]: 'NIF', [numberPath]: 'B0123456' }, 'El NIF no es válido'],
  [nif, 'El campo Municipio / Provincia es obligatorio'],
  [{ ...nif, 'address.city': 'Getafe' }, 'El campo Municipio / Provincia es obligatorio'],
  [{ ...nif, 'address.cityTemp': getafe }, 'El campo Dirección es obligatorio'],
  [{ ...nif, 'address.cityTemp': getafe, 'address.address': 'Calle 1' }, undefined],
  [{ [typePath]: 'EXT', [numberPath]: '1'.repeat(51) }, 'tipo de documento es extranjero'],
  [{ [typePath]: 'EXT' }, 'El documento extranjero no es válido'],
  [foreigner, 'El campo Ciudad es obligatorio'],
  [{ ...foreigner, 'address.city': 'Lyon' }, 'El campo País es obligatorio'],
  [{ ...foreigner, 'address.city': 'Lyon', 'address.country': 'Francia' }, undefined],
])('the error for %o is: %s', (typed, text) => {
  // The row's values come after the default name, so the first row can replace "Sol" with an empty
  // name. The other rows need the default to get past the check of the name.
  const message = errorOf(contextOf('spain', spain, { typed: { name: 'Sol', ...typed } }));
  if (text) expect(message).toContain(text);
  else expect(message).toBeUndefined();
});

const identity = { type: 'NIF', number: 'B01234567' };

it.each([
  [
    'a new contact',
    { typed: { ...nif, 'address.city': 'Getafe', 'address.cityTemp': getafe } },
    {
      identification: undefined,
      identificationObject: identity,
      identificationObjectTemp: identity,
      address: {
        city: 'Getafe',
        province: 'Madrid',
        cityTemp: getafe,
        cityTempString: 'Getafe, Madrid',
      },
    },
  ],
  [
    'a stored contact',
    { stored: { identification: 'B01234567', identificationObject: { ...identity, dv: '1' } } },
    { identification: 'B01234567', identificationObject: identity, identificationObjectTemp: identity },
  ],
  [
    'a contact in a foreign city with the name of a Spanish one',
    { typed: { ...foreigner, 'address.city': 'Getafe', 'address.cityTemp': getafe } },
    { address: { city: 'Getafe' } },
  ],
])('%s (%o) is sent as %o', (_, options, sent) => {
  // `sentFields` picks just the names in `sent`, so other fields of the body aren't compared.
  // `toEqual` ignores undefined members, which is why the foreign contact may have `cityTemp:
  // undefined` in its address.
  expect(sentFields(contextOf('spain', spain, options), sent)).toEqual(sent);
});

it('choosing another type of identification clears the address', () => {
  const address = { address: 'Calle 1', city: 'Getafe', province: 'Madrid' };
  const context = contextOf('spain', spain, { stored: { identificationObject: identity, address } });
  // Sets the type and then runs the field's `onChange`, as a choice in the form would. That
  // handler is what empties the address.
  changeField(context, typePath, 'EXT');
  expect(context.record.address).toEqual({});
});
