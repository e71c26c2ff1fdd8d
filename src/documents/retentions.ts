import type { CountryVersion } from '@/core/company';
import { isSameRecord } from '@/forms/fields';
import type { MessageKey } from '@/i18n';
import type { Retention } from '@/services/retentions';
import type { Tax } from '@/services/taxes';
import type { EnteredPrice } from './line';
import { type Pricing, roundToCompanyDecimals } from './money';
import { repriceLine, withEnteredPrice } from './pricing';
import { type DocumentTotals, sum } from './totals';

/** A tax withheld from a payment, in the document's currency. */
export interface DocumentRetention extends Retention {
  amount: number;
  /** The amount as it was entered, to convert it when the currency or rate changes. */
  enteredAmount?: EnteredPrice;
}

/** The texts about retentions, which differ between documents. */
export interface RetentionTexts {
  /** The label of the amount. */
  amount: MessageKey;
  notChosen: MessageKey;
  notAnAmount: MessageKey;
}

type Totals = Pick<DocumentTotals, 'subtotal' | 'invoiceTaxes'>;

const taxesOf = ({ invoiceTaxes }: Totals, type: string) => invoiceTaxes.filter((tax) => tax.type === type);

const sumOfTaxes = (totals: Totals, type: string): number =>
  sum(taxesOf(totals, type).map(({ value }) => value));

/**
 * The base of a retention on VAT if the company has no active VAT. Any other retention without an active tax is
 * calculated on the subtotal.
 */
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

interface RetentionRules {
  /** The company's taxes, to find out whether a retention is on a tax. Default: the taxes of the lines. */
  taxes?: readonly Tax[];
  country: CountryVersion;
}

/** Adds the types of the taxes from the company's list, because stored lines lack them. */
const withTaxTypes = ({ subtotal, invoiceTaxes }: Totals, taxes: readonly Tax[]): Totals => ({
  subtotal,
  invoiceTaxes: invoiceTaxes.map((tax) => ({
    ...tax,
    type: tax.type ?? taxes.find((companyTax) => isSameRecord(companyTax, tax))?.type,
  })),
});

function baseOf(
  { type }: Retention,
  untypedTotals: Totals,
  { taxes = untypedTotals.invoiceTaxes, country }: RetentionRules,
): number {
  const totals = withTaxTypes(untypedTotals, taxes);
  const isOnTax = type && taxes.some((tax) => tax.type === type && tax.status !== 'inactive');
  if (isOnTax) return taxesOf(totals, type)[0]?.value ?? 0;
  const countryBase = taxBases[country];
  return type && type === countryBase?.type ? countryBase.base(totals, type) : totals.subtotal;
}

/** The default amount of a retention on a purchase. For invoices, see `payments/withheld.ts`. */
export const retentionAmount = (retention: Retention, totals: Totals, rules: RetentionRules): number =>
  roundToCompanyDecimals((baseOf(retention, totals, rules) * Number(retention.percentage)) / 100);

const countriesWithoutRetentions: CountryVersion[] = ['usa', 'nigeria', 'southAfrica', 'kenya'];

/** In some countries, only companies that have retentions see the card. */
export const offersRetentions = (retentions: readonly Retention[] = [], country: CountryVersion): boolean =>
  retentions.length > 0 || !countriesWithoutRetentions.includes(country);

/** Lets the amount be converted like the price of a line without a price list. */
const asLine = ({ amount, enteredAmount }: DocumentRetention) => ({
  price: amount,
  priceLists: [],
  enteredPrice: enteredAmount,
});

export const withEnteredAmount = (retention: DocumentRetention, pricing: Pricing): DocumentRetention => ({
  ...retention,
  enteredAmount: withEnteredPrice(asLine(retention), { ...pricing, round: roundToCompanyDecimals })
    .enteredPrice,
});

/** Recalculates the amount after a change of currency or rate. */
export const repriceRetention = (
  retention: DocumentRetention,
  before: Pricing,
  now: Pricing,
): DocumentRetention => ({
  ...retention,
  amount: repriceLine(asLine(retention), before, { ...now, round: roundToCompanyDecimals }).price,
});

const enteredDataOf = (retention: DocumentRetention): string =>
  JSON.stringify({ ...retention, enteredAmount: undefined });

/** Also removes duplicates of the retention. */
export const withoutRetention = (
  retentions: readonly DocumentRetention[],
  removed: DocumentRetention,
): DocumentRetention[] =>
  retentions.filter((retention) => enteredDataOf(retention) !== enteredDataOf(removed));
