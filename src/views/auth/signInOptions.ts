import type { CountryVersion } from '@/core/company';
import { countryFeatureFlags, type ReleaseSettings } from '@/core/releaseSettings';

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
  releaseSettings: ReleaseSettings,
  country: CountryVersion | '',
  { isIos, build }: Device,
): SignInOptions {
  const isUnderReview = isIos && parseInt(build, 10) === releaseSettings.numberTestiOS;
  const isAllowed = !isUnderReview || releaseSettings.settings?.showGoogleButtonOniOS === true;
  return {
    signup: isAllowed,
    google: isAllowed && releaseSettings.settings?.showGoogleButton === true,
    magicLink: isAllowed && countryFeatureFlags(releaseSettings, country).showMagicLinkButton === true,
  };
}
