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

type Own = (versions: Versions) => OwnFields;

interface Sender {
  company: CompanyDetails;
  user: UserSessionData | null;
}

/**
 * Takes company and user as they are now, since the caller may end the session next, and goes on when the
 * caller's step is done. All events wait for the same promise, so they keep their order; one that fails is lost.
 */
function afterThisStep(push: (sender: Sender | null, versions: Versions) => void): void {
  const run = async (): Promise<void> => {
    const company = getCompanyDetails();
    const user = getUser();
    const { version } = await appInfo();
    push(company && { company, user }, {
      appVersion: company?.applicationVersion,
      appVersionCode: version,
    });
  };
  run().catch(() => undefined);
}

export const sendCompanyEvent = (event: string, own?: () => OwnFields): void =>
  afterThisStep((sender) => {
    if (!sender) return;
    const { company, user } = sender;
    pushCompanyEvent(event, company.id, companyBlock(company, user, own?.()));
  });

export const sendAnalyticsEvent = (event: string, own?: Own): void =>
  afterThisStep((sender, versions) => {
    if (!sender) return;
    pushAnalyticsEvent(
      event,
      companyProperties(sender.company, sender.user),
      eventProperties(own?.(versions)),
    );
  });

/** Keeps to itself whose company is stored. */
export const sendAnonymousEvent = (event: string, own: Own): void =>
  afterThisStep((_, versions) => pushAnalyticsEvent(event, null, eventProperties(own(versions))));

/** For events before anybody has signed in; they leave at once. */
export function sendPreLoginEvent(event: string, own: () => OwnFields): void {
  try {
    pushAnalyticsEvent(event, null, eventProperties(own()));
  } catch {
    // Lost, like every event that fails.
  }
}
