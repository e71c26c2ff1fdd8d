/*
 * Answers a request to mail an invoice or estimate to the addresses in the request body. All the
 * checks run before the loop, so a rejected request mails nobody. After that, each recipient gets
 * the same message with a link to the PDF, and the account's own address joins the list if a copy
 * was asked for.
 */
import type { Context } from 'hono';
import { isEmail } from '@/core/email';
import { bodyOf } from '../fields';
import { badRequest } from '../httpError';
import type { SalesRecord } from '../records/salesRecord';
import { documentFileUrl } from '../routes/files';
import type { Session } from '../session';
import { sendMail } from './mail';

const undeliverableAddress = 'full@ledmor.example';

/** Sends a document to the requested addresses, and to the user if they want a copy. */
export async function mailDocument(
  c: Context<Session>,
  kind: 'invoices' | 'estimates',
  { id, numberTemplate }: SalesRecord,
): Promise<Response> {
  const { emails, sendCopyToUser } = await bodyOf(c.req);
  const { company, email } = c.get('account');
  const addresses = Array.isArray(emails) ? emails.map(String) : [];
  if (!addresses.length) badRequest('Falta el correo del destinatario');
  const invalid = addresses.find((address) => !isEmail(address));
  // Compared with undefined, because an empty address is falsy and would otherwise slip past this
  // check.
  if (invalid !== undefined) badRequest(`"${invalid}" no es un correo válido`);
  if (addresses.includes(undeliverableAddress)) badRequest('El correo no se pudo entregar', 3057);
  for (const address of sendCopyToUser ? [...addresses, email] : addresses) {
    // Mailboxes are keyed by the exact text, so lower case keeps one address from having two
    // boxes.
    sendMail(address.toLowerCase(), {
      subject: `${numberTemplate.fullNumber} from ${company.name}`,
      action: 'Open the document',
      link: documentFileUrl(c, kind, `${id}.pdf`),
    });
  }
  return c.json({ code: 200, message: 'El documento fue enviado' });
}
