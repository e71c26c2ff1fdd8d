/*
 * Describes the company form for Colombia, where the type of identification and the kind of person
 * depend on each other. Changing either one runs a hook that adapts the other, and together they
 * decide which name fields, regime and checks apply. A feature flag chooses between a newer and an
 * older form, which differ in their fields and in the source of their lists. Locks are judged by
 * the stored company, so typing never locks a field, whereas visibility follows the draft.
 */
import { colombianZipProblem, missingNamePart, usesNameParts } from '@/codes/identityRules';
import { codeSets } from '@/codes/sets';
import { identificationTypeListCOL } from '@/codes/sets/colombia';
import { hasElectronicInvoicing } from '@/core/company';
import { withLoading } from '@/core/loading';
import { countryFeatureFlags, getRemoteConfig } from '@/core/remoteConfig';
import { choices, codeChoices, filterChoices } from '@/forms/fields';
import { retryList } from '@/forms/optionLists';
import { sentence, t } from '@/i18n';
import {
  checkDigitOf,
  colombianNumberFields,
  digitsRequired,
  isNit,
  isNumberUnchanged,
  isNumericType,
  requiredForNit,
  responsabilityFlags,
  validNitRequired,
} from '@/parties/colombia';
import {
  addressField,
  hasNameParts,
  identificationBody,
  identificationNumber,
  identificationNumberRequired,
  identificationType,
  identificationTypeField,
  identificationTypeRequired,
  levelField,
  namePartFields,
  namePartsRequired,
} from '@/parties/party';
import { lookupContactByIdentification, registeredName } from '@/services/contactLookup';
import { getIdentificationTypes, getTaxRegimes } from '@/services/lookups';
import type { CompanyCheck, CompanyContext, CompanyCountryRules, CompanyField } from '../company';
import { businessNameField, fieldRequired, regimeField, tradeNameField } from '../companyFields';

/** The newer form asks for the kind of person first, then for the type of identification. */
const isNewerForm = ({ remoteConfig }: CompanyContext): boolean =>
  Boolean(countryFeatureFlags(remoteConfig, 'colombia').activateKindofPersonNationalityFE);

/**
 * Has the shape of the service's types, so the select treats both lists alike. The text is
 * `option`, or `label` if there is none.
 */
const olderFormTypes = identificationTypeListCOL.map(({ code, label, option = label }) => ({
  id: code,
  key: code,
  value: option,
}));

/**
 * Data that the user has matched with the tax register (`hasSeenFAJ43b`) can't be edited. While the feature flag is
 * unknown, it counts as on.
 */
function isMatchedWithRegister({ remoteConfig, stored }: CompanyContext): boolean {
  // The default applies only if the flag is `undefined`. Without a configuration it is true, but
  // with a loaded configuration that lacks the flag it is false.
  const { activateModalUpdateDataDianFE: isOn = !remoteConfig } = countryFeatureFlags(
    remoteConfig,
    'colombia',
  );
  return Boolean(isOn && stored.settings?.hasSeenFAJ43b);
}

/**
 * A company that was matched without a number can still enter one.
 */
const isNumberLocked = (context: CompanyContext): boolean =>
  isMatchedWithRegister(context) && Boolean(context.stored.identificationObject?.number);

/** Not locked if the stored name is incomplete, is only the email address, or has to be split or joined. */
function isNameLocked(context: CompanyContext): boolean {
  const { name, email, nameObject, identificationObject, kindOfPerson } = context.stored;
  // Whether the stored name consisted of parts, compared below with what the draft needs now. If a
  // stored company becomes a person, this is false while `hasNameParts` is true, so the new fields
  // can be filled in.
  const hadParts = usesNameParts('colombia', identificationObject?.type, kindOfPerson);
  const isComplete = hadParts ? !missingNamePart(nameObject, t) : name !== email;
  return isMatchedWithRegister(context) && isComplete && hadParts === hasNameParts(context);
}

/** Legal entities always have a NIT. */
function setNitForLegalEntity({ record }: CompanyContext): void {
  if (record.kindOfPerson === 'LEGAL_ENTITY') record.identificationObjectTemp.type = 'NIT';
}

/** Restores the type of identification after a mistaken tap on "legal entity". A chosen or looked-up NIT stays. */
function onKindChange(context: CompanyContext): void {
  const { record } = context;
  // Remembered before the last line overwrites it. With CC, a tap on the company stores CC and
  // sets NIT, and a tap on the person brings CC back. Without a remembered type, the current one
  // stays.
  if (record.kindOfPerson === 'LEGAL_ENTITY') context.previousType = identificationType(context);
  else record.identificationObjectTemp.type = context.previousType ?? identificationType(context);
  setNitForLegalEntity(context);
}

