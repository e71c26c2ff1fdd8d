import { ref, shallowRef } from 'vue';
import type { CountryVersion } from '@/core/company';
import { getRemoteConfig, type RemoteConfig } from '@/core/remoteConfig';
import type { ScreenVisit } from '@/core/visit';
import { appInfo } from '@/device/appInfo';
import { isIos } from '@/device/platform';
import { detectGpsCountry } from './gpsCountry';
import { availableSignInOptions, noSignInOptions } from './signInOptions';

/** The sign-in options of a screen: first those of every country, then those of the country where the phone is. */
export function useSignInOptions() {
  /** The remote config as last loaded. It stays if loading it again fails. */
  const remoteConfig = shallowRef<RemoteConfig>();
  const signInOptions = ref(noSignInOptions);

  async function updateOptions(visit: ScreenVisit, country: CountryVersion | ''): Promise<void> {
    const { build } = await appInfo();
    if (visit.isActive && remoteConfig.value)
      signInOptions.value = availableSignInOptions(remoteConfig.value, country, { isIos, build });
  }

  async function loadSignInOptions(visit: ScreenVisit): Promise<void> {
    signInOptions.value = noSignInOptions;
    const config = await getRemoteConfig();
    if (visit.isActive) remoteConfig.value = config;
    await updateOptions(visit, '');
  }

  /** Returns the phone's country; `undefined` if it isn't known or the user has left the screen. */
  async function detectCountry(visit: ScreenVisit): Promise<CountryVersion | undefined> {
    const country = await detectGpsCountry();
    await updateOptions(visit, country ?? 'other');
    return visit.isActive ? country : undefined;
  }

  return { remoteConfig, signInOptions, loadSignInOptions, detectCountry };
}
