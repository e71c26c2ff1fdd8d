import {
  trackAppEstimateCreated,
  trackAppEstimateUpdated,
  trackAppNewEstimateVisited,
} from '@/core/analytics';
import type { Id } from '@/core/company';
import type { ScreenPath } from '@/core/paths';
import { quoteFailures } from '@/documents/quotes';
import { type MessageKey, sentence, t } from '@/i18n';
import { bodyOf } from './estimate';
import { createEstimate, updateEstimate } from './estimatesService';

const detailOf = ({ id }: { id: Id }): ScreenPath => `/estimates-detail/${id}`;

const said = (done: MessageKey) => (): string => sentence(t(done), t('estimate'));

/** What saving a new estimate and a stored one have in common. */
const common = { body: bodyOf, failures: quoteFailures, detail: detailOf, homeward: true } as const;

/** A new estimate, or the one with this id. */
export const savingOf = (id?: Id) =>
  id === undefined
    ? ({
        ...common,
        title: 'creationOf',
        send: createEstimate,
        event: trackAppEstimateCreated,
        viewed: trackAppNewEstimateVisited,
        saved: said('weveRegisteredYour'),
        home: '/estimates',
      } as const)
    : ({
        ...common,
        title: 'editionOf',
        send: (body: object) => updateEstimate(id, body),
        event: trackAppEstimateUpdated,
        viewed: undefined,
        saved: said('weveUpdated'),
        home: detailOf({ id }),
      } as const);
