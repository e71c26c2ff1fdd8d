import { trackAppFieldsUpdate, trackAppNumberingCreated } from '@/core/analytics';
import type { Id } from '@/core/company';
import { withLoading } from '@/core/loading';
import { type FailureRules, tryLoad } from '@/core/failures';
import type { MessageKey } from '@/i18n';
import {
  createNumberTemplate,
  getNumberTemplateById,
  type NumberTemplate,
  type NumberTemplateBody,
  updateNumberTemplate,
} from '@/services/numberTemplates';
import { draftOf } from './numbering';

const refusals = (forbidden: MessageKey, failed: MessageKey): FailureRules => ({
  status: { 402: failed, 403: forbidden },
  code: {
    20012: 'theNumberingPrefixIsNotInTheCorrectFormatItShouldNotContainAccentsOrSpecialCharacters',
  },
  otherwise: failed,
});

type Counted = Pick<Partial<NumberTemplate>, 'nextInvoiceNumber'>;

/**
 * Documents go on being numbered while the form is open. A next number that nobody typed is read once more, or it would
 * go back, and the next document with it.
 */
const countingOn =
  (id: Id) =>
  async ({ record, stored = record }: { record: Counted; stored?: Counted }): Promise<boolean> => {
    if (String(record.nextInvoiceNumber) !== String(stored.nextInvoiceNumber)) return true;
    const reading = withLoading('saving', () => getNumberTemplateById(id));
    const now = await tryLoad(reading, { session: 'end' });
    if (now) record.nextInvoiceNumber = stored.nextInvoiceNumber = draftOf(now).nextInvoiceNumber;
    return Boolean(now);
  };

/** A new numbering, or the one with this id. */
export const saveOptions = (id?: Id) =>
  id === undefined
    ? ({
        beforeSend: undefined,
        send: createNumberTemplate,
        failures: refusals(
          'youDoNotHavePermissionToCreateEnumerations',
          'anErrorHasOccurredTheNumerationHasNotBeenAbleToCreate',
        ),
        onResult: trackAppNumberingCreated,
        successMessage: 'weveSavedYourNumeration',
        parentPath: '/numberTemplates',
      } as const)
    : ({
        beforeSend: countingOn(id),
        send: (template: NumberTemplateBody) => updateNumberTemplate(id, template),
        failures: refusals(
          'youDoNotHavePermissionToEditTheNumeration',
          'anErrorHasOccurredTheNumerationHasNotBeenAbleToUpdate',
        ),
        onResult: (error: unknown): void => trackAppFieldsUpdate('numeracion', error),
        successMessage: 'weveUpdatedNumeration',
        parentPath: `/numberTemplates-detail/${id}`,
      } as const);
