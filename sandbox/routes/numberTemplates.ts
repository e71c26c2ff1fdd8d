/*
 * Manages the number templates of an account. Bodies for creating and editing are merged over a
 * blank or stored template, checked and normalized in `parseTemplate`, and only then stored. After
 * each write, `keepOneDefault` settles which template is the default of its type. A template that
 * documents or other templates refer to can't be deleted.
 */
import { Hono } from 'hono';
import { ncfTypesDOM } from '@/codes/ncfTypes';
import type { Account } from '../accounts';
import { estimates, remissions } from '../demo/billable';
import { invoices } from '../demo/invoices';
import {
  blankTemplate,
  type NumberTemplate,
  numberTemplates as numberTemplatesOf,
} from '../demo/numberTemplates';
import { bodyOf, deepMerge, textOf } from '../fields';
import { HttpError } from '../httpError';
import { requirePermission, type Session } from '../session';

type Draft = Omit<NumberTemplate, 'id'>;

/** In the Dominican Republic, the type is sent as a key and returned as a code with its name. */
function storedSubtype(sent: Draft['subDocumentType']): Draft['subDocumentType'] {
  // Only a known key is translated. Other values, such as a code and name stored earlier, pass
  // through unchanged, so an edit can keep the subtype it had.
  const type = ncfTypesDOM.find(({ key }) => key === sent);
  return type ? { code: type.code, name: type.value } : sent;
}

/** The app sends numbers or texts. */
const numberText = (sent: string | number | null): string => String(sent ?? '').trim();

/**
 * The checks see the merged template, not just what was sent, so an edit may leave out the name if
 * the stored template has one. The first failed check ends the request.
 */
async function parseTemplate(request: { json(): Promise<unknown> }, before: Draft): Promise<Draft> {
  const template = deepMerge(before, await bodyOf(request));
  if (!textOf(template.name)) throw new HttpError(400, 400, 'El nombre de la numeración es obligatorio');
  // `Number` turns null and empty text into 0 and other text into NaN, so all of these count as no
  // parent.
  if (template.documentType === 'contingency' && !Number(template.idParent)) {
    throw new HttpError(400, 400, 'El punto de venta CAE es obligatorio');
  }
  // Only the characters from space to tilde are accepted: "FE-01" passes and "FÉ" is refused. An
  // empty prefix passes.
  if (/[^\u0020-\u007e]/.test(template.prefix)) {
    throw new HttpError(400, 20012, 'El prefijo no puede tener tildes ni caracteres especiales');
  }
  // `number` is always a copy of the next number, whatever was sent for it. With 15 as the next
  // number and a blank maximum, both become "15" and the maximum becomes "0".
  return {
    ...template,
    documentType: template.documentType || 'invoice',
    subDocumentType: storedSubtype(template.subDocumentType),
    nextInvoiceNumber: numberText(template.nextInvoiceNumber),
    number: numberText(template.nextInvoiceNumber),
    maxInvoiceNumber: numberText(template.maxInvoiceNumber) || '0',
    idParent: Number(template.idParent) || null,
  };
}

/** Each type of document has one default number template. */
function keepOneDefault(account: Account, chosen: NumberTemplate): void {
  // Saving a template that isn't the default leaves the other templates as they are.
  if (!chosen.isDefault) return;
  for (const other of numberTemplatesOf(account).rows) {
    // Templates are compared as objects, so `chosen` must be the very object in `rows`. With a
    // copy, every template of the type would lose its default mark.
    if (other.documentType === chosen.documentType) other.isDefault = other === chosen;
  }
}

/**
 * Besides documents, a template that names this one as its parent also keeps it in use. `idParent`
 * is a number or null and ids are texts, hence the conversion.
 */
const isUsed = (account: Account, id: string): boolean =>
  [invoices, estimates, remissions].some((recordsOf) =>
    recordsOf(account).rows.some(({ numberTemplate }) => numberTemplate.id === id),
  ) || numberTemplatesOf(account).rows.some(({ idParent }) => String(idParent) === id);

const resource = 'number-templates';

export const numberTemplates = new Hono<Session>()
  .get('/', requirePermission(resource, 'index'), (c) => {
    const kind = c.req.query('documentType');
    return c.json(
      numberTemplatesOf(c.get('account')).rows.filter(({ documentType }) => !kind || documentType === kind),
    );
  })
  .post('/', requirePermission(resource, 'add'), async (c) => {
    const template = numberTemplatesOf(c.get('account')).add(await parseTemplate(c.req, blankTemplate));
    keepOneDefault(c.get('account'), template);
    return c.json(template, 201);
  })
  .get('/:id', requirePermission(resource, 'view'), (c) =>
    c.json(numberTemplatesOf(c.get('account')).find(c.req.param('id'))),
  )
  .put('/:id', requirePermission(resource, 'edit'), async (c) => {
    const templates = numberTemplatesOf(c.get('account'));
    const id = c.req.param('id');
    // `replace` runs only after `parseTemplate` has accepted the body, so a refused edit doesn't
    // reach it.
    const template = templates.replace(id, await parseTemplate(c.req, templates.find(id)));
    keepOneDefault(c.get('account'), template);
    return c.json(template);
  })
  .delete('/:id', requirePermission(resource, 'delete'), (c) => {
    const { id } = numberTemplatesOf(c.get('account')).find(c.req.param('id'));
    // This check must come before the removal, or documents would point to a template that is
    // gone.
    if (isUsed(c.get('account'), id)) {
      throw new HttpError(400, 20013, 'La numeración tiene documentos asociados y no se puede eliminar');
    }
    numberTemplatesOf(c.get('account')).remove(id);
    return c.json({ message: 'La numeración fue eliminada' });
  });
