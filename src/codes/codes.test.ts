/*
 * Guards the code tables against rows that get lost, doubled or altered. The first group compares
 * each table's number of rows, and of distinct ids, with a number written here by hand. The tests
 * after it pin down how the lookups treat unknown, empty or wrongly typed codes, and a few rows
 * that look like mistakes but have to stay. Whoever adds or removes a row has to change its count
 * here as well.
 */
import { describe, expect, it } from 'vitest';
import { cfdiUses, cfdiUsesFor } from './cfdiUses';
import { countries } from './countries';
import { economicActivitiesCRI, economicActivityNamesCRI } from './economicActivities';
import {
  departmentsCOL,
  getCantonsCRI,
  getDistrictsCRI,
  provincesARG,
  provincesCRI,
  provincesDOM,
  regionsCHI,
} from './geography';
import { labelOf } from './labelOf';
import { ncfTypesDOM, ncfTypesFor } from './ncfTypes';
import { phonePrefixes, prefixForCountry } from './phonePrefixes';
import { codeSets } from './sets';
import { argentina, identificationTypeListARG, IiBBConditions } from './sets/argentina';
import { colombia, identificationTypeListCOL } from './sets/colombia';

/**
 * Collected through the lookups rather than from a table, so a canton whose province id matches no
 * province would be missing from the count of 81, and its districts from the 475.
 */
const cantons = provincesCRI.flatMap((province) => getCantonsCRI(province.id));
const districts = cantons.flatMap((canton) => getDistrictsCRI(canton.id));

describe('every table is complete, and its ids are unique', () => {
  const ids = <T>(rows: readonly T[], id: keyof T): unknown[] => rows.map((row) => row[id]);

  it.each([
    ['countries', 252, ids(countries, 'id')],
    ['phonePrefixes', 193, ids(phonePrefixes, 'flag')],
    ['economicActivityNamesCRI', 705, ids(economicActivityNamesCRI, 'code')],
    ['cfdiUses', 21, ids(cfdiUses, 'code')],
    ['ncfTypesDOM', 26, ids(ncfTypesDOM, 'key')],
    ['provincesCRI', 7, ids(provincesCRI, 'id')],
    ['cantons', 81, ids(cantons, 'id')],
    ['districts', 475, ids(districts, 'id')],
    ['provincesARG', 24, ids(provincesARG, 'code')],
    ['departmentsCOL', 33, ids(departmentsCOL, 'code')],
    ['provincesDOM', 32, ids(provincesDOM, 'key')],
    ['regionsCHI', 15, ids(regionsCHI, 'id')],
    ['identificationTypeListARG', 6, ids(identificationTypeListARG, 'key')],
    ['identificationTypeListCOL', 8, ids(identificationTypeListCOL, 'code')],
    ['IiBBConditions', 5, ids(IiBBConditions, 'code')],
  ])('%s', (_name, size, keys) => {
    expect(keys).toHaveLength(size);
    // The length alone misses a doubled row that replaces another: 21 uses with one code twice
    // still have length 21, but only 20 distinct codes.
    expect(new Set(keys).size).toBe(size);
  });

  const sizes: Record<keyof typeof codeSets, number> = {
    documentTypesNumberTemplatesCRI: 13,
    documentTypesCRI: 9,
    documentTypesPER: 9,
    subDocumentTypesARG: 12,
    identificationTypesPER: 9,
    identificationTypesCRI: 5,
    identificationTypesCOL: 11,
    identificationTypesARG: 6,
    identificationTypesSPA: 4,
    kindsOfPersonCOL: 2,
    fiscalResidenceCOL: 2,
    thirdTypeMEX: 2,
    receptorsPAN: 5,
    regimesCOL: 2,
    ivaConditions: 10,
    taxRegimeMEX: 15,
    referenceTypeCRI: 5,
    invoiceTypeCOL: 2,
    invoiceOperationTypeCOL: 1,
    paymentFormCOL: 2,
    deliveryTermCOL: 11,
    paymentMethodCOL: 77,
    saleConditionsCRI: 10,
    paymentMethodsCRI: 6,
    operationTypePER: 3,
    paymentFormPER: 2,
    periodicityPER: 6,
    saleConditionsARG: 5,
    saleConceptsARG: 3,
    invoiceTypesPAN: 3,
    operationTypesPAN: 6,
    saleTypesPAN: 4,
    saleConditionsPAN: 8,
    legalStatusCRI: 8,
    legalStatusCOL: 7,
    legalStatusDOM: 5,
    legalStatusPAN: 5,
    legalStatusListCRI: 8,
    legalStatusListDOM: 5,
    legalStatusListPER: 6,
    transportationReceiptsStatusPER: 4,
  };

  it('code sets', () => {
    // Counts the distinct keys in each set and returns them by the set's name. Comparing whole
    // objects also fails for a set that has no size above.
    const countDistinct = (key: (row: { code: string }, index: number) => unknown) =>
      Object.fromEntries(Object.entries(codeSets).map(([name, rows]) => [name, new Set(rows.map(key)).size]));
    // Each row has its own index, so this counts the rows. The next line counts codes, so a
    // repeated code in a set of 10 gives 9 there.
    expect(countDistinct((_row, index) => index)).toEqual(sizes);
    expect(countDistinct((row) => row.code)).toEqual(sizes);
  });
});

