import type { Invoice } from './invoicesService';

/** What can be done with an invoice, in the order in which it is offered. */
const actions = ['email', 'pay', 'open', 'openAndStamp', 'stamp', 'edit', 'transport', 'files'] as const;

export type InvoiceAction = (typeof actions)[number];

interface Situation {
  /** The company invoices electronically. */
  electronic: boolean;
  /** The sale date of what is issued counts. */
  issueDateRule: boolean;
  mayEdit: boolean;
  /** A transportation receipt goes with the invoice's goods already. */
  hasReceipt: boolean;
}

/** What a country allows otherwise than usual. */
export interface ActionRules {
  /** An open invoice can still be issued. */
  issuesLate?: (invoice: Invoice, situation: Situation) => boolean;
  /** Drafts are opened and issued apart from one another. */
  stampsApart?: boolean;
  isPayable?: (invoice: Invoice) => boolean;
  /** Goods travel with a receipt that is made from their invoice. */
  hasReceipts?: boolean;
}

/** The tax authority hasn't answered yet. */
const isPending = ({ stamp }: Invoice): boolean =>
  ['PENDING', 'STAMPED_AND_WAITING_RESPONSE'].includes(stamp?.legalStatus ?? '');

/** Whether a transportation receipt can be made from the invoice. */
export const isTransportable = ({ status, stamp }: Invoice, { hasReceipts }: ActionRules = {}): boolean =>
  Boolean(hasReceipts && stamp) && status === 'open';

/** What the tax authority has, or the client has paid, stays as it is. */
export const isEditable = ({ status, stamp }: Pick<Invoice, 'status' | 'stamp'>): boolean =>
  (status === 'draft' || status === 'open') && !stamp?.legalStatus;

export function actionsOf(invoice: Invoice, rules: ActionRules = {}, situation: Situation): InvoiceAction[] {
  const { status } = invoice;
  const { electronic, mayEdit, hasReceipt } = situation;
  const { issuesLate, stampsApart = false, isPayable } = rules;
  const isDraft = status === 'draft';
  const isOpen = status === 'open';
  const isIssuable = electronic && (isDraft || (isOpen && Boolean(issuesLate?.(invoice, situation))));
  const offers: Record<InvoiceAction, boolean> = {
    email: isOpen,
    pay: isPayable?.(invoice) ?? isOpen,
    open: isDraft,
    openAndStamp: isIssuable && !stampsApart,
    stamp: isIssuable && stampsApart,
    edit: mayEdit && isEditable(invoice),
    transport: isTransportable(invoice, rules) && !hasReceipt,
    files: isDraft || !isPending(invoice),
  };
  return actions.filter((action) => offers[action]);
}
