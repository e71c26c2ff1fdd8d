import { type CompanyDetails, getDecimalPrecision, type Id } from '@/core/company';

/**
 * Halves can be rounded in three ways, because the computer stores 1.005 as 1.00499999999999989:
 *
 *                 1.005   1.115   used for
 *     toFixed     1.00    1.11    document forms, and `filters.currency`, which formats amounts
 *     Math.round  1.00    1.12    expenses, reports, and on detail pages the total in the company's currency
 *     half up     1.01    1.12    retentions and payments
 */

export type Round = (amount: number) => number;

export const roundWithToFixed = (amount: number, decimals: number): number =>
  Number(amount.toFixed(decimals));

export const roundWithMathRound = (amount: number, decimals: number): number =>
  Math.round(amount * 10 ** decimals) / 10 ** decimals;

/**
 * Removes floating-point errors, because they would make a half round down. Subtractions enlarge them:
 * 1000.1 - 1000 gives 0.10000000000002274.
 */
export const stripFloatError = (amount: number): number => Number(Number(amount.toPrecision(15)).toFixed(8));

/** Rounds the decimal digits: 1.005 gives 1.01, and -1.005 gives -1. */
export function roundHalfUp(amount: number, decimals: number): number {
  const [digits, exponent = 0] = String(stripFloatError(amount)).split('e');
  return Math.round(Number(`${digits}e${Number(exponent) + decimals}`)) / 10 ** decimals;
}

export const roundToCompanyDecimals = (amount: number): number => roundHalfUp(amount, getDecimalPrecision());

/** The decimals that a company calculates with. How many it shows is another setting. */
function scaleOf(company: CompanyDetails | null): number {
  const scale = parseInt(String(company?.calculationScale), 10);
  return Number.isNaN(scale) ? getDecimalPrecision(company) : scale;
}

export const roundings = {
  calculationScale(company) {
    const precision = scaleOf(company);
    return (amount) => roundWithToFixed(amount, precision);
  },
  decimalPrecision(company) {
    const precision = getDecimalPrecision(company);
    return (amount) => roundWithMathRound(amount, precision);
  },
  exact: () => (amount) => amount,
} satisfies Record<string, (company: CompanyDetails | null) => Round>;

/** Everything that the prices of a document depend on. */
export interface Pricing {
  /** The currencies are codes, such as "COP". */
  companyCurrency: string;
  documentCurrency: string;
  /** What one unit of each currency costs in the company's currency, such as { COP: 1, USD: 4000 }. */
  rates: Record<string, number>;
  priceList?: { id: Id } | null;
  /** How a converted price is rounded. */
  round: Round;
}

/** Compares the codes, not the rates, because another currency may be worth as much as the company's. */
export const isForeign = ({ companyCurrency, documentCurrency }: Pricing): boolean =>
  documentCurrency !== companyCurrency;

/** Converts an amount into the document's currency. Only converted amounts are rounded. */
export const convert = (amount: number, from: string, { documentCurrency, rates, round }: Pricing): number =>
  from === documentCurrency ? amount : round((amount * rates[from]!) / rates[documentCurrency]!);