/**
 * Any type but NIT belongs to a person, so the kind is overwritten. A NIT fits both kinds, so a
 * kind that was already chosen is kept and only an empty one is filled.
 */
function onTypeChange(context: CompanyContext): void {
  const { record } = context;
  if (!isNit(context)) record.kindOfPerson = 'PERSON_ENTITY';
  else record.kindOfPerson ||= 'LEGAL_ENTITY';
}

/** Fills in the name that is registered under the number. Shows no error if there is none. */
async function lookUp(context: CompanyContext): Promise<void> {
  // Kept to compare with the form after the request, during which the user may go on typing.
  const [type, number] = [identificationType(context), identificationNumber(context)];
  // A failed request becomes `undefined` and is treated like a number without a registered name.
  const found = await withLoading('loading', () =>
    lookupContactByIdentification(number, type, 'colombia').catch(() => undefined),
  );
  const name = registeredName(found);
  // Drops an answer that no longer belongs to what is entered, as it would put another party's
  // name into the form.
  if (!name || identificationType(context) !== type || identificationNumber(context) !== number) return;
  const { record } = context;
  // A text is the name of a business, and anything else is the parts of a person's name. The kind
  // is set along with it, so that the matching name fields are shown.
  if (typeof name === 'string') Object.assign(record, { kindOfPerson: 'LEGAL_ENTITY', name });
  else Object.assign(record, { kindOfPerson: 'PERSON_ENTITY', nameObject: name });
  setNitForLegalEntity(context);
  // The type that was looked up is now the valid one. Otherwise a later tap on the person would
  // restore a type from before the search.
  context.previousType = undefined;
}

const hasNationalityField = (context: CompanyContext): boolean =>
  isNewerForm(context) && isNit(context) && hasNameParts(context);

const kindOfPersonOptions = () => codeChoices(codeSets.kindsOfPersonCOL);

const identity: CompanyField[] = [
  {
    kind: 'segment',
    path: 'kindOfPerson',
    label: 'kindOfPerson',
    when: isNewerForm,
    options: kindOfPersonOptions,
    onChange: onKindChange,
  },
  identificationTypeField({
    clearable: false,
    options(context) {
      const { types } = context.lists;
      // A missing list means that it failed to load. The select then gets a function that retries
      // instead of options.
      if (!types) return () => retryList(context, 'types');
      // In the newer form the kind is chosen first and limits the types to NIT. The older form
      // offers all types, because there the type comes first and determines the kind.
      const isLegalEntity = isNewerForm(context) && context.record.kindOfPerson === 'LEGAL_ENTITY';
      return filterChoices(
        choices(types, 'value', 'key'),
        identificationType(context),
        (type) => type === 'NIT' || !isLegalEntity,
      );
    },
    onChange: onTypeChange,
  }),
  ...colombianNumberFields({ locked: isNumberLocked }),
  {
    kind: 'button',
    label: () => sentence(t('searchAction'), t('identification')),
    when: (context) => !isMatchedWithRegister(context),
    // The search needs both values, as the lookup is made by type and number.
    locked: (context) => !identificationType(context) || !identificationNumber(context),
    press: lookUp,
  },
  businessNameField({ locked: isNameLocked }),
  ...namePartFields.map((field) => ({ ...field, locked: isNameLocked })),
  {
    kind: 'select',
    path: 'identificationObjectTemp.nationalityKindOfPerson',
    label: () => 'Tipo de persona según nacionalidad',
    when: hasNationalityField,
    options: () => [
      { value: 'NATIONAL', text: 'Nacional' },
      { value: 'FOREIGN', text: 'Extranjero/a' },
    ],
  },
  tradeNameField({ when: isNit }),
  {
    kind: 'select',
    path: 'kindOfPerson',
    label: 'kindOfPerson',
    // The second field for this path. The conditions exclude each other, so at most one is shown.
    // The older form needs it only for a NIT, since other types imply a person.
    when: (context) => !isNewerForm(context) && isNit(context),
    showAsRequired: hasElectronicInvoicing,
    options: kindOfPersonOptions,
  },
  regimeField({
    label: 'regime',
    // Hidden only once a type other than NIT is chosen, such as CC.
    when: (context) => !identificationType(context) || isNit(context),
    showAsRequired: () => true,
  }),
];

/**
 * The version is compared as text, so the number 2.1 matches as well.
 */
const usesInvoicingVersion21 = ({ stored }: CompanyContext): boolean =>
  String(stored.settings?.electronicInvoicingVersion) === '2.1';

