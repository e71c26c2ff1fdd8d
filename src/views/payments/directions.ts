import { trackAppInvoicePaid } from '@/core/analytics';
import { getCompanyCountry, getDictionary, type Id } from '@/core/company';
import type { RetentionTexts } from '@/documents/retentions';
import { label, type MessageKey, sentence, t } from '@/i18n';
import { getBillById } from '@/views/bills/billsService';
import { getInvoiceById } from '@/views/invoices/invoicesService';
import type { Payable } from './allocation';
import { taxTypesOf } from './withheld';

/** How money that comes in differs from money that goes out. */
export interface Direction {
  /** Where a payment has its documents, which is also how their screens' addresses begin. */
  kind: 'invoices' | 'bills';
  read: (id: Id) => Promise<Payable>;
  title: (document?: Payable) => string;
  /** What is proposed for a retention can be worked out. */
  proposesRetentions: boolean;
  retentionTexts: RetentionTexts;
  /** Reports a new payment, with the service's answer to a refused one. */
  onSave?: (document: Payable, error: unknown) => void;
  updatedMessage: () => string;
  /** What a document is called on the form. */
  word: (document: Payable) => string;
  detail: {
    number: MessageKey;
    account: MessageKey;
    paid: MessageKey;
    open: MessageKey;
    deletionFailed: MessageKey;
  };
}

/** Only Mexico tells a sale ticket's payment from an invoice's. */
export const isSaleTicket = ({ numberTemplate }: Pick<Payable, 'numberTemplate'>): boolean =>
  getCompanyCountry() === 'mexico' && numberTemplate?.documentType === 'saleTicket';

export const savedText = (): string => sentence(t('thePayment'), t('payment'), t('wasSavedSuccessfully'));

export const invoiceWord = (paid: Pick<Payable, 'numberTemplate'>): string =>
  isSaleTicket(paid) ? label('saleTicket') : sentence(getDictionary().invoice);

const retentionTexts = {
  notChosen: 'ChooseRetention',
  notAnAmount: 'RetentionMustBeGreaterOrEqualTo0',
} as const;

export const directions: Record<'received' | 'made', Direction> = {
  received: {
    kind: 'invoices',
    read: getInvoiceById,
    title: (invoice) => label(invoice && isSaleTicket(invoice) ? 'ticketPayment' : 'billPayment'),
    proposesRetentions: true,
    retentionTexts: { ...retentionTexts, amount: 'amount' },
    onSave: (invoice, error) => trackAppInvoicePaid(invoice, 'normal', error, taxTypesOf(invoice)),
    updatedMessage: savedText,
    word: invoiceWord,
    detail: {
      number: 'transactionIn',
      account: 'account',
      paid: 'paid',
      open: 'toPay',
      deletionFailed: 'ItWasAnErrorToTheLoadDataPleaseTryAgain',
    },
  },
  made: {
    kind: 'bills',
    read: getBillById,
    title: () => sentence(t('payment'), t('bill')),
    proposesRetentions: false,
    retentionTexts: { ...retentionTexts, amount: 'value' },
    updatedMessage: () => sentence(t('WeveUpdatedThePayment')),
    word: () => sentence(getDictionary().invoiceHalf),
    detail: {
      number: 'expenseVoucher',
      account: 'bankAccount',
      paid: 'amountPaid',
      open: 'missingAmount',
      deletionFailed: 'anErrorHasOccurredPleaseTryAgainLater',
    },
  },
};

export type DirectionName = keyof typeof directions;
