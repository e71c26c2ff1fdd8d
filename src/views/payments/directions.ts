/*
 * Describes payments received and payments made as two objects of the same shape, so that shared
 * payment code can take a `Direction` instead of branching on the kind. An entry says which field
 * of a payment lists its documents, how to load one, and which texts to use. Loading code reads
 * `documentsField` and `fetchDocument` together, so the two must refer to the same kind of
 * document.
 */
import { trackAppInvoicePaid } from '@/core/analytics';
import { getCompanyCountry, getDictionary, type Id } from '@/core/company';
import type { RetentionTexts } from '@/documents/retentions';
import { label, type MessageKey, sentence, t } from '@/i18n';
import { getBillById } from '@/views/bills/billsService';
import { getInvoiceById } from '@/views/invoices/invoicesService';
import type { PayableDocument } from './allocation';
import { taxTypesOf } from './withheld';

/** How payments received differ from payments made. */
export interface Direction {
  /** The payment's field for its documents. Their URLs begin with the same word. */
  documentsField: 'invoices' | 'bills';
  fetchDocument: (id: Id) => Promise<PayableDocument>;
  /**
   * The document is optional, so a title must also work before one is loaded.
   */
  title: (document?: PayableDocument) => string;
  suggestsRetentionAmounts: boolean;
  retentionTexts: RetentionTexts;
  /** `error` is the response if the service has rejected the payment. */
  trackNewPayment?: (document: PayableDocument, error: unknown) => void;
  /**
   * A function, because `directions` is built once when the module loads. A plain string would
   * keep the text of that moment.
   */
  updatedMessage: () => string;
  /** The word for a document on the form, such as "Invoice". */
  documentLabel: (document: PayableDocument) => string;
  /**
   * These are message keys that still need translating, unlike the results of `title` and
   * `documentLabel`.
   */
  detailTexts: {
    number: MessageKey;
    account: MessageKey;
    paid: MessageKey;
    remaining: MessageKey;
    deletionFailed: MessageKey;
  };
}

/** Only Mexico distinguishes payments of sale tickets from those of invoices. */
export const isSaleTicket = ({ numberTemplate }: Pick<PayableDocument, 'numberTemplate'>): boolean =>
  getCompanyCountry() === 'mexico' && numberTemplate?.documentType === 'saleTicket';

export const savedText = (): string => sentence(t('thePayment'), t('payment'), t('wasSavedSuccessfully'));

export const invoiceLabel = (paid: Pick<PayableDocument, 'numberTemplate'>): string =>
  isSaleTicket(paid) ? label('saleTicket') : sentence(getDictionary().invoice);

/**
 * Without `as const` the values would widen to `string` and no longer count as specific keys after
 * the spread.
 */
const commonRetentionTexts = {
  notChosen: 'ChooseRetention',
  notAnAmount: 'RetentionMustBeGreaterOrEqualTo0',
} as const;

export const directions: Record<'received' | 'made', Direction> = {
  received: {
    documentsField: 'invoices',
    fetchDocument: getInvoiceById,
    // `invoice` is tested first because `isSaleTicket` destructures its argument and would throw
    // on undefined.
    title: (invoice) => label(invoice && isSaleTicket(invoice) ? 'ticketPayment' : 'billPayment'),
    suggestsRetentionAmounts: true,
    retentionTexts: { ...commonRetentionTexts, amount: 'amount' },
    // Adapts the two arguments of `trackNewPayment` to the tracker's order. Payments made have no
    // such function, so callers must allow for its absence.
    trackNewPayment: (invoice, error) => trackAppInvoicePaid(invoice, 'normal', error, taxTypesOf(invoice)),
    updatedMessage: savedText,
    documentLabel: invoiceLabel,
    detailTexts: {
      number: 'transactionIn',
      account: 'account',
      paid: 'paid',
      remaining: 'toPay',
      // A known mistake: the text is about loading.
      deletionFailed: 'ItWasAnErrorToTheLoadDataPleaseTryAgain',
    },
  },
  made: {
    documentsField: 'bills',
    fetchDocument: getBillById,
    title: () => sentence(t('payment'), t('bill')),
    suggestsRetentionAmounts: false,
    retentionTexts: { ...commonRetentionTexts, amount: 'value' },
    updatedMessage: () => sentence(t('WeveUpdatedThePayment')),
    documentLabel: () => sentence(getDictionary().invoiceHalf),
    detailTexts: {
      number: 'expenseVoucher',
      account: 'bankAccount',
      paid: 'amountPaid',
      remaining: 'missingAmount',
      deletionFailed: 'anErrorHasOccurredPleaseTryAgainLater',
    },
  },
};

export type DirectionName = keyof typeof directions;
