/*
 * Checks which stored fields reach the service at each stage and in each country. Each table row
 * gives stages, a country, stored fields and the fields expected after `replaceRejectedValues`.
 * `valuesToSend` adds the required fields, checks them itself and returns the rest.
 */
import { expect, test } from 'vitest';
import type { CompanyDetails, CountryVersion } from '@/core/company';
import { replaceRejectedValues, type Stage } from './rejectedValues';

function valuesToSend(stage: Stage, applicationVersion: CountryVersion, stored: Partial<CompanyDetails>) {
  const company = { id: 1, applicationVersion, ...stored };
  const {
    id,
    applicationVersion: country,
    seenTutorialWizard,
    ...rest
  } = replaceRejectedValues(company, stage);
  // `seenTutorialWizard` must be true in the wizard and unset at the other stages. It is checked
  // here so that the rows needn't repeat it.
  expect([id, country, seenTutorialWizard]).toEqual([1, applicationVersion, stage === 'wizard' || undefined]);
  // The round trip through JSON drops undefined fields but keeps null ones, as in a JSON request
  // body.
  return JSON.parse(JSON.stringify(rest)) as unknown;
}

const identity = {
  phone: '',
  identificationObject: {},
  kindOfPerson: '',
  legalRepresentative: {},
} satisfies Partial<CompanyDetails>;
/**
 * Both fields are rejected where `acceptedActivities` applies: an empty code and a filled list.
 * `noActivity` is the reverse, and passes unchanged.
 */
const activity = { economicActivity: '', economicActivities: [{ code: '1' }] };
const noActivity = { economicActivity: '9', economicActivities: [] };
/**
 * Peru drops the null `ubigeoCode` and keeps the null country. Mexico keeps the first and replaces
 * the second.
 */
const noAddress = { ubigeoCode: null, country: null } as object;

// Spain needs two rows for the same fields, because its rule leaves out `googleSignup`.
test.each<[Stage[], CountryVersion, Partial<CompanyDetails>, object]>([
  [['signup', 'googleSignup'], 'colombia', { ...identity, name: 'Ana' }, { name: 'Ana' }],
  [
    ['wizard'],
    'colombia',
    { ...identity, currency: { code: 'COP' } },
    { phone: '', legalRepresentative: {} },
  ],
  [
    ['wizard'],
    'panama',
    { identificationObject: { number: '8' } },
    { identificationObject: { number: '8' } },
  ],
  [['wizard'], 'panama', { profile: 'employee' }, {}],
  [['wizard'], 'panama', { profile: 'student' }, { profile: 'student' }],
  [['signup', 'googleSignup', 'wizard'], 'peru', { address: noAddress }, { address: { country: null } }],
  [['signup', 'googleSignup', 'wizard'], 'peru', {}, {}],
  [
    ['signup', 'googleSignup', 'wizard'],
    'mexico',
    { address: noAddress },
    { address: { ubigeoCode: null, country: 'MEX' } },
  ],
  [['signup', 'googleSignup', 'wizard'], 'costaRica', activity, {}],
  [['signup', 'googleSignup', 'wizard'], 'costaRica', noActivity, noActivity],
  [['signup', 'googleSignup', 'wizard'], 'chile', activity, { economicActivity: '' }],
  [['signup', 'wizard'], 'spain', activity, {}],
  [['googleSignup'], 'spain', activity, activity],
  [['wizard'], 'republicaDominicana', { phone: '+1 undefined' }, {}],
  [['wizard'], 'republicaDominicana', { phone: '+1 809' }, { phone: '+1 809' }],
  [['wizard'], 'argentina', { ivaCondition: '' }, { ivaCondition: 'IVA_RESPONSABLE' }],
  [['wizard'], 'argentina', {}, { ivaCondition: 'IVA_RESPONSABLE' }],
  [['wizard'], 'argentina', { ivaCondition: 'FINAL_CONSUMER' }, { ivaCondition: 'FINAL_CONSUMER' }],
])('in the stages %j in %s, the stored fields %j are sent as %j', (stages, country, stored, expected) => {
  // One row covers several stages only if they all send the same fields.
  for (const stage of stages) expect(valuesToSend(stage, country, stored)).toEqual(expected);
});
