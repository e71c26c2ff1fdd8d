/*
 * Makes the demo estimates and remissions from two short lists of sales. Both go through
 * `demoQuotes`, which completes each sale, adds the number series of the document type and has the
 * result turned into a record. Remissions then get their name and status by position. Accounts
 * with many records use generated sales in place of both lists.
 */
import type { Account } from '../accounts';
import { type SalesRecord, salesRecord } from '../records/salesRecord';
import { collection } from '../store';
import { numberTemplates } from './numberTemplates';
import { manySales, numbered, type Sale, saleOf } from './sales';
import { translatorFor } from './wording';

/** What was closed since: a warehouse and a price list; the currency is no longer in use either. */
const outdated: Partial<Sale> = {
  currency: ['BRL'],
  warehouse: '3',
  more: { priceList: { id: '4' } },
};

const offers: Sale[] = [
  // The first is billed.
  { days: 45, client: 2, goods: '3x4, 1x3' },
  { days: 30, client: 2, goods: '20x1, 4x5', currency: ['EUR', 0.96] },
  { days: 21, goods: '2x9' },
  { days: 16, ...outdated, goods: '6x5' },
  { days: 12, client: 2, goods: '4x6-10%, 2x3' },
  // Another list than the client's, another seller, and prices that were agreed.
  { days: 6, client: 2, goods: '30x1@0.8, 6x4@0.75', more: { priceList: { id: '3' }, seller: { id: '2' } } },
  // More than there is of something that can't be oversold.
  { days: 1, goods: '2x1, 12x10' },
];

/**
 * `remissions` looks up entries here by index and makes the first one void, so a new entry at the
 * front would shift both.
 */
const deliveries: Sale[] = [
  { days: 50, goods: '3x1' },
  // Billed.
  { days: 28, client: 2, goods: '6x1, 2x5-5%' },
  { days: 15, goods: '2x3', more: { documentName: 'serviceOrder' } },
  { days: 10, client: 2, goods: '2x4', currency: ['EUR', 1.03] },
  { days: 3, client: 2, goods: '8x1, 1x6' },
];

function demoQuotes(account: Account, documentType: string, sales: Sale[]): SalesRecord[] {
  const translate = translatorFor(account);
  // Takes the first series of the type, or undefined if there is none.
  const series = numberTemplates(account).rows.find((row) => row.documentType === documentType);
  const rows = account.traits.records === 'many' ? manySales() : sales;
  return numbered(
    account,
    rows.map((sale) => {
      // Client 2's documents show the notes; for the others `notes` is false, and spreading that
      // adds nothing.
      const hasNotes = sale.client === 2;
      const notes = hasNotes && {
        anotation: translate('Precios válidos por 30 días', 'Prices are good for 30 days'),
        observations: translate('Entregar por la puerta de atrás', 'Deliver at the back door'),
        comments: [{ comment: translate('Llamar antes de ir', 'Call before you come') }],
      };
      // The sale's own fields come last and win over the notes.
      const sent = { ...notes, ...saleOf(account, sale) };
      return salesRecord(account, { ...sent, numberTemplate: series });
    }),
  );
}

export const estimates = collection<SalesRecord>((account) => demoQuotes(account, 'estimate', offers));

/**
 * Relies on the records having the order of `deliveries`: the third one is the service order. An
 * index without an entry gives 'remission'.
 */
export const remissions = collection<SalesRecord>((account) =>
  demoQuotes(account, 'remission', deliveries).map((record, index) => ({
    ...record,
    documentName: deliveries[index]?.more?.documentName ? 'serviceOrder' : 'remission',
    status: index ? 'open' : 'void',
  })),
);
