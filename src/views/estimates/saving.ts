/*
 * Supplies the settings for creating an estimate or for editing one, chosen by whether there is an
 * id. Both variants share the body, the failure texts and the path after saving, and differ in the
 * request, the tracking and the parent page.
 */
import {
  trackAppEstimateCreated,
  trackAppEstimateUpdated,
  trackAppNewEstimateVisited,
} from '@/core/analytics';
import type { Id } from '@/core/company';
import type { ScreenPath } from '@/core/paths';
import { billableFailures } from '@/documents/billable';
import { type MessageKey, sentence, t } from '@/i18n';
import { bodyOf } from './estimate';
import { createEstimate, updateEstimate } from './estimatesService';

const detailPathOf = ({ id }: { id: Id }): ScreenPath => `/estimates-detail/${id}`;

/**
 * Returns a function, so the text is translated when the message is asked for, not when the
 * options are built.
 */
const savedMessage = (key: MessageKey) => (): string => sentence(t(key), t('estimate'));

const common = {
  body: bodyOf,
  failures: billableFailures,
  pathAfterSave: detailPathOf,
  backAlwaysOpensParent: true,
} as const;

export const saveOptions = (id?: Id) =>
  id === undefined
    ? ({
        ...common,
        title: 'creationOf',
        send: createEstimate,
        onResult: trackAppEstimateCreated,
        onView: trackAppNewEstimateVisited,
        successMessage: savedMessage('weveRegisteredYour'),
        parentPath: '/estimates',
      } as const)
    : ({
        ...common,
        title: 'editionOf',
        // Binds the id, so that `send` takes just the body, as `createEstimate` does.
        send: (body: object) => updateEstimate(id, body),
        onResult: trackAppEstimateUpdated,
        onView: undefined,
        successMessage: savedMessage('weveUpdated'),
        parentPath: detailPathOf({ id }),
      } as const);
