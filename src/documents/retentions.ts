import type { CountryVersion } from '@/core/company';
import { isSameRecord } from '@/forms/fields';
import type { MessageKey } from '@/i18n';
import type { Retention } from '@/services/retentions';
import type { Tax } from '@/services/taxes';
import type { Entered } from './line';
import { type Money, rounded } from './money';
import { repriceLine, withEntered } from './pricing';
import { type DocumentTotals, sum } from './totals';

/** What is withheld of a document, in its currency. */
export interface DocumentRetention extends Retention {
  amount: number;
  /** What the amount comes from once the currency or its rate is another one. */
  entered?: Entered;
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

const whatTheyComeTo = (totals: Totals, type: string): number =>
  sum(taxesOf(totals, type).map(({ value }) => value));

/** What is withheld on a tax that the company's list doesn't have; all else is withheld on the subtotal. */
const taxBases: Partial<Record<CountryVersion, { type: string; base: typeof whatTheyComeTo }>> = {
  mexico: {
    type: 'IVA',
    base: (totals, type) =>
      taxesOf(totals, type).some(({ percentage }) => Number(percentage) !== 0) ? totals.subtotal : 0,
  },
  panama: { type: 'ITBMS', base: whatTheyComeTo },
  republicaDominicana: { type: 'ITBIS', base: whatTheyComeTo },
  colombia: { type: 'IVA', base: whatTheyComeTo },
};

interface Rules {
  /** The company's. Without them those of the lines say which retentions are on taxes. */
  taxes?: readonly Tax[];
  country: CountryVersion;
}

/** Stored lines don't say what kind of tax they have: the company's list does. */
const typed = ({ subtotal, invoiceTaxes }: Totals, taxes: readonly Tax[]): Totals => ({
  subtotal,
  invoiceTaxes: invoiceTaxes.map((tax) => ({
    ...tax,
    type: tax.type ?? taxes.find((one) => isSameRecord(one, tax))?.type,
  })),
});

function baseOf({ type }: Retention, sums: Totals, { taxes = sums.invoiceTaxes, country }: Rules): number {
  const totals = typed(sums, taxes);
  const isOnTax = type && taxes.some((tax) => tax.type === type && tax.status !== 'inactive');
  if (isOnTax) return taxesOf(totals, type)[0]?.value ?? 0;
  const own = taxBases[country];
  return type && type === own?.type ? own.base(totals, type) : totals.subtotal;
}

/**
 * What is withheld of a purchase, as long as nobody says otherwise.
 * What clients withhold of an invoice follows a rule of its own, in `payments/withheld.ts`.
 */
export const retentionAmount = (retention: Retention, totals: Totals, rules: Rules): number =>
  rounded((baseOf(retention, totals, rules) * Number(retention.percentage)) / 100);

const withoutRetentions: CountryVersion[] = ['usa', 'nigeria', 'southAfrica', 'kenya'];

/** Some countries hardly know them: there only companies that have some are asked. */
export const offersRetentions = (catalog: readonly Retention[] = [], country: CountryVersion): boolean =>
  catalog.length > 0 || !withoutRetentions.includes(country);

/** An amount follows the currency as the price of a line does that has no price rows. */
const asLine = ({ amount, entered }: DocumentRetention) => ({ price: amount, priceLists: [], entered });

/** With what was entered, so that it keeps its worth in other currencies. */
export const enteredRetention = (retention: DocumentRetention, money: Money): DocumentRetention => ({
  ...retention,
  entered: withEntered(asLine(retention), { ...money, round: rounded }).entered,
});

/** After another currency or rate. */
export const repriceRetention = (
  retention: DocumentRetention,
  before: Money,
  now: Money,
): DocumentRetention => ({
  ...retention,
  amount: repriceLine(asLine(retention), before, { ...now, round: rounded }).price,
});

const fieldsOf = (retention: DocumentRetention): string =>
  JSON.stringify({ ...retention, entered: undefined });

/** The same retention can stand there twice; both go. */
export const withoutRetention = (
  retentions: readonly DocumentRetention[],
  removed: DocumentRetention,
): DocumentRetention[] => retentions.filter((one) => fieldsOf(one) !== fieldsOf(removed));
