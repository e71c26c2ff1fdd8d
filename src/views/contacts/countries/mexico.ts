/*
 * Defines how a Mexican contact is entered, checked, sent and shown. The type (national or
 * foreign), the RFC and the company's `stampVersion` together decide whether the user may choose
 * the country; when not, the field is locked and the code sets 'MEX' itself. The change handlers
 * keep number, zip code and country in step on the form record, and loading a stored record with
 * an address runs the RFC handler too. The RFC also limits the regimes and CFDI uses on offer.
 */
import { cfdiUses, cfdiUsesFor } from '@/codes/cfdiUses';
import { countries } from '@/codes/countries';
import { codeSets } from '@/codes/sets';
import { namedValue, optionalRow } from '@/components/details';
import { hasElectronicInvoicing } from '@/core/company';
import { filters } from '@/core/filters';
import { setAt } from '@/forms/checks';
import { choices, codeChoices, filterChoices } from '@/forms/fields';
import { retryList } from '@/forms/optionLists';
import { label, t } from '@/i18n';
import { addressField, identificationNumber, identificationNumberField } from '@/parties/party';
import { taxNumberBody } from '@/parties/taxNumber';
import { getTaxRegimes } from '@/services/lookups';
import type { ContactCheck, ContactContext, ContactCountryRules, ContactField } from '../contact';
import type { CountryDetailRows } from '../contactDetails';
import { numberRow } from './shared';

/** For foreigners without a Mexican tax number (RFC). */
const genericForeign = { rfc: 'XEXX010101000', zipCode: '83280' };

/** The tax number in capitals, as the field shows it. */
const rfcOf = (context: ContactContext): string => identificationNumber(context).toUpperCase();
const isForeign = ({ record }: ContactContext): boolean => record.thirdType === 'FOREIGN';
/**
 * Without a company or settings no version matches, and the result is false.
 */
const hasCfdiVersion = ({ company }: ContactContext, version: string): boolean =>
  company?.settings?.stampVersion === version;

/**
 * Under 3.2 the choice is open to all, under 3.3 a national contact needs the generic RFC, and
 * under another version only foreign contacts choose.
 */
const canChooseCountry = (context: ContactContext): boolean =>
  isForeign(context) ||
  hasCfdiVersion(context, '3.2') ||
  (hasCfdiVersion(context, '3.3') && rfcOf(context) === genericForeign.rfc);

/**
 * `setAt` also works for a stored contact without an address, where a plain assignment would
 * throw.
 */
const setCountryToMexico = ({ record }: ContactContext): void => setAt(record, 'address.country', 'MEX');

function onRfcChange(context: ContactContext): void {
  const rfc = rfcOf(context);
  // The length isn't tested, so an incomplete RFC sets the country as well. An empty or generic
  // one leaves it as it is.
  if (rfc && rfc !== genericForeign.rfc && hasCfdiVersion(context, '3.3')) setCountryToMexico(context);
}

/** Foreign contacts get the generic tax number, stored ones also the generic zip code. Changing the type back removes both. */
function onThirdTypeChange(context: ContactContext): void {
  const { record, stored } = context;
  if (isForeign(context)) {
    record.identificationObjectTemp.number = genericForeign.rfc;
    if (stored) setAt(record, 'address.zipCode', genericForeign.zipCode);
  } else {
    // A real number typed meanwhile isn't the generic one and stays.
    if (rfcOf(context) === genericForeign.rfc) record.identificationObjectTemp.number = '';
    if (record.address?.zipCode === genericForeign.zipCode) record.address.zipCode = undefined;
  }
  // Has to come last: under 3.3, `canChooseCountry` would still see the generic number and leave
  // the foreign country in place if it weren't cleared first.
  if (!canChooseCountry(context)) setCountryToMexico(context);
}

const regimesForAll = ['NO_REGIME', 'REGIME_OF_TRUST', 'SIMPLIFIED_REGIME'];

/** The allowed regimes by the length of the RFC: companies have 12 characters, persons 13. */
const regimesByLength: Record<number, string[]> = {
  12: [
    ...regimesForAll,
    'GENERAL_REGIME_OF_MORAL_PEOPLE_LAW',
    'REGIME_OF_MORAL_PEOPLE_NOT_PROFIT',
    'PRIMARY_SECTOR_REGIME',
    'REGIME_OF_THE_COORDINATED',
    'REGIME_OF_COOPERATIVE_PRODUCTION_SOCIETIES',
    'SOCIETIES_OPTIONAL_REGIME',
  ],
  13: [
    ...regimesForAll,
    'BUSINESS_ACTIVITIES_REGIME',
    'FISCAL_INCORPORATION_REGIME',
    'LEASEHOLD_REGIME',
    'REGIME_OF_THE_TECHNOLOGICAL_PLATFORMS_INCOME_ACTIVITIES',
    'SALARIED_REGIME',
    'DIVIDEND_INCOME',
  ],
};

const identification: ContactField[] = [
  {
    kind: 'select',
    path: 'thirdType',
    label: () => 'Tipo de tercero',
    options: () => codeChoices(codeSets.thirdTypeMEX),
    onChange: onThirdTypeChange,
  },
  identificationNumberField({ kind: 'capitals', onChange: onRfcChange }),
  { kind: 'text', path: 'fiscalId', label: () => 'Identificación fiscal extranjera', when: isForeign },
];

