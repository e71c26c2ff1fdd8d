import type { CountryVersion } from '@/core/company';
import { isSameRecord } from '@/forms/fields';
import type { MessageKey } from '@/i18n';
import type { Retention } from '@/services/retentions';
import type { Tax } from '@/services/taxes';
import type { EnteredPrice } from './line';
import { type Pricing, roundToCompanyDecimals } from './money';
import { rememberEnteredPrice, repriceLine } from './pricing';
import { type DocumentTotals, sum } from './totals';

/** What is withheld of a document, in its currency. */
export interface DocumentRetention extends Retention {
  amount: number;
  /** What the amount comes from once the currency or its rate is another one. */
  enteredAmount?: EnteredPrice;
}

/** How documents differ in what they say of retentions. */
export interface RetentionTexts {
  /** What the amount is called. */
  amount: MessageKey;
  /** Why a retention is refused. */
  notChosen: MessageKey;
  notAnAmount: MessageKey;
}

type Totals = Pick<DocumentTotals, 'subtotal' | 'invoiceTaxes'>;

const taxesOf = ({ invoiceTaxes }: Totals, type: string) => invoiceTaxes.filter((tax) => tax.type === type);

const sumOfTaxes = (totals: Totals, type: string): number =>
  sum(taxesOf(totals, type).map(({ value }) => value));

/** What is withheld on a tax that the company's list doesn't have; all else is withheld on the subtotal. */
const taxBases: Partial<Record<CountryVersion, { type: string; base: typeof sumOfTaxes }>> = {
  mexico: {
    type: 'IVA',
    base: (totals, type) =>
      taxesOf(totals, type).some(({ percentage }) => Number(percentage) !== 0) ? totals.subtotal : 0,
  },
  panama: { type: 'ITBMS', base: sumOfTaxes },
  republicaDominicana: { type: 'ITBIS', base: sumOfTaxes },
  colombia: { type: 'IVA', base: sumOfTaxes },
};

interface Rules {
  /** The company's. Without them those of the lines say which retentions are on taxes. */
  taxes?: readonly Tax[];
  country: CountryVersion;
}

/** Stored lines don't say what kind of tax they have: the company's list does. */
const withTaxTypes = ({ subtotal, invoiceTaxes }: Totals, taxes: readonly Tax[]): Totals => ({
  subtotal,
  invoiceTaxes: invoiceTaxes.map((tax) => ({
    ...tax,
    type: tax.type ?? taxes.find((one) => isSameRecord(one, tax))?.type,
  })),
});

function baseOf({ type }: Retention, sums: Totals, { taxes = sums.invoiceTaxes, country }: Rules): number {
  const totals = withTaxTypes(sums, taxes);
  const isOnTax = type && taxes.some((tax) => tax.type === type && tax.status !== 'inactive');
  if (isOnTax) return taxesOf(totals, type)[0]?.value ?? 0;
  const countryBase = taxBases[country];
  return type && type === countryBase?.type ? countryBase.base(totals, type) : totals.subtotal;
}

/**
 * What is withheld of a purchase, as long as nobody says otherwise.
 * What clients withhold of an invoice follows a rule of its own, in `payments/withheld.ts`.
 */
export const retentionAmount = (retention: Retention, totals: Totals, rules: Rules): number =>
  roundToCompanyDecimals((baseOf(retention, totals, rules) * Number(retention.percentage)) / 100);

const withoutRetentions: CountryVersion[] = ['usa', 'nigeria', 'southAfrica', 'kenya'];

/** Some countries hardly know them: there only companies that have some are asked. */
export const offersRetentions = (catalog: readonly Retention[] = [], country: CountryVersion): boolean =>
  catalog.length > 0 || !withoutRetentions.includes(country);

/** An amount follows the currency as the price of a line does that has no price rows. */
const asLine = ({ amount, enteredAmount }: DocumentRetention) => ({
  price: amount,
  priceLists: [],
  enteredPrice: enteredAmount,
});

/** With what was entered, so that it keeps its worth in other currencies. */
export const rememberEnteredAmount = (retention: DocumentRetention, pricing: Pricing): DocumentRetention => ({
  ...retention,
  enteredAmount: rememberEnteredPrice(asLine(retention), { ...pricing, round: roundToCompanyDecimals })
    .enteredPrice,
});

/** After another currency or rate. */
export const repriceRetention = (
  retention: DocumentRetention,
  before: Pricing,
  now: Pricing,
): DocumentRetention => ({
  ...retention,
  amount: repriceLine(asLine(retention), before, { ...now, round: roundToCompanyDecimals }).price,
});

const fieldsOf = (retention: DocumentRetention): string =>
  JSON.stringify({ ...retention, enteredAmount: undefined });

/** The same retention can stand there twice; both go. */
export const withoutRetention = (
  retentions: readonly DocumentRetention[],
  removed: DocumentRetention,
): DocumentRetention[] => retentions.filter((one) => fieldsOf(one) !== fieldsOf(removed));
