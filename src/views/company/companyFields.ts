import { getRegimeOptions } from '@/codes/regimes';
import { invoicesElectronically } from '@/core/company';
import { type Choice, type ChoiceField, choices, type TypedField } from '@/forms/fields';
import { label, type MessageKey, t } from '@/i18n';
import { hasNameParts } from '@/parties/party';
import type { CompanyCheck, CompanyContext, CompanyCountryRules, CompanyField } from './company';

export const nameField = (overrides: Partial<TypedField<CompanyContext>> = {}): CompanyField => ({
  kind: 'text',
  path: 'name',
  label: 'name',
  showAsRequired: () => true,
  ...overrides,
});

/** Where a person's name has parts: the single name of everybody else. */
export const businessNameField = (overrides: Partial<TypedField<CompanyContext>> = {}): CompanyField =>
  nameField({
    label: (context) => (invoicesElectronically(context) ? 'Razón social' : label('name')),
    when: (context) => !hasNameParts(context),
    ...overrides,
  });

export const tradeNameField = (overrides: Partial<TypedField<CompanyContext>> = {}): CompanyField => ({
  kind: 'text',
  path: 'tradeName',
  label: 'tradeName',
  ...overrides,
});

/** The regimes that the service has for the country, else those that the app knows. */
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
  fallbackText: ({ record }) => record.regime,
  ...overrides,
});

const reach: CompanyField[] = [
  { kind: 'email', path: 'email', label: 'electronicEmail' },
  { kind: 'slot', slot: 'phone', path: 'phoneTemp', label: 'phone' },
  { kind: 'text', path: 'website', label: 'website' },
];

const precisionField = ({ marksPrecision }: CompanyCountryRules): CompanyField => ({
  kind: 'select',
  path: 'decimalPrecision',
  label: 'decimalPrecision',
  options: () => ['0', '1', '2', '3', '4'].map((digits) => ({ value: digits, text: digits })),
  showAsRequired: marksPrecision,
});

interface Card {
  heading?: string;
  fields: CompanyField[];
}

export function cardsOf(countryRules: CompanyCountryRules): Card[] {
  const { identity, taxes = [], address } = countryRules.fields;
  return [
    { fields: identity },
    { fields: [...reach, ...taxes, precisionField(countryRules)] },
    { heading: countryRules.addressHeading && label(countryRules.addressHeading), fields: address },
  ];
}

export const checksOf = ({ checks = [] }: CompanyCountryRules): CompanyCheck[] => checks;

export const nameRequired: CompanyCheck = { required: 'name', message: 'rememberThatTheNameIsRequired' };

/** Mexico, Peru. */
export const needsIdentification: CompanyCheck = {
  required: 'identificationObjectTemp.number',
  message: () => `Por favor completa la ${t('identification')}, para editar tu compañia`,
};

/** A field that is named in the middle of the sentence. */
export const needsField = (
  required: CompanyCheck['required'],
  name: MessageKey,
  when?: CompanyCheck['when'],
): CompanyCheck => ({ required, when, message: () => `Recuerda que el campo ${t(name)} es obligatorio` });