it.each([
  ['CC', 'Cédula de ciudadanía'],
  ['cc', ''],
  ['XX', ''],
  ['', ''],
  [null, ''],
  [undefined, ''],
])('the label of the code %j is "%s"', (code, label) => {
  // Upper and lower case matter, and a code that isn't found gives an empty label instead of an
  // error.
  expect(labelOf(colombia.identificationTypesCOL, code)).toBe(label);
});

it('Costa Rican places keep their ids, codes and odd capitals', () => {
  expect(getCantonsCRI(1).map((canton) => canton.value)).toEqual(
    expect.arrayContaining(['San josé', 'León cortéz castro']),
  );
  // The id counts through the whole country, the code only within the province: Guácimo is canton
  // 81, but number 6 of province 7.
  expect(getCantonsCRI(7).at(-1)).toEqual({ id: 81, code: 6, value: 'Guácimo', idDepartment: 7 });
  expect(getDistrictsCRI(81).at(-1)).toEqual({ id: 475, code: 5, value: 'Duacarí', idCity: 81 });
  // Code 3 is left out, so a code can't be worked out from a row's position: the third district
  // has code 4.
  expect(getDistrictsCRI(31).map((district) => district.code)).toEqual([1, 2, 4, 5, 6, 7]);
  expect(getCantonsCRI(8)).toEqual([]);
  // Ids are compared without conversion, so text from a form or an address has to become a number
  // first. The cast only gets the string past the type check.
  expect(getDistrictsCRI('1' as unknown as number)).toEqual([]);
});

it.each([
  ['11101', '11101 - Cultivo de otros productos n.c.p.'],
  [50005, '50005 - Pescadores en gran escala'],
  ['050005', '050005'],
  [undefined, ''],
])('the activity %j is shown as "%s"', (code, text) => {
  // Numbers and strings both find their activity. Unlike labelOf, an unknown code comes back as it
  // is: the leading zero keeps '050005' from matching 50005.
  expect(economicActivitiesCRI(code)).toBe(text);
});

it('the last two activities aren’t in the order of their codes', () => {
  // A search that relies on sorted codes, such as a binary one, would therefore miss rows.
  expect(economicActivityNamesCRI.slice(-3).map((row) => row.code)).toEqual(['990001', '523935', '960106']);
});

it('a legal entity can’t declare the CFDI uses that are only for natural persons', () => {
  expect(cfdiUsesFor('ABC010101AB1')).toHaveLength(11);
  expect(cfdiUsesFor('ABCD010101AB1')).toHaveLength(21);
});

it('a Dominican number template offers the NCF types of its document', () => {
  expect(ncfTypesFor('invoice', true).map((type) => type.code)).toEqual(['E31', 'E32', 'E44', 'E45', 'E46']);
  // The flags are strings, so a plain truth test would take 'false' for true.
  expect(ncfTypesFor('invoice', false).at(-1)).toMatchObject({
    display: 'Sin NCF',
    fields: {
      finalNumber: { visible: 'false' },
      prefix: { visible: 'true' },
      branch: { visible: 'true', required: 'false' },
    },
  });
  expect(ncfTypesFor('bill', false)[0]?.display).toBe('B11- Comprobante de compras');
});

it('a country’s phone prefix is found even if other countries share it', () => {
  expect(prefixForCountry('republicaDominicana').englishName).toBe('Dominican Republic');
  // The key 'other' gets the entry of the United States.
  expect(prefixForCountry('other').englishName).toBe('United States');
});

it.each([
  ['20-12345678-9', true],
  ['20123456789', true],
  ['-20123456789', false],
  ['20 123', false],
])('%s is a valid CUIT: %s', (number, valid) => {
  // If the list or its rule were missing, this would be undefined, which equals neither true nor
  // false, so the rows that expect false would fail too.
  expect(identificationTypeListARG[0]?.rules?.regex.pattern.test(number)).toBe(valid);
  expect(argentina.identificationTypesARG[0]?.code).toBe('CUIT');
});
