import { trackAppItemCreated, trackAppItemUpdated, trackAppNewItemVisited } from '@/core/analytics';
import type { Id } from '@/core/company';
import type { FailureRules } from '@/core/failures';
import type { SentItem } from './item';
import { createItem, updateItem } from './itemsService';

const failed = 'AnErrorTheProductServiceCouldNotCreateHasOccurred';

const failures: FailureRules = {
  status: { 402: failed, 403: 'YouDoNotHavePermissionToCreateProductsServices' },
  code: { 1013: 'TheUnitOfMeasurementIsInvalidRememberToSelectOneFromTheList' },
  otherwise: failed,
};

/** A new item, or the one with this id. */
export const savingOf = (id?: Id) =>
  id === undefined
    ? ({
        title: 'creationOf',
        send: createItem,
        event: trackAppItemCreated,
        failures,
        home: '/items',
        viewed: trackAppNewItemVisited,
      } as const)
    : ({
        title: 'editionOf',
        send: (body: SentItem) => updateItem(id, body),
        event: (_: boolean, error: unknown) => trackAppItemUpdated(error),
        failures,
        home: `/items-detail/${id}`,
        viewed: undefined,
      } as const);
