import type { CountryVersion } from '@/core/company';
import { countryFeatureFlags, type RemoteConfig } from '@/core/remoteConfig';

interface Device {
  isIos: boolean;
  /** The installed app's build number; empty if it isn't known. */
  build: string;
}

/** The ways to sign in or up that a screen offers, besides the password. */
export interface SignInOptions {
  google: boolean;
  magicLink: boolean;
  signup: boolean;
}

export const noSignInOptions: SignInOptions = { google: false, magicLink: false, signup: false };

/** While the iOS store reviews a build, that build only offers the password, unless `showGoogleButtonOniOS` is on. */
export function availableSignInOptions(
  remoteConfig: RemoteConfig,
  country: CountryVersion | '',
  { isIos, build }: Device,
): SignInOptions {
  const isUnderReview = isIos && parseInt(build, 10) === remoteConfig.numberTestiOS;
  const isAllowed = !isUnderReview || remoteConfig.settings?.showGoogleButtonOniOS === true;
  return {
    signup: isAllowed,
    google: isAllowed && remoteConfig.settings?.showGoogleButton === true,
    magicLink: isAllowed && countryFeatureFlags(remoteConfig, country).showMagicLinkButton === true,
  };
}
