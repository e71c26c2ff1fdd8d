import { apiConfig, request, ServiceError } from '@/core/api';
import { type CompanyDetails, fetchCompany } from '@/core/company';
import { confirm } from '@/core/dialogs';
import { handleLoadError, isRateLimited, reportFailure, reportOnly, tryLoad } from '@/core/failures';
import { withLoading } from '@/core/loading';
import { loadCompanyAndUser, signOut } from '@/core/session';
import { storage } from '@/core/storage';
import { uploadFile } from '@/core/upload';
import { label } from '@/i18n';

/** Changed fields of the company. A person's name may be sent as an object. */
export type CompanyUpdate = Partial<Omit<CompanyDetails, 'name'>> & {
  name?: string | CompanyDetails['nameObject'];
};

export const fetchCompanyDetailsWithSector = (): Promise<CompanyDetails> =>
  fetchCompany('interfaceSettings,employeesNumber,sector');

/** Updates the stored company in the background. If that fails, the old one stays. */
export const refreshCompany = (): void =>
  void tryLoad(fetchCompanyDetailsWithSector(), { ...reportOnly, on401: 'endSession' });

/** Converts or leaves out values that the service returns, but doesn't accept. */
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

/** Signs in. If company or user can't be loaded afterwards, the next page loads them again. */
export const enterSession = (login: () => Promise<void>): Promise<void> =>
  withLoading('loading', async () => {
    await login();
    await loadCompanyAndUser().catch(reportFailure);
  });

/** Returns false if the session has ended, for example because of a 401. */
async function reportAndCheckSession(error: unknown): Promise<boolean> {
  await handleLoadError(error, { ...reportOnly, on401: 'endSession' });
  return storage.has('ledmor_authHeader');
}

function refusalReason(error: unknown): string | undefined {
  if (!(error instanceof ServiceError)) return undefined;
  if (isRateLimited(error)) return label('tooManyRequest');
  return [402, 403].includes(error.status!) ? error.details.message : undefined;
}

/**
 * Loads company and user if the sign-in was interrupted before that: without the user's data, every permission would be
 * granted. Returns false if the session has ended.
 */
export async function completeSession(): Promise<boolean> {
  let message: string;
  try {
    await withLoading('loading', loadCompanyAndUser);
    return true;
  } catch (error) {
    if (!(await reportAndCheckSession(error))) return false;
    message = refusalReason(error) || label('UnableToConnectWithLedmor');
  }
  const loadsAgain = await confirm({
    message,
    no: label('signOff'),
    yes: label('refresh'),
    staysOpen: 'always',
  });
  if (loadsAgain) return completeSession();
  await signOut();
  return false;
}

/**
 * Saves the company and loads it again. If only the loading fails, the save has succeeded. Returns `undefined` if the
 * session has ended, because the screen can't go on. `tutorialSeen` only changes the returned company.
 */
export async function updateCompany(
  company: CompanyUpdate,
  tutorialSeen = false,
): Promise<CompanyDetails | undefined> {
  const saved = await request<CompanyDetails>('PUT', 'company', { body: company });
  try {
    await fetchCompanyDetailsWithSector();
  } catch (error) {
    if (!(await reportAndCheckSession(error))) return undefined;
  }
  return tutorialSeen ? { ...saved, seenTutorialWizard: true } : { ...saved };
}

/** Returns the URL of the uploaded picture. The company still has to be saved with it. */
export async function uploadCompanyLogo(picture: File): Promise<string> {
  const endpoint = `${apiConfig.url}/company/attachment/type/logo`;
  return (await uploadFile(endpoint, picture, { field: 'image' })).url;
}
