import type { CompanyDetails, CountryVersion } from '@/core/company';

/** The password sign-up, the one with a Google account, and the wizard that follows both. */
export type Stage = 'signup' | 'googleSignup' | 'wizard';

interface Rule {
  stages: Stage[];
  versions?: CountryVersion[];
  /** What is sent in place of the stored values; an undefined one isn't sent at all. */
  sends: (company: CompanyDetails) => Partial<CompanyDetails>;
}

/** Only an empty list is taken back. */
const activities: Rule['sends'] = ({ economicActivities: list }) => ({
  economicActivities: list?.length ? undefined : list,
});

const allActivities: Rule['sends'] = (company) => ({
  ...activities(company),
  economicActivity: company.economicActivity || undefined,
});

const always: Stage[] = ['signup', 'googleSignup', 'wizard'];

/** The service refuses some values that it hands out itself. */
const rules: Rule[] = [
  {
    stages: ['signup', 'googleSignup'],
    sends: () => ({
      phone: undefined,
      identificationObject: undefined,
      kindOfPerson: undefined,
      legalRepresentative: undefined,
    }),
  },
  {
    stages: ['wizard'],
    sends: ({ identificationObject: identification, kindOfPerson, profile }) => ({
      identificationObject: identification?.type || identification?.number ? identification : undefined,
      kindOfPerson: kindOfPerson || undefined,
      profile: profile === 'employee' ? undefined : profile,
      currency: undefined,
      seenTutorialWizard: true,
    }),
  },
  {
    stages: always,
    versions: ['peru'],
    sends: ({ address }) => ({
      address: address && { ...address, ubigeoCode: address.ubigeoCode ?? undefined },
    }),
  },
  {
    stages: always,
    versions: ['mexico'],
    sends: ({ address }) => ({ address: address && { ...address, country: address.country ?? 'MEX' } }),
  },
  { stages: always, versions: ['chile'], sends: activities },
  { stages: always, versions: ['costaRica'], sends: allActivities },
  { stages: ['signup', 'wizard'], versions: ['spain'], sends: allActivities },
  {
    stages: ['wizard'],
    versions: ['republicaDominicana'],
    sends: ({ phone }) => ({ phone: phone === '+1 undefined' ? undefined : phone || undefined }),
  },
  {
    stages: ['wizard'],
    versions: ['argentina'],
    sends: ({ ivaCondition }) => ({ ivaCondition: ivaCondition || 'IVA_RESPONSABLE' }),
  },
];

/** The company as the service takes it back at this stage. */
export const tidyCompany = (company: CompanyDetails, stage: Stage): CompanyDetails =>
  rules
    .filter(
      ({ stages, versions }) =>
        stages.includes(stage) && (versions?.includes(company.applicationVersion) ?? true),
    )
    .reduce((tidied, { sends }) => ({ ...tidied, ...sends(tidied) }), company);
