import type { CountryVersion } from '@/core/company';
import { countryFeatureFlags, type ReleaseSettings } from '@/core/releaseSettings';

interface Device {
  isIos: boolean;
  /** The installed app's build number; empty if it isn't known. */
  build: string;
}

/** What a screen offers beside the sign-in by password. */
export interface SignInOptions {
  google: boolean;
  magicLink: boolean;
  signup: boolean;
}

export const noSignInOptions: SignInOptions = { google: false, magicLink: false, signup: false };

/** While the iOS store reviews a build, that build offers none of them unless `showGoogleButtonOniOS` is on. */
export function availableSignInOptions(
  releaseSettings: ReleaseSettings,
  country: CountryVersion | '',
  { isIos, build }: Device,
): SignInOptions {
  const underReview = isIos && parseInt(build, 10) === releaseSettings.numberTestiOS;
  const signup = !underReview || releaseSettings.settings?.showGoogleButtonOniOS === true;
  return {
    signup,
    google: signup && releaseSettings.settings?.showGoogleButton === true,
    magicLink: signup && countryFeatureFlags(releaseSettings, country).showMagicLinkButton === true,
  };
}
