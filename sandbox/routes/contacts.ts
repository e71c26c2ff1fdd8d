import { Hono } from 'hono';
import { normalizeForSearch } from '@/i18n/text';
import type { ContactBody } from '@/views/contacts/contactsService';
import type { Account } from '../accounts';
import { contacts as contactsOf } from '../demo/contacts';
import { invoices } from '../demo/invoices';
import { bodyOf, pageOf } from '../fields';
import { badRequest, HttpError } from '../httpError';
import { contactRecord, type StoredContact, toResponse } from '../records/contactRecord';
import { checkPermission, requirePermission, type Session } from '../session';

/** In Mexico, all foreigners have this number. */
const genericNumber = 'XEXX010101000';

const hasSameIdentification = (one: Partial<StoredContact>, other: Partial<StoredContact>): boolean =>
  one.identification === other.identification &&
  one.identificationObject?.type === other.identificationObject?.type;

/** Throws if another contact has this identification. A new contact can be saved anyway, with `ignoreRepeated`. */
function refuseDuplicate(account: Account, record: Partial<StoredContact>, stored?: StoredContact): void {
  if (
    !record.identification ||
    record.identification === genericNumber ||
    (stored && hasSameIdentification(stored, record))
  )
    return;
  const other = contactsOf(account).rows.find((row) => row !== stored && hasSameIdentification(row, record));
  if (!other) return;
  throw new HttpError(
    400,
    2006,
    `Ya existe un contacto con la identificación ${record.identification}: ${other.name}.`,
  );
}

const listPermissions: Record<string, string> = {
  all: 'index',
  client: 'view-clients',
  provider: 'view-providers',
};

export const contacts = new Hono<Session>()
  .get('/', (c) => {
    const account = c.get('account');
    const { query = '', type = 'all', order_direction: direction, ...page } = c.req.query();
    checkPermission(account, 'contacts', listPermissions[type] ?? 'index');
    const text = normalizeForSearch(query);
    const rows = contactsOf(account)
      .rows.filter((row) => type === 'all' || row.type?.includes(type as 'client'))
      .filter(({ name, identification = '', email = '' }) =>
        normalizeForSearch(`${name} ${identification} ${email}`).includes(text),
      )
      .sort((one, other) => one.name.localeCompare(other.name));
    return c.json(pageOf(direction === 'DESC' ? rows.reverse() : rows, page).map(toResponse));
  })
  .post('/', requirePermission('contacts', 'add'), async (c) => {
    const account = c.get('account');
    const body = await bodyOf<ContactBody>(c.req);
    const record = contactRecord(account, body);
    if (body.ignoreRepeated !== true) refuseDuplicate(account, record);
    const stored = contactsOf(account).add({ ...record, status: 'active', internalContacts: [] });
    return c.json(toResponse(stored), 201);
  })
  .get('/:id', (c) => c.json(toResponse(contactsOf(c.get('account')).find(c.req.param('id')))))
  // "add" is also the permission to change and delete contacts.
  .put('/:id', requirePermission('contacts', 'add'), async (c) => {
    const account = c.get('account');
    const before = contactsOf(account).find(c.req.param('id'));
    const record = contactRecord(account, await bodyOf<ContactBody>(c.req));
    refuseDuplicate(account, record, before);
    const { status, internalContacts } = before;
    const stored = contactsOf(account).replace(before.id, { ...record, status, internalContacts });
    return c.json(toResponse(stored));
  })
  .delete('/:id', requirePermission('contacts', 'add'), (c) => {
    const account = c.get('account');
    const { id } = contactsOf(account).find(c.req.param('id'));
    if (invoices(account).rows.some(({ client }) => client.id === id)) {
      badRequest('No puedes eliminar el contacto porque tiene facturas');
    }
    contactsOf(account).remove(id);
    return c.json({ code: 200, message: 'El contacto fue eliminado' });
  });
