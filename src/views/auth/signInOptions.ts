import type { CountryVersion } from '@/core/company';
import { countrySwitches, type ReleaseSettings } from '@/core/release';

interface Device {
  isIos: boolean;
  /** The installed app's build number, as far as the phone tells it. */
  build: string;
}

/** Which ways in are offered beside the password. */
export interface SignInOptions {
  google: boolean;
  magicLink: boolean;
  signup: boolean;
}

export const noSignInOptions: SignInOptions = { google: false, magicLink: false, signup: false };

/** While the iOS store reviews a build, a switch of its own decides on everything that is optional there. */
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
    magicLink: signup && countrySwitches(release, country).showMagicLinkButton === true,
  };
}
