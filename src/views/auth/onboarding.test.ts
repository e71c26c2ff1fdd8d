/*
 * Checks the wizard's rules with tables of profiles and countries: the fields asked for, the
 * messages for missing answers, the company that is saved and the properties for the CRM. The
 * cases start from a new company, which `formFrom` turns into a form, and pass the result to the
 * other functions. The expected messages are Spanish because the checks don't translate them.
 */
import { describe, expect, it } from 'vitest';
import type { CompanyDetails, CountryVersion } from '@/core/company';
import { firstProblem } from '@/forms/checks';
import {
  crmProperties,
  formFrom,
  onboardingBody,
  onboardingChecks,
  type OnboardingContext,
  onboardingFields,
  type OnboardingForm,
  type Profile,
  profileFields,
} from './onboarding';

const user = { id: 1, email: 'ana@shop.example' };
/**
 * The name is the user's email address, which `formFrom` turns into an empty name. So the name
 * check has something to report.
 */
const newCompany = (applicationVersion: CountryVersion): CompanyDetails => ({
  id: 7,
  name: user.email,
  phone: '',
  applicationVersion,
});

/**
 * The keys are the paths that the checks report, so the loop below can look up the answer to a
 * problem.
 */
const answers = {
  name: 'Mi tienda',
  phoneTemp: '600 555',
  province: 'Illes Balears',
  studyCarrer: 'Universidad',
  role: 'sales',
  sector: 'retail',
  regime: 'GENERAL',
};

describe('the wizard', () => {
  // `missing` has the last word of each error message.
  it.each<[Profile, CountryVersion, string, string]>([
    ['entrepreneur', 'spain', 'name phone province sector', 'nombre provincia sector teléfono'],
    ['entrepreneur', 'mexico', 'name phone sector regime', 'nombre sector régimen teléfono'],
    ['entrepreneur', 'kenya', 'name sector regime', 'nombre sector régimen'],
    ['freelancer/independent', 'mexico', 'phone sector regime', 'sector régimen teléfono'],
    ['freelancer/independent', 'peru', 'sector regime', 'sector régimen'],
    ['employee', 'spain', '', ''],
    ['employee', 'mexico', 'name phone role sector', 'nombre sector rol teléfono'],
    ['accountant', 'colombia', 'managedCompanyName phone sector', 'nombre sector'],
    ['accountant', 'argentina', 'managedCompanyName sector', 'nombre sector'],
    ['accountant', 'republicaDominicana', 'managedCompanyName phone sector', 'nombre sector teléfono'],
    ['student', 'spain', 'name province study', 'nombre provincia nombre'],
    ['student', 'chile', 'study', 'nombre'],
  ])('asks the profile %s in %s for the fields "%s"', (profile, country, fields, missing) => {
    // The fields come in the order of the profile's list, but the messages below in the order of
    // `onboardingChecks`. That is why the phone is second in one string and last in the other.
    expect(Object.keys(profileFields(profile, country)).join(' ')).toBe(fields);

    const record: OnboardingForm = { ...formFrom(newCompany(country), user), profile };
    // Each list needs an option here, because an empty list hides its select and switches off its
    // check.
    const lists = { sector: [{ id: 1, key: 'retail', value: '' }], regime: [{ key: 'GENERAL', value: '' }] };
    const context: OnboardingContext = { record, country, lists };
    const missingFields: (string | undefined)[] = [];
    // Each turn answers the first problem, so that the next one can show up. An employee in Mexico
    // gets name, sector, role and phone, in this order. A new check needs an entry in `answers`,
    // or its problem would come back forever.
    for (let problem; (problem = firstProblem(context, onboardingChecks));) {
      // The check for the place of study also ends in 'nombre', so a student in Spain gives this
      // word twice.
      missingFields.push(problem.message.split(' ').at(-1));
      Object.assign(record, { [problem.path!]: answers[problem.path as keyof typeof answers] });
    }
    expect(missingFields.join(' ')).toBe(missing);
  });

  // A list that isn't loaded yet still counts as a question to answer, so the user can't skip it.
  // An empty list has nothing to choose from and must not hold the user up.
  it.each<[string, string, OnboardingContext['lists']]>([
    ['are loading', 'sector regime', {}],
    ['are empty', '', { sector: [], regime: [] }],
  ])('while the lists %s, shows the selects "%s"', (_, fields, lists) => {
    const record: OnboardingForm = {
      ...formFrom(newCompany('peru'), user),
      profile: 'freelancer/independent',
    };
    const context: OnboardingContext = { record, country: 'peru', lists };
    const shown = onboardingFields.filter(({ when }) => when?.(context));
    expect(shown.map((field) => 'path' in field && field.path).join(' ')).toBe(fields);
    expect(firstProblem(context, onboardingChecks)?.path).toBe(fields ? 'sector' : undefined);
  });
});

describe('the saved company', () => {
  // `stored` changes the company before the form is filled from it. `form` changes the form
  // afterwards, as the user's input would.
  const bodyFor = (country: CountryVersion, form: Partial<OnboardingForm>, stored = {}) => {
    const company = { ...newCompany(country), ...stored };
    return onboardingBody(company, { ...formFrom(company, user), ...form });
  };

  it('has the answers', () => {
    expect(bodyFor('spain', { profile: 'entrepreneur', ...answers })).toMatchObject({
      id: 7,
      name: 'Mi tienda',
      email: user.email,
      phone: '+34 600 555',
      profile: 'entrepreneur',
      sector: 'retail',
      regime: 'GENERAL',
      studyCarrer: 'Universidad',
      phoneTemp: '600 555',
      address: { province: 'Illes Balears' },
      seenTutorialWizard: true,
    });
  });

  it('keeps the stored values that the user wasn’t asked for', () => {
    // The form has an empty name, no phone and no province here, so each of the three falls back
    // to the company's own value.
    const body = bodyFor('colombia', { profile: 'employee' }, { phone: '+57 1', address: { city: 'Cali' } });
    expect(body).toMatchObject({ name: user.email, phone: '+57 1', address: { city: 'Cali' } });
    // The service rejects this profile.
    expect(body.profile).toBeUndefined();
  });
});

it.each<[Profile, CountryVersion, object[] | undefined]>([
  [
    'employee',
    'peru',
    [
      { name: 'position', value: 'sales' },
      { name: 'company_profile', value: 'employee' },
    ],
  ],
  ['student', 'peru', [{ name: 'student_career', value: 'Universidad' }]],
  ['student', 'spain', undefined],
  ['accountant', 'peru', undefined],
])('for the profile %s in %s, the CRM gets %j', (profile, country, properties) => {
  const company = newCompany(country);
  // For a row with `undefined`, `&&` passes it on, so the test expects no request body at all
  // instead of one without properties.
  expect(crmProperties({ ...formFrom(company, user), ...answers, profile }, company, user)).toEqual(
    properties && { idCompany: 7, email: user.email, properties },
  );
});
