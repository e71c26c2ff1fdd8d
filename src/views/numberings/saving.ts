import { trackAppFieldsUpdate, trackAppNumberingCreated } from '@/core/analytics';
import type { Id } from '@/core/company';
import { type FailureRules, tryLoad } from '@/core/failures';
import { withLoading } from '@/core/loading';
import type { MessageKey } from '@/i18n';
import {
  createNumberTemplate,
  getNumberTemplateById,
  type NumberTemplate,
  type NumberTemplateBody,
  updateNumberTemplate,
} from '@/services/numberTemplates';
import { draftOf } from './numbering';

const failureRules = (forbidden: MessageKey, failed: MessageKey): FailureRules => ({
  status: { 402: failed, 403: forbidden },
  code: {
    20012: 'theNumberingPrefixIsNotInTheCorrectFormatItShouldNotContainAccentsOrSpecialCharacters',
  },
  otherwise: failed,
});

type WithNextNumber = Pick<Partial<NumberTemplate>, 'nextInvoiceNumber'>;

/**
 * New documents may use the next number while the form is open. If the user hasn't changed it, it is loaded again
 * before a save. Otherwise the save would reset it, and the next document would get a used number.
 */
const refreshNextNumber =
  (id: Id) =>
  async ({
    record,
    stored = record,
  }: {
    record: WithNextNumber;
    /** Missing in the CAEA form, which has no field for the next number. */
    stored?: WithNextNumber;
  }): Promise<boolean> => {
    if (String(record.nextInvoiceNumber) !== String(stored.nextInvoiceNumber)) return true;
    const request = withLoading('saving', () => getNumberTemplateById(id));
    const latest = await tryLoad(request, { on401: 'endSession' });
    if (latest) record.nextInvoiceNumber = stored.nextInvoiceNumber = draftOf(latest).nextInvoiceNumber;
    return Boolean(latest);
  };

export const saveOptions = (id?: Id) =>
  id === undefined
    ? ({
        beforeSend: undefined,
        send: createNumberTemplate,
        failures: failureRules(
          'youDoNotHavePermissionToCreateEnumerations',
          'anErrorHasOccurredTheNumerationHasNotBeenAbleToCreate',
        ),
        onResult: trackAppNumberingCreated,
        successMessage: 'weveSavedYourNumeration',
        parentPath: '/numberTemplates',
      } as const)
    : ({
        beforeSend: refreshNextNumber(id),
        send: (template: NumberTemplateBody) => updateNumberTemplate(id, template),
        failures: failureRules(
          'youDoNotHavePermissionToEditTheNumeration',
          'anErrorHasOccurredTheNumerationHasNotBeenAbleToUpdate',
        ),
        onResult: (error: unknown): void => trackAppFieldsUpdate('numeracion', error),
        successMessage: 'weveUpdatedNumeration',
        parentPath: `/numberTemplates-detail/${id}`,
      } as const);
