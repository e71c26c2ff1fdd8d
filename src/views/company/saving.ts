/*
 * Decides what the user reads when the service refuses a company update. Statuses 402 and 403 have
 * fixed texts, while 400 and the failures under `otherwise` go to functions that read the code and
 * message in the error's details.
 */
import type { ServiceError } from '@/core/api';
import { confirm, presentAlert } from '@/core/dialogs';
import type { FailureRules } from '@/core/failures';
import { label } from '@/i18n';

const failureText = 'anErrorHasOccurredTheCompanyHasNotBeenUpdated';
const missingNameCodes = [6003, 6005];
const repeatedIdentificationCode = 6025;

/**
 * A missing name takes precedence over the service's message; the general text appears only if
 * there is no message either.
 */
function showBadRequest({ details: { code, message } }: ServiceError): Promise<void> {
  return presentAlert(
    missingNameCodes.includes(Number(code))
      ? label('theCompanyNameIsRequired')
      : message || label(failureText),
  );
}

/** Shows the service's message. If the error also has a code, the app's text is shown first. */
async function showMessages({ details: { code, message } }: ServiceError): Promise<void> {
  const isRepeated = Number(code) === repeatedIdentificationCode;
  const appText = label(isRepeated ? 'thisIdentificationIsAlreadyAssociatedWithAnotherAccount' : failureText);
  if (!message) return presentAlert(appText);
  // Waiting for this dialog keeps the two texts in sequence. The answer is ignored, since "OK" is
  // only an acknowledgement.
  if (code) await confirm({ message: appText, yes: 'OK' });
  await presentAlert(message);
}

/**
 * `showServiceMessage` is off because the functions above present the service's message
 * themselves.
 */
export const companyFailures: FailureRules = {
  on401: 'keepSession',
  showServiceMessage: false,
  status: {
    400: { run: showBadRequest },
    402: failureText,
    403: 'youDoNotHavePermissionToUpdateCompanyData',
  },
  otherwise: { run: showMessages },
};
