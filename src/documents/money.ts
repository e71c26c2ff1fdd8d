import { type CompanyDetails, getDecimalPrecision, type Id } from '@/core/company';

export type Round = (amount: number) => number;

/** By what the computer holds: 1.005 lies a little below the half and gives 1.00. */
export const roundToScale = (amount: number, decimals: number): number => Number(amount.toFixed(decimals));

/** By what the computer makes of a multiplication: 1.005 gives 1.00, but 1.115 gives 1.12. */
export const roundToDecimals = (amount: number, decimals: number): number =>
  Math.round(amount * 10 ** decimals) / 10 ** decimals;

/** Binary sums bring noise that would turn a half down, and the more of it the smaller a difference is. */
export const stripFloatError = (amount: number): number => Number(Number(amount.toPrecision(15)).toFixed(8));

/** By the digits that people read: 1.005 gives 1.01. */
export function roundWritten(amount: number, decimals: number): number {
  const [digits, exponent = 0] = String(stripFloatError(amount)).split('e');
  return Math.round(Number(`${digits}e${Number(exponent) + decimals}`)) / 10 ** decimals;
}

/** What is withheld or paid, to the company's decimals. */
export const roundToCompanyDecimals = (amount: number): number => roundWritten(amount, getDecimalPrecision());

/** The decimals that a company calculates with. How many it shows is another matter. */
function scaleOf(company: CompanyDetails | null): number {
  const scale = parseInt(String(company?.calculationScale), 10);
  return Number.isNaN(scale) ? getDecimalPrecision(company) : scale;
}

/** The ways in which documents round. */
export const roundings = {
  scale(company) {
    const decimals = scaleOf(company);
    return (amount) => roundToScale(amount, decimals);
  },
  decimals(company) {
    const decimals = getDecimalPrecision(company);
    return (amount) => roundToDecimals(amount, decimals);
  },
  exact: () => (amount) => amount,
} satisfies Record<string, (company: CompanyDetails | null) => Round>;

/** All that the prices of a document follow. */
export interface Pricing {
  /** The codes of the company's currency and of the document's. */
  companyCurrency: string;
  documentCurrency: string;
  /** The company's units for one of each currency. */
  rates: Record<string, number>;
  priceList?: { id: Id } | null;
  /** How a converted price is rounded. */
  round: Round;
}

/** By the code: another currency may be worth just as much. */
export const isForeign = ({ companyCurrency, documentCurrency }: Pricing): boolean =>
  documentCurrency !== companyCurrency;

/** An amount in the document's currency. One that is in it already stays: rounded twice, it would change. */
export const convert = (amount: number, from: string, { documentCurrency, rates, round }: Pricing): number =>
  from === documentCurrency ? amount : round((amount * rates[from]!) / rates[documentCurrency]!);
