/*
 * Defines how a Costa Rican contact is entered, checked, sent and shown. Identification and
 * address are both optional, but each must be complete once it is started: type and number call
 * for each other, and so do the main address parts. The checks read the current form record, and
 * `body` then reshapes that same record for sending.
 */
import { costaRicanIdProblem } from '@/codes/identityRules';
import { codeSets } from '@/codes/sets';
import { optionalRow } from '@/components/details';
import { filters } from '@/core/filters';
import { isEmpty, valueAt } from '@/forms/checks';
import { codeChoices } from '@/forms/fields';
import { label } from '@/i18n';
import {
  addressField,
  addressPartsRequired,
  identificationBody,
  identificationNumber,
  identificationNumberField,
  identificationNumberRequired,
  identificationType,
  identificationTypeField,
  identificationTypeRequired,
  levelField,
} from '@/parties/party';
import type { ContactCheck, ContactContext, ContactCountryRules, ContactField } from '../contact';
import type { CountryDetailRows } from '../contactDetails';
import { addressLines, typeRow } from './shared';

const hasType = (context: ContactContext): boolean => identificationType(context) !== '';

/** False for passports (PE), which may have letters, and until a type is chosen. */
const isNumericType = (context: ContactContext): boolean => !['', 'PE'].includes(identificationType(context));

/**
 * Both number fields share one path and have opposite conditions, so exactly one applies: digits
 * only for a numeric type, free text for PE or no type.
 */
const identification: ContactField[] = [
  identificationTypeField({ options: () => codeChoices(codeSets.identificationTypesCRI) }),
  identificationNumberField({ kind: 'digits', when: isNumericType }),
  identificationNumberField({ when: (context) => !isNumericType(context) }),
];

/**
 * The neighborhood isn't among the required parts: an address with the four others passes.
 */
const address: ContactField[] = [
  levelField('address.departmentTemp', 'department', 0),
  levelField('address.cityTemp', 'city', 1),
  levelField('address.districtTemp', 'district', 2),
  levelField('address.neighborhoodTemp', 'neighborhood', 3),
  addressField('address.address', 'address'),
];

/** If one part of the address is filled in, all are required. */
const hasAddress = ({ record }: ContactContext): boolean =>
  addressPartsRequired.some(({ required }) => !isEmpty(valueAt(record, required!)));

const checks: ContactCheck[] = [
  { ...identificationNumberRequired, when: hasType },
  {
    when: hasType,
    path: 'identificationObjectTemp.number',
    // A leading zero is refused for CF, for example '012345678', while '109870654' passes. An
    // empty number is caught by the check before.
    message: (context) => costaRicanIdProblem(identificationType(context), identificationNumber(context)),
  },
  { ...identificationTypeRequired, when: (context) => identificationNumber(context) !== '' },
  ...addressPartsRequired.map((check) => ({ ...check, when: hasAddress })),
];

const detail: CountryDetailRows = {
  // The default lets a contact without an identification yield no values instead of throwing.
  identity: ({ identificationObject: { type, number } = {} }) => [
    ...typeRow(filters.identificationTypesCRI(type)),
    ...optionalRow(label('identification'), number),
  ],
  address: (address) =>
    optionalRow(
      'Dirección',
      address.address,
      ...addressLines(address, 'department', 'city', 'district', 'neighborhood'),
    ),
};

export default {
  fields: { identification, address },
  checks,
  body(context) {
    const { record, stored } = context;
    // Spreading false adds nothing, so a stored contact gets no `ignoreRepeated`. The address is
    // copied, which leaves the form's own `neighborhoodTemp` entry intact while only its name is
    // sent.
    return {
      ...identificationBody(context),
      ...(!stored && { ignoreRepeated: false }),
      address: record.address && {
        ...record.address,
        neighborhoodTemp: record.address.neighborhoodTemp?.value,
      },
    };
  },
  detail,
} satisfies ContactCountryRules as ContactCountryRules;
