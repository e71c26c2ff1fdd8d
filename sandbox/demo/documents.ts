import dayjs from 'dayjs';
import type { Account } from '../accounts';
import { collection, type Row } from '../store';
import { contacts } from './contacts';
import { worth } from './money';
import { numberTemplates } from './numberTemplates';
import { wordingOf } from './wording';

interface Party {
  id: string;
  name: string;
}

/** What lists, search and reports read of any document. */
export interface Document extends Row {
  date: string;
  status: string;
  total: number;
}

interface Invoice extends Document {
  client: Party;
  items: { id: string }[];
  numberTemplate: { id: string; prefix: string; number: string; fullNumber: string };
}

interface Bill extends Document {
  provider: Party;
  number: string;
}

interface Expense extends Document {
  client: Party;
  number: string;
  observations: string;
}

interface Quote extends Document {
  client: Party;
  number: string;
}

/** A document is made out to a name, whatever becomes of the contact. */
const party = (account: Account, id: string): Party => ({
  id,
  name: contacts(account).rows.find((contact) => contact.id === id)?.name ?? '',
});

const daysAgo = (days: number): string => dayjs().subtract(days, 'day').format('YYYY-MM-DD');

export const invoices = collection<Invoice>((account) => {
  const [series] = numberTemplates(account).rows;
  const last = Number(series?.nextInvoiceNumber) - 1;
  return [
    { client: '1', days: 2, status: 'open', dollars: 48 },
    { client: '2', days: 9, status: 'open', dollars: 310 },
    { client: '2', days: 26, status: 'closed', dollars: 185 },
    { client: '1', days: 40, status: 'void', dollars: 60 },
  ].map(({ client, days, status, dollars }, index) => {
    const number = String(last - index);
    const prefix = series?.prefix ?? '';
    return {
      id: String(index + 1),
      date: daysAgo(days),
      status,
      total: worth(account, dollars),
      client: party(account, client),
      items: [{ id: String(index + 1) }],
      numberTemplate: { id: series?.id ?? '', prefix, number, fullNumber: prefix + number },
    };
  });
});

export const bills = collection<Bill>((account) => [
  {
    id: '1',
    number: '5512',
    date: daysAgo(6),
    status: 'open',
    total: worth(account, 140),
    provider: party(account, '3'),
  },
  {
    id: '2',
    number: '5390',
    date: daysAgo(33),
    status: 'closed',
    total: worth(account, 95),
    provider: party(account, '3'),
  },
]);

export const expenses = collection<Expense>((account) => {
  const say = wordingOf(account);
  return [
    { observations: say('Arriendo del local', 'Shop rent'), days: 5, dollars: 220 },
    { observations: say('Servicio de internet', 'Internet service'), days: 12, dollars: 25 },
  ].map(({ observations, days, dollars }, index) => ({
    id: String(index + 1),
    number: String(index + 1),
    date: daysAgo(days),
    status: 'open',
    total: worth(account, dollars),
    client: party(account, '3'),
    observations,
  }));
});

const quotes = (dollars: number[]) =>
  collection<Quote>((account) =>
    dollars.map((amount, index) => ({
      id: String(index + 1),
      number: String(index + 1),
      date: daysAgo(index * 8 + 1),
      status: 'open',
      total: worth(account, amount),
      client: party(account, String(index + 1)),
    })),
  );

export const estimates = quotes([260, 75]);
export const remissions = quotes([110, 45]);
