import { apiConfig, request } from '@/core/api';
import { type CompanyDetails, readCompany } from '@/core/company';
import { handleLoadError } from '@/core/failures';
import { uploadFile } from '@/core/upload';

/** The company as a screen changed it. A person's name may be sent in its parts. */
export type CompanyUpdate = Partial<Omit<CompanyDetails, 'name'>> & {
  name?: string | CompanyDetails['nameObject'];
};

export const getCompanyDetailsWithSector = (): Promise<CompanyDetails> =>
  readCompany('interfaceSettings,employeesNumber,sector');

/** Saves the company and refreshes the stored one. Once saved it is a success, whatever the refresh says. */
export async function updateCompany(company: CompanyUpdate, tutorialSeen = false): Promise<CompanyDetails> {
  const saved = await request<CompanyDetails>('PUT', 'company', { body: company });
  try {
    await getCompanyDetailsWithSector();
  } catch (error) {
    await handleLoadError(error, { session: 'end', first: ({ status }) => status !== 401 });
  }
  return tutorialSeen ? { ...saved, seenTutorialWizard: true } : saved;
}

/** Stores the picture and gives its address, which the company's record still has to be saved with. */
export async function uploadCompanyLogo(picture: File): Promise<string> {
  const address = `${apiConfig.url}/company/attachment/type/logo`;
  return (await uploadFile(address, picture, { field: 'image' })).url;
}