const taxes: ContactField[] = [
  {
    kind: 'select',
    path: 'regime',
    label: 'taxRegime',
    // Doesn't use `lists.regimes`, so it can name a regime even without the fetched list.
    fallbackText: ({ record }) => filters.taxRegimeMEX(record.regime),
    options(context) {
      const { regimes } = context.lists;
      // Until the list is there, the select gets a function that asks for it again instead of
      // choices.
      if (!regimes) return () => retryList(context, 'regimes');
      // A length other than 12 or 13, such as 3 for an incomplete number or 0 for an empty field,
      // leaves only the simplified regime.
      const allowed = regimesByLength[rfcOf(context).length] ?? ['SIMPLIFIED_REGIME'];
      return filterChoices(choices(regimes, 'value', 'key'), context.record.regime, (key) =>
        allowed.includes(key as string),
      );
    },
  },
  {
    kind: 'select',
    path: 'cfdiUse',
    label: 'use',
    clearable: true,
    options(context) {
      // Depends on the RFC like the regimes do: D01 is on offer for a person but not for a
      // company.
      const allowed = cfdiUsesFor(rfcOf(context)).map(({ code }) => code);
      return filterChoices(choices(cfdiUses, 'name', 'code'), context.record.cfdiUse, (code) =>
        allowed.includes(code as string),
      );
    },
  },
];

const address: ContactField[] = [
  addressField('address.street', () => 'Calle'),
  addressField('address.exteriorNumber', () => 'No. exterior'),
  addressField('address.interiorNumber', () => 'No. interior'),
  addressField('address.colony', () => 'Colonia'),
  addressField('address.municipality', () => 'Municipio'),
  addressField('address.locality', () => 'Localidad'),
  addressField('address.state', 'state'),
  addressField('address.zipCode', () => 'Código postal', { kind: 'digits' }),
  {
    kind: 'select',
    path: 'address.country',
    label: 'country',
    locked: (context) => !canChooseCountry(context),
    // Mexico can't be picked by hand, even if it is the current country; `setCountryToMexico` and
    // the initial values put it there.
    options: ({ record }) =>
      filterChoices(choices(countries, 'value', 'id'), record.address?.country, (id) => id !== 'MEX'),
  },
];

const checks: ContactCheck[] = [
  {
    // The RFC is optional, which is why an empty one skips the check; 11 or 14 characters fail.
    when: (context) => rfcOf(context) !== '',
    path: 'identificationObjectTemp.number',
    isInvalid: (context) => ![12, 13].includes(rfcOf(context).length),
    message: () =>
      `Recuerda que el campo ${t('identification')} no puede contener menos de 12 y tampoco mayor que 13 dígitos`,
  },
  { required: 'regime', message: () => 'Recuerda que el campo régimen fiscal es obligatorio' },
  {
    required: 'address.zipCode',
    when: ({ company }) => Boolean(company?.settings?.canStampInvoices),
    message: () => 'Recuerda que el código postal es obligatorio',
  },
  {
    required: 'address.state',
    when: (context) => hasCfdiVersion(context, '3.2'),
    message: () => 'Recuerda que el estado es obligatorio',
  },
];

const detail: CountryDetailRows = {
  identity: numberRow,
  // Without a country nothing is shown, even if a street is stored. The country is a code and is
  // shown by name, or as the code when the list doesn't have it.
  address: (address) =>
    address.country
      ? optionalRow(
          label('address'),
          namedValue('Calle', address.street),
          namedValue('No. exterior', address.exteriorNumber),
          namedValue('No. interior', address.interiorNumber),
          namedValue('Colonia', address.colony),
          namedValue('Municipio', address.municipality),
          namedValue('Localidad', address.locality),
          namedValue('Estado', address.state),
          namedValue('Código postal', address.zipCode),
          namedValue('País', countries.find(({ id }) => id === address.country)?.value ?? address.country),
        )
      : [],
  aboveTerm: ({ thirdType, regime }) => [
    ...optionalRow('Tipo de tercero', filters.thirdTypeMEX(thirdType)),
    ...optionalRow(label('taxRegime'), filters.taxRegimeMEX(regime)),
  ],
  belowTerm: ({ cfdiUse }) => optionalRow(label('use'), filters.cfdiUseName(cfdiUse)),
};

export default {
  // A function, so that new contacts don't share one address object.
  initialValues: () => ({ thirdType: 'NATIONAL', address: { country: 'MEX' } }),
  adaptStoredRecord(context) {
    // Runs before the country test because it may itself set the country. Without an address it is
    // skipped, and the next step decides whether to create one.
    if (context.record.address) onRfcChange(context);
    // The field is locked, so the user couldn't fill it in.
    if (!context.record.address?.country && !canChooseCountry(context)) setCountryToMexico(context);
  },
  lists: { regimes: () => getTaxRegimes('mexico') },
  fields: { identification, taxes, address },
  checks,
  // The name comes after the spread so that its capitals win. `regimeObject` is a list of one and
  // is added only for electronic invoicing; the check on `regime` makes sure that there is a
  // value.
  body: (context) => ({
    ...taxNumberBody('contact', context, rfcOf(context)),
    name: context.record.name?.toUpperCase(),
    ...(hasElectronicInvoicing(context) && { regimeObject: [context.record.regime!] }),
  }),
  streetField: 'street',
  phoneImportDefaults: { address: { country: 'MEX' } },
  detail,
} satisfies ContactCountryRules as ContactCountryRules;
