import type { CountryVersion } from '@/core/company';

/**
 * The rules of each country for identification numbers, names and codes. The forms decide whether a value may be empty.
 * The messages are in Spanish for all users.
 */

const nitWeights = [3, 7, 13, 17, 19, 23, 29, 37, 41, 43, 47, 53, 59, 67, 71];

/** Shown if the check digit can't be calculated. */
export const checkDigitPlaceholder = '/';

/** Colombia: a loose check of a NIT. Any number with at most 15 characters passes, even "12.5". */
export const isNumericNit = (text: string): boolean =>
  text.trim().length <= nitWeights.length && /^[+-]?(\d+\.?\d*|\.\d+)(e[+-]?\d+)?$/i.test(text.trim());

/** Colombia: the check digit of a NIT. */
export function nitCheckDigit(text: string): string {
  const digits = text.trim();
  if (!/^\d{1,15}$/.test(digits)) return checkDigitPlaceholder;
  const sum = [...digits]
    .reverse()
    .reduce((total, digit, index) => total + Number(digit) * nitWeights[index]!, 0);
  const remainder = sum % 11;
  return String(remainder < 2 ? remainder : 11 - remainder);
}

/** Whether a name is stored as first and last name. In Colombia, it is one text until the type of identification is chosen. */
export function usesNameParts(
  country: CountryVersion,
  identificationType?: string,
  kindOfPerson?: string,
): boolean {
  if (country === 'panama') return kindOfPerson === 'PERSON_ENTITY';
  return (
    country === 'colombia' &&
    Boolean(identificationType) &&
    (identificationType !== 'NIT' || kindOfPerson === 'PERSON_ENTITY')
  );
}

/** Colombia, Panama: the message if a person's first or last name is missing. */
export function missingNamePart(
  name: { firstName?: string; lastName?: string } | undefined,
  t: (key: 'firstName' | 'lastName') => string,
): string | undefined {
  if (!name?.firstName) return `Recuerda que el ${t('firstName')} es obligatorio`;
  if (!name.lastName) return `Recuerda que los ${t('lastName')} son obligatorios`;
  return undefined;
}

const numeric = /^[1-9]\d*$/;
const numericText = 'un valor numérico, sin ceros al inicio y sin guiones';

/** The patterns that a number must match, by type of identification. */
const costaRicanRules: Record<string, [name: string, pattern: RegExp, description: string][]> = {
  PE: [['Pasaporte extranjero', /^.{0,20}$/, 'máximo 20 caracteres']],
  CF: [
    ['Cédula física', numeric, numericText],
    ['Cédula física', /^.{9}$/, 'un valor de 9 caracteres'],
  ],
  CJ: [
    ['Cédula Jurídica', /^[^-]+$/, 'un valor sin guiones'],
    ['Cédula Jurídica', /^.{10}$/, 'un valor de 10 caracteres'],
  ],
  DIMEX: [
    ['DIMEX', numeric, numericText],
    ['DIMEX física', /^.{11,12}$/, 'un valor de 11 o 12 caracteres'],
  ],
  NITE: [
    ['NITE', /^[^-]+$/, 'un valor sin guiones'],
    ['NITE', /^.{10}$/, 'un valor de 10 caracteres'],
  ],
};

export function costaRicanIdProblem(type: string, number: string): string | undefined {
  const brokenRule = costaRicanRules[type]?.find(([, pattern]) => !pattern.test(number));
  if (!brokenRule) return undefined;
  const [name, , description] = brokenRule;
  return `Recuerda que si el tipo de identificación es ${name} debes escribir ${description}`;
}

/** Argentina: checks the number of a CUIT. */
export function argentineNumberProblem(number: string): string | undefined {
  const reminder = 'Recuerda que el número de identificación';
  if (number.length < 3) return `${reminder} debe tener 3 o más dígitos`;
  if (/^-|-$/.test(number)) return `${reminder} no debe tener guiones (-) al principio ni al final`;
  return /^\d[\d-]+\d$/.test(number)
    ? undefined
    : `${reminder} debe ser un valor numérico, puede tener guiones`;
}

/** Peru: checks the code of a district. */
export function ubigeoProblem(text: string): string | undefined {
  if (text.length !== 6) return 'Código ubigeo inválido, recuerda que debe contener 6 caracteres';
  return Number.isNaN(Number(text)) ? 'Código ubigeo inválido, recuerda que debe ser numérico' : undefined;
}

export const colombianZipProblem = (text: string): string | undefined =>
  /^\d{6}$/.test(text)
    ? undefined
    : 'Recuerda que el código postal debe ser un valor numérico y debe tener 6 dígitos';

/** Dominican Republic: the label of the number, by type of identification. */
export const dominicanNumberNames: Record<string, string> = {
  '': 'RNC o Cédula',
  RNC: 'Número RNC',
  CED: 'Número Cédula',
  IE: 'Número',
};
