import { ref, shallowRef } from 'vue';
import type { CountryVersion } from '@/core/company';
import { getReleaseSettings, type ReleaseSettings } from '@/core/release';
import type { Entry } from '@/core/screen';
import { appInfo } from '@/device/appInfo';
import { isIos } from '@/device/platform';
import { detectGpsCountry } from './gpsCountry';
import { noWays, offeredWays } from './ways';

/** The ways in that a screen offers: first what holds everywhere, then what hangs on where the phone is. */
export function useWays() {
  /** What was last read; a later failure leaves it as it is. */
  const release = shallowRef<ReleaseSettings>();
  const ways = ref(noWays);

  async function offer(entry: Entry, country: CountryVersion | ''): Promise<void> {
    const { build } = await appInfo();
    if (entry.current && release.value) ways.value = offeredWays(release.value, country, { isIos, build });
  }

  async function readWays(entry: Entry): Promise<void> {
    ways.value = noWays;
    const settings = await getReleaseSettings();
    if (entry.current) release.value = settings;
    await offer(entry, '');
  }

  /** Gives the country, unless there is none or the user has gone on. */
  async function locate(entry: Entry): Promise<CountryVersion | undefined> {
    const country = await detectGpsCountry();
    if (country) await offer(entry, country);
    return entry.current ? country : undefined;
  }

  return { release, ways, readWays, locate };
}
