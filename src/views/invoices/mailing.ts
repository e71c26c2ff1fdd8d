import { trackAppEstimateShared, trackAppInvoiceShared } from '@/core/analytics';
import { getDictionary, type Id } from '@/core/company';
import type { ScreenPath } from '@/core/paths';
import type { StoredDocument } from '@/documents/stored';
import { sentence, ucfirst } from '@/i18n';
import type { Contact } from '@/views/contacts/contactsService';
import { getEstimateById, sendEstimateByEmail } from '@/views/estimates/estimatesService';
import { getInvoiceById, sendInvoiceByEmail } from './invoicesService';

interface MailedKind {
  read: (id: Id) => Promise<StoredDocument>;
  send: typeof sendInvoiceByEmail;
  /** What the toast that it was sent begins with. */
  word: () => string;
  report: (document: StoredDocument, error: unknown) => void;
  detail: (id: Id) => ScreenPath;
}

/** The documents that are sent by e-mail. */
export const mailedKinds: Record<'invoice' | 'estimate', MailedKind> = {
  invoice: {
    read: getInvoiceById,
    send: sendInvoiceByEmail,
    word: () => sentence(getDictionary().theInvoice, ucfirst(getDictionary().invoice)),
    report: (document, error) => trackAppInvoiceShared(document, 'normal', error, [], 'email'),
    detail: (id) => `/invoices-detail/${id}`,
  },
  estimate: {
    read: getEstimateById,
    send: sendEstimateByEmail,
    word: () => ucfirst(getDictionary().estimate),
    report: (_, error) => trackAppEstimateShared('email', error),
    detail: (id) => `/estimates-detail/${id}`,
  },
};

/** An address that a document can be sent to. Two people may share one. */
export interface Recipient {
  id: string;
  email: string;
}

/** The client's own address, then those of the client's people. */
export const recipientsOf = ({ email, internalContacts = [] }: Partial<Contact>): Recipient[] =>
  [{ id: 'own', email }, ...internalContacts].flatMap((one) =>
    one.email ? { id: String(one.id), email: one.email } : [],
  );

export interface Mailing {
  /** The ids of the ticked recipients, in the order of ticking. */
  ticked: string[];
  otherEmail: string;
  sendCopyToUser: boolean;
}

/** Each ticked address once, then the typed one as it is. */
export function addressesOf({ ticked, otherEmail }: Mailing, recipients: readonly Recipient[]): string[] {
  const chosen = ticked.flatMap((id) => recipients.find((one) => one.id === id)?.email ?? []);
  const typed = otherEmail.trim();
  return [...new Set(chosen), ...(typed ? [typed] : [])];
}
