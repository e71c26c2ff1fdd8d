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

type Summed = Pick<DocumentDraft, 'lines' | 'retentions'>;

type Charged = Pick<LineDraft, 'price' | 'quantity'> & Pick<DocumentLine, 'tax'>;

/** A line with its taxes. */
export function lineTotal({ price, quantity, tax }: Charged): number {
  const net = Number(price) * Number(quantity);
  return net + sum(tax.map((one) => taxOn(net, one)));
}

/** What was paid: the lines with their taxes, without what was withheld. */
export function totalsOf(
  { lines, retentions = [] }: Summed,
  company: CompanyDetails | null = getCompanyDetails(),
) {
  const totals = sumLines(lines, { round: roundings.decimals(company) });
  const withheld = sum(retentions.map(({ amount }) => amount));
  return { ...totals, withheld, total: totals.total - withheld };
}

/** The same as rows, down to the total. */
export function totalRows(
  record: Summed & Pick<DocumentDraft, 'currencyTemp'>,
  pricing: Pricing,
): AmountRow[] {
  const { lines, retentions = [], currencyTemp } = record;
  const { subtotal, invoiceTaxes, withheld, total } = totalsOf(record);
  const show = (amount: number) => filters.currency(amount, currencySymbolOf(currencyTemp));
  const inOwnCurrency = isForeign(pricing)
    ? companyTotal(lines, pricing) - withheld * pricing.rates[pricing.documentCurrency]!
    : 0;
  return [
    { label: label('subTotal'), amount: show(subtotal) },
    ...invoiceTaxes.map((tax) => ({ label: taxName(tax), amount: `+ ${show(tax.value)}` })),
    ...(retentions.length ? [{ label: label('retentions'), amount: '' }] : []),
    ...retentions.map((one) => ({ label: `- ${taxName(one)}`, amount: `- ${show(one.amount)}` })),
    { label: label('total'), amount: show(total) },
    ...companyTotalRows(inOwnCurrency, pricing),
  ];
}
