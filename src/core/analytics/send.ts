import { appInfo } from '@/device/appInfo';
import {
  type CompanyDetails,
  type CountryVersion,
  getCompanyDetails,
  getUser,
  type UserSessionData,
} from '../company';
import { companyBlock, companyProperties, type EventFields, eventProperties, timestamp } from './records';
import { pushAnalyticsEvent, pushCompanyEvent } from './sinks';

interface Versions {
  /** The company's country version, by the name it has in the records. */
  appVersion?: CountryVersion;
  /** The installed app's version number. */
  appVersionCode: string;
}

/** An event waits for fields that aren't known yet. */
type GetFields = (versions: Versions) => EventFields | Promise<EventFields>;

interface Sender {
  company: CompanyDetails;
  user: UserSessionData | null;
}

/** Done once the last event has left. */
let sent = Promise.resolve();

/**
 * Takes company, user and time as they are now, since the caller may end the session next, and goes on when the
 * caller's step is done. Each event waits for those before it, so they keep their order; one that fails is lost.
 */
function sendInOrder(
  getFields: GetFields | undefined,
  push: (sender: Sender | null, fields: EventFields) => void,
): void {
  const run = async (): Promise<void> => {
    const company = getCompanyDetails();
    const user = getUser();
    const eventTimestamp = timestamp();
    await sent;
    const { version } = await appInfo();
    const fields = await getFields?.({ appVersion: company?.applicationVersion, appVersionCode: version });
    push(company && { company, user }, { eventTimestamp, ...fields });
  };
  sent = run().catch(() => undefined);
}

export const sendCompanyEvent = (event: string, getFields?: GetFields): void =>
  sendInOrder(getFields, (sender, fields) => {
    if (!sender) return;
    const { company, user } = sender;
    pushCompanyEvent(event, company.id, companyBlock(company, user, fields));
  });

export const sendAnalyticsEvent = (event: string, getFields?: GetFields): void =>
  sendInOrder(getFields, (sender, fields) => {
    if (!sender) return;
    pushAnalyticsEvent(event, companyProperties(sender.company, sender.user), eventProperties(fields));
  });

/** Keeps to itself whose company is stored. */
export const sendAnonymousEvent = (event: string, getFields: GetFields): void =>
  sendInOrder(getFields, (_, fields) => pushAnalyticsEvent(event, null, eventProperties(fields)));

/** For events before anybody has signed in; they leave at once. */
export function sendPreLoginEvent(event: string, getFields: () => EventFields): void {
  try {
    pushAnalyticsEvent(event, null, eventProperties({ eventTimestamp: timestamp(), ...getFields() }));
  } catch {
    // Lost, like every event that fails.
  }
}
