/*
 * Builds the objects that events consist of, from the company, the user and the event's own
 * fields. `companyEventData` puts everything in one object, while `companyProperties` and
 * `eventProperties` split it in two. A missing user gives nulls instead of an error.
 */
import { isIos } from '@/device/platform';
import type { CompanyDetails, UserSessionData } from '../company';

/** What an event adds to the fields that all events share. */
export type EventFields = Record<string, unknown>;

export type CompanyEventData = ReturnType<typeof companyEventData>;
export type CompanyProperties = ReturnType<typeof companyProperties>;
export type EventProperties = ReturnType<typeof eventProperties>;

/** The local time as "YYYY-MM-DD HH:mm:ss". */
export function timestamp(): string {
  const now = new Date();
  // `toISOString` prints UTC, so the time is shifted by the offset first. Bogotá's offset is 300
  // minutes: 01:02:03 UTC becomes 20:02:03 on the day before.
  const local = new Date(now.getTime() - now.getTimezoneOffset() * 60_000);
  return local.toISOString().slice(0, 19).replace('T', ' ');
}

const noUser = { id: null, email: null, role: null };

const sharedFields = (company: CompanyDetails, user: UserSessionData | null) => ({
  idCompany: company.id,
  uuid: company.uuid || null,
  email: (user ?? noUser).email,
  appVersion: company.applicationVersion,
  isPaying: company.membership?.isPaid,
  regime: company.regime,
  sector: company.sector,
  employeesNumber: company.employeesNumber,
});

export const companyEventData = (
  company: CompanyDetails,
  user: UserSessionData | null,
  fields: EventFields,
) => ({
  ...sharedFields(company, user),
  idProduct: null,
  planName: company.membership?.planName,
  registryDate: company.registryDate,
  appMobile: true,
  operatingSystem: isIos ? 'iOS' : 'Android',
  ...fields,
});

/**
 * `parity` splits users by id: "12" is even, 7 is odd, an id that is no number is odd, and no user
 * gives null.
 */
export const companyProperties = (company: CompanyDetails, user: UserSessionData | null) => ({
  ...sharedFields(company, user),
  idUser: (user ?? noUser).id,
  acPlanName: company.membership?.planName,
  parity: user && (parseInt(String(user.id), 10) % 2 === 0 ? 'even' : 'odd'),
  kindOfPerson: company.kindOfPerson,
  profile: company.profile,
  role: (user ?? noUser).role,
});

/**
 * An event can replace `idProduct`, but not `mobile`, which comes after its fields.
 */
export const eventProperties = (fields: EventFields) => ({
  idProduct: 1,
  ...fields,
  mobile: true,
});
