/*
 * Runs the Colombian rules through form contexts to fix three things: which error comes first,
 * which fields are sent, and what a change of type or kind sets. The shared records at the top are
 * spread into the cases, so one edit there alters several tests. Some cases depend on details of
 * those records, such as a number with a leading zero or a check digit that differs from the
 * calculated one.
 */
import { expect, it } from 'vitest';
import { firstProblem } from '@/forms/checks';
import { startTranslations } from '@/i18n';
import { changeField, contextOf, errorOf, sentFields } from '../testContext';
import colombia from './colombia';

// The expected messages contain translated field names, so the translations must be loaded before
// a case runs.
await startTranslations();

const electronic = { electronicInvoicing: true };
const [typePath, numberPath] = ['identificationObjectTemp.type', 'identificationObjectTemp.number'];
const names = { 'nameObject.firstName': 'Ana', 'nameObject.lastName': 'Ruiz' };
const person = { [typePath]: 'CC', [numberPath]: '0123', ...names };
/**
 * Has no kind or regime, so that the checks for a NIT can be reached one by one.
 */
const company = { name: 'Sol', [typePath]: 'NIT', [numberPath]: '900123456' };
const legalEntity = { kindOfPerson: 'LEGAL_ENTITY', regime: 'COMMON_REGIME' };

// Some messages stay Spanish, except for field names ("first name").
it.each([
  [{}, {}, 'The name is required'],
  [{}, { name: 'Sol' }, undefined],
  [electronic, { name: 'Sol' }, 'Recuerda que el identification type es obligatorio'],
  [{}, { [typePath]: 'PP' }, 'Recuerda que el first name es obligatorio'],
  [{}, { [typePath]: 'PP', ...names }, undefined],
  [electronic, { [typePath]: 'PP', ...names }, 'Recuerda que the tax ID es obligatoria'],
  [{}, { [typePath]: 'CC', ...names }, 'Recuerda que the tax ID es obligatoria'],
  [{}, { ...person, [numberPath]: '12-3' }, 'debe ser un valor numérico'],
  [{}, { ...company, [numberPath]: '1234567890123456' }, 'no more than 15 characters'],
  [{}, company, 'debes seleccionar un type of person'],
  [{}, { ...company, kindOfPerson: 'LEGAL_ENTITY' }, 'debes seleccionar un tax liability'],
  [electronic, { ...company, ...legalEntity, 'address.department': 'Arauca' }, 'Debes incluir la dirección'],
  [electronic, { ...company, ...legalEntity, 'address.address': 'Calle 1' }, 'Debes incluir la dirección'],
  [{}, { ...company, ...legalEntity, 'address.address': 'Calle 1', 'address.zipCode': '05001' }, '6 dígitos'],
  [electronic, { ...person, [numberPath]: '0123 ', 'address.zipCode': '050012' }, undefined],
])('with the settings %o, the error for %o is: %s', (settings, typed, text) => {
  const message = errorOf(contextOf('colombia', colombia, { typed, settings }));
  // A case without a text expects that no check fails.
  if (text) expect(message).toContain(text);
  else expect(message).toBeUndefined();
});

it.each([
  ['address.address', 'address.departmentTemp'],
  ['address.department', 'address.address'],
])('an address with only %s shows the error at %s', (given, missing) => {
  // The company is complete apart from its address, so the first problem can only come from the
  // address parts.
  const typed = { ...company, ...legalEntity, [given]: 'Arauca' };
  const context = contextOf('colombia', colombia, { typed, settings: electronic });
  // A missing department is reported at its select, `departmentTemp`, not at the field that stores
  // the name.
  expect(firstProblem(context, colombia.checks!)?.path).toBe(missing);
});

/**
 * The calculated check digit for 900123456 is 8, so the expected '9' in the unchanged case shows
 * that the stored digit is kept.
 */
const storedCompany = {
  name: 'Sol',
  identification: '900123456',
  identificationObject: { type: 'NIT', number: '900123456', dv: '9' },
  ...legalEntity,
  fiscalResponsabilities: [
    { id: '5', value: '' },
    { id: '12', value: '' },
  ],
};

// Each case names only the fields it is about. For the changed NIT 123, the weights 3, 7 and 13
// from the right give 3×3 + 2×7 + 1×13 = 36; 36 leaves 3 when divided by 11, and 11 − 3 = 8. The
// new person shows that a typed legal entity is overruled by the type CC.
it.each([
  [
    'a new person',
    { typed: { ...person, ...legalEntity } },
    {
      name: { firstName: 'Ana', lastName: 'Ruiz' },
      identificationObject: { type: 'CC', number: '0123' },
      kindOfPerson: 'PERSON_ENTITY',
      regime: 'SIMPLIFIED_REGIME',
      ignoreRepeated: false,
      term: undefined,
    },
  ],
  [
    'a new company',
    { typed: { ...company, [numberPath]: ' 900123456 ', ...legalEntity, fiscalResponsabilities: ['7'] } },
    {
      name: 'Sol',
      nameObject: undefined,
      identificationObject: { type: 'NIT', number: '900123456' },
      identificationObjectTemp: { type: 'NIT', number: '900123456' },
      ...legalEntity,
      fiscalResponsabilities: ['7'],
      tempFiscalResp7: true,
    },
  ],
  [
    'an unchanged company',
    { stored: storedCompany },
    {
      identification: undefined,
      identificationObject: { type: 'NIT', number: '900123456', dv: '9' },
      identificationObjectTemp: undefined,
      fiscalResponsabilities: ['5', '12'],
      ignoreRepeated: undefined,
      term: { id: '' },
    },
  ],
  [
    'a company with a changed NIT',
    { stored: storedCompany, typed: { [numberPath]: '123' } },
    { identificationObject: { type: 'NIT', number: '123', dv: '8' } },
  ],
  [
    'a company with a changed type',
    { stored: storedCompany, typed: { [typePath]: 'CC' } },
    { identificationObject: { type: 'CC', number: '900123456' } },
  ],
  [
    'a company without a type',
    {
      stored: { ...storedCompany, kindOfPerson: '', regime: '' },
      typed: { [typePath]: '', kindOfPerson: '' },
    },
    {
      name: 'Sol',
      identificationObject: { number: '900123456' },
      kindOfPerson: undefined,
      regime: undefined,
    },
  ],
])('%s (%o) is sent as %o', (_, options, sent) => {
  expect(sentFields(contextOf('colombia', colombia, options), sent)).toEqual(sent);
});

it('choosing the type NIT sets the kind and the regime of a company, but a stored regime stays', () => {
  const context = contextOf('colombia', colombia);
  changeField(context, typePath, 'NIT');
  expect(context.record).toMatchObject(legalEntity);
  // Choosing a kind would give a new contact the common regime; here the stored one must survive.
  const storedContext = contextOf('colombia', colombia, {
    stored: { ...storedCompany, regime: 'SIMPLIFIED_REGIME' },
  });
  changeField(storedContext, 'kindOfPerson', 'PERSON_ENTITY');
  expect(storedContext.record.regime).toBe('SIMPLIFIED_REGIME');
});
