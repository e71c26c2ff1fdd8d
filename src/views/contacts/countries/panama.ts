/*
 * Defines how contacts in Panama are edited, checked, displayed and sent. The chosen `thirdsType`
 * selects an entry of `receptors`, and the fields, checks and labels read their conditions from
 * that entry each time, so they follow the current choice. The form edits
 * `identificationObjectTemp`; `body` builds `identificationObject` from it and removes the
 * temporary copy. Changes of type, kind or number also go through the check digit handlers, which
 * get the number from `rucOf`.
 */
import { countries } from '@/codes/countries';
import { codeSets } from '@/codes/sets';
import { namedValue, optionalRow } from '@/components/details';
import { hasElectronicInvoicing } from '@/core/company';
import { filters } from '@/core/filters';
import { choices, codeChoices, filterChoices } from '@/forms/fields';
import { label, t, ucfirst } from '@/i18n';
import { createCheckDigitHandlers } from '@/parties/panama';
import {
  addressField,
  hasNameParts,
  identificationNumber,
  identificationNumberField,
  levelField,
  namePartsRequired,
  placesOf,
} from '@/parties/party';
import type { ContactCheck, ContactContext, ContactCountryRules, ContactField } from '../contact';
import type { CountryDetailRows } from '../contactDetails';
import { addressRow } from './shared';

type Kind = 'LEGAL_ENTITY' | 'PERSON_ENTITY';

/** A type of customer. "Receptor" is who receives an invoice. */
interface Receptor {
  /** The label of the number, if the number is required. */
  numberLabel?: string;
  /** Set if only companies or only persons can have this type. */
  onlyKind?: Kind;
  /** Registered with the tax authority: an electronic invoice needs the kind of person and the address. */
  isRegistered?: boolean;
  /**
   * Hides the kind of person, offers a country and leaves the number without a check digit.
   */
  isForeign?: boolean;
}

/**
 * Keyed by `thirdsType`. FINAL_CONSUMER has no `numberLabel`, so its number stays optional even
 * with electronic invoicing.
 */
const receptors: Record<string, Receptor> = {
  TAXPAYER: { numberLabel: 'RUC', isRegistered: true },
  FINAL_CONSUMER: { onlyKind: 'PERSON_ENTITY' },
  GOVERNMENT: { numberLabel: 'RUC', onlyKind: 'LEGAL_ENTITY', isRegistered: true },
  FOREIGN: { numberLabel: 'Pasaporte', isForeign: true },
  FOREIGN_COMPANY: { numberLabel: 'número de identificación', isForeign: true },
};

/**
 * The labels are kept as they appear inside a sentence, as the check on the number needs them, and
 * get their capital here. The default value covers a type that `receptors` does not know.
 */
const numberLabelOf = (receptor: Receptor = {}): string =>
  ucfirst(receptor.numberLabel ?? t('identification'));

/**
 * No type or an unknown one gives an empty receptor, so callers can read its properties without a
 * test and find every flag unset.
 */
const receptorOf = ({ record }: ContactContext): Receptor => receptors[record.thirdsType ?? ''] ?? {};
const isForeign = (context: ContactContext): boolean => Boolean(receptorOf(context).isForeign);

/** Only a RUC has a check digit, foreign documents have none. */
const rucOf = (context: ContactContext): string => (isForeign(context) ? '' : identificationNumber(context));

/**
 * Both handlers see an empty number for foreign types, so switching from TAXPAYER to
 * FOREIGN_COMPANY empties the digit instead of leaving the old one.
 */
const { loadCheckDigit, onNumberChange } = createCheckDigitHandlers(rucOf);

/**
 * Resets what depends on the type of customer. The kind of person must be set before the check
 * digit is loaded, because the request depends on it.
 */
function onReceptorChange(context: ContactContext): Promise<void> {
  const { record } = context;
  const isGovernment = record.thirdsType === 'GOVERNMENT';
  // FINAL_CONSUMER also starts without a kind; the select then offers just PERSON_ENTITY.
  record.identificationObjectTemp.kindOfPerson = isGovernment ? 'LEGAL_ENTITY' : undefined;
  // Cleared on a change between two foreign types too, so the country has to be chosen again.
  if (record.address) record.address.country = undefined;
  return loadCheckDigit(context);
}

const identification: ContactField[] = [
  {
    kind: 'select',
    path: 'thirdsType',
    // A function returns the text as it is, whereas a plain string, such as 'country' below, is a
    // message key.
    label: () => 'Tipo de receptor',
    clearable: true,
    options: () => codeChoices(codeSets.receptorsPAN),
    onChange: onReceptorChange,
  },
  {
    kind: 'select',
    path: 'identificationObjectTemp.kindOfPerson',
    label: () => 'Tipo contribuyente',
    clearable: true,
    // `onReceptorChange` and `adaptStoredRecord` empty the kind for foreign types, so no hidden
    // value is sent.
    when: (context) => !isForeign(context),
    options(context) {
      // Without `onlyKind` both kinds are offered; for GOVERNMENT the condition accepts just
      // LEGAL_ENTITY.
      const { onlyKind } = receptorOf(context);
      const { kindOfPerson } = context.record.identificationObjectTemp;
      return filterChoices(
        // Panama has the same kinds as Colombia.
        codeChoices(codeSets.kindsOfPersonCOL),
        kindOfPerson,
        (kind) => !onlyKind || kind === onlyKind,
      );
    },
    onChange: loadCheckDigit,
  },
  identificationNumberField({
    label: (context) => numberLabelOf(receptorOf(context)),
    note({ record }) {
      const { dv } = record.identificationObjectTemp;
      return dv && `DV ${dv}`;
    },
    onChange: onNumberChange,
  }),
];

