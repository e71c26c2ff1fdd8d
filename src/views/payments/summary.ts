import type { AmountRow } from '@/components/details';
import { filters } from '@/core/filters';
import type { NumberLike } from '@/documents/stored';
import { currencySymbolOf, taxName } from '@/documents/rows';
import { label, sentence, t } from '@/i18n';
import type { Payable } from './allocation';
import {
  amountInCompanyCurrency,
  currencyOf,
  documentsOf,
  type PaymentContext,
  totalAmountOf,
} from './payment';

/** The amounts of a document without the payment on the form. */
function documentRows(document: Payable, context: PaymentContext): AmountRow[] {
  const { total, retentionsTotal, totalPaid, balance } = document;
  const formatAmount = (amount?: NumberLike) =>
    filters.currency(amount, currencySymbolOf(currencyOf(context)));
  const withheld = sentence(t('total'), t('retentions'));
  return [
    { label: label('total'), amount: formatAmount(total) },
    ...(Number(retentionsTotal ?? 0) ? [{ label: withheld, amount: formatAmount(retentionsTotal) }] : []),
    { label: label('paid'), amount: `- ${formatAmount(totalPaid ?? 0)}` },
    { label: label('toPay'), amount: formatAmount(balance) },
  ];
}

/** The retentions and the total of the payment on the form. */
function receivedRows(context: PaymentContext): AmountRow[] {
  const { record, companyCurrency } = context;
  const formatAmount = (amount: number) => filters.currency(amount, currencySymbolOf(currencyOf(context)));
  const retentions = record.allocations.flatMap((allocation) => allocation.retentions ?? []);
  const received = sentence(t('total'), t('ReceivedValue'));
  const companyAmount = amountInCompanyCurrency(context);
  return [
    ...(retentions.length ? [{ label: sentence(t('retentions'), t('applied')), amount: '' }] : []),
    ...retentions.map((retention) => ({
      label: taxName(retention),
      amount: `- ${formatAmount(retention.amount)}`,
    })),
    { label: received, amount: formatAmount(totalAmountOf(record)) },
    ...(companyAmount === undefined
      ? []
      : [
          {
            label: `${received} ${companyCurrency}`,
            amount: filters.currency(companyAmount),
            isRepeated: true,
          },
        ]),
  ];
}

interface Summary {
  heading?: string;
  sums: AmountRow[][];
}

/** A card for each document and one for the payment if there are several documents. */
export function summariesOf(context: PaymentContext): Summary[] {
  const documents = documentsOf(context.record).map((document) => ({
    heading: `${context.direction.documentLabel(document)} #${document.numberTemplate?.number ?? ''}`,
    sums: [documentRows(document, context)],
  }));
  const received = receivedRows(context);
  const [only, ...others] = documents;
  if (only && !others.length) return [{ ...only, sums: [...only.sums, received] }];
  return [...documents, { sums: [received] }];
}
