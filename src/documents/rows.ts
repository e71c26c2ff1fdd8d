import { type AmountRow, isNonEmptyText, labeledValue } from '@/components/details';
import { filters } from '@/core/filters';
import { formatNumber } from '@/forms/numberMask';
import { label } from '@/i18n';
import type { Currency } from '@/services/currencies';
import type { Tax } from '@/services/taxes';
import type { DocumentDraft } from './document';
import type { DocumentLine } from './line';
import { type Pricing, stripFloatError } from './money';
import { companyTotal, type DocumentTotals, lineAmounts } from './totals';

/** Such as "IVA (19%)" for the stored rate "19.00". */
export const taxName = ({ name, percentage }: Tax): string => `${name} (${Number(percentage)}%)`;

export const noTax = (): string => `${label('noneM')} (0%)`;

/** The text before an amount: the currency's symbol, or its code if there is none. */
export const currencySymbolOf = ({ symbol, code }: Currency): string => symbol || (code && `${code} `);

/** The texts of a line on a card. */
export function lineTexts(line: DocumentLine, currencySymbol: string) {
  const { name, description, reference, price, quantity, discount, nature, tax } = line;
  const formatAmount = (amount: number) => filters.currency(amount, currencySymbol);
  const texts = [
    description,
    `${formatNumber(quantity)} x ${formatAmount(price)}`,
    discount > 0 && `${label('discount')}: ${formatNumber(discount)}%`,
    labeledValue('reasonDiscount', nature),
    ...tax.map(({ name, percentage }) => `${name} ${Number(percentage)}%`),
    labeledValue('importRequest', line.importRequest),
  ];
  return {
    name,
    reference: reference.reference,
    texts: texts.filter(isNonEmptyText),
    amount: formatAmount(lineAmounts(line).total),
  };
}

/** The total in the company's currency, for documents in another currency. */
export const companyTotalRows = (total: number, { companyCurrency }: Pricing): AmountRow[] =>
  total
    ? [{ label: `${label('total')} ${companyCurrency}`, amount: filters.currency(total), isConverted: true }]
    : [];

interface PricedDocument {
  record: Pick<DocumentDraft, 'lines' | 'currencyTemp'>;
  pricing: Pricing;
}

/** The rows from the subtotal to the total. The second subtotal is after the discount. */
export function totalRows({ record, pricing }: PricedDocument, totals: DocumentTotals): AmountRow[] {
  const { subtotal, invoiceDiscounts, invoiceTaxes, total } = totals;
  // With a discount of 100 %, a floating-point error can leave -0.0000000000000009, which would be shown as "-$0.00".
  const format = (amount: number) =>
    filters.currency(stripFloatError(amount) === 0 ? 0 : amount, currencySymbolOf(record.currencyTemp));
  return [
    { label: label('subTotal'), amount: format(subtotal) },
    { label: label('discount'), amount: `- ${format(invoiceDiscounts)}` },
    { label: label('subTotal'), amount: format(subtotal - invoiceDiscounts) },
    ...invoiceTaxes.map((tax) => ({ label: taxName(tax), amount: `+ ${format(tax.value)}` })),
    { label: label('total'), amount: format(total) },
    ...companyTotalRows(companyTotal(record.lines, pricing), pricing),
  ];
}
