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
import type { ScreenVisit } from '@/core/visit';
import { useForm } from '@/forms/useForm';
import { completeSession, fetchCompanyDetailsWithSector, updateCompany } from '@/services/company';
import { getTaxRegimes } from '@/services/lookups';
import { router } from '@/shell/router';
import {
  crmProperties,
  formFrom,
  onboardingBody,
  onboardingChecks,
  type OnboardingContext,
  type OnboardingForm,
  type Profile,
} from './onboarding';
import { getSectors, postOnboardingProperties } from './onboardingService';
import { useAuthScreen } from './useAuthScreen';

const failures: FailureRules = {
  on401: 'keepSession',
  isIdempotent: true,
  status: {
    402: 'anErrorHasOccurredTheCompanyHasNotBeenUpdated',
    403: 'anErrorHasOccurredTheCompanyHasNotBeenUpdated',
  },
  otherwise: 'anErrorHasOccurredTheCompanyHasNotBeenUpdated',
};

/** For requests whose failure doesn't stop the wizard. */
const reportAndContinue = <T>(request: Promise<T>): Promise<T | undefined> =>
  request.catch((error: unknown) => {
    reportFailure(error);
    return undefined;
  });

const storedCompany = (): CompanyDetails =>
  getCompanyDetails() ?? ({ applicationVersion: getCompanyCountry() } as CompanyDetails);

const contextOf = (company: CompanyDetails): OnboardingContext => ({
  record: formFrom(company, getUser()),
  country: company.applicationVersion,
  lists: {},
});

/** Asks new users about themselves, and completes the record of their company. */
export function useOnboarding() {
  const company = shallowRef(storedCompany());
  const context = reactive(contextOf(company.value));
  const isLoaded = ref(false);
  /** After an attempt to save, the user may go on without saving. */
  const hasTriedToSave = ref(false);
  let canLeave = false;

  useAuthScreen({
    onEnter: enter,
    confirmLeave: () => Promise.resolve(handleLeave()),
    onView: trackAppOnboardingStarted,
  });

  /** Takes over a newer record, except for fields that the user has changed meanwhile. */
  function replaceCompany(newer: CompanyDetails): void {
    const loadedFields = formFrom(company.value, getUser());
    const fields = Object.entries(formFrom(newer, getUser())) as [keyof OnboardingForm, unknown][];
    Object.assign(
      context.record,
      Object.fromEntries(fields.filter(([field]) => context.record[field] === loadedFields[field])),
    );
    company.value = newer;
  }

  async function enter(visit: ScreenVisit): Promise<void> {
    canLeave = false;
    hasTriedToSave.value = false;
    isLoaded.value = false;
    if (!(await completeSession())) return;
    company.value = storedCompany();
    Object.assign(context, contextOf(company.value));
    form.problem = undefined;
    const [sector = [], regime = [], newer] = await Promise.all([
      reportAndContinue(getSectors()),
      reportAndContinue(getTaxRegimes(context.country)),
      reportAndContinue(fetchCompanyDetailsWithSector()),
    ]);
    if (!visit.isActive) return;
    context.lists = { sector, regime };
    if (newer) replaceCompany(newer);
    isLoaded.value = true;
  }

  function chooseProfile(profile: Profile | undefined): void {
    context.record.profile = profile;
    form.problem = undefined;
    if (!profile) return;
    trackAppRoleSelected(profile);
    trackAppAccountInformationVisited();
  }

  async function goToDashboard(): Promise<void> {
    canLeave = true;
    await router.replace('/dashboard');
  }

  /** Leads to the first step, and from there to the dashboard. */
  const goBack = (): unknown => (context.record.profile ? chooseProfile(undefined) : goToDashboard());

  /**
   * The phone's back button leads to the first step and no further, because the wizard has to be saved and is shown
   * only once. After a failed save, the user may leave.
   */
  function handleLeave(): boolean {
    if (canLeave) return true;
    closePageOverlays();
    if (context.record.profile || !hasTriedToSave.value) {
      chooseProfile(undefined);
      return false;
    }
    // The back button has already changed the URL. Wait until the router has restored it.
    if (location.pathname === router.currentRoute.value.path) return true;
    window.addEventListener('popstate', () => void goToDashboard(), { once: true });
    return false;
  }

  async function sendProperties(): Promise<void> {
    const properties = crmProperties(context.record, company.value, getUser());
    if (properties) await reportAndContinue(postOnboardingProperties(properties));
  }

  const form = useForm(
    {
      checks: onboardingChecks,
      body: ({ record }) => onboardingBody(company.value, record),
      send(body) {
        hasTriedToSave.value = true;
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
        // `undefined` if the session has ended.
        if (saved) await goToDashboard();
      },
    },
  );

  return { form, isLoaded, hasTriedToSave, chooseProfile, goBack };
}
