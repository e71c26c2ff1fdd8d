/*
 * Gives the settings for saving an item: the request, the function that tracks the result, the
 * texts for failures and the parent path. Without an id they describe a creation, with one an
 * update.
 */
import { trackAppItemCreated, trackAppItemUpdated, trackAppNewItemVisited } from '@/core/analytics';
import type { Id } from '@/core/company';
import type { FailureRules } from '@/core/failures';
import type { SentItem } from './item';
import { createItem, updateItem } from './itemsService';

const failureText = 'AnErrorTheProductServiceCouldNotCreateHasOccurred';

const failures: FailureRules = {
  status: { 402: failureText, 403: 'YouDoNotHavePermissionToCreateProductsServices' },
  code: { 1013: 'TheUnitOfMeasurementIsInvalidRememberToSelectOneFromTheList' },
  otherwise: failureText,
};

export const saveOptions = (id?: Id) =>
  id === undefined
    ? ({
        title: 'creationOf',
        send: createItem,
        onResult: trackAppItemCreated,
        failures,
        parentPath: '/items',
        onView: trackAppNewItemVisited,
      } as const)
    : ({
        title: 'editionOf',
        // Binds the id, so that `send` takes just the body, as it does for a new item.
        send: (body: SentItem) => updateItem(id, body),
        onResult: (_isInventoried: boolean, error: unknown) => trackAppItemUpdated(error),
        failures,
        parentPath: `/items-detail/${id}`,
        onView: undefined,
      } as const);
