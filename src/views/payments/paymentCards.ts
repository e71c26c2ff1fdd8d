import { type AmountRow, isNonEmptyText } from '@/components/details';
import { getCompanyDetails, getDictionary } from '@/core/company';
import { filters } from '@/core/filters';
import { type DocumentCards, documentCurrencySymbol, notesOf } from '@/documents/detail/cards';
import { companyCurrencyOf } from '@/documents/document';
import { paymentMethodLabel } from '@/documents/paymentMethodLabel';
import type { NumberLike } from '@/documents/stored';
import { label, type MessageKey, sentence, t } from '@/i18n';
import { type Direction, invoiceWord } from './directions';
import { entriesOf } from './payment';
import type { PaidDocument, Payment } from './paymentsService';

function moneyLines({ currency }: Payment): string[] {
  const company = getCompanyDetails();
  if (!company?.multicurrency || !currency) return [];
  const { code, exchangeRate } = currency;
  return [
    `${label('currency')}: ${code}`,
    `${label('rate')} 1 ${code} = ${exchangeRate} ${companyCurrencyOf(company).code}`,
  ];
}

/** The worth of the whole payment, which each of its documents tells. */
function worthRows({ amount, currency }: Payment): AmountRow[] {
  const companyCurrency = companyCurrencyOf(getCompanyDetails()).code;
  if (!currency || currency.code === companyCurrency) return [];
  const worth = Number(amount) * Number(currency.exchangeRate);
  return [{ label: `${label('total')} ${companyCurrency}`, amount: filters.currency(worth) }];
}

/** What the lists of paid documents are called, and the documents in them. */
const words = {
  invoices: {
    heading: invoiceWord,
    title: ({ number }: PaidDocument) => (number ? `${label('number')}: ${number}` : ''),
  },
  bills: {
    heading: () => label('bills'),
    title: ({ number, id }: PaidDocument) => sentence(getDictionary().invoiceHalf, number || id),
  },
};

function linesOf({ date, quota }: PaidDocument): string[] {
  const lines = [
    quota && `Cuota: ${quota.number}`,
    date && `${label('date')}: ${filters.dateFormat(date)}`,
    quota?.dueDate && `${label('due')}: ${filters.dateFormat(quota.dueDate)}`,
  ];
  return lines.filter(isNonEmptyText);
}

function sumsOf(entry: PaidDocument, payment: Payment, { detail }: Direction): AmountRow[] {
  const { amount, quota } = entry;
  const row = (name: MessageKey, sum?: NumberLike | null) => ({
    label: label(name),
    amount: filters.currency(sum, documentCurrencySymbol(payment)),
  });
  const paid = Number(amount ?? 0) ? [row(detail.paid, quota ? quota.totalPayed : amount)] : [];
  return [
    ...paid,
    row(detail.open, quota ? quota.missingAmount : entry.balance),
    row('total', quota ? quota.amount : entry.total),
    ...worthRows(payment),
  ];
}

/** What the detail of a payment tells. */
export function paymentCards(payment: Payment, direction: Direction): DocumentCards {
  const { date, number, client, bankAccount, paymentMethod, amount, anotation, observations } = payment;
  const { detail } = direction;
  const method = paymentMethod ? paymentMethodLabel(paymentMethod) : label('NonSpecified');
  const lines = [
    `${label(detail.account)}: ${bankAccount?.name ?? ''}`,
    `${label('paymentMethod')}: ${method}`,
    ...moneyLines(payment),
  ];
  return {
    title: `${label(detail.number)}: ${number ?? ''}`,
    date: filters.dateFormat(date),
    summary: {
      title: client?.name ?? sentence(t('without'), t('client')),
      lines,
      amount: filters.currency(amount, documentCurrencySymbol(payment)),
    },
    notes: notesOf({ anotation, observations }),
    lists: (['invoices', 'bills'] as const)
      .map((kind) => ({
        heading: words[kind].heading(payment),
        rows: entriesOf(payment, kind).map((entry) => ({
          title: words[kind].title(entry),
          lines: linesOf(entry),
          sums: sumsOf(entry, payment, direction),
        })),
      }))
      .filter(({ rows }) => rows.length),
    sums: [],
  };
}
