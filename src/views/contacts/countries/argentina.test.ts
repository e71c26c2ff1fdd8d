/*
 * Checks the Argentine contact rules from both ends: which error a draft gives first, and what is
 * sent for a valid one. Both tables build a context from the real rules, typed fields, settings
 * and a stored contact.
 */
import { expect, it } from 'vitest';
import { startTranslations } from '@/i18n';
import { contextOf, errorOf, sentFields } from '../testContext';
import argentina from './argentina';

await startTranslations();

const electronic = { electronicInvoicing: true };
/**
 * Typed fields are given by their path in the draft, and these two are needed often enough to have
 * names.
 */
const [typePath, numberPath] = ['identificationObjectTemp.type', 'identificationObjectTemp.number'];
const cuit = { [typePath]: 'CUIT', [numberPath]: '30-70987654-1' };
const withCondition = { ...cuit, ivaCondition: 'FINAL_CONSUMER' };
/**
 * Each of these constants adds to the one before, so that a case can stop right before the next
 * required field.
 */
const withCity = { ...withCondition, 'address.province': 'Salta', 'address.city': 'Orán' };

// The order of the errors matters. Electronic invoicing requires type, number, condition,
// province, city and street in turn, while other companies need only the condition, and a number
// once a type is chosen. The number '30-' is refused as a CUIT but accepted as a DNI.
it.each([
  [{}, {}, 'la condición de IVA es obligatoria'],
  [{}, { ivaCondition: 'FINAL_CONSUMER' }, undefined],
  [{}, { [typePath]: 'CUIT' }, 'el número de identificación es obligatorio'],
  [{}, { ...withCondition, [numberPath]: '30-' }, 'al principio ni al final'],
  [{}, { ...withCondition, [typePath]: 'DNI', [numberPath]: '30-' }, undefined],
  [electronic, {}, 'el tipo de identificación es obligatorio'],
  [electronic, { [typePath]: 'DNI' }, 'el número de identificación es obligatorio'],
  [electronic, { ...withCondition, [numberPath]: '30-' }, 'al principio ni al final'],
  [electronic, cuit, 'la condición de IVA es obligatoria'],
  [electronic, withCondition, 'la provincia es obligatoria'],
  [electronic, { ...withCondition, 'address.province': 'Salta' }, 'la localidad es obligatoria'],
  [electronic, withCity, 'el domicilio es obligatorio'],
  [electronic, { ...withCity, 'address.address': 'Calle 7' }, undefined],
])('with the settings %o, the error for %o is: %s', (settings, typed, text) => {
  // A name is typed in each case, so that the check for it can't hide the error under test.
  const message = errorOf(contextOf('argentina', argentina, { typed: { name: 'Sol', ...typed }, settings }));
  // Compares only a fragment of the message. A case without a text expects no error at all.
  if (text) expect(message).toContain(text);
  else expect(message).toBeUndefined();
});

/**
 * The leading zeros and the letters must arrive unchanged.
 */
const passport = { type: 'PASSPORT', number: '00AB1234', dv: '1' };

// A stored type is translated for sending, PASSPORT to PP and OTHER to OTRO, while
// `identificationObject` keeps the stored form. The number "Array" becomes empty.
it.each([
  [
    'a new contact',
    { typed: cuit },
    {
      identification: { type: 'CUIT', number: '30-70987654-1' },
      identificationObject: undefined,
      identificationObjectTemp: undefined,
    },
  ],
  ['a new contact without a number', {}, { identification: {} }],
  [
    'a stored contact',
    { stored: { identification: '00AB1234', identificationObject: passport } },
    { identification: { ...passport, type: 'PP' }, identificationObject: passport },
  ],
  [
    'a contact with the invalid number "Array"',
    { stored: { identificationObject: { type: 'OTHER', number: 'Array' } } },
    { identification: { type: 'OTRO', number: '' } },
  ],
])('%s (%o) is sent as %o', (_, options, sent) => {
  // `toEqual` treats a property that is `undefined` like an absent one, so `identification: {}`
  // also matches an object whose type and number are undefined.
  expect(sentFields(contextOf('argentina', argentina, options), sent)).toEqual(sent);
});
