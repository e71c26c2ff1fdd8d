import { trackAppEstimateShared, trackAppInvoiceShared } from '@/core/analytics';
import { getDictionary, type Id } from '@/core/company';
import type { ScreenPath } from '@/core/paths';
import type { StoredDocument } from '@/documents/stored';
import { sentence, ucfirst } from '@/i18n';
import type { Contact } from '@/views/contacts/contactsService';
import { getEstimateById, sendEstimateByEmail } from '@/views/estimates/estimatesService';
import { getInvoiceById, sendInvoiceByEmail } from './invoicesService';

interface MailedKind {
  load: (id: Id) => Promise<StoredDocument>;
  send: typeof sendInvoiceByEmail;
  /** The success message begins with this name. */
  documentName: () => string;
  trackSent: (document: StoredDocument, error: unknown) => void;
  detailPath: (id: Id) => ScreenPath;
}

/** The documents that are sent by e-mail. */
export const mailedKinds: Record<'invoice' | 'estimate', MailedKind> = {
  invoice: {
    load: getInvoiceById,
    send: sendInvoiceByEmail,
    documentName: () => sentence(getDictionary().theInvoice, ucfirst(getDictionary().invoice)),
    trackSent: (document, error) => trackAppInvoiceShared(document, 'normal', error, [], 'email'),
    detailPath: (id) => `/invoices-detail/${id}`,
  },
  estimate: {
    load: getEstimateById,
    send: sendEstimateByEmail,
    documentName: () => ucfirst(getDictionary().estimate),
    trackSent: (_, error) => trackAppEstimateShared('email', error),
    detailPath: (id) => `/estimates-detail/${id}`,
  },
};

/** An address that a document can be sent to. Two people may share one. */
export interface Recipient {
  id: string;
  email: string;
}

/** The client's address, then those of its contact persons. */
export const recipientsOf = ({ email, internalContacts = [] }: Partial<Contact>): Recipient[] =>
  [{ id: 'client', email }, ...internalContacts].flatMap((contact) =>
    contact.email ? { id: String(contact.id), email: contact.email } : [],
  );

export interface Mailing {
  /** The ids of the ticked recipients, in the order of ticking. */
  ticked: string[];
  otherEmail: string;
  sendCopyToUser: boolean;
}

/** The ticked addresses without duplicates, then the typed one, even if it is also ticked. */
export function addressesOf({ ticked, otherEmail }: Mailing, recipients: readonly Recipient[]): string[] {
  const tickedEmails = ticked.flatMap(
    (id) => recipients.find((recipient) => recipient.id === id)?.email ?? [],
  );
  const typedEmail = otherEmail.trim();
  return [...new Set(tickedEmails), ...(typedEmail ? [typedEmail] : [])];
}
