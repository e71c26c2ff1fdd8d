import type { CountryVersion } from '@/core/company';
import type { Invoice } from './invoicesService';

/** What can be done with an invoice, in the order in which it is offered. */
const actions = ['email', 'pay', 'open', 'openAndStamp', 'stamp', 'edit', 'transport', 'files'] as const;

export type InvoiceAction = (typeof actions)[number];

interface Situation {
  country: CountryVersion;
  /** The company invoices electronically. */
  electronic: boolean;
  /** The sale date of what is issued counts. */
  issueDateRule: boolean;
  mayEdit: boolean;
  /** Its goods are on their way with a receipt already. */
  hasReceipt: boolean;
}

interface CountryRules {
  /** An open invoice can still be issued. */
  issuesLate?: (invoice: Invoice, situation: Situation) => boolean;
  /** Drafts are opened and issued apart from one another. */
  stampsApart?: boolean;
  isPayable?: (invoice: Invoice) => boolean;
  /** Goods travel with a receipt that is made from their invoice. */
  hasReceipts?: boolean;
}

const countries: Partial<Record<CountryVersion, CountryRules>> = {
  costaRica: { issuesLate: ({ stamp }) => !stamp, stampsApart: true },
  peru: {
    issuesLate: ({ numberTemplate }, { issueDateRule }) =>
      !issueDateRule || Boolean(numberTemplate.isElectronic),
    isPayable: ({ numberTemplate, status, stamp }) =>
      numberTemplate.documentType !== 'invoice' || (status === 'open' && Boolean(stamp)),
    hasReceipts: true,
  },
};

/** The tax authority hasn't answered yet. */
const isPending = ({ stamp }: Invoice): boolean =>
  ['PENDING', 'STAMPED_AND_WAITING_RESPONSE'].includes(stamp?.legalStatus ?? '');

/** Whether a transportation receipt can be made from the invoice. */
export const isTransportable = ({ status, stamp }: Invoice, country: CountryVersion): boolean =>
  Boolean(countries[country]?.hasReceipts && stamp) && status === 'open';

export function actionsOf(invoice: Invoice, situation: Situation): InvoiceAction[] {
  const { status, stamp } = invoice;
  const { country, electronic, mayEdit, hasReceipt } = situation;
  const { issuesLate, stampsApart = false, isPayable } = countries[country] ?? {};
  const isDraft = status === 'draft';
  const isOpen = status === 'open';
  const isIssuable = electronic && (isDraft || (isOpen && Boolean(issuesLate?.(invoice, situation))));
  const offers: Record<InvoiceAction, boolean> = {
    email: isOpen,
    pay: isPayable?.(invoice) ?? isOpen,
    open: isDraft,
    openAndStamp: isIssuable && !stampsApart,
    stamp: isIssuable && stampsApart,
    edit: mayEdit && (isDraft || isOpen) && !stamp?.legalStatus,
    transport: isTransportable(invoice, country) && !hasReceipt,
    files: isDraft || !isPending(invoice),
  };
  return actions.filter((action) => offers[action]);
}
