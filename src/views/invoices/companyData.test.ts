/*
 * Checks which data a company lacks for sending invoices by e-mail, and the request body made from
 * what the user enters. The second group expects the user's address that the first group writes to
 * storage.
 */
import { expect, it } from 'vitest';
import type { CompanyDetails } from '@/core/company';
import { storage } from '@/core/storage';
import { type CompanyData, companyWith, missingData } from './companyData';

/**
 * The given fields come last, so a case can replace the default country, whose tax number is plain
 * text.
 */
const company = (fields: object): CompanyDetails => ({ id: 1, applicationVersion: 'mexico', ...fields });

it.each<[object, string]>([
  [{ identification: 'A1', email: 'a@b.c' }, ''],
  [{ identification: '', email: '' }, 'identification email'],
  [{ identification: 'A1', email: '' }, 'email'],
  [{ email: 'a@b.c' }, 'identification'],
  [{ applicationVersion: 'colombia', identificationObject: { number: '1' }, email: 'a@b.c' }, ''],
  // The user's e-mail address is used if the company's was never set.
  [{ identification: 'A1', email: null }, ''],
  [{ applicationVersion: 'peru', email: 'a@b.c' }, ''],
  [{ applicationVersion: 'other', email: '' }, 'email'],
])('a company with %o lacks "%s"', (fields, missing) => {
  storage.write('userSesionData', { id: 1, email: 'user@b.c' });
  expect(missingData(company(fields)).join(' ')).toBe(missing);
});

const taxNumber = { type: 'NIT', number: '1', dv: '3' };

// An entered empty address is sent as it is, because only undefined is replaced by the stored one.
// For Colombia, the number 1 becomes 9, `dv` stays and `type` is dropped.
it.each<[object, CompanyData, object]>([
  [{ email: null }, { identification: 'A1' }, { identification: 'A1', email: 'user@b.c' }],
  [{ email: 'a@b.c' }, { email: '' }, { email: '' }],
  [
    { applicationVersion: 'colombia', identificationObject: taxNumber, email: 'a@b.c' },
    { identification: '9' },
    { identificationObject: { number: '9', dv: '3' }, email: 'a@b.c' },
  ],
  [
    { applicationVersion: 'panama', email: '' },
    { identification: '9', email: 'x@y.z' },
    { identificationObject: { number: '9' }, email: 'x@y.z' },
  ],
  [
    { decimalPrecision: '2', kindOfPerson: '', identificationObject: { nationalityKindOfPerson: '' } },
    { email: 'x@y.z' },
    { decimalPrecision: 2, identificationObject: {}, email: 'x@y.z' },
  ],
])('if the user completes a company with %o by entering %o, it is sent with %o', (fields, entered, sent) => {
  const stored = company(fields);
  const before = structuredClone(stored);
  // The JSON round trip removes undefined properties, so the comparison sees what a JSON request
  // would contain.
  const body: unknown = JSON.parse(JSON.stringify(companyWith(stored, entered)));
  // Everything stored is expected back except `kindOfPerson`, with the properties in `sent`
  // replacing the stored ones as a whole.
  expect(body).toEqual({
    ...JSON.parse(JSON.stringify(company({ ...fields, kindOfPerson: undefined }))),
    ...sent,
  });
  // `companyWith` must build a new object: the company passed to it, including its nested tax
  // number, stays unchanged.
  expect(stored).toEqual(before);
});
