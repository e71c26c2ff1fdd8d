/*
 * Calculates what a line and a whole expense cost, and turns the result into rows of text.
 * `totalRows` takes its numbers from `totalsOf` and formats them in the document's currency. For a
 * foreign currency it also works out the total in the company's currency. Retentions arrive as
 * finished amounts, which are added up and subtracted after the lines are summed.
 */
import type { AmountRow } from '@/components/details';
import { type CompanyDetails, getCompanyDetails } from '@/core/company';
import { filters } from '@/core/filters';
import type { DocumentDraft } from '@/documents/document';
import type { DocumentLine, LineDraft } from '@/documents/line';
import { isForeign, type Pricing, roundings } from '@/documents/money';
import { companyTotalRows, currencySymbolOf, taxName } from '@/documents/rows';
import { companyTotal, sum, sumLines } from '@/documents/totals';
import { label } from '@/i18n';
import { taxOn } from '@/services/taxes';

type LinesAndRetentions = Pick<DocumentDraft, 'lines' | 'retentions'>;

type PricedLine = Pick<LineDraft, 'price' | 'quantity'> & Pick<DocumentLine, 'tax'>;

/** The total of a line, including taxes. */
export function lineTotal({ price, quantity, tax }: PricedLine): number {
  // Inputs can hold text, and an empty text becomes 0. Each tax is calculated on this net amount,
  // not on the other taxes: a price of 100 and a quantity of 2 give 200, and taxes of 38 and 10
  // make it 248.
  const net = Number(price) * Number(quantity);
  return net + sum(tax.map((lineTax) => taxOn(net, lineTax)));
}

/** The totals of an expense. Retentions are subtracted from `total`. */
export function totalsOf(
  { lines, retentions = [] }: LinesAndRetentions,
  company: CompanyDetails | null = getCompanyDetails(),
) {
  const totals = sumLines(lines, { round: roundings.decimalPrecision(company) });
  const withheld = sum(retentions.map(({ amount }) => amount));
  // `total` must follow the spread, otherwise the total before retentions would replace it. A
  // total of 119 with 4 withheld becomes 115.
  return { ...totals, withheld, total: totals.total - withheld };
}

export function totalRows(
  record: LinesAndRetentions & Pick<DocumentDraft, 'currencyTemp'>,
  pricing: Pricing,
): AmountRow[] {
  const { lines, retentions = [], currencyTemp } = record;
  const { subtotal, invoiceTaxes, withheld, total } = totalsOf(record);
  const formatAmount = (amount: number) => filters.currency(amount, currencySymbolOf(currencyTemp));
  // `withheld` is in the document's currency, so it is converted before it is subtracted: 10
  // withheld at a rate of 4000 takes off 40000.
  const totalInCompanyCurrency = isForeign(pricing)
    ? companyTotal(lines, pricing) - withheld * pricing.rates[pricing.documentCurrency]!
    : 0;
  return [
    { label: label('subTotal'), amount: formatAmount(subtotal) },
    ...invoiceTaxes.map((tax) => ({ label: taxName(tax), amount: `+ ${formatAmount(tax.value)}` })),
    ...(retentions.length ? [{ label: label('retentions'), amount: '' }] : []),
    ...retentions.map((retention) => ({
      label: `- ${taxName(retention)}`,
      amount: `- ${formatAmount(retention.amount)}`,
    })),
    { label: label('total'), amount: formatAmount(total) },
    ...companyTotalRows(totalInCompanyCurrency, pricing),
  ];
}
