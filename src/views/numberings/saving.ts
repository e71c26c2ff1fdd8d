import { trackAppFieldsUpdate, trackAppNumberingCreated } from '@/core/analytics';
import type { FailureRules } from '@/core/failures';
import type { MessageKey } from '@/i18n';
import { createNumberTemplate, updateNumberTemplate } from '@/services/numberTemplates';

const refusals = (forbidden: MessageKey, failed: MessageKey): FailureRules => ({
  status: { 402: failed, 403: forbidden },
  code: {
    20012: 'theNumberingPrefixIsNotInTheCorrectFormatItShouldNotContainAccentsOrSpecialCharacters',
  },
  otherwise: failed,
});

export const creating = {
  send: createNumberTemplate,
  failures: refusals(
    'youDoNotHavePermissionToCreateEnumerations',
    'anErrorHasOccurredTheNumerationHasNotBeenAbleToCreate',
  ),
  event: trackAppNumberingCreated,
  saved: 'weveSavedYourNumeration',
} as const;

export const changing = {
  send: updateNumberTemplate,
  failures: refusals(
    'youDoNotHavePermissionToEditTheNumeration',
    'anErrorHasOccurredTheNumerationHasNotBeenAbleToUpdate',
  ),
  event: (error: unknown): void => trackAppFieldsUpdate('numeracion', error),
  saved: 'weveUpdatedNumeration',
} as const;
