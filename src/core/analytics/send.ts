import { appInfo } from '@/device/appInfo';
import {
  type CompanyDetails,
  type CountryVersion,
  getCompanyDetails,
  getUser,
  type UserSessionData,
} from '../company';
import {
  companyEventData,
  companyProperties,
  type EventFields,
  eventProperties,
  timestamp,
} from './eventData';
import { pushAnalyticsEvent, pushCompanyEvent } from './sinks';

interface Versions {
  /** The company's country. Events call it `appVersion`. */
  appVersion?: CountryVersion;
  /** The installed app's version number. */
  appVersionCode: string;
}

/** If the result is a promise, the event waits for it. */
type GetFields = (versions: Versions) => EventFields | Promise<EventFields>;

interface Sender {
  company: CompanyDetails;
  user: UserSessionData | null;
}

/** Resolves when the newest event has been sent. */
let lastSent = Promise.resolve();

/**
 * Reads the company, the user and the time at once, because the caller may end the session next. The rest runs later. Each
 * event waits for those before it, so that they keep their order. An event that fails is lost.
 */
function sendInOrder(
  getFields: GetFields | undefined,
  push: (sender: Sender | null, fields: EventFields) => void,
): void {
  const run = async (): Promise<void> => {
    const company = getCompanyDetails();
    const user = getUser();
    const eventTimestamp = timestamp();
    await lastSent;
    const { version } = await appInfo();
    const fields = await getFields?.({ appVersion: company?.applicationVersion, appVersionCode: version });
    push(company && { company, user }, { eventTimestamp, ...fields });
  };
  lastSent = run().catch(() => undefined);
}

/** Sends all fields in one object, which is called `company`. */
export const sendCompanyEvent = (event: string, getFields?: GetFields): void =>
  sendInOrder(getFields, (sender, fields) => {
    if (!sender) return;
    const { company, user } = sender;
    pushCompanyEvent(event, company.id, companyEventData(company, user, fields));
  });

/** Sends the fields of the company and those of the event in two objects. */
export const sendAnalyticsEvent = (event: string, getFields?: GetFields): void =>
  sendInOrder(getFields, (sender, fields) => {
    if (!sender) return;
    pushAnalyticsEvent(event, companyProperties(sender.company, sender.user), eventProperties(fields));
  });

/** Sends the event without company and user, even during a session. */
export const sendAnonymousEvent = (event: string, getFields: GetFields): void =>
  sendInOrder(getFields, (_, fields) => pushAnalyticsEvent(event, null, eventProperties(fields)));

/** For events before the sign-in. They are sent at once. */
export function sendPreLoginEvent(event: string, getFields: () => EventFields): void {
  try {
    pushAnalyticsEvent(event, null, eventProperties({ eventTimestamp: timestamp(), ...getFields() }));
  } catch {
    // Lost, like every event that fails.
  }
}
