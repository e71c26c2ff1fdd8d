/*
 * Builds the options for saving a bill, for creation and editing alike. The settings that don't
 * depend on the mode are spread into both variants, and the presence of an id decides the title,
 * the service call, the message and the parent path.
 */
import type { Id } from '@/core/company';
import { type FailureRules, reportOnly } from '@/core/failures';
import type { ScreenPath } from '@/core/paths';
import { closedPeriodRule } from '@/documents/closedPeriod';
import { type MessageKey, sentence, t } from '@/i18n';
import { bodyOf } from './bill';
import { createBill, updateBill } from './billsService';

const detailPathOf = ({ id }: { id: Id }): ScreenPath => `/bills-detail/${id}`;

/**
 * Built from the body that is being sent, because the rule for a closed period depends on it.
 */
const failures = (body: ReturnType<typeof bodyOf>): FailureRules => ({
  status: { 402: 'anErrorHasOccurredPleaseTryAgain', 403: 'YouDoNotHavePermissionToCreateInvoices' },
  code: closedPeriodRule(body),
  otherwise: 'AnErrorHasOcurredTheBillFailedToCreate',
});

/**
 * Returns a function, so the text is translated when the message is needed.
 */
const savedMessage = (key: MessageKey) => (): string => sentence(t(key), t('bill'));

const common = {
  loadFailures: { ...reportOnly, on401: 'endSession' },
  body: bodyOf,
  failures,
  // The service uses this name for bills, too.
  savedDespiteError: { responseField: 'invoice' },
  pathAfterSave: detailPathOf,
  backAlwaysOpensParent: true,
} as const;

/**
 * Only `undefined` means a new bill.
 */
export const saveOptions = (id?: Id) =>
  id === undefined
    ? ({
        ...common,
        title: 'creationOf',
        send: createBill,
        successMessage: savedMessage('WeveRegisteredYour'),
        parentPath: '/bills',
      } as const)
    : ({
        ...common,
        title: 'editionOf',
        // Binds the id, so that `send` takes just the body.
        send: (body: object) => updateBill(id, body),
        successMessage: savedMessage('WeveUpdatedYour'),
        parentPath: detailPathOf({ id }),
      } as const);
