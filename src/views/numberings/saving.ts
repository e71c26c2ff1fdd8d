import { trackAppFieldsUpdate, trackAppNumberingCreated } from '@/core/analytics';
import type { Id } from '@/core/company';
import type { FailureRules } from '@/core/failures';
import type { MessageKey } from '@/i18n';
import {
  createNumberTemplate,
  type NumberTemplateBody,
  updateNumberTemplate,
} from '@/services/numberTemplates';

const refusals = (forbidden: MessageKey, failed: MessageKey): FailureRules => ({
  status: { 402: failed, 403: forbidden },
  code: {
    20012: 'theNumberingPrefixIsNotInTheCorrectFormatItShouldNotContainAccentsOrSpecialCharacters',
  },
  otherwise: failed,
});

/** A new numbering, or the one with this id. */
export const savingOf = (id?: Id) =>
  id === undefined
    ? ({
        send: createNumberTemplate,
        failures: refusals(
          'youDoNotHavePermissionToCreateEnumerations',
          'anErrorHasOccurredTheNumerationHasNotBeenAbleToCreate',
        ),
        event: trackAppNumberingCreated,
        saved: 'weveSavedYourNumeration',
        home: '/numberTemplates',
      } as const)
    : ({
        send: (template: NumberTemplateBody) => updateNumberTemplate(id, template),
        failures: refusals(
          'youDoNotHavePermissionToEditTheNumeration',
          'anErrorHasOccurredTheNumerationHasNotBeenAbleToUpdate',
        ),
        event: (error: unknown): void => trackAppFieldsUpdate('numeracion', error),
        saved: 'weveUpdatedNumeration',
        home: `/numberTemplates-detail/${id}`,
      } as const);
