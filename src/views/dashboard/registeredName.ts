import { openModal } from '@/components/openModal';
import { type CompanyDetails, may } from '@/core/company';
import { countryFeatureFlags, type RemoteConfig } from '@/core/remoteConfig';
import { label } from '@/i18n';
import { lookupContactByIdentification, type RegisteredName, registeredName } from '@/services/contactLookup';

/** Whether the company's name may differ from the tax register. `hasSeenFAJ43b`: the user has corrected it. */
export function shouldCheckName(
  company: CompanyDetails | null,
  remoteConfig: RemoteConfig | undefined,
): boolean {
  const { type, number } = company?.identificationObject ?? {};
  return Boolean(
    company?.applicationVersion === 'colombia' &&
    countryFeatureFlags(remoteConfig, 'colombia').activateModalUpdateDataDianFE &&
    company.settings?.electronicInvoicing &&
    company.settings.hasSeenFAJ43b === false &&
    type === 'NIT' &&
    number &&
    may('company', 'edit'),
  );
}

/** The company's name in the tax register, or `undefined` if it isn't needed or the register has none. */
export async function findRegisteredName(
  company: CompanyDetails | null,
  remoteConfig: RemoteConfig | undefined,
): Promise<RegisteredName | undefined> {
  if (!shouldCheckName(company, remoteConfig)) return undefined;
  const { number = '', type = '' } = company?.identificationObject ?? {};
  return lookupContactByIdentification(number, type, 'colombia').then(registeredName, () => undefined);
}

/** Resolves when the sheet is closed. */
export const offerRegisteredName = (name: RegisteredName): Promise<unknown> =>
  openModal(
    () => import('./RegisteredNameSheet.vue'),
    { name },
    { name: label('dataUpdate'), cssClass: 'registered-name-sheet' },
  );
