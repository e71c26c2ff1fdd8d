import type { CountryVersion } from '@/core/company';
import { countryFeatureFlags, type ReleaseSettings } from '@/core/release';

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
  release: ReleaseSettings,
  country: CountryVersion | '',
  { isIos, build }: Device,
): SignInOptions {
  const underReview = isIos && parseInt(build, 10) === release.numberTestiOS;
  const signup = !underReview || release.settings?.showGoogleButtonOniOS === true;
  return {
    signup,
    google: signup && release.settings?.showGoogleButton === true,
    magicLink: signup && countryFeatureFlags(release, country).showMagicLinkButton === true,
  };
}
