import type { ServiceError } from '@/core/api';
import { confirm, presentAlert } from '@/core/dialogs';
import type { FailureRules } from '@/core/failures';
import { label } from '@/i18n';

const failed = 'anErrorHasOccurredTheCompanyHasNotBeenUpdated';
const withoutName = [6003, 6005];
const repeatedIdentification = 6025;

function refuse({ body: { code, message } }: ServiceError): Promise<void> {
  return presentAlert(
    withoutName.includes(Number(code)) ? label('theCompanyNameIsRequired') : message || label(failed),
  );
}

/** The app's own words for the code, then those of the service. */
async function tellReasons({ body: { code, message } }: ServiceError): Promise<void> {
  const isRepeated = Number(code) === repeatedIdentification;
  const text = label(isRepeated ? 'thisIdentificationIsAlreadyAssociatedWithAnotherAccount' : failed);
  if (!message) return presentAlert(text);
  if (code) await confirm({ message: text, yes: 'OK' });
  await presentAlert(message);
}

export const companyFailures: FailureRules = {
  session: 'stay',
  serverText: false,
  status: { 400: { run: refuse }, 402: failed, 403: 'youDoNotHavePermissionToUpdateCompanyData' },
  otherwise: { run: tellReasons },
};
