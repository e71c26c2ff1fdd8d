import { checkDigitPlaceholder, isNumericNit, nitCheckDigit } from '@/codes/identityRules';
import { fiscalResponsabilityListCOL } from '@/codes/sets/colombia';
import type { Field } from '@/forms/fields';
import { t } from '@/i18n';
import {
  identificationNumber,
  identificationNumberField,
  identificationType,
  type PartyCheck,
  type PartyContext,
  type TextOverrides,
} from './party';
import { taxNumberOf } from './taxNumber';

/** A NIT is the tax number of companies, and of persons with a business. */
export const isNit = (context: PartyContext): boolean => identificationType(context) === 'NIT';

export const isNumericType = (context: PartyContext): boolean =>
  ['NIT', 'CC', 'TI'].includes(identificationType(context));

/** Whether type and number are unchanged. "company" also fits contacts: Colombia stores both alike. */
export function isNumberUnchanged(context: PartyContext): boolean {
  const { stored = {}, country } = context;
  const { type = '' } = stored.identificationObject ?? {};
  return (
    type === identificationType(context) &&
    taxNumberOf('company', stored, country) === identificationNumber(context)
  );
}

/** A number that wasn't edited keeps its stored check digit. */
export function checkDigitOf(context: PartyContext): string | undefined {
  if (isNumberUnchanged(context)) return context.stored?.identificationObject?.dv;
  if (!isNit(context)) return undefined;
  const digit = nitCheckDigit(identificationNumber(context));
  return digit === checkDigitPlaceholder ? undefined : digit;
}

/** The fields for the number. A NIT has its check digit beside it. */
export const colombianNumberFields = <C extends PartyContext>(
  overrides: TextOverrides<C> = {},
): Field<C>[] => [
  identificationNumberField<C>({
    kind: 'digits',
    when: isNumericType,
    note: (context) => (isNit(context) ? `DV ${checkDigitOf(context) ?? checkDigitPlaceholder}` : ''),
    ...overrides,
  }),
  identificationNumberField<C>({ when: (context) => !isNumericType(context), ...overrides }),
];

export const digitsRequired: PartyCheck = {
  when: isNumericType,
  path: 'identificationObjectTemp.number',
  isInvalid: (context) => !/^\d+$/.test(identificationNumber(context)),
  message: () => 'Recuerda que el número de identificación debe ser un valor numérico',
};

export const validNitRequired: PartyCheck = {
  when: isNit,
  path: 'identificationObjectTemp.number',
  isInvalid: (context) => !isNumericNit(identificationNumber(context)),
  message: 'rememberThatTheNITMustBeANumericValueAndShouldNotExceed15Characters',
};

export const requiredForNit = (required: 'kindOfPerson' | 'regime'): PartyCheck => ({
  required,
  when: isNit,
  message: () => `Recuerda que si el tipo de identificación es NIT debes seleccionar un ${t(required)}`,
});

/** Each tax responsibility as a field, such as `tempFiscalResp7: true` if it is selected. */
export const responsabilityFlags = (codes: readonly unknown[] = []): Record<string, boolean> =>
  Object.fromEntries(
    fiscalResponsabilityListCOL.map(({ code }) => [`tempFiscalResp${code}`, codes.includes(code)]),
  );
