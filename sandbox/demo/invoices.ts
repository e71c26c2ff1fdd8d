/*
 * Builds an account's demo invoices from compact drafts of sales. `invoices` chooses the drafts by
 * country and record count, `demoInvoice` turns each into a stored invoice, and `assignNumbers`
 * then gets the whole list before the ids are added. Inside `demoInvoice`, `saleOf` comes first,
 * because the country's tax fields may need its date. `invoiceRecord` then makes the record whose
 * total, date and status the instalments and the final status rely on, and `withInvoiceBalance`
 * runs last.
 */
import dayjs from 'dayjs';
import type { CountryVersion } from '@/core/company';
import type { Account } from '../accounts';
import type { JsonObject } from '../fields';
import { invoiceRecord, type StoredInvoice, withInvoiceBalance } from '../records/invoiceRecord';
import { rounding, type SalesRecord } from '../records/salesRecord';
import { collection } from '../store';
import { remissions } from './billable';
import { numberTemplates } from './numberTemplates';
import { assignNumbers, manySales, type Sale, saleOf } from './sales';
import { translatorFor } from './wording';

interface InvoiceSale extends Sale {
  /** The prefix of its number template, if that isn't the main one. */
  templatePrefix?: string;
  /**
   * Wins over whatever status the record gets from the sale.
   */
  isVoid?: boolean;
  /** The tax authority's status, in countries with electronic invoices. */
  legalStatus?: string;
  hasFilesAndNotes?: boolean;
  /** The remission that it bills. */
  remission?: string;
  /** Peru: the instalments, as parts of the total. */
  instalments?: number[];
}

const accepted = 'STAMPED_AND_ACCEPTED';

/** The invoices of every country, in the order of their ids. */
const commonSales: InvoiceSale[] = [
  // "6x1" is 6 of item 1.
  { daysAgo: 75, goods: '6x1', isVoid: true },
  { daysAgo: 60, client: 2, goods: '2x4, 1x3', legalStatus: accepted },
  { daysAgo: 48, client: 2, goods: '12x1-10%, 3x5', legalStatus: accepted },
  // Its currency, warehouse and cost center are no longer offered.
  {
    daysAgo: 41,
    client: -1,
    goods: '4x5',
    currency: ['GBP', 0.95],
    warehouse: '3',
    overrides: { costCenter: { id: '3' } },
  },
  // Has a date in the future.
  { daysAgo: -1, goods: '2x99, 1x1' },
  { daysAgo: 33, client: 2, goods: '3x4, 1x3', overrides: { estimate: '1' } },
  { daysAgo: 26, client: 2, goods: '1x9', remission: '2' },
  {
    daysAgo: 19,
    client: -2,
    goods: '4x6, 3x1-5%',
    hasFilesAndNotes: true,
    overrides: { costCenter: { id: '1' } },
  },
  { daysAgo: 14, client: 2, goods: '10x1, 1x4', currency: ['USD', 0.98] },
  { daysAgo: 9, client: -1, goods: '4x4', legalStatus: 'PENDING' },
  { daysAgo: 5, goods: '2x5', legalStatus: 'STAMPED_AND_REJECTED' },
  { daysAgo: 2, goods: '2x1, 1x3', overrides: { status: 'draft' } },
  // More than the stock of an item that can't be sold without stock.
  { daysAgo: 1, client: -4, goods: '12x10', overrides: { status: 'draft' } },
];

/** Older invoices, which are paid and accepted. Their ids start at 101, so that those of `commonSales` start at 1. */
const earlierSales: InvoiceSale[] = [
  { daysAgo: 168, client: -1, goods: '8x4, 2x3' },
  { daysAgo: 154, client: -5, goods: '3x5, 1x1' },
  { daysAgo: 137, client: -2, goods: '10x1, 4x6' },
  { daysAgo: 119, client: -3, goods: '1x2' },
  { daysAgo: 103, client: -2, goods: '15x1-10%, 2x3' },
  { daysAgo: 84, client: -4, goods: '2x6, 1x4' },
];

