/*
 * Supplies the Spanish rules for contacts: fields, checks, request body and detail rows. The
 * identification type splits them: EXT gets a free city and a country, other types choose a city
 * from the address levels, and NIF also makes the address required. The body follows the same
 * split, so a city chosen from the levels adds its province to the sent address and a foreign
 * contact gets none.
 */
import { countries } from '@/codes/countries';
import { filters } from '@/core/filters';
import { choices } from '@/forms/fields';
import {
  addressField,
  identificationNumber,
  identificationNumberField,
  identificationType,
  identificationTypeField,
  identificationTypeRequired,
  levelField,
  placesOf,
} from '@/parties/party';
import type { Division } from '@/parties/useAddressLevels';
import { getIdentificationTypes } from '@/services/lookups';
import type { ContactCheck, ContactContext, ContactCountryRules, ContactField } from '../contact';
import type { CountryDetailRows } from '../contactDetails';
import { addressRow, numberRow, typeRow } from './shared';

const isForeign = (context: ContactContext): boolean => identificationType(context) === 'EXT';
const isTaxpayer = (context: ContactContext): boolean => identificationType(context) === 'NIF';

const cityText = ({ value, provinceValue }: Division): string => `${value}, ${provinceValue}`;

/** A foreign contact's `cityTemp` is wrong: it is the Spanish city with the same name. */
const spanishCityOf = (context: ContactContext): Division | undefined =>
  isForeign(context) ? undefined : context.record.address?.cityTemp;

const identification: ContactField[] = [
  identificationTypeField({
    // The two kinds of address use different fields. Without the reset, a Spanish province or
    // `cityTemp` would stay in the record after a change to EXT. A change from DNI to NIE empties
    // the address too.
    onChange({ record }) {
      record.address = {};
    },
  }),
  identificationNumberField({ showAsRequired: () => true }),
];

const address: ContactField[] = [
  addressField('address.address', 'address'),
  addressField('address.city', 'city', { when: isForeign }),
  levelField('address.cityTemp', () => 'Municipio / Provincia', 0, {
    // The opposite of the condition on the free city field, so one of the two applies at a time.
    when: (context) => !isForeign(context),
    options: (context) => placesOf(context, 0, cityText),
    showAsRequired: isTaxpayer,
  }),
  {
    kind: 'select',
    path: 'address.country',
    label: 'country',
    clearable: true,
    // The shown text is also the stored value, so `address.country` holds the text itself, such as
    // "Francia".
    options: () => choices(countries, 'value', 'value'),
  },
];

/**
 * The patterns test the shape, which takes nine characters in all three, in either case. As a DNI,
 * "01234567l" passes and "0123456L", with seven digits, doesn't.
 */
const numberPatterns: Record<string, RegExp> = {
  DNI: /^\d{8}[a-z\d]$/i,
  NIF: /^[a-z]\d{7}[a-z\d]$/i,
  NIE: /^[a-z]\d{7}[a-z\d]$/i,
};

function numberProblem(context: ContactContext): string | undefined {
  const [type, number] = [identificationType(context), identificationNumber(context)];
  if (isForeign(context)) {
    if (number.length > 50)
      return 'Recuerda que si el tipo de documento es extranjero el número de identificación no puede exceder los 50 dígitos';
    return number ? undefined : 'El documento extranjero no es válido';
  }
  // Comes before the pattern so that a long number gets its own message: "0123456789" has 10
  // characters and would otherwise be reported as an invalid DNI.
  if (number.length > 9) return 'Recuerda que el número de identificación no puede exceder los 9 dígitos';
  // The comparison with `false` matters: a type without a pattern gives undefined and passes,
  // whereas `!` would reject it.
  return numberPatterns[type]?.test(number) === false ? `El ${type} no es válido` : undefined;
}

const checks: ContactCheck[] = [
  identificationTypeRequired,
  { path: 'identificationObjectTemp.number', message: numberProblem },
  { required: 'address.city', when: isForeign, message: () => 'El campo Ciudad es obligatorio' },
  { required: 'address.country', when: isForeign, message: () => 'El campo País es obligatorio' },
  {
    path: 'address.cityTemp',
    when: isTaxpayer,
    // Either a chosen city or a stored city with its province is enough. The city "Getafe" alone,
    // with neither `cityTemp` nor a province, is invalid.
    isInvalid({ record: { address } }) {
      return !address?.cityTemp && !(address?.city && address.province);
    },
    message: () => 'El campo Municipio / Provincia es obligatorio',
  },
  { required: 'address.address', when: isTaxpayer, message: () => 'El campo Dirección es obligatorio' },
];

const detail: CountryDetailRows = {
  identity: (contact) => {
    // Without a type the row gets an empty text; otherwise the template would print "undefined".
    const type = contact.identificationObject?.type;
    return [
      ...typeRow(type ? `${filters.identificationTypesSPA(type)} / ${type}` : ''),
      ...numberRow(contact),
    ];
  },
  address: addressRow,
};

export default {
  lists: { types: () => getIdentificationTypes('spain') },
  fields: { identification, address },
  checks,
  body(context) {
    const { address } = context.record;
    const city = spanishCityOf(context);
    const identity = { type: identificationType(context), number: identificationNumber(context) };
    // The order of the spreads matters: the chosen city's province replaces the one in the record,
    // so Getafe gives "Madrid" and "Getafe, Madrid". For EXT, `city` is undefined, which
    // overwrites the wrong `cityTemp` and adds nothing else. The identity is built anew, so a
    // stored `dv` isn't sent in it.
    return {
      identificationObject: identity,
      identificationObjectTemp: identity,
      address: address && {
        ...address,
        cityTemp: city,
        // A stored city may lack its province.
        ...(city && { province: city.provinceValue, cityTempString: cityText(city) }),
      },
    };
  },
  detail,
} satisfies ContactCountryRules as ContactCountryRules;
