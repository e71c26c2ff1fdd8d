/*
 * Lists, shows, creates and changes an account's transportation receipts, and simulates sending
 * them to the tax authority. Creating and changing both go through save, which stores the receipt
 * first and stamps it afterwards if asked to. A stamp starts as waiting, and the general list
 * moves it on to accepted. What leaves each route is built by toResponse, which reshapes the
 * stored receipt for the app.
 */
import { type Context, Hono } from 'hono';
import type { Account } from '../accounts';
import { invoices } from '../demo/invoices';
import { items } from '../demo/items';
import { numberTemplates } from '../demo/numberTemplates';
import { transportationReceipts as receiptsOf } from '../demo/transportationReceipts';
import { bodyOf, findMatching, isJsonObject, type JsonObject, pageOf, pickRequested } from '../fields';
import { badRequest, HttpError } from '../httpError';
import { receiptRecord, type StoredReceipt } from '../records/receiptRecord';
import { updateNextNumber } from '../records/saveDocuments';
import { requirePermission, type Session } from '../session';
import { documentFileUrl } from './files';

/** Why the tax authority refuses a receipt. */
function stampError({ client, numberTemplate }: StoredReceipt): string | undefined {
  // The numbering is checked first, so a receipt with both problems reports only this one.
  if (!numberTemplate.isElectronic) return 'la numeración no es electrónica';
  return client.identification ? undefined : 'el destinatario no tiene identificación';
}

/** Stores a receipt, and sends it to the tax authority if the request has `generateStamp`. */
function save(account: Account, sent: JsonObject, id?: string): StoredReceipt {
  const records = receiptsOf(account);
  const before = id === undefined ? undefined : records.find(id);
  // Any stamp locks a receipt, even one that still waits for an answer. The check uses the stored
  // receipt, not the request, and comes before the new record is built.
  if (before && (before.stamp || before.status === 'closed' || before.status === 'void')) {
    badRequest('La guía de remisión ya no se puede modificar');
  }
  const record = receiptRecord(account, sent, before);
  const stored = before ? records.replace(before.id, record) : records.add(record);
  updateNextNumber(account, stored.numberTemplate);
  // The stamp in the request is only a command: its generateStamp decides whether to go on, and
  // the stamp that is stored is set further down.
  if (!isJsonObject(sent.stamp) || !sent.stamp.generateStamp) return stored;
  const reason = stampError(stored);
  // The receipt is already stored at this point, so the error carries its id. With it the app can
  // continue on the same receipt with a PUT, where another POST would add a second one.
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

/**
 * Gives undefined for a missing record, and JSON then leaves the field out.
 */
const idAndName = (record?: { id: unknown; name: string }) => record && { id: record.id, name: record.name };

function toResponse(c: Context<Session>, receipt: StoredReceipt) {
  const account = c.get('account');
  const { id, status, numberTemplate, client, origin, destination, transporter, invoice } = receipt;
  const { prefix, number, fullNumber, isElectronic } = numberTemplate;
  // The name comes from the numbering as it is now, but prefix and number below come from the
  // receipt, because the numbering moves on to later numbers.
  const template = numberTemplates(account).find(numberTemplate.id);
  // The spread must come first, so that the fields after it replace the stored ones. Images aren't
  // taken from the receipt: they are looked up by the item's name, an item without a match gets an
  // empty list, and their URLs are made absolute with the request's URL. A draft has no PDF.
  return {
    ...receipt,
    number: fullNumber,
    isElectronicResolution: isElectronic,
    numberTemplate: { id: template.id, name: template.name, prefix, number },
    client: { ...idAndName(client), email: client.email },
    origin: idAndName(origin),
    destination: idAndName(destination),
    transporter: { ...transporter, contact: idAndName(transporter.contact) },
    items: receipt.items.map((entry) => ({
      ...entry,
      images: (items(account).rows.find(({ name }) => name === entry.name)?.images ?? []).map(
        ({ name, url }) => ({ name, url: new URL(url, c.req.url).href }),
      ),
    })),
    invoice: invoice && { id: invoice },
    ...pickRequested(c.req.query('fields'), {
      pdf: status === 'draft' ? undefined : documentFileUrl(c, 'transportation-receipts', `${id}.pdf`),
    }),
  };
}

/**
 * The query parameters by which findMatching can filter the list, each with the text of the
 * receipt that it is compared with.
 */
const searchableFields: Record<string, (receipt: StoredReceipt) => string> = {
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
    // Finds the invoice by its full number, since receipts refer to it by id.
    const invoice = invoices(account).rows.find(
      ({ numberTemplate }) => numberTemplate.fullNumber === query.number_invoice,
    );
    // A number_invoice that belongs to no invoice gives an empty list, not all receipts. The
    // newest date comes first. On the same date the ids are compared as numbers, so 10 stands
    // before 9, which a comparison of texts would reverse.
    const rows = findMatching(receiptsOf(account).rows, query, searchableFields)
      .filter((receipt) => !query.number_invoice || (invoice && receipt.invoice === invoice.id))
      .sort((one, other) => other.date.localeCompare(one.date) || Number(other.id) - Number(one.id));
    const page = pageOf(rows, query);
    // Must be built before the loop below. The loop assigns a new stamp object instead of changing
    // the old one, so this response still shows the receipt as waiting and the next list shows it
    // as accepted.
    const response = page.map((receipt) => toResponse(c, receipt));
    // The tax authority accepts these receipts after the app has listed them. The list of one invoice doesn't count.
    for (const receipt of query.number_invoice ? [] : page) {
      if (receipt.stamp?.emissionStatus === 'STAMPED_AND_WAITING_RESPONSE') {
        receipt.stamp = { emissionStatus: 'STAMPED_AND_ACCEPTED' };
      }
    }
    return c.json(response);
  })
  .post('/', requirePermission(resource, 'add'), async (c) =>
    c.json(toResponse(c, save(c.get('account'), await bodyOf(c.req))), 201),
  )
  .get('/:id', requirePermission(resource, 'view'), (c) =>
    c.json(toResponse(c, receiptsOf(c.get('account')).find(c.req.param('id')))),
  )
  .put('/:id', requirePermission(resource, 'edit'), async (c) =>
    c.json(toResponse(c, save(c.get('account'), await bodyOf(c.req), c.req.param('id')))),
  );
