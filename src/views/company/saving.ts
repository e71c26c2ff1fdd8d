import type { ServiceError } from '@/core/api';
import { confirm, presentAlert } from '@/core/dialogs';
import type { FailureRules } from '@/core/failures';
import { label } from '@/i18n';

const failed = 'anErrorHasOccurredTheCompanyHasNotBeenUpdated';
const missingNameCodes = [6003, 6005];
const repeatedIdentification = 6025;

function showBadRequest({ body: { code, message } }: ServiceError): Promise<void> {
  return presentAlert(
    missingNameCodes.includes(Number(code)) ? label('theCompanyNameIsRequired') : message || label(failed),
  );
}

/** Shows the app's message for the code, then the service's own. */
async function showMessages({ body: { code, message } }: ServiceError): Promise<void> {
  const isRepeated = Number(code) === repeatedIdentification;
  const text = label(isRepeated ? 'thisIdentificationIsAlreadyAssociatedWithAnotherAccount' : failed);
  if (!message) return presentAlert(text);
  if (code) await confirm({ message: text, yes: 'OK' });
  await presentAlert(message);
}

export const companyFailures: FailureRules = {
  on401: 'keepSession',
  showServiceMessage: false,
  status: { 400: { run: showBadRequest }, 402: failed, 403: 'youDoNotHavePermissionToUpdateCompanyData' },
  otherwise: { run: showMessages },
};
