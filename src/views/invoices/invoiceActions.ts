import type { Invoice } from './invoicesService';

/** The actions of the detail page, in their order. */
const actions = [
  'email',
  'pay',
  'issue',
  'issueAndStamp',
  'stamp',
  'edit',
  'transportationReceipt',
  'files',
] as const;

export type InvoiceAction = (typeof actions)[number];

interface Situation {
  hasElectronicInvoicing: boolean;
  /** Electronic invoices have to be stamped at most one day after the sale. */
  hasStampDeadline: boolean;
  mayEdit: boolean;
  hasTransportationReceipt: boolean;
}

/** Where a country differs from the default rules. */
export interface ActionRules {
  /** Whether an open invoice can still be sent to the tax authority. */
  canStampOpenInvoice?: (invoice: Invoice, situation: Situation) => boolean;
  /** Offers "stamp" instead of "issueAndStamp". */
  hasSeparateStampAction?: boolean;
  isPayable?: (invoice: Invoice) => boolean;
  offersTransportationReceipts?: boolean;
}

/** The tax authority hasn't answered yet. */
const isPending = ({ stamp }: Invoice): boolean =>
  ['PENDING', 'STAMPED_AND_WAITING_RESPONSE'].includes(stamp?.legalStatus ?? '');

export const canMakeTransportationReceipt = (
  { status, stamp }: Invoice,
  { offersTransportationReceipts }: ActionRules = {},
): boolean => Boolean(offersTransportationReceipts && stamp) && status === 'open';

/** Invoices that the tax authority has received or the client has paid can't be edited. */
export const isEditable = ({ status, stamp }: Pick<Invoice, 'status' | 'stamp'>): boolean =>
  (status === 'draft' || status === 'open') && !stamp?.legalStatus;

export function actionsOf(invoice: Invoice, rules: ActionRules = {}, situation: Situation): InvoiceAction[] {
  const { status } = invoice;
  const { hasElectronicInvoicing, mayEdit, hasTransportationReceipt } = situation;
  const { canStampOpenInvoice, hasSeparateStampAction = false, isPayable } = rules;
  const isDraft = status === 'draft';
  const isOpen = status === 'open';
  const canBeStamped =
    hasElectronicInvoicing && (isDraft || (isOpen && Boolean(canStampOpenInvoice?.(invoice, situation))));
  const isAvailable: Record<InvoiceAction, boolean> = {
    email: isOpen,
    pay: isPayable?.(invoice) ?? isOpen,
    issue: isDraft,
    issueAndStamp: canBeStamped && !hasSeparateStampAction,
    stamp: canBeStamped && hasSeparateStampAction,
    edit: mayEdit && isEditable(invoice),
    transportationReceipt: canMakeTransportationReceipt(invoice, rules) && !hasTransportationReceipt,
    files: isDraft || !isPending(invoice),
  };
  return actions.filter((action) => isAvailable[action]);
}
