/*
 * Replaces or drops company fields before they are sent, depending on the stage and the country.
 * `rules` is a table, and `replaceRejectedValues` applies the matching entries from top to bottom,
 * each to the result of the one before. A rule drops a field by setting it to undefined.
 */
import type { CompanyDetails, CountryVersion } from '@/core/company';

/** Sign-up by password, sign-up with a Google account, and the wizard that follows both. */
export type Stage = 'signup' | 'googleSignup' | 'wizard';

interface Rule {
  stages: Stage[];
  /**
   * Without a list, the rule applies in every country.
   */
  countries?: CountryVersion[];
  /** The values to send in place of the stored ones. Undefined ones aren't sent. */
  changes: (company: CompanyDetails) => Partial<CompanyDetails>;
}

/** The service rejects the lists that it has returned, unless they are empty. */
const acceptedActivityList: Rule['changes'] = ({ economicActivities: list }) => ({
  economicActivities: list?.length ? undefined : list,
});

/**
 * Adds the code to the list's rule: an empty `economicActivity` is dropped, and "9" stays.
 */
const acceptedActivities: Rule['changes'] = (company) => ({
  ...acceptedActivityList(company),
  economicActivity: company.economicActivity || undefined,
});

const allStages: Stage[] = ['signup', 'googleSignup', 'wizard'];

const brokenPhone = '+1 undefined';

/** The service rejects some values, even some that it has returned. */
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
    // An identification stays if it has a type or a number: { number: '8' } is kept, {} is
    // dropped. The currency is dropped whatever its value.
    changes: ({ identificationObject: identification, kindOfPerson, profile }) => ({
      identificationObject: identification?.type || identification?.number ? identification : undefined,
      kindOfPerson: kindOfPerson || undefined,
      profile: profile === 'employee' ? undefined : profile,
      currency: undefined,
      seenTutorialWizard: true,
    }),
  },
  {
    stages: allStages,
    countries: ['peru'],
    // A missing address stays missing. Only a null `ubigeoCode` becomes undefined; an empty string
    // is kept.
    changes: ({ address }) => ({
      address: address && { ...address, ubigeoCode: address.ubigeoCode ?? undefined },
    }),
  },
  {
    stages: allStages,
    countries: ['mexico'],
    // `??` replaces a null or missing country, but not an empty string.
    changes: ({ address }) => ({ address: address && { ...address, country: address.country ?? 'MEX' } }),
  },
  { stages: allStages, countries: ['chile'], changes: acceptedActivityList },
  { stages: allStages, countries: ['costaRica'], changes: acceptedActivities },
  { stages: ['signup', 'wizard'], countries: ['spain'], changes: acceptedActivities },
  {
    stages: ['wizard'],
    countries: ['republicaDominicana'],
    // An empty phone is dropped too.
    changes: ({ phone }) => ({ phone: phone === brokenPhone ? undefined : phone || undefined }),
  },
  {
    stages: ['wizard'],
    countries: ['argentina'],
    // `||` also replaces an empty string, so both '' and a missing condition become the default,
    // while "FINAL_CONSUMER" stays.
    changes: ({ ivaCondition }) => ({ ivaCondition: ivaCondition || 'IVA_RESPONSABLE' }),
  },
];

/**
 * The spreads copy the company, so the stored object isn't changed. An undefined value in
 * `changes` still overwrites the stored one, which is how fields are dropped.
 */
export const replaceRejectedValues = (company: CompanyDetails, stage: Stage): CompanyDetails =>
  rules
    .filter(
      ({ stages, countries }) =>
        stages.includes(stage) && (countries?.includes(company.applicationVersion) ?? true),
    )
    .reduce((changed, { changes }) => ({ ...changed, ...changes(changed) }), company);
