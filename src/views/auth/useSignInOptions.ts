import { ref, shallowRef } from 'vue';
import type { CountryVersion } from '@/core/company';
import { getReleaseSettings, type ReleaseSettings } from '@/core/release';
import type { Visit } from '@/core/useScreen';
import { appInfo } from '@/device/appInfo';
import { isIos } from '@/device/platform';
import { detectGpsCountry } from './gpsCountry';
import { availableSignInOptions, noSignInOptions } from './signInOptions';

/** The ways in that a screen offers: first what holds everywhere, then what hangs on where the phone is. */
export function useSignInOptions() {
  /** What was last read; a later failure leaves it as it is. */
  const release = shallowRef<ReleaseSettings>();
  const ways = ref(noSignInOptions);

  async function offer(visit: Visit, country: CountryVersion | ''): Promise<void> {
    const { build } = await appInfo();
    if (visit.isActive && release.value)
      ways.value = availableSignInOptions(release.value, country, { isIos, build });
  }

  async function readWays(visit: Visit): Promise<void> {
    ways.value = noSignInOptions;
    const settings = await getReleaseSettings();
    if (visit.isActive) release.value = settings;
    await offer(visit, '');
  }

  /** Gives the country, unless nobody knows it or the user has gone on. */
  async function locate(visit: Visit): Promise<CountryVersion | undefined> {
    const country = await detectGpsCountry();
    await offer(visit, country ?? 'other');
    return visit.isActive ? country : undefined;
  }

  return { release, ways, readWays, locate };
}
