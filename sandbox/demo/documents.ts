/*
 * Builds two small sets of demo rows, bills and expenses, that share the fields of `Document`.
 * Dates are counted back from the current day and totals are worked out by `worth` from round
 * amounts, so both are set when the rows are built. The other party is contact 3, of which only
 * the id and the name are taken over.
 */
import dayjs from 'dayjs';
import type { Account } from '../accounts';
import { collection, type Row } from '../store';
import { contacts } from './contacts';
import { worth } from './money';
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

interface Bill extends Document {
  provider: Party;
  number: string;
}

interface Expense extends Document {
  client: Party;
  number: string;
  observations: string;
}

/** A document is made out to a name, whatever becomes of the contact. */
const party = (account: Account, id: string): Party => ({
  id,
  name: contacts(account).rows.find((contact) => contact.id === id)?.name ?? '',
});

/**
 * Counts from today, so the rows keep their age on whatever day they are built: 6 on 10 March
 * gives 4 March.
 */
const daysAgo = (days: number): string => dayjs().subtract(days, 'day').format('YYYY-MM-DD');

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

/**
 * Both id and number come from the position, so reordering the drafts renumbers the expenses.
 */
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
