import { type Tax, taxOn } from '@/services/taxes';
import type { DocumentLine } from './line';
import { isForeign, type Pricing, type Round } from './money';

/** A tax, with its sum over all lines. */
export interface TaxTotal extends Tax {
  value: number;
}

export interface DocumentTotals {
  subtotal: number;
  invoiceDiscounts: number;
  invoiceTaxes: TaxTotal[];
  total: number;
}

type PricedLine = Pick<DocumentLine, 'price' | 'quantity' | 'discount' | 'tax'>;

export const sum = (amounts: number[]): number => amounts.reduce((total, amount) => total + amount, 0);

const applyDiscount = (amount: number, { discount }: Pick<PricedLine, 'discount'>): number =>
  amount * (1 - discount / 100);

/** The amounts of a line without its taxes, before and after the discount. */
export function lineAmounts(line: Omit<PricedLine, 'tax'>) {
  const subtotal = line.price * line.quantity;
  return { subtotal, total: applyDiscount(subtotal, line) };
}

/** Rounds the discount and each tax of every line, but not their sums. */
export function sumLines(lines: readonly PricedLine[], { round }: { round: Round }): DocumentTotals {
  const taxes = new Map<string, TaxTotal>();
  let subtotal = 0;
  let invoiceDiscounts = 0;
  for (const line of lines) {
    const amounts = lineAmounts(line);
    subtotal += amounts.subtotal;
    invoiceDiscounts += round(round(amounts.subtotal) - round(amounts.total));
    for (const tax of line.tax) {
      const taxTotal = taxes.get(String(tax.id)) ?? { ...tax, value: 0 };
      taxTotal.value += round(taxOn(amounts.total, tax));
      taxes.set(String(tax.id), taxTotal);
    }
  }
  const invoiceTaxes = [...taxes.values()];
  const total = subtotal - invoiceDiscounts + sum(invoiceTaxes.map(({ value }) => value));
  return { subtotal, invoiceDiscounts, invoiceTaxes, total };
}

/** The total in the company's currency, from each line's converted price. 0 if the document is in that currency. */
export function companyTotal(lines: readonly PricedLine[], pricing: Pricing): number {
  if (!isForeign(pricing)) return 0;
  const { round, rates, documentCurrency } = pricing;
  const amounts = lines.map((line) => {
    const net = round(
      round(applyDiscount(round(line.price * rates[documentCurrency]!), line)) * line.quantity,
    );
    return net + sum(line.tax.map((tax) => round(taxOn(net, tax))));
  });
  return sum(amounts);
}
