import { apiConfig, request, ServiceError } from '@/core/api';
import { type CompanyDetails, readCompany } from '@/core/company';
import { confirm } from '@/core/dialogs';
import { withLoading } from '@/core/loading';
import { handleLoadError, isRateLimited, reportFailure, reportOnly, tryLoad } from '@/core/failures';
import { readSession, signOut } from '@/core/session';
import { storage } from '@/core/storage';
import { uploadFile } from '@/core/upload';
import { label } from '@/i18n';

/** The company as a screen changed it. A person's name may be sent in its parts. */
export type CompanyUpdate = Partial<Omit<CompanyDetails, 'name'>> & {
  name?: string | CompanyDetails['nameObject'];
};

export const getCompanyDetailsWithSector = (): Promise<CompanyDetails> =>
  readCompany('interfaceSettings,employeesNumber,sector');

/** Beside whatever a screen shows: the stored company serves until this one is there, and in place of it. */
export const refreshCompany = (): void =>
  void tryLoad(getCompanyDetailsWithSector(), { ...reportOnly, session: 'end' });

/** The company as the service takes it back: it refuses some values that it hands out itself. */
export function companyBody(company: CompanyUpdate): CompanyUpdate {
  const { decimalPrecision, kindOfPerson, identificationObject } = company;
  const precision = parseInt(String(decimalPrecision), 10);
  return {
    ...company,
    decimalPrecision: Number.isNaN(precision) ? undefined : precision,
    kindOfPerson: kindOfPerson || undefined,
    identificationObject: identificationObject && {
      ...identificationObject,
      nationalityKindOfPerson: identificationObject.nationalityKindOfPerson || undefined,
    },
  };
}

/** Signs in. Once the session is open, the user goes on: the next page reads again what is missing. */
export const enterSession = (login: () => Promise<void>): Promise<void> =>
  withLoading('loading', async () => {
    await login();
    await readSession().catch(reportFailure);
  });

/** Reports a failed read. Where the service no longer takes the session, that ends, and the answer is false. */
async function isSessionOpenAfter(error: unknown): Promise<boolean> {
  await handleLoadError(error, { ...reportOnly, session: 'end' });
  return storage.has('ledmor_authHeader');
}

/** Why the service refuses to answer; nothing where it didn't say so. */
function refusalOf(error: unknown): string | undefined {
  if (!(error instanceof ServiceError)) return undefined;
  if (isRateLimited(error)) return label('tooManyRequest');
  return [402, 403].includes(error.status!) ? error.body.message : undefined;
}

/**
 * For the first screen after a sign-in, which may have broken off: while nobody knows the user, every right would
 * be granted. False when the session has ended over it.
 */
export async function completeSession(): Promise<boolean> {
  let message: string;
  try {
    await withLoading('loading', readSession);
    return true;
  } catch (error) {
    if (!(await isSessionOpenAfter(error))) return false;
    message = refusalOf(error) || label('UnableToConnectWithLedmor');
  }
  const again = { message, no: label('signOff'), yes: label('refresh'), persistent: true };
  if (await confirm(again)) return completeSession();
  await signOut();
  return false;
}

/**
 * Saves the company and refreshes the stored one. Once saved it is a success, whatever the refresh says;
 * but it gives nothing when that has ended the session: there is nowhere to go on.
 */
export async function updateCompany(
  company: CompanyUpdate,
  tutorialSeen = false,
): Promise<CompanyDetails | undefined> {
  const saved = await request<CompanyDetails>('PUT', 'company', { body: company });
  try {
    await getCompanyDetailsWithSector();
  } catch (error) {
    if (!(await isSessionOpenAfter(error))) return undefined;
  }
  return tutorialSeen ? { ...saved, seenTutorialWizard: true } : { ...saved };
}

/** Stores the picture and gives its address, which the company's record still has to be saved with. */
export async function uploadCompanyLogo(picture: File): Promise<string> {
  const address = `${apiConfig.url}/company/attachment/type/logo`;
  return (await uploadFile(address, picture, { field: 'image' })).url;
}