/**
 * Placed after the 13 common sales, so these ids start at 14: Peru's two invoices are 14 and 15. A
 * country without an entry has just the common ones.
 */
const salesByCountry: Partial<Record<CountryVersion, InvoiceSale[]>> = {
  peru: [
    { daysAgo: 1, goods: '2x1', templatePrefix: 'B001', overrides: { paymentMethod: undefined } },
    {
      daysAgo: 1,
      client: 2,
      goods: '15x1, 10x4',
      instalments: [0.5, 0.3, 0.2],
      legalStatus: accepted,
      overrides: { paymentMethod: 'CREDIT', numberQuotas: 3, periodicity: 'MANUAL' },
    },
  ],
  mexico: [
    {
      daysAgo: 1,
      goods: '2x1',
      templatePrefix: 'TV',
      overrides: { paymentType: undefined, cfdiUse: undefined, paymentMethod: 'cash' },
    },
  ],
  costaRica: [
    { daysAgo: 1, client: 2, goods: '5x1', templatePrefix: 'FE' },
    {
      daysAgo: 1,
      goods: '1x1',
      templatePrefix: 'FC',
      overrides: {
        contingency: { note: 'Sin conexión con Hacienda', desiredDocumentType: 'NATIONAL' },
        type: 'NATIONAL',
      },
    },
  ],
  republicaDominicana: [
    {
      daysAgo: 1,
      client: 2,
      goods: '4x1',
      templatePrefix: 'B01',
      overrides: { paymentType: 'CREDIT', paymentMethod: 'transfer' },
    },
  ],
  argentina: [{ daysAgo: 1, client: 2, goods: '2x3', overrides: { saleConcept: 'SERVICES' } }],
  panama: [
    {
      daysAgo: 1,
      client: 2,
      goods: '3x1',
      overrides: { type: 'EXPORT', operationType: 'EXPORTATION', saleType: undefined },
    },
  ],
};

/**
 * These are functions because Argentina's service dates are the date of the sale. A country
 * without an entry adds no fields, since spreading undefined has no effect.
 */
const defaultTaxFields: Partial<Record<CountryVersion, (date?: string) => JsonObject>> = {
  colombia: () => ({ type: 'NATIONAL', operationType: 'STANDARD', paymentForm: 'CREDIT' }),
  peru: () => ({ operationType: 'INTERNAL_SALE', paymentMethod: 'CASH' }),
  mexico: () => ({ paymentType: 'PPD', paymentMethod: 'other', cfdiUse: 'G03' }),
  costaRica: () => ({ saleCondition: '02', paymentMethod: 'transfer', economicActivity: '552002' }),
  argentina: (date) => ({
    saleCondition: 'TRANSFER',
    saleConcept: 'PRODUCTS_SERVICES',
    startDateService: date,
    endDateService: date,
  }),
  republicaDominicana: () => ({ paymentType: 'CASH', paymentMethod: 'cash' }),
  panama: () => ({
    type: 'INTERNAL_OPERATION',
    operationType: 'SALE',
    saleType: 'ORDER',
    saleCondition: 'CREDIT',
  }),
};

/** Instalments, one each month. The last one is the rest of the total. */
function instalmentsOf(
  parts: number[],
  { total, date }: Pick<SalesRecord, 'total' | 'date'>,
  round: (value: number) => number,
) {
  // What is left after each instalment. The last one takes all of it, so the amounts add up to the
  // total despite rounding. With parts 0.4, 0.3 and 0.3, a total of 11 and rounding to whole
  // units, they are 4, 3 and 4, while rounding every part would give only 10.
  let remaining = total;
  return parts.map((part, index) => {
    const amount = index < parts.length - 1 ? round(total * part) : remaining;
    // Rounded again, because subtracting decimals can leave a trace, as in 1.1 - 0.8 =
    // 0.30000000000000004, which would end up in the last amount.
    remaining = round(remaining - amount);
    // Counted from the invoice's date and not from the previous due date, so a short month doesn't
    // shift the later ones: in a common year, 31 January gives 28 February and then 31 March.
    const dueDate = dayjs(date)
      .add(index + 1, 'month')
      .format('YYYY-MM-DD');
    return { number: String(index + 1), dueDate, amount };
  });
}

