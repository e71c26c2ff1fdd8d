import { isNumericNit, nitCheckDigit, noCheckDigit } from '@/codes/identityRules';
import { fiscalResponsabilityListCOL } from '@/codes/sets/colombia';
import type { Field } from '@/forms/fields';
import { t } from '@/i18n';
import { numberField, numberOf, type PartyCheck, type PartyContext, type Typed, typeOf } from './party';
import { taxNumberOf } from './taxNumber';

/** Colombia: only companies, and persons with a business, have one. */
export const isNit = (context: PartyContext): boolean => typeOf(context) === 'NIT';

export const hasDigits = (context: PartyContext): boolean => ['NIT', 'CC', 'TI'].includes(typeOf(context));

/** Whether type and number are those that were stored. */
export function isStoredNumber(context: PartyContext): boolean {
  const { stored = {}, country } = context;
  const { type = '' } = stored.identificationObject ?? {};
  return type === typeOf(context) && taxNumberOf('company', stored, country) === numberOf(context);
}

/** A number that nobody touched keeps the digit that came with it. */
export function checkDigitOf(context: PartyContext): string | undefined {
  if (isStoredNumber(context)) return context.stored?.identificationObject?.dv;
  const digit = isNit(context) ? nitCheckDigit(numberOf(context)) : noCheckDigit;
  return digit === noCheckDigit ? undefined : digit;
}

/** With the check digit beside a NIT. */
export const colombianNumberFields = <C extends PartyContext>(own: Typed<C> = {}): Field<C>[] => [
  numberField<C>({
    kind: 'digits',
    when: hasDigits,
    note: (context) => (isNit(context) ? `DV ${checkDigitOf(context) ?? noCheckDigit}` : ''),
    ...own,
  }),
  numberField<C>({ when: (context) => !hasDigits(context), ...own }),
];

export const needsDigits: PartyCheck = {
  when: hasDigits,
  path: 'identificationObjectTemp.number',
  isInvalid: (context) => !/^\d+$/.test(numberOf(context)),
  message: () => 'Recuerda que el número de identificación debe ser un valor numérico',
};

export const needsNit: PartyCheck = {
  when: isNit,
  path: 'identificationObjectTemp.number',
  isInvalid: (context) => !isNumericNit(numberOf(context)),
  message: 'rememberThatTheNITMustBeANumericValueAndShouldNotExceed15Characters',
};

export const needsForNit = (required: 'kindOfPerson' | 'regime'): PartyCheck => ({
  required,
  when: isNit,
  message: () => `Recuerda que si el tipo de identificación es NIT debes seleccionar un ${t(required)}`,
});

/** The responsibilities that somebody has, each as a field of its own. */
export const responsabilityFlags = (held: readonly unknown[] = []): Record<string, boolean> =>
  Object.fromEntries(
    fiscalResponsabilityListCOL.map(({ code }) => [`tempFiscalResp${code}`, held.includes(code)]),
  );
