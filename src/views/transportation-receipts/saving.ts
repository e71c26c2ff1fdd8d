import type { Id } from '@/core/company';
import type { FailureRules } from '@/core/failures';
import type { ScreenPath } from '@/core/paths';
import type { ReceiptBody } from './receipt';
import {
  createTransportationReceipt,
  type TransportationReceipt,
  updateTransportationReceipt,
} from './receiptsService';

export const detailOf = ({ id }: { id: Id }): ScreenPath => `/transportation-receipts-detail/${id}`;

export async function send(body: ReceiptBody): Promise<TransportationReceipt> {
  const { id } = body;
  if (id === undefined) return createTransportationReceipt(body);
  // The answer may say nothing of it.
  return Object.assign({ id }, await updateTransportationReceipt(id, body));
}

export const failures: FailureRules = {
  session: 'stay',
  status: {
    402: 'anErrorHasOccurredPleaseTryAgain',
    403: 'itSeemsThatYouAreNotAuthorizedToPerformThisAction',
  },
  otherwise: 'anErrorHasOccurredPleaseTryAgain',
};
