import type { Id } from '@/core/company';
import type { FailureRules } from '@/core/failures';
import type { Check } from '@/forms/checks';
import { bodyOf, type DocumentContext } from './document';
import type { Figure, StoredDocument } from './stored';

/** An estimate or a remission: an invoice can be made of either. */
export interface StoredQuote extends StoredDocument {
  number?: Figure;
}

/** An invoice that was made of one. */
export interface LinkedInvoice {
  id: Id;
  date?: string;
  numberTemplate?: { number?: Figure | null } | null;
  observations?: string | null;
  total?: Figure;
}

export const quoteChecks: Check<DocumentContext>[] = [
  { required: 'client', message: 'rememberToChooseAClient' },
  {
    path: 'lines',
    isInvalid: ({ record }) => !record.lines.length,
    message: 'rememberToAddAtLeastOneProductOrServiceToYourBill',
  },
];

export const quoteFailures: FailureRules = {
  status: {
    402: 'anErrorHasOccurredPleaseTryAgain',
    403: 'itSeemsThatYouAreNotAuthorizedToPerformThisAction',
  },
  otherwise: 'anErrorHasOccurredPleaseTryAgain',
};

/** The request's body. A comment that joins stored ones is also sent by itself. */
export function quoteBody(context: DocumentContext) {
  const { record, stored } = context;
  const isAdded = stored && record.commentTemp;
  return { ...bodyOf(context), commentsTemp: isAdded ? [record.commentTemp] : undefined };
}
