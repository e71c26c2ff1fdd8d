/*
 * Gathers what differs between saving a new seller and an existing one, so that a form can treat
 * both alike.
 */
import { trackAppFieldsUpdate } from '@/core/analytics';
import type { Id } from '@/core/company';
import type { FailureRules } from '@/core/failures';
import { createSeller, type SellerDraft, updateSeller } from './sellersService';

const notSaved = 'anErrorHasOccurredTheSellerCouldNotBeCreated';

/** Edits use these texts, too, although they are about new sellers. */
const failures: FailureRules = {
  status: { 402: notSaved, 403: 'youDoNotHavePermissionToCreateVendors' },
  otherwise: notSaved,
};

/**
 * Only `undefined` means a new seller; an id of 0 would be an edit.
 */
export const saveOptions = (id?: Id) =>
  id === undefined
    ? ({
        title: 'newSeller',
        send: createSeller,
        failures,
        onResult: undefined,
        successMessage: 'weveSavedThisSeller',
        parentPath: '/sellers',
      } as const)
    : ({
        title: 'editSeller',
        // Binds the id, so that `send` takes just the seller in both cases.
        send: (seller: SellerDraft) => updateSeller(id, seller),
        failures,
        // Only edits are tracked.
        onResult: (error: unknown): void => trackAppFieldsUpdate('vendedores', error),
        successMessage: 'weveUpdatedSeller',
        parentPath: '/dashboard',
      } as const);
