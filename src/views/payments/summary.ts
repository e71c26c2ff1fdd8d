import type { AmountRow } from '@/components/details';
import { filters } from '@/core/filters';
import type { NumberLike } from '@/documents/stored';
import { currencySymbolOf, taxName } from '@/documents/rows';
import { label, sentence, t } from '@/i18n';
import type { Payable } from './allocation';
import { companyWorth, currencyOf, documentsOf, type PaymentContext, receivedOf } from './payment';

/** How a paid document stands without the form's changes. */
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

/** What the payment comes to as the form stands. */
function receivedRows(context: PaymentContext): AmountRow[] {
  const { record, companyCurrency } = context;
  const formatAmount = (amount: number) => filters.currency(amount, currencySymbolOf(currencyOf(context)));
  const retentions = record.allocations.flatMap((allocation) => allocation.retentions ?? []);
  const received = sentence(t('total'), t('ReceivedValue'));
  const worth = companyWorth(context);
  return [
    ...(retentions.length ? [{ label: sentence(t('retentions'), t('applied')), amount: '' }] : []),
    ...retentions.map((one) => ({ label: taxName(one), amount: `- ${formatAmount(one.amount)}` })),
    { label: received, amount: formatAmount(receivedOf(record)) },
    ...(worth === undefined
      ? []
      : [{ label: `${received} ${companyCurrency}`, amount: filters.currency(worth), isRepeated: true }]),
  ];
}

interface Summary {
  heading?: string;
  sums: AmountRow[][];
}

/** The paid documents, and below them what the payment comes to. */
export function summariesOf(context: PaymentContext): Summary[] {
  const documents = documentsOf(context.record).map((document) => ({
    heading: `${context.direction.word(document)} #${document.numberTemplate?.number ?? ''}`,
    sums: [documentRows(document, context)],
  }));
  const received = receivedRows(context);
  const [only, ...others] = documents;
  if (only && !others.length) return [{ ...only, sums: [...only.sums, received] }];
  return [...documents, { sums: [received] }];
}
