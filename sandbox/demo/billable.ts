import type { Account } from '../accounts';
import { type SalesRecord, salesRecord } from '../records/salesRecord';
import { collection } from '../store';
import { numberTemplates } from './numberTemplates';
import { assignNumbers, manySales, type Sale, saleOf } from './sales';
import { translatorFor } from './wording';

/** The currency, the warehouse and the price list are no longer active. */
const outdated: Partial<Sale> = {
  currency: ['BRL'],
  warehouse: '3',
  overrides: { priceList: { id: '4' } },
};

const estimateSales: Sale[] = [
  // Billed by a demo invoice. "3x4" is 3 of item 4.
  { daysAgo: 45, client: 2, goods: '3x4, 1x3' },
  { daysAgo: 30, client: 2, goods: '20x1, 4x5', currency: ['EUR', 0.96] },
  { daysAgo: 21, goods: '2x9' },
  { daysAgo: 16, ...outdated, goods: '6x5' },
  { daysAgo: 12, client: 2, goods: '4x6-10%, 2x3' },
  // The price list and the seller aren't the client's, and the prices aren't the list's.
  {
    daysAgo: 6,
    client: 2,
    goods: '30x1@0.8, 6x4@0.75',
    overrides: { priceList: { id: '3' }, seller: { id: '2' } },
  },
  // More than the stock of an item that can't be sold without stock.
  { daysAgo: 1, goods: '2x1, 12x10' },
];

const remissionSales: Sale[] = [
  { daysAgo: 50, goods: '3x1' },
  // Billed by a demo invoice.
  { daysAgo: 28, client: 2, goods: '6x1, 2x5-5%' },
  { daysAgo: 15, goods: '2x3', overrides: { documentName: 'serviceOrder' } },
  { daysAgo: 10, client: 2, goods: '2x4', currency: ['EUR', 1.03] },
  { daysAgo: 3, client: 2, goods: '8x1, 1x6' },
];

function demoDocuments(account: Account, documentType: string, sales: Sale[]): SalesRecord[] {
  const translate = translatorFor(account);
  const template = numberTemplates(account).rows.find((row) => row.documentType === documentType);
  const rows = account.traits.records === 'many' ? manySales() : sales;
  return assignNumbers(
    account,
    rows.map((sale) => {
      const hasNotes = sale.client === 2;
      const notes = hasNotes && {
        anotation: translate('Precios válidos por 30 días', 'Prices are good for 30 days'),
        observations: translate('Entregar por la puerta de atrás', 'Deliver at the back door'),
        comments: [{ comment: translate('Llamar antes de ir', 'Call before you come') }],
      };
      const sent = { ...notes, ...saleOf(account, sale) };
      return salesRecord(account, { ...sent, numberTemplate: template });
    }),
  );
}

export const estimates = collection<SalesRecord>((account) =>
  demoDocuments(account, 'estimate', estimateSales),
);

export const remissions = collection<SalesRecord>((account) =>
  demoDocuments(account, 'remission', remissionSales).map((record, index) => ({
    ...record,
    documentName: remissionSales[index]?.overrides?.documentName ? 'serviceOrder' : 'remission',
    status: index ? 'open' : 'void',
  })),
);
