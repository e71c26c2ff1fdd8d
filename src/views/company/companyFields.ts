/*
 * Holds the building blocks that the countries' company forms share. Field factories give defaults
 * that a country overrides, and `cardsOf` puts the country's fields and the common ones into the
 * three cards of the screen. Checks are kept apart from fields: an asterisk comes from the field,
 * a refusal from a check, and a country has to declare both.
 */
import { getRegimeOptions } from '@/codes/regimes';
import { hasElectronicInvoicing } from '@/core/company';
import { type Choice, type ChoiceField, choices, type TextInputField } from '@/forms/fields';
import { label, type MessageKey, t } from '@/i18n';
import { hasNameParts } from '@/parties/party';
import type { CompanyCheck, CompanyContext, CompanyCountryRules, CompanyField } from './company';

/**
 * The overrides are spread last, so they replace any default, including `when` and `path`.
 */
export const nameField = (overrides: Partial<TextInputField<CompanyContext>> = {}): CompanyField => ({
  kind: 'text',
  path: 'name',
  label: 'name',
  // Only marks the field. In Chile, which has no checks, an empty name is accepted all the same.
  showAsRequired: () => true,
  ...overrides,
});

/** The name of a business. Persons have `namePartFields` instead. */
export const businessNameField = (overrides: Partial<TextInputField<CompanyContext>> = {}): CompanyField =>
  nameField({
    // A function returns the final text, whereas a plain string is a message key. Hence `label` is
    // called here.
    label: (context) => (hasElectronicInvoicing(context) ? 'Razón social' : label('name')),
    // The opposite of the condition for separate names, so the two never show together. An
    // override of `when` loses this.
    when: (context) => !hasNameParts(context),
    ...overrides,
  });

export const tradeNameField = (overrides: Partial<TextInputField<CompanyContext>> = {}): CompanyField => ({
  kind: 'text',
  path: 'tradeName',
  label: 'tradeName',
  ...overrides,
});

/** The service's regimes for the country, else those of the app. */
export const regimesOf = ({ lists }: Pick<CompanyContext, 'lists'>): Choice[] =>
  lists.regimes?.length
    ? choices(lists.regimes, 'value', 'key')
    : (getRegimeOptions() ?? []).flatMap(({ name, value, code = value }) =>
        code ? { value: code, text: name } : [],
      );

export const regimeField = (overrides: Partial<ChoiceField<CompanyContext>> = {}): CompanyField => ({
  kind: 'select',
  path: 'regime',
  label: () => 'Régimen',
  clearable: true,
  options: regimesOf,
  // The stored regime serves as its own text if the options don't contain it, such as 'Gran
  // contribuyente'.
  fallbackText: ({ record }) => record.regime,
  ...overrides,
});

/**
 * `phoneTemp` is the number without its prefix. `bodyOf` joins them again.
 */
const communicationFields: CompanyField[] = [
  { kind: 'email', path: 'email', label: 'electronicEmail' },
  { kind: 'slot', slot: 'phone', path: 'phoneTemp', label: 'phone' },
  { kind: 'text', path: 'website', label: 'website' },
];

/**
 * Takes the country's rules, because the asterisk is the country's choice.
 */
const precisionField = ({ showsDecimalPrecisionAsRequired }: CompanyCountryRules): CompanyField => ({
  kind: 'select',
  path: 'decimalPrecision',
  label: 'decimalPrecision',
  options: () => ['0', '1', '2', '3', '4'].map((digits) => ({ value: digits, text: digits })),
  showAsRequired: showsDecimalPrecisionAsRequired,
});

interface Card {
  heading?: string;
  fields: CompanyField[];
}

/**
 * The order is that of the screen, and the identity card has to stay first: callers find it by its
 * index.
 */
export function cardsOf(countryRules: CompanyCountryRules): Card[] {
  const { identity, taxes = [], address } = countryRules.fields;
  return [
    { fields: identity },
    { fields: [...communicationFields, ...taxes, precisionField(countryRules)] },
    { heading: countryRules.addressHeading && label(countryRules.addressHeading), fields: address },
  ];
}

/**
 * A country without checks accepts any input.
 */
export const checksOf = ({ checks = [] }: CompanyCountryRules): CompanyCheck[] => checks;

export const nameRequired: CompanyCheck = { required: 'name', message: 'rememberThatTheNameIsRequired' };

export const identificationRequired: CompanyCheck = {
  required: 'identificationObjectTemp.number',
  message: () =>
    `Por favor completa ${t('theIdentification')} ${t('identification')}, para editar tu compañía`,
};

export const fieldRequired = (
  required: CompanyCheck['required'],
  fieldName: MessageKey,
  when?: CompanyCheck['when'],
): CompanyCheck => ({
  required,
  when,
  // Translated when the check fails, not when the module loads and builds its checks.
  message: () => `Recuerda que el campo ${t(fieldName)} es obligatorio`,
});
