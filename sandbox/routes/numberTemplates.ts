import { Hono } from 'hono';
import { ncfTypesDOM } from '@/codes/ncfTypes';
import type { Account } from '../accounts';
import { invoices } from '../demo/invoices';
import { blankTemplate, type NumberTemplate, numberTemplates } from '../demo/numberTemplates';
import { estimates, remissions } from '../demo/quotes';
import { bodyOf, deepMerge, textOf } from '../fields';
import { HttpError } from '../httpError';
import { requirePermission, type Session } from '../session';

type Draft = Omit<NumberTemplate, 'id'>;

/** A Dominican kind is sent by its key and read back with its code. */
function storedKind(sent: Draft['subDocumentType']): Draft['subDocumentType'] {
  const kind = ncfTypesDOM.find(({ key }) => key === sent);
  return kind ? { code: kind.code, name: kind.value } : sent;
}

/** Numbers come as numbers or as texts. */
const numberText = (sent: string | number | null): string => String(sent ?? '').trim();

async function received(request: { json(): Promise<unknown> }, before: Draft): Promise<Draft> {
  const template = deepMerge(before, await bodyOf(request));
  if (!textOf(template.name)) throw new HttpError(400, 400, 'El nombre de la numeración es obligatorio');
  if (template.documentType === 'contingency' && !Number(template.idParent)) {
    throw new HttpError(400, 400, 'El punto de venta CAE es obligatorio');
  }
  if (/[^\u0020-\u007e]/.test(template.prefix)) {
    throw new HttpError(400, 20012, 'El prefijo no puede tener tildes ni caracteres especiales');
  }
  return {
    ...template,
    documentType: template.documentType || 'invoice',
    subDocumentType: storedKind(template.subDocumentType),
    nextInvoiceNumber: numberText(template.nextInvoiceNumber),
    number: numberText(template.nextInvoiceNumber),
    maxInvoiceNumber: numberText(template.maxInvoiceNumber) || '0',
    idParent: Number(template.idParent) || null,
  };
}

/** Each kind of document has one favourite. */
function keepOneDefault(account: Account, chosen: NumberTemplate): void {
  if (!chosen.isDefault) return;
  for (const other of numberTemplates(account).rows) {
    if (other.documentType === chosen.documentType) other.isDefault = other === chosen;
  }
}

const isUsed = (account: Account, id: string): boolean =>
  [invoices, estimates, remissions].some((kind) =>
    kind(account).rows.some(({ numberTemplate }) => numberTemplate.id === id),
  ) || numberTemplates(account).rows.some(({ idParent }) => String(idParent) === id);

const resource = 'number-templates';

export const numberings = new Hono<Session>()
  .get('/', requirePermission(resource, 'index'), (c) => {
    const kind = c.req.query('documentType');
    return c.json(
      numberTemplates(c.get('account')).rows.filter(({ documentType }) => !kind || documentType === kind),
    );
  })
  .post('/', requirePermission(resource, 'add'), async (c) => {
    const template = numberTemplates(c.get('account')).add(await received(c.req, blankTemplate));
    keepOneDefault(c.get('account'), template);
    return c.json(template, 201);
  })
  .get('/:id', requirePermission(resource, 'view'), (c) =>
    c.json(numberTemplates(c.get('account')).find(c.req.param('id'))),
  )
  .put('/:id', requirePermission(resource, 'edit'), async (c) => {
    const templates = numberTemplates(c.get('account'));
    const id = c.req.param('id');
    const template = templates.replace(id, await received(c.req, templates.find(id)));
    keepOneDefault(c.get('account'), template);
    return c.json(template);
  })
  .delete('/:id', requirePermission(resource, 'delete'), (c) => {
    const { id } = numberTemplates(c.get('account')).find(c.req.param('id'));
    if (isUsed(c.get('account'), id)) {
      throw new HttpError(400, 20013, 'La numeración tiene documentos asociados y no se puede eliminar');
    }
    numberTemplates(c.get('account')).remove(id);
    return c.json({ message: 'La numeración fue eliminada' });
  });
