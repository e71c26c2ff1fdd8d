import { Hono } from 'hono';
import { bills as billsOf } from '../demo/bills';
import { bodyOf, findMatching, pageOf } from '../fields';
import type { SentBill, StoredBill } from '../records/billRecord';
import { saveBill } from '../records/saveDocuments';
import { requirePermission, type Session } from '../session';

const searchableFields: Record<string, (bill: StoredBill) => string | undefined> = {
  numberTemplate_fullNumber: ({ numberTemplate: { prefix, number } }) => `${prefix}${number}`,
  date: ({ date }) => date,
  dueDate: ({ dueDate }) => dueDate,
  status: ({ status }) => status,
  client_name: ({ provider }) => provider.name,
  client_identification: ({ provider }) => provider.identification,
};

const containsItem = ({ purchases }: StoredBill, item?: string): boolean =>
  !item || purchases.items.some(({ id }) => id === item);

export const bills = new Hono<Session>()
  .get('/', requirePermission('bills', 'index'), (c) => {
    const query = c.req.query();
    const rows = findMatching(billsOf(c.get('account')).rows, query, searchableFields)
      .filter((bill) => containsItem(bill, query.item_id))
      .sort((one, other) => other.date.localeCompare(one.date) || Number(other.id) - Number(one.id));
    const data = pageOf(rows, query);
    return c.json(query.metadata === 'true' ? { metadata: { total: rows.length }, data } : data);
  })
  .post('/', requirePermission('bills', 'add'), async (c) =>
    c.json(saveBill(c.get('account'), await bodyOf<SentBill>(c.req)), 201),
  )
  .get('/:id', requirePermission('bills', 'view'), (c) =>
    c.json(billsOf(c.get('account')).find(c.req.param('id'))),
  )
  .put('/:id', requirePermission('bills', 'edit'), async (c) =>
    c.json(saveBill(c.get('account'), await bodyOf<SentBill>(c.req), c.req.param('id'))),
  );