function demoInvoice(account: Account, sale: InvoiceSale): Omit<StoredInvoice, 'id'> {
  const translate = translatorFor(account);
  const round = rounding(account);
  const { rows } = numberTemplates(account);
  // The first template counts as the main one, except in the Dominican Republic, where the prefix
  // is fixed and doesn't depend on the order of the templates. If no template has the wanted
  // prefix, `numberTemplate` is undefined.
  const mainPrefix = account.traits.country === 'republicaDominicana' ? 'E31' : rows[0]?.prefix;
  const sent = saleOf(account, sale);
  // The order of the spreads matters: `sent` replaces the country's defaults, and a key that it
  // holds as undefined clears the default too. `numberTemplate` follows, so it replaces one that
  // `sent` might have.
  const record = invoiceRecord(
    account,
    {
      anotation: translate('Gracias por su compra', 'Thank you for your purchase'),
      ...defaultTaxFields[account.traits.country]?.(sent.date),
      ...sent,
      numberTemplate: rows.find(({ prefix }) => prefix === (sale.templatePrefix ?? mainPrefix)),
      ...(sale.hasFilesAndNotes && {
        observations: translate('Entregar por la puerta de atrás', 'Deliver at the back door'),
        comments: [
          translate('Llamar antes de ir', 'Call before you come'),
          translate('Pagan los viernes', 'They pay on Fridays'),
        ],
      }),
    },
    remissions(account).rows.filter(({ id }) => id === sale.remission),
  );
  const { legalStatus, instalments, hasFilesAndNotes, isVoid } = sale;
  // The void status has to be in place before the balance is worked out. A stamp needs both a
  // `legalStatus` and a company that can stamp invoices, so in other companies the statuses in the
  // shared lists lead to no stamp.
  return withInvoiceBalance(account, {
    ...record,
    status: isVoid ? 'void' : record.status,
    quotas: instalments && instalmentsOf(instalments, record, round),
    stamp:
      legalStatus && account.company.settings?.canStampInvoices
        ? { generateStamp: true, legalStatus }
        : undefined,
    attachments: hasFilesAndNotes && [
      { id: '1', name: translate('Entrega.PNG', 'Delivery.PNG'), url: '/sandbox/files/pictures/bakery.png' },
      {
        id: '2',
        name: translate('orden de compra.pdf', 'purchase order.pdf'),
        url: '/sandbox/files/sample/orden.pdf',
      },
    ],
  } as Omit<StoredInvoice, 'id'>);
}

export const invoices = collection<StoredInvoice>((account) => {
  const { country, records } = account.traits;
  // With many records this is empty, so `earlier.length` is 0 and the ids below simply count from
  // 1.
  const earlier = records === 'many' ? [] : earlierSales.map((sale) => ({ ...sale, legalStatus: accepted }));
  const rows = records === 'many' ? manySales() : [...commonSales, ...(salesByCountry[country] ?? [])];
  // The earlier sales go in front, and `assignNumbers` sees the list in that order. The ids are
  // set afterwards: with 6 earlier sales, index 0 gets 101, index 5 gets 106 and index 6 gets 1.
  return assignNumbers(
    account,
    [...earlier, ...rows].map((sale) => demoInvoice(account, sale)),
  ).map((invoice, index) => ({
    ...invoice,
    id: String(index < earlier.length ? 101 + index : index - earlier.length + 1),
  }));
});
