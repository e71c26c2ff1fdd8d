/*
 * Saves a receipt body by creating a receipt or updating a stored one, and gives callers the path
 * of its detail page and the messages for failed requests.
 */
import type { Id } from '@/core/company';
import type { FailureRules } from '@/core/failures';
import type { ScreenPath } from '@/core/paths';
import type { ReceiptBody } from './receipt';
import {
  createTransportationReceipt,
  type TransportationReceipt,
  updateTransportationReceipt,
} from './receiptsService';

export const detailPathOf = ({ id }: { id: Id }): ScreenPath => `/transportation-receipts-detail/${id}`;

/**
 * The id alone decides: a body without one is posted as a new receipt.
 */
export const send = (body: ReceiptBody): Promise<TransportationReceipt> =>
  body.id === undefined ? createTransportationReceipt(body) : updateTransportationReceipt(body.id, body);

export const failures: FailureRules = {
  on401: 'keepSession',
  status: {
    402: 'anErrorHasOccurredPleaseTryAgain',
    403: 'itSeemsThatYouAreNotAuthorizedToPerformThisAction',
  },
  otherwise: 'anErrorHasOccurredPleaseTryAgain',
};
