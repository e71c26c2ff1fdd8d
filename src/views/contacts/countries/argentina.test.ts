import { expect, it } from 'vitest';
import { startTranslations } from '@/i18n';
import { contextOf, refusalOf, sentLike } from '../testContext';
import argentina from './argentina';

await startTranslations();

const electronic = { electronicInvoicing: true };
const [type, number] = ['identificationObjectTemp.type', 'identificationObjectTemp.number'];
const cuit = { [type]: 'CUIT', [number]: '30-70987654-1' };
const taxed = { ...cuit, ivaCondition: 'FINAL_CONSUMER' };
const placed = { ...taxed, 'address.province': 'Salta', 'address.city': 'Orán' };

it.each([
  [{}, {}, 'la condición de IVA es obligatoria'],
  [{}, { ivaCondition: 'FINAL_CONSUMER' }, undefined],
  [{}, { [type]: 'CUIT' }, 'el número de identificación es obligatorio'],
  [{}, { ...taxed, [number]: '30-' }, 'al princio ni al final'],
  [{}, { ...taxed, [type]: 'DNI', [number]: '30-' }, undefined],
  [electronic, {}, 'el tipo de identificación es obligatorio'],
  [electronic, { [type]: 'DNI' }, 'el número de identificación es obligatorio'],
  [electronic, { ...taxed, [number]: '30-' }, 'al principio ni al final'],
  [electronic, cuit, 'la condición de IVA es obligatoria'],
  [electronic, taxed, 'la provincia es obligatoria'],
  [electronic, { ...taxed, 'address.province': 'Salta' }, 'la localidad es obligatoria'],
  [electronic, placed, 'el domicilio es obligatorio'],
  [electronic, { ...placed, 'address.address': 'Calle 7' }, undefined],
])('with %o, %o is refused with %s', (settings, typed, text) => {
  const refusal = refusalOf(
    contextOf('argentina', argentina, { typed: { name: 'Sol', ...typed }, settings }),
  );
  if (text) expect(refusal).toContain(text);
  else expect(refusal).toBeUndefined();
});

const passport = { type: 'PASSPORT', number: '00AB1234', dv: '1' };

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
  ['a new one without a number', {}, { identification: {} }],
  [
    'a stored contact',
    { stored: { identification: '00AB1234', identificationObject: passport } },
    { identification: { ...passport, type: 'PP' }, identificationObject: passport },
  ],
  [
    'a number that got lost',
    { stored: { identificationObject: { type: 'OTHER', number: 'Array' } } },
    { identification: { type: 'OTRO', number: '' } },
  ],
])('%s is sent in its own shape', (_, how, sent) => {
  expect(sentLike(contextOf('argentina', argentina, how), sent)).toEqual(sent);
});
