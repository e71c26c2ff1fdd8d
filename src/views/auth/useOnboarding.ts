import { useIonRouter } from '@ionic/vue';
import { reactive, ref, shallowRef } from 'vue';
import {
  trackAppAccountInformationFilled,
  trackAppAccountInformationVisited,
  trackAppOnboardingStarted,
  trackAppRoleSelected,
} from '@/core/analytics';
import { type CompanyDetails, getApplicationVersion, getCompanyDetails, getUser } from '@/core/company';
import { presentAlert, withLoading } from '@/core/dialogs';
import { type FailureRules, handleSaveError, reportFailure } from '@/core/failures';
import { once } from '@/core/once';
import type { Visit } from '@/core/useScreen';
import { firstProblem, type Problem } from '@/forms/checks';
import { getCompanyDetailsWithSector, updateCompany } from '@/services/company';
import { getTaxRegimes } from '@/services/lookups';
import {
  companyBody,
  crmProperties,
  formFrom,
  onboardingChecks,
  type Profile,
  type WizardContext,
  type WizardForm,
} from './onboarding';
import { getSectors, postOnboardingProperties } from './onboardingService';
import { useAuthScreen } from './useAuthScreen';

const failures: FailureRules = {
  session: 'stay',
  status: {
    402: 'anErrorHasOccurredTheCompanyHasNotBeenUpdated',
    403: 'anErrorHasOccurredTheCompanyHasNotBeenUpdated',
  },
  otherwise: 'anErrorHasOccurredTheCompanyHasNotBeenUpdated',
};

/** What didn't arrive is missing from the form, and the user can go on. */
const ifPossible = <T>(call: Promise<T>): Promise<T | undefined> =>
  call.catch((error: unknown) => {
    reportFailure(error);
    return undefined;
  });

const storedCompany = (): CompanyDetails =>
  getCompanyDetails() ?? ({ applicationVersion: getApplicationVersion() } as CompanyDetails);

const contextOf = (company: CompanyDetails): WizardContext => ({
  record: formFrom(company, getUser()),
  version: company.applicationVersion,
  lists: { sector: [], regime: [] },
});

/** Asks a new user who they are, and completes the record of their company. */
export function useOnboarding() {
  const ionRouter = useIonRouter();
  const company = shallowRef(storedCompany());
  const context = reactive(contextOf(company.value));
  const problem = shallowRef<Problem>();
  const isLoaded = ref(false);

  useAuthScreen({ enter, shown: trackAppOnboardingStarted });

  /** Goes on with a newer record. What the user has changed meanwhile stays. */
  function refresh(newer: CompanyDetails): void {
    const before = formFrom(company.value, getUser());
    const fields = Object.entries(formFrom(newer, getUser())) as [keyof WizardForm, unknown][];
    Object.assign(
      context.record,
      Object.fromEntries(fields.filter(([field]) => context.record[field] === before[field])),
    );
    company.value = newer;
  }

  async function enter(visit: Visit): Promise<void> {
    company.value = storedCompany();
    Object.assign(context, contextOf(company.value));
    problem.value = undefined;
    isLoaded.value = false;
    const [sector = [], regime = [], newer] = await Promise.all([
      ifPossible(getSectors()),
      ifPossible(getTaxRegimes(context.version)),
      ifPossible(getCompanyDetailsWithSector()),
    ]);
    if (!visit.current) return;
    context.lists = { sector, regime };
    if (newer) refresh(newer);
    isLoaded.value = true;
  }

  function choose(profile: Profile | undefined): void {
    context.record.profile = profile;
    problem.value = undefined;
    if (!profile) return;
    trackAppRoleSelected(profile);
    trackAppAccountInformationVisited();
  }

  async function sendProperties(): Promise<void> {
    const properties = crmProperties(context.record, company.value, getUser());
    if (properties) await ifPossible(postOnboardingProperties(properties));
  }

  const save = once(async () => {
    problem.value = firstProblem(context, onboardingChecks);
    if (problem.value) return presentAlert(problem.value.text);
    const province = (context.version === 'spain' && context.record.province) || '';
    const saving = withLoading('saving', () =>
      updateCompany(companyBody(company.value, context.record)).finally(() => void sendProperties()),
    );
    try {
      await saving;
    } catch (error) {
      const event = (body: unknown): void => trackAppAccountInformationFilled(body, province);
      return handleSaveError(error, { ...failures, event });
    }
    trackAppAccountInformationFilled('', province);
    ionRouter.navigate('/dashboard', 'root', 'replace');
  });

  return { context, problem, isLoaded, choose, save };
}
