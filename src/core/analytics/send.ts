import { appInfo } from '@/device/appInfo';
import {
  type CompanyDetails,
  type CountryVersion,
  getCompanyDetails,
  getUser,
  type UserSessionData,
} from '../company';
import { companyBlock, companyProperties, eventProperties, type OwnFields } from './records';
import { pushAnalyticsEvent, pushCompanyEvent } from './sinks';

interface Versions {
  /** The company's country version, by the name it has in the records. */
  appVersion?: CountryVersion;
  /** The installed app's version number. */
  appVersionCode: string;
}

/** An event waits for fields that aren't known yet. */
type Own = (versions: Versions) => OwnFields | Promise<OwnFields>;

interface Sender {
  company: CompanyDetails;
  user: UserSessionData | null;
}

/**
 * Takes company and user as they are now, since the caller may end the session next, and goes on when the
 * caller's step is done. All events wait for the same promise, so they keep their order; one that fails is lost.
 */
function afterThisStep(
  own: Own | undefined,
  push: (sender: Sender | null, fields?: OwnFields) => void,
): void {
  const run = async (): Promise<void> => {
    const company = getCompanyDetails();
    const user = getUser();
    const { version } = await appInfo();
    const fields = await own?.({ appVersion: company?.applicationVersion, appVersionCode: version });
    push(company && { company, user }, fields);
  };
  run().catch(() => undefined);
}

export const sendCompanyEvent = (event: string, own?: Own): void =>
  afterThisStep(own, (sender, fields) => {
    if (!sender) return;
    const { company, user } = sender;
    pushCompanyEvent(event, company.id, companyBlock(company, user, fields));
  });

export const sendAnalyticsEvent = (event: string, own?: Own): void =>
  afterThisStep(own, (sender, fields) => {
    if (!sender) return;
    pushAnalyticsEvent(event, companyProperties(sender.company, sender.user), eventProperties(fields));
  });

/** Keeps to itself whose company is stored. */
export const sendAnonymousEvent = (event: string, own: Own): void =>
  afterThisStep(own, (_, fields) => pushAnalyticsEvent(event, null, eventProperties(fields)));

/** For events before anybody has signed in; they leave at once. */
export function sendPreLoginEvent(event: string, own: () => OwnFields): void {
  try {
    pushAnalyticsEvent(event, null, eventProperties(own()));
  } catch {
    // Lost, like every event that fails.
  }
}
