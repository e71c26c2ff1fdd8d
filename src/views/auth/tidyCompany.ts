import type { CompanyDetails, CountryVersion } from '@/core/company';

/** Sign-up by password, sign-up with a Google account, and the wizard that follows both. */
export type Stage = 'signup' | 'googleSignup' | 'wizard';

interface Rule {
  stages: Stage[];
  countries?: CountryVersion[];
  /** The values to send in place of the stored ones. Undefined ones aren't sent. */
  changes: (company: CompanyDetails) => Partial<CompanyDetails>;
}

/** The service accepts only an empty list. */
const fixActivityList: Rule['changes'] = ({ economicActivities: list }) => ({
  economicActivities: list?.length ? undefined : list,
});

const fixActivities: Rule['changes'] = (company) => ({
  ...fixActivityList(company),
  economicActivity: company.economicActivity || undefined,
});

const always: Stage[] = ['signup', 'googleSignup', 'wizard'];

/** The service rejects some values that it has returned itself. */
const rules: Rule[] = [
  {
    stages: ['signup', 'googleSignup'],
    changes: () => ({
      phone: undefined,
      identificationObject: undefined,
      kindOfPerson: undefined,
      legalRepresentative: undefined,
    }),
  },
  {
    stages: ['wizard'],
    changes: ({ identificationObject: identification, kindOfPerson, profile }) => ({
      identificationObject: identification?.type || identification?.number ? identification : undefined,
      kindOfPerson: kindOfPerson || undefined,
      profile: profile === 'employee' ? undefined : profile,
      currency: undefined,
      seenTutorialWizard: true,
    }),
  },
  {
    stages: always,
    countries: ['peru'],
    changes: ({ address }) => ({
      address: address && { ...address, ubigeoCode: address.ubigeoCode ?? undefined },
    }),
  },
  {
    stages: always,
    countries: ['mexico'],
    changes: ({ address }) => ({ address: address && { ...address, country: address.country ?? 'MEX' } }),
  },
  { stages: always, countries: ['chile'], changes: fixActivityList },
  { stages: always, countries: ['costaRica'], changes: fixActivities },
  { stages: ['signup', 'wizard'], countries: ['spain'], changes: fixActivities },
  {
    stages: ['wizard'],
    countries: ['republicaDominicana'],
    changes: ({ phone }) => ({ phone: phone === '+1 undefined' ? undefined : phone || undefined }),
  },
  {
    stages: ['wizard'],
    countries: ['argentina'],
    changes: ({ ivaCondition }) => ({ ivaCondition: ivaCondition || 'IVA_RESPONSABLE' }),
  },
];

/** The company with values that the service accepts at this stage. */
export const tidyCompany = (company: CompanyDetails, stage: Stage): CompanyDetails =>
  rules
    .filter(
      ({ stages, countries }) =>
        stages.includes(stage) && (countries?.includes(company.applicationVersion) ?? true),
    )
    .reduce((tidied, { changes }) => ({ ...tidied, ...changes(tidied) }), company);
