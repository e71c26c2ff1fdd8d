/*
 * Tests the Costa Rican rules for the first error shown and for the fields that are sent. The
 * address cases fill in one more part at a time, so they also fix the order in which missing parts
 * are reported.
 */
import { expect, it } from 'vitest';
import { startTranslations } from '@/i18n';
import { contextOf, errorOf, sentFields } from '../testContext';
import costaRica from './costaRica';

await startTranslations();

const [typePath, numberPath] = ['identificationObjectTemp.type', 'identificationObjectTemp.number'];
/**
 * The form calls the province `department` and the canton `city`, which is why the messages ask
 * for a "city".
 */
const [province, canton, district, street] = ['department', 'city', 'district', 'address'].map(
  (name) => `address.${name}`,
) as [string, string, string, string];
/**
 * `neighborhoodTemp` holds an entry like this in the form; `place` below expects only its name to
 * be sent.
 */
const neighborhood = { id: 1, value: 'Centro' };

// Some messages stay Spanish, except for field names ("first name").
it.each([
  [{ name: '' }, 'The name is required'],
  [{}, undefined],
  [{ [typePath]: 'CF' }, 'Recuerda que the tax ID es obligatoria'],
  [{ [typePath]: 'CF', [numberPath]: '012345678' }, 'sin ceros al inicio'],
  [{ [typePath]: 'CF', [numberPath]: '109870654' }, undefined],
  [{ [numberPath]: '109870654' }, 'Recuerda que el identification type es obligatorio'],
  [{ [province]: 'Centro' }, 'seleccionar un city'],
  [{ [province]: 'Centro', [canton]: 'Centro' }, 'seleccionar un district'],
  [{ [province]: 'Centro', [canton]: 'Centro', [district]: 'Centro' }, 'el campo address es obligatorio'],
  [{ [street]: 'Avenida 1' }, 'seleccionar una department'],
  [{ [province]: 'Centro', [canton]: 'Centro', [district]: 'Centro', [street]: 'Avenida 1' }, undefined],
])('the error for %o is: %s', (typed, expected) => {
  // The name comes first so that a case can replace it with an empty one.
  const message = errorOf(contextOf('costaRica', costaRica, { typed: { name: 'Sol', ...typed } }));
  if (expected) expect(message).toContain(expected);
  else expect(message).toBeUndefined();
});

/**
 * Letters and leading zeros are accepted here because PE isn't a numeric type.
 */
const passport = { type: 'PE', number: '00A123456' };
const place = { neighborhood: 'Centro', neighborhoodTemp: 'Centro' };

// The stored contact must keep its `dv`, and without an address `address` stays undefined instead
// of becoming an empty object.
it.each([
  [
    'a new contact',
    {
      typed: {
        [typePath]: 'PE',
        [numberPath]: '00A123456',
        'address.neighborhood': 'Centro',
        'address.neighborhoodTemp': neighborhood,
      },
    },
    {
      identification: undefined,
      identificationObject: passport,
      identificationObjectTemp: passport,
      ignoreRepeated: false,
      address: place,
    },
  ],
  [
    'a new contact without a number',
    {},
    { identificationObject: undefined, identificationObjectTemp: { type: '', number: '' } },
  ],
  [
    'a stored contact',
    { stored: { identification: '00A123456', identificationObject: { ...passport, dv: '1' } } },
    {
      identification: undefined,
      identificationObject: { ...passport, dv: '1' },
      identificationObjectTemp: undefined,
      ignoreRepeated: undefined,
      address: undefined,
    },
  ],
])('%s (%o) is sent as %o', (_, options, sent) => {
  expect(sentFields(contextOf('costaRica', costaRica, options), sent)).toEqual(sent);
});
