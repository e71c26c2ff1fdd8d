import { isShown } from '@/components/details';
import { type CountryVersion, getApplicationVersion, getDictionary } from '@/core/company';
import { filters } from '@/core/filters';
import {
  balanceRows,
  type DocumentCards,
  documentSign,
  leadTo,
  lineRow,
  linkRow,
  notesOf,
  summaryLines,
  sumsOf,
} from '@/documents/detail/cards';
import { invoiceState } from '@/documents/detail/invoiceState';
import { documentNumber } from '@/documents/documentNumber';
import { label, sentence, t, ucfirst } from '@/i18n';
import type { InvoiceCountry } from './invoice';
import type { Invoice } from './invoicesService';

type Code = string | undefined;

const invoiceWord = (): string => getDictionary().specializedInvoice ?? t('specializedInvoice');

/** Where each type of document has a word of its own. One without a word has no title. */
const words: Partial<Record<CountryVersion, (type: Code) => Code>> = {
  peru: (type) => ({ invoice: invoiceWord(), saleTicket: t('saleTicket') })[type ?? ''],
  mexico: (type = 'invoice') => (type === 'invoice' ? invoiceWord() : t('saleTicket')),
};

export const tellsTypes = (version: CountryVersion): boolean => version in words;

/** How the number is told below the client's name, where that isn't as usual. */
const numberings: Partial<Record<CountryVersion, (word: string, invoice: Invoice) => Code>> = {
  mexico: (word, { numberTemplate }) => sentence(word, documentNumber(numberTemplate)),
  costaRica: (_, { contingency, numberTemplate: { prefix, number } }) =>
    contingency ? `Factura de contingencia ${[prefix, number].filter(Boolean).join('-')}` : undefined,
};

/** What a legal state means, where the tax authority has words of its own. */
const legalTexts: Partial<Record<CountryVersion, (status: Code) => string>> = {
  costaRica: filters.legalStatusCRI,
  colombia: filters.legalStatusCOL,
  republicaDominicana: filters.legalStatusDOM,
  panama: filters.legalStatusPAN,
};

/** Elsewhere the general words serve; a state without any is told by its code. */
const generalText = (status: Code): Code => filters.legalStatusPAN(status) || status;

function numberingLine(word: Code, invoice: Invoice): Code {
  const own = word && numberings[getApplicationVersion()]?.(word, invoice);
  return own || (word && `${ucfirst(word)}: ${documentNumber(invoice.numberTemplate)}`);
}

function listsOf(invoice: Invoice): DocumentCards['lists'] {
  const { items, payments = [], estimate, remissions = [] } = invoice;
  const sign = documentSign(invoice);
  const receipt = label('transactionIn');
  return [
    { heading: label('productsAndServices'), rows: items.map((line) => lineRow(line, sign)) },
    {
      heading: label('paymentsReceived'),
      rows: payments.map((payment) =>
        linkRow(receipt, payment, sign, leadTo('invoicesPaymentDetail', { paymentId: payment.id })),
      ),
    },
    {
      heading: label('estimate'),
      rows: [estimate ?? []]
        .flat()
        .map((one) => linkRow(label('estimate'), one, sign, leadTo('estimatesDetail', { id: one.id }))),
    },
    {
      heading: label('remissions'),
      rows: remissions.map((one) =>
        linkRow(label('remission'), one, sign, leadTo('remissionsDetail', { id: one.id })),
      ),
    },
  ].filter(({ rows }) => rows.length);
}

/** What the detail of an invoice tells. */
export function invoiceCards(invoice: Invoice, facts?: InvoiceCountry['facts']): DocumentCards {
  const { numberTemplate, date, client, total, balance, costCenter, status, stamp } = invoice;
  const version = getApplicationVersion();
  const type = numberTemplate.documentType;
  const word = words[version] ? words[version](type) : invoiceWord();
  const money = (amount: Invoice['balance']) => filters.currency(amount, documentSign(invoice));
  const more = [...(facts?.(invoice) ?? []), costCenter && `${label('costcenter')}: ${costCenter.name}`];
  return {
    title: word ? sentence(word, documentNumber(numberTemplate)) : '',
    date: filters.dateFormat(date),
    summary: {
      title: client?.name ?? '',
      lines: [
        ...[numberingLine(word, invoice)].filter(isShown),
        ...summaryLines(invoice),
        ...more.filter(isShown),
      ],
      amount: money(total),
      balance: { label: label('toPay'), amount: money(balance) },
      state: invoiceState(status),
    },
    stamp: (legalTexts[version] ?? generalText)(stamp?.legalStatus),
    notes: notesOf(invoice),
    lists: listsOf(invoice),
    sums: [sumsOf('invoice', invoice), balanceRows(invoice)],
  };
}
