import { markRaw, reactive } from 'vue';
import { fetchCompanyDetails, getCompanyCountry } from '@/core/company';
import { reportOnly, tryLoad } from '@/core/failures';
import { currentVisit, type ScreenVisit } from '@/core/visit';
import { loadLists } from '@/forms/optionLists';
import { useAddressLevels } from '@/parties/useAddressLevels';
import { getTaxRegimes } from '@/services/lookups';
import { type CompanyContext, type CompanyLists, draftOf } from './company';
import { regimesOf } from './companyFields';
import { loadCompanyRules } from './countries';

/** Sign-up stores a regime's code. Forms without `lists.regimes` store names, so this finds the name. */
async function findRegimeName({ record, country, countryRules }: CompanyContext, visit: ScreenVisit) {
  const { regime } = record;
  const hasRegimeField = countryRules.fields.identity.some(
    (field) => 'path' in field && field.path === 'regime',
  );
  if (!regime || !hasRegimeField || countryRules.lists?.regimes) return regime;
  const regimes = await tryLoad(getTaxRegimes(country), { ...reportOnly, on401: 'keepSession', visit });
  return regimes?.find(({ key }) => key === regime)?.value ?? regime;
}

/** Loads everything that the form needs. Fails only if the company itself can't be loaded. */
export async function loadCompanyContext(): Promise<CompanyContext> {
  const visit = currentVisit();
  const country = getCompanyCountry();
  const countryRules = await loadCompanyRules(country);
  const [stored, remoteConfig, lists] = await Promise.all([
    fetchCompanyDetails(),
    countryRules.loadRemoteConfig &&
      tryLoad(countryRules.loadRemoteConfig(), { ...reportOnly, on401: 'keepSession', visit }),
    loadLists<CompanyLists>(countryRules.lists ?? {}, { visit }),
  ]);
  const levels = useAddressLevels(country, () => context.record.address, { unmatched: 'keep', visit });
  const context = reactive({
    record: draftOf(stored),
    stored: markRaw(stored),
    company: markRaw(stored),
    logo: stored.logo,
    country,
    countryRules: markRaw(countryRules),
    remoteConfig: remoteConfig && markRaw(remoteConfig),
    lists: markRaw(lists),
    levels: markRaw(levels),
  }) as CompanyContext;
  countryRules.adaptStoredRecord?.(context);
  const { record } = context;
  // The stored regime may be a code or a name.
  const regime = regimesOf(context).find(({ value, text }) => [value, text].includes(record.regime));
  record.regime = regime ? String(regime.value) : await findRegimeName(context, visit);
  // The lists of towns are long, so they are loaded only if the form has a field for them.
  if (countryRules.fields.address.some(({ kind }) => kind === 'select')) await levels.preselect();
  return context;
}