const address: ContactField[] = [
  addressField('address.address', 'address'),
  levelField('address.citiesTemp', () => 'Corregimiento / Distrito / Provincia', 0, {
    // Adds the district and the province to each township, in the order of the label, so that
    // places with the same name can be told apart.
    options: (context) =>
      placesOf(context, 0, ({ value, parentValue, provinceValue }) =>
        [value, parentValue, provinceValue].join(' / '),
      ),
  }),
  {
    kind: 'select',
    path: 'address.country',
    label: 'country',
    clearable: true,
    when: isForeign,
    // Shows the name and stores the id, which is why `adaptStoredRecord` has to turn stored names
    // into ids.
    options: () => choices(countries, 'value', 'id'),
  },
];

const hasOtherNames = ({ record: { nameObject } }: ContactContext): boolean =>
  Boolean(nameObject?.secondName || nameObject?.lastName || nameObject?.secondLastName);

const needsInvoiceData = (context: ContactContext): boolean =>
  hasElectronicInvoicing(context) && Boolean(receptorOf(context).isRegistered);

/**
 * The order matters, since an earlier failure is the one reported: a TAXPAYER with neither kind
 * nor number gets the message about the kind.
 */
const checks: ContactCheck[] = [
  {
    required: 'nameObject.firstName',
    // With electronic invoicing any one part of the name is enough. A person with just the last
    // name "Ruiz" passes; with all parts empty the first name is demanded.
    when: (context) => hasElectronicInvoicing(context) && hasNameParts(context) && !hasOtherNames(context),
    message: 'TheNameIsRequired',
  },
  {
    required: 'thirdsType',
    when: hasElectronicInvoicing,
    message: () => 'Recuerda que el tipo de receptor es obligatorio',
  },
  {
    required: 'identificationObjectTemp.kindOfPerson',
    when: needsInvoiceData,
    message: () => 'Recuerda que el tipo contribuyente es obligatorio',
  },
  {
    required: 'identificationObjectTemp.number',
    // Depends on the label alone, so it also covers foreign types, which are not registered.
    when: (context) => hasElectronicInvoicing(context) && receptorOf(context).numberLabel !== undefined,
    message: (context) => `Recuerda que el ${receptorOf(context).numberLabel} es obligatorio`,
  },
  {
    required: 'address.address',
    when: needsInvoiceData,
    message: () => 'Recuerda que la dirección es obligatoria',
  },
  {
    required: 'address.township',
    path: 'address.citiesTemp',
    when: needsInvoiceData,
    // The form has no field for the township itself, so `path` names the select in which the user
    // chooses it.
    message: () => 'Recuerda que el campo corregimiento / Distrito / Provincia es obligatorio',
  },
  {
    required: 'address.country',
    // Compares the type itself instead of using `isForeign`: FOREIGN_COMPANY shows the country too
    // but may leave it empty.
    when: (context) => hasElectronicInvoicing(context) && context.record.thirdsType === 'FOREIGN',
    message: () => 'Recuerda que el país es obligatorio',
  },
  ...namePartsRequired.map((check) => ({
    ...check,
    // Stands after the spread so that it replaces any condition of the shared check. First and
    // last names are thus demanded just without electronic invoicing, where the looser check above
    // does not apply.
    when: (context: ContactContext) => !hasElectronicInvoicing(context) && hasNameParts(context),
  })),
];

const detail: CountryDetailRows = {
  // The empty default covers contacts without an identification. With number "8-1" and digit "05"
  // the last row reads "8-1 DV: 05".
  identity: ({ thirdsType, identificationObject: { kindOfPerson, number, dv } = {} }) => [
    ...optionalRow('Tipo de receptor', filters.receptorsPAN(thirdsType)),
    ...optionalRow('Tipo contribuyente', filters.kindsOfPersonCOL(kindOfPerson)),
    ...optionalRow(
      numberLabelOf(receptors[thirdsType ?? '']),
      number && `${number}${dv ? ` DV: ${dv}` : ''}`,
    ),
  ],
  // District and province appear just together with a township; empty ones are left out, so no
  // stray commas remain.
  address: (address) => [
    ...addressRow(address),
    ...optionalRow(
      label('address'),
      address.township && 'Corregimiento / Distrito / Provincia:',
      address.township && [address.township, address.district, address.province].filter(Boolean).join(', '),
      namedValue('País', address.country),
    ),
  ],
};

export default {
  initialValues: () => ({ nameObject: {} }),
  // Brings a stored contact into the form's shape. A country stored as "Brasil" becomes "BRA"; one
  // that matches no name, such as an id, stays as it is.
  adaptStoredRecord(context) {
    const { address, identificationObjectTemp } = context.record;
    if (isForeign(context)) identificationObjectTemp.kindOfPerson = undefined;
    const country = countries.find(({ value }) => value === address?.country);
    if (address && country) address.country = country.id;
  },
  fields: { identification, address },
  checks,
  body(context) {
    const { record, stored } = context;
    // Type and kind are taken out because a cleared select may leave an empty string, which is
    // sent as undefined. The remaining values, such as `dv`, pass unchanged.
    const { type, kindOfPerson, ...identity } = record.identificationObjectTemp;
    const identificationObject = {
      ...identity,
      number: identificationNumber(context),
      type: type || undefined,
      kindOfPerson: kindOfPerson || undefined,
    };
    // A stored identification is sent even when all its values are now empty, so that clearing the
    // number reaches the server as `number: ''`. Otherwise one filled value is needed.
    const hasIdentification =
      stored?.identificationObject ?? Object.values(identificationObject).some(Boolean);
    return {
      identificationObject: hasIdentification ? identificationObject : undefined,
      identificationObjectTemp: undefined,
      nameString: record.name,
    };
  },
  detail,
} satisfies ContactCountryRules as ContactCountryRules;
