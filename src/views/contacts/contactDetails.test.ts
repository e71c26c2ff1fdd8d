/*
 * Checks the rows of the contact details as plain text, country by country. Each case loads the
 * real rules of its country and passes their `detail` part to `detailRows` or `commercialRows`,
 * and `textsOf` flattens the result into strings that are easy to compare. The last test opens the
 * links of a person against a replaced `location`.
 */
import { expect, it, vi } from 'vitest';
import type { CountryVersion } from '@/core/company';
import { startTranslations } from '@/i18n';
import { commercialRows, detailRows, personRow } from './contactDetails';
import type { Contact } from './contactsService';
import { loadContactRules } from './countries';

// The expected rows contain translated labels, so the translations must be ready before a test
// runs.
await startTranslations();

/**
 * Joins the heading and lines of a row, as in 'Tax ID | 900345672 - 5'. The cast holds because the
 * rows compared here have only text lines, whereas those of `personRow` are objects.
 */
const textsOf = (rows: ReturnType<typeof detailRows>) =>
  rows.map(({ heading, lines }) => [heading, ...(lines as string[])].join(' | '));

// Each case has a country, the fields that matter and all the rows expected from them. Some cases
// show what is left out: in Mexico, a street without a country gives no address row, and in the
// USA neither does a province alone.
it.each<[CountryVersion, Partial<Contact>, string[]]>([
  [
    'colombia',
    {
      identificationObject: { type: 'NIT', number: '900345672', dv: '5' },
      kindOfPerson: 'LEGAL_ENTITY',
      fiscalResponsabilities: [{ id: '5', value: 'Renta' }],
      address: { city: 'Cali' },
    },
    [
      'Identification type | Número de identificación tributaria',
      'Tax ID | 900345672 - 5',
      'Type of person | Persona jurídica',
      'Responsibilities |  - Renta',
      'Address | City: Cali',
    ],
  ],
  ['colombia', { identificationObject: { number: '0012' } }, ['Tax ID | 0012']],
  [
    'panama',
    {
      thirdsType: 'TAXPAYER',
      identificationObject: { type: 'DNI', number: '0012', dv: '7', kindOfPerson: 'PERSON_ENTITY' },
      address: { address: 'Calle 50', township: 'Bella Vista', district: 'Panamá', province: 'Panamá' },
    },
    [
      'Tipo de receptor | Contribuyente',
      'Tipo contribuyente | Persona natural',
      'RUC | 0012 DV: 7',
      'Address | Calle 50 | Panamá',
      'Address | Corregimiento / Distrito / Provincia: | Bella Vista, Panamá, Panamá',
    ],
  ],
  // Some old records have "Array" in place of a number.
  [
    'argentina',
    { identificationObject: { type: 'PASSPORT', number: 'Array' }, ivaCondition: 'IVA_EXEMPT' },
    ['Identification type | Pasaporte', 'Condición de IVA | IVA sujeto exento'],
  ],
  [
    'argentina',
    { identificationObject: { type: 'OTRO', number: '7' } },
    ['Identification type | Otro', 'Tax ID | 7'],
  ],
  [
    'spain',
    { identificationObject: { type: 'NIF', number: 'B01234567' } },
    ['Identification type | Número de identificación fiscal / NIF', 'Tax ID | B01234567'],
  ],
  ['republicaDominicana', { identificationObject: { number: '0012' } }, ['RNC o Cédula | 0012']],
  [
    'republicaDominicana',
    { identificationObject: { type: 'CED', number: '0012' }, address: { municipality: 'Baní' } },
    ['Identification type | CED', 'Número Cédula | 0012', 'Address | Municipio: Baní'],
  ],
  ['peru', { address: { state: 'Lima' } }, ['Address | State: Lima']],
  ['mexico', { identification: 'XEXX010101000', address: { street: 'Sur' } }, ['Tax ID | XEXX010101000']],
  ['mexico', { address: { street: 'Sur', country: 'MEX' } }, ['Address | Calle: Sur | País: México']],
  ['usa', { address: { province: 'Central' }, email: 'a@b.example' }, ['Email address | a@b.example']],
  ['usa', { phonePrimary: '1', phoneSecondary: '2' }, ['Phone | 1', 'Phone 2 | 2']],
])('in %s, a contact with %j is shown as %j', async (country, contact, rows) => {
  const { detail } = await loadContactRules(country);
  // Compares the whole array, so an additional, missing or misplaced row fails as well.
  expect(textsOf(detailRows(contact as Contact, detail))).toEqual(rows);
});

// The empty contact shows which rows appear without data: term, price list and the yes-or-no rows
// do, while seller and accounts don't.
it.each<[CountryVersion, Partial<Contact>, string[]]>([
  [
    'chile',
    {},
    [
      'Payment term | None',
      'Price list | None',
      'Client | No',
      'Supplier | No',
      'Include account statement | No',
    ],
  ],
  [
    'republicaDominicana',
    { type: ['client', 'provider'], defaultInvoiceResolution: 12, statementAttached: true },
    [
      'Payment term | None',
      'Tipo de NCF | Consumo',
      'Price list | None',
      'Client | Yes',
      'Supplier | Yes',
      'Include account statement | Yes',
    ],
  ],
])('in %s, the terms of business for a contact with %j are shown as %j', async (country, contact, rows) => {
  const { detail } = await loadContactRules(country);
  // 'Consumo' is passed as the name of the number template in both cases, but only the Dominican
  // rules make a row of it.
  expect(textsOf(commercialRows(contact as Contact, detail, 'Consumo'))).toEqual(rows);
});

it('escapes email addresses and phone numbers, so that they can’t add parameters to a link', () => {
  // A plain object, so opening a link only stores its address here and nothing navigates.
  const location = { href: '' };
  vi.stubGlobal('location', location);
  const person = { id: 1, name: 'Ana', email: 'a+b@x.example?cc=z', phone: '+57 301#2' };
  // Opens the lines in order and notes the address after each one. The person has no mobile
  // number, so there are two results.
  const opened = personRow(person).lines.map((line) => {
    if (typeof line === 'object') line.open?.();
    return location.href;
  });
  // The `?`, `=`, `#` and the space are escaped, while `@` and the leading `+` stay readable.
  expect(opened).toEqual(['mailto:a+b@x.example%3Fcc%3Dz', 'tel:+57%20301%232']);
});
