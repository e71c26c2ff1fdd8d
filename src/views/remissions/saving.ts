/*
 * Gives the form for remissions its save options, for a new remission or an existing one. Both
 * kinds share the body, the failure rules and the way to the detail page after saving; the
 * request, texts, tracking and parent page differ.
 */
import {
  trackAppNewRemisionVisited,
  trackAppRemisionCreated,
  trackAppRemisionUpdated,
} from '@/core/analytics';
import type { Id } from '@/core/company';
import type { ScreenPath } from '@/core/paths';
import { billableBody, billableFailures } from '@/documents/billable';
import { type MessageKey, sentence, t } from '@/i18n';
import { createRemission, updateRemission } from './remissionsService';

const detailPathOf = ({ id }: { id: Id }): ScreenPath => `/remissions-detail/${id}`;

/**
 * Returns a function, so the texts are translated when the message is needed and not when the
 * options are built.
 */
const savedMessage = (key: MessageKey) => (): string => sentence(t(key), t('remission'));

const common = {
  body: billableBody,
  failures: billableFailures,
  pathAfterSave: detailPathOf,
  backAlwaysOpensParent: true,
} as const;

/**
 * Only `undefined` means a new remission. Any other id, even 0, means an edit.
 */
export const saveOptions = (id?: Id) =>
  id === undefined
    ? ({
        ...common,
        title: 'creationOf',
        send: createRemission,
        // The service uses this name for remissions, too.
        savedDespiteError: { responseField: 'invoice' },
        onResult: trackAppRemisionCreated,
        onView: trackAppNewRemisionVisited,
        successMessage: savedMessage('weveRegisteredYour'),
        parentPath: '/remissions',
      } as const)
    : ({
        ...common,
        title: 'editionOf',
        // Binds the id, so that `send` takes just the body in both cases.
        send: (body: object) => updateRemission(id, body),
        savedDespiteError: undefined,
        onResult: trackAppRemisionUpdated,
        onView: undefined,
        successMessage: savedMessage('weveUpdatedYour'),
        parentPath: detailPathOf({ id }),
      } as const);
