import { type Context, Hono } from 'hono';
import type { Account } from '../accounts';
import { invoices } from '../demo/invoices';
import { items } from '../demo/items';
import { numberTemplates } from '../demo/numberTemplates';
import { transportationReceipts as receiptsOf } from '../demo/transportationReceipts';
import { bodyOf, isJsonObject, type JsonObject, pageOf, pickRequested, plain } from '../fields';
import { receiptRecord, type StoredReceipt } from '../records/receiptRecord';
import { useNumber } from '../records/salesDocuments';
import { badRequest, HttpError } from '../httpError';
import { requirePermission, type Session } from '../session';
import { documentFile } from './files';

/** Why the tax authority doesn't take a receipt. */
function obstacle({ client, numberTemplate }: StoredReceipt): string | undefined {
  if (!numberTemplate.isElectronic) return 'la numeración no es electrónica';
  return client.identification ? undefined : 'el destinatario no tiene identificación';
}

/** Stores a receipt, and has it issued if that is asked for. */
function save(account: Account, sent: JsonObject, id?: string): StoredReceipt {
  const records = receiptsOf(account);
  const before = id === undefined ? undefined : records.find(id);
  if (before && (before.stamp || before.status === 'closed' || before.status === 'void')) {
    badRequest('La guía de remisión ya no se puede modificar');
  }
  const record = receiptRecord(account, sent, before);
  const stored = before ? records.replace(before.id, record) : records.add(record);
  useNumber(account, stored.numberTemplate);
  if (!isJsonObject(sent.stamp) || !sent.stamp.generateStamp) return stored;
  const reason = obstacle(stored);
  if (reason) {
    const message = `La guía quedó guardada, pero no se emitió: ${reason}`;
    throw new HttpError(400, undefined, undefined, {
      transportationReceipt: { id: stored.id },
      error: { message },
    });
  }
  stored.stamp = { emissionStatus: 'STAMPED_AND_WAITING_RESPONSE' };
  return stored;
}

const named = (record?: { id: unknown; name: string }) => record && { id: record.id, name: record.name };

function answer(c: Context<Session>, receipt: StoredReceipt) {
  const account = c.get('account');
  const { id, status, numberTemplate, client, origin, destination, transporter, invoice } = receipt;
  const { prefix, number, fullNumber, isElectronic } = numberTemplate;
  const series = numberTemplates(account).find(numberTemplate.id);
  return {
    ...receipt,
    number: fullNumber,
    isElectronicResolution: isElectronic,
    numberTemplate: { id: series.id, name: series.name, prefix, number },
    client: { ...named(client), email: client.email },
    origin: named(origin),
    destination: named(destination),
    transporter: { ...transporter, contact: named(transporter.contact) },
    items: receipt.items.map((entry) => ({
      ...entry,
      images: (items(account).rows.find(({ name }) => name === entry.name)?.images ?? []).map(
        ({ name, url }) => ({ name, url: new URL(url, c.req.url).href }),
      ),
    })),
    invoice: invoice && { id: invoice },
    ...pickRequested(c.req.query('fields'), {
      pdf: status === 'draft' ? undefined : documentFile(c, 'transportation-receipts', `${id}.pdf`),
    }),
  };
}

/** Letters without case or accents, and numbers without the hyphen after their prefix. */
const bare = (text = ''): string => plain(text).replaceAll('-', '').trim();

/** What the list can be searched by. */
const searched: Record<string, (receipt: StoredReceipt) => string> = {
  number: ({ numberTemplate }) => numberTemplate.fullNumber,
  date: ({ date }) => date,
  dateShipping: ({ dateShipping }) => dateShipping,
  status: ({ status }) => status,
};

const resource = 'transportation-receipts';

export const transportationReceipts = new Hono<Session>()
  .get('/', requirePermission(resource, 'index'), (c) => {
    const account = c.get('account');
    const query = c.req.query();
    const source = invoices(account).rows.find(
      ({ numberTemplate }) => numberTemplate.fullNumber === query.number_invoice,
    );
    const rows = receiptsOf(account)
      .rows.filter(
        (receipt) =>
          (!query.number_invoice || (source && receipt.invoice === source.id)) &&
          Object.entries(searched).every(([name, read]) => bare(read(receipt)).includes(bare(query[name]))),
      )
      .sort((one, other) => other.date.localeCompare(one.date) || Number(other.id) - Number(one.id));
    const page = pageOf(rows, query);
    const shown = page.map((receipt) => answer(c, receipt));
    // The tax authority has answered by the next look at the list.
    for (const receipt of query.number_invoice ? [] : page) {
      if (receipt.stamp?.emissionStatus === 'STAMPED_AND_WAITING_RESPONSE') {
        receipt.stamp = { emissionStatus: 'STAMPED_AND_ACCEPTED' };
      }
    }
    return c.json(shown);
  })
  .post('/', requirePermission(resource, 'add'), async (c) =>
    c.json(answer(c, save(c.get('account'), await bodyOf(c.req))), 201),
  )
  .get('/:id', requirePermission(resource, 'view'), (c) =>
    c.json(answer(c, receiptsOf(c.get('account')).find(c.req.param('id')))),
  )
  .put('/:id', requirePermission(resource, 'edit'), async (c) =>
    c.json(answer(c, save(c.get('account'), await bodyOf(c.req), c.req.param('id')))),
  );
