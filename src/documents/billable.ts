import type { Id } from '@/core/company';
import type { FailureRules } from '@/core/failures';
import type { Check } from '@/forms/checks';
import { bodyOf, type DocumentContext } from './document';
import type { NumberLike, StoredDocument } from './stored';

/** An estimate or a remission, from which an invoice can be made. */
export interface BillableDocument extends StoredDocument {
  number?: NumberLike;
}

/** An invoice made from an estimate or a remission. */
export interface LinkedInvoice {
  id: Id;
  date?: string;
  numberTemplate?: { number?: NumberLike | null } | null;
  observations?: string | null;
  total?: NumberLike;
}

export const billableChecks: Check<DocumentContext>[] = [
  { required: 'client', message: 'rememberToChooseAClient' },
  {
    path: 'lines',
    isInvalid: ({ record }) => !record.lines.length,
    message: 'rememberToAddAtLeastOneProductOrServiceToYourBill',
  },
];

export const billableFailures: FailureRules = {
  status: {
    402: 'anErrorHasOccurredPleaseTryAgain',
    403: 'itSeemsThatYouAreNotAuthorizedToPerformThisAction',
  },
  otherwise: 'anErrorHasOccurredPleaseTryAgain',
};

/** The request's body. A comment that is added to a stored document is also sent in `commentsTemp`. */
export function billableBody(context: DocumentContext) {
  const { record, stored } = context;
  const addedComment = stored && record.commentTemp;
  return { ...bodyOf(context), commentsTemp: addedComment ? [addedComment] : undefined };
}
