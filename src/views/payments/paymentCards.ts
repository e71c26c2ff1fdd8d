/*
 * Turns a stored payment into the data for its detail cards: a summary, the notes and lists of the
 * invoices and bills it pays. Control enters at `paymentCards`, which gets the documents of both
 * kinds from `paidDocumentsOf` and gives each one a title, text lines and sums. The direction
 * changes only the wording. Company details are read at the time of each call, so the result
 * depends on the current company as well as on the arguments.
 */
import { type AmountRow, isNonEmptyText } from '@/components/details';
import { getCompanyDetails, getDictionary } from '@/core/company';
import { filters } from '@/core/filters';
import { type DocumentCards, documentCurrencySymbol, notesOf } from '@/documents/detail/cards';
import { companyCurrencyOf } from '@/documents/document';
import { paymentMethodLabel } from '@/documents/paymentMethodLabel';
import type { NumberLike } from '@/documents/stored';
import { label, type MessageKey, sentence, t } from '@/i18n';
import { type Direction, invoiceLabel } from './directions';
import { paidDocumentsOf } from './payment';
import type { PaidDocument, Payment } from './paymentsService';

function currencyLines({ currency }: Payment): string[] {
  const company = getCompanyDetails();
  if (!company?.multicurrency || !currency) return [];
  const { code, exchangeRate } = currency;
  // For a dollar payment at 4000 in a company that uses pesos, the second line ends in "1 USD =
  // 4000 COP".
  return [
    `${label('currency')}: ${code}`,
    `${label('rate')} 1 ${code} = ${exchangeRate} ${companyCurrencyOf(company).code}`,
  ];
}

/** The whole payment in the company's currency, shown for each of its documents. */
function companyCurrencyRows({ amount, currency }: Payment): AmountRow[] {
  const companyCurrency = companyCurrencyOf(getCompanyDetails()).code;
  if (!currency || currency.code === companyCurrency) return [];
  // An amount of 25 at a rate of 4000 gives 100000. It is formatted without the payment's symbol,
  // because it is no longer in that currency.
  const total = Number(amount) * Number(currency.exchangeRate);
  return [{ label: `${label('total')} ${companyCurrency}`, amount: filters.currency(total) }];
}

/**
 * The keys are also the names of the payment's fields, so one `kind` selects both the texts here
 * and the documents in `paidDocumentsOf`.
 */
const listTexts = {
  invoices: {
    heading: invoiceLabel,
    title: ({ number }: PaidDocument) => (number ? `${label('number')}: ${number}` : ''),
  },
  bills: {
    heading: () => label('bills'),
    // A bill without a number is identified by its id.
    title: ({ number, id }: PaidDocument) => sentence(getDictionary().invoiceHalf, number || id),
  },
};

function linesOf({ date, quota }: PaidDocument): string[] {
  // A part whose value is missing gives no text and is filtered out below, so the remaining lines
  // keep this order.
  const lines = [
    quota && `Cuota: ${quota.number}`,
    date && `${label('date')}: ${filters.dateFormat(date)}`,
    quota?.dueDate && `${label('due')}: ${filters.dateFormat(quota.dueDate)}`,
  ];
  return lines.filter(isNonEmptyText);
}

function sumsOf(document: PaidDocument, payment: Payment, { detailTexts }: Direction): AmountRow[] {
  const { amount, quota } = document;
  const row = (name: MessageKey, sum?: NumberLike | null) => ({
    label: label(name),
    amount: filters.currency(sum, documentCurrencySymbol(payment)),
  });
  // The row depends on the amount of this payment, but for an instalment it shows `totalPayed` of
  // the instalment. A missing amount counts as 0 and hides the row. For a payment of one document,
  // `paidDocumentsOf` has already filled in the payment's own amount.
  const paid = Number(amount ?? 0) ? [row(detailTexts.paid, quota ? quota.totalPayed : amount)] : [];
  return [
    ...paid,
    row(detailTexts.remaining, quota ? quota.missingAmount : document.balance),
    row('total', quota ? quota.amount : document.total),
    ...companyCurrencyRows(payment),
  ];
}

export function paymentCards(payment: Payment, direction: Direction): DocumentCards {
  const { date, number, client, bankAccount, paymentMethod, amount, anotation, observations } = payment;
  const { detailTexts } = direction;
  const method = paymentMethod ? paymentMethodLabel(paymentMethod) : label('NonSpecified');
  const lines = [
    `${label(detailTexts.account)}: ${bankAccount?.name ?? ''}`,
    `${label('paymentMethod')}: ${method}`,
    ...currencyLines(payment),
  ];
  return {
    title: `${label(detailTexts.number)}: ${number ?? ''}`,
    date: filters.dateFormat(date),
    summary: {
      title: client?.name ?? sentence(t('without'), t('client')),
      lines,
      amount: filters.currency(amount, documentCurrencySymbol(payment)),
    },
    notes: notesOf({ anotation, observations }),
    lists: (['invoices', 'bills'] as const)
      .map((kind) => ({
        heading: listTexts[kind].heading(payment),
        rows: paidDocumentsOf(payment, kind).map((document) => ({
          title: listTexts[kind].title(document),
          lines: linesOf(document),
          sums: sumsOf(document, payment, direction),
        })),
      }))
      .filter(({ rows }) => rows.length),
    amountGroups: [],
  };
}