const address: CompanyField[] = [
  addressField('address.address', 'address'),
  levelField('address.departmentTemp', 'department', 0),
  levelField('address.cityTemp', 'city', 1),
  addressField('address.zipCode', 'zipCode', { kind: 'digits', when: usesInvoicingVersion21 }),
];

const needsFullAddress = (context: CompanyContext): boolean =>
  hasElectronicInvoicing(context) && usesInvoicingVersion21(context);

/**
 * The order decides which problem the user sees first. For department and city, `required` names
 * the value that is sent, while `path` names the select that shows the problem.
 */
const checks: CompanyCheck[] = [
  { ...identificationTypeRequired, when: hasElectronicInvoicing },
  {
    // Without a type, `identificationObject` is sent empty, so the new number would be lost.
    path: 'identificationObjectTemp.type',
    // A company stored without a type can be saved as long as its number isn't touched. Entering
    // '5' makes the type necessary.
    isInvalid: (context) => !identificationType(context) && !isNumberUnchanged(context),
    message: identificationTypeRequired.message,
  },
  { ...identificationNumberRequired, when: isNit },
  ...namePartsRequired,
  { ...identificationNumberRequired, when: hasElectronicInvoicing },
  { ...digitsRequired, when: (context) => hasElectronicInvoicing(context) && isNumericType(context) },
  { ...validNitRequired, when: (context) => isNit(context) && !isNumberUnchanged(context) },
  {
    required: 'identificationObjectTemp.nationalityKindOfPerson',
    when: (context) => hasElectronicInvoicing(context) && hasNationalityField(context),
    message: () => 'Recuerda que debes seleccionar un Tipo de persona según nacionalidad',
  },
  requiredForNit('regime'),
  fieldRequired('email', 'email', hasElectronicInvoicing),
  {
    required: 'address.address',
    when: needsFullAddress,
    message: () => 'Recuerda que debes escribir una dirección',
  },
  {
    required: 'address.department',
    path: 'address.departmentTemp',
    when: needsFullAddress,
    message: () => 'Recuerda que debes seleccionar un departamento',
  },
  {
    required: 'address.city',
    path: 'address.cityTemp',
    when: needsFullAddress,
    message: () => 'Recuerda que debes seleccionar una ciudad',
  },
  { required: 'address.zipCode', when: needsFullAddress, message: () => colombianZipProblem('') },
  {
    path: 'address.zipCode',
    when: needsFullAddress,
    // The assertions rely on the required check just above, which has the same condition and
    // catches an empty code.
    message: ({ record }) => colombianZipProblem(record.address!.zipCode!),
  },
  { required: 'decimalPrecision', message: () => 'Recuerda que la precisión decimal es obligatoria' },
];

export default {
  loadRemoteConfig: getRemoteConfig,
  lists: {
    // Leaves NUIP out of the types that the service offers.
    types: async () => (await getIdentificationTypes('colombia')).filter(({ key }) => key !== 'NUIP'),
    regimes: () => getTaxRegimes('colombia'),
  },
  // Needs the remote configuration in the context, as the form's version depends on it. Replacing
  // the whole `lists` object also removes the service's regimes, which makes `regimesOf` use those
  // of the app.
  adaptStoredRecord(context) {
    const { record } = context;
    if (isNit(context)) record.kindOfPerson ||= 'LEGAL_ENTITY';
    // The older form uses the app's types and regimes.
    if (!isNewerForm(context)) context.lists = { types: olderFormTypes };
  },
  fields: { identity, address },
  checks,
  body(context) {
    const { name, fiscalResponsabilities, identificationObjectTemp } = context.record;
    const { identificationObject, ...otherFields } = identificationBody(context);
    const { nationalityKindOfPerson } = identificationObjectTemp;
    // A computed digit wins, such as 8 for the NIT 123. If there is none, an unchanged number
    // gives `undefined`, and a changed one gives an empty text, so that a passport doesn't keep
    // the digit of the former NIT.
    const dv = checkDigitOf(context) ?? (isNumberUnchanged(context) ? undefined : '');
    // Spread over the general body, so this `identificationObject` replaces the one built there.
    // Without a type it is empty, which is why the checks refuse a new number in that case.
    // `nameString` carries the single name even if the name itself is sent in parts.
    return {
      ...otherFields,
      identificationObject: identificationType(context)
        ? { ...identificationObject, nationalityKindOfPerson, dv }
        : {},
      nameString: name,
      ...responsabilityFlags(fiscalResponsabilities),
    };
  },
} satisfies CompanyCountryRules as CompanyCountryRules;
