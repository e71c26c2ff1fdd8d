import { reactive, ref, shallowRef } from 'vue';
import {
  trackAppAccountInformationFilled,
  trackAppAccountInformationVisited,
  trackAppOnboardingStarted,
  trackAppRoleSelected,
} from '@/core/analytics';
import { type CompanyDetails, getCompanyCountry, getCompanyDetails, getUser } from '@/core/company';
import { closePageOverlays } from '@/core/dialogs';
import { type FailureRules, reportFailure } from '@/core/failures';
import type { Visit } from '@/core/useScreen';
import { useForm } from '@/forms/useForm';
import { completeSession, getCompanyDetailsWithSector, updateCompany } from '@/services/company';
import { getTaxRegimes } from '@/services/lookups';
import { router } from '@/shell/router';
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
  isIdempotent: true,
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
  getCompanyDetails() ?? ({ applicationVersion: getCompanyCountry() } as CompanyDetails);

const contextOf = (company: CompanyDetails): WizardContext => ({
  record: formFrom(company, getUser()),
  country: company.applicationVersion,
  lists: {},
});

/** Asks a new user who they are, and completes the record of their company. */
export function useOnboarding() {
  const company = shallowRef(storedCompany());
  const context = reactive(contextOf(company.value));
  const isLoaded = ref(false);
  /** Whoever has tried to save may go on without. */
  const hasTried = ref(false);
  let isDone = false;

  useAuthScreen({
    onEnter: enter,
    confirmLeave: () => Promise.resolve(givesWay()),
    shown: trackAppOnboardingStarted,
  });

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
    isDone = false;
    hasTried.value = false;
    isLoaded.value = false;
    if (!(await completeSession())) return;
    company.value = storedCompany();
    Object.assign(context, contextOf(company.value));
    form.problem = undefined;
    const [sector = [], regime = [], newer] = await Promise.all([
      ifPossible(getSectors()),
      ifPossible(getTaxRegimes(context.country)),
      ifPossible(getCompanyDetailsWithSector()),
    ]);
    if (!visit.isActive) return;
    context.lists = { sector, regime };
    if (newer) refresh(newer);
    isLoaded.value = true;
  }

  function choose(profile: Profile | undefined): void {
    context.record.profile = profile;
    form.problem = undefined;
    if (!profile) return;
    trackAppRoleSelected(profile);
    trackAppAccountInformationVisited();
  }

  async function goToFirstPage(): Promise<void> {
    isDone = true;
    await router.replace('/dashboard');
  }

  /** From the second step to the first, and from there out. */
  const goBack = (): unknown => (context.record.profile ? choose(undefined) : goToFirstPage());

  /** Who left would never be asked again, so only a save leads out. One that was refused holds nobody. */
  function givesWay(): boolean {
    if (isDone) return true;
    closePageOverlays();
    if (context.record.profile || !hasTried.value) {
      choose(undefined);
      return false;
    }
    // A step has changed the address already: what follows waits until the router has taken it back.
    if (location.pathname === router.currentRoute.value.path) return true;
    window.addEventListener('popstate', () => void goToFirstPage(), { once: true });
    return false;
  }

  async function sendProperties(): Promise<void> {
    const properties = crmProperties(context.record, company.value, getUser());
    if (properties) await ifPossible(postOnboardingProperties(properties));
  }

  const form = useForm(
    {
      checks: onboardingChecks,
      body: ({ record }) => companyBody(company.value, record),
      send(body) {
        hasTried.value = true;
        return updateCompany(body).finally(() => void sendProperties());
      },
      failures,
      onResult(error) {
        const province = (context.country === 'spain' && context.record.province) || '';
        trackAppAccountInformationFilled(error, province);
      },
    },
    {
      context: () => context,
      async onSaved(saved) {
        // Without an answer the session has ended.
        if (saved) await goToFirstPage();
      },
    },
  );

  return { form, isLoaded, hasTried, choose, goBack };
}
