import { computed } from 'vue';
import { getCompanyCountry } from './company';
import { reportOnly, tryLoad } from './failures';
import { countrySwitches, getReleaseSettings, knownRelease, type ReleaseSettings } from './release';
import { useRecord } from './useRecord';

/**
 * What is switched on from afar, for screens that show it. There is nothing until it is known. Unreadable, it stays as it
 * was last read, or all is off.
 */
export function useRelease() {
  const { record: release, load } = useRecord<ReleaseSettings>(
    async () =>
      (await tryLoad(getReleaseSettings(), { ...reportOnly, session: 'stay' })) ?? knownRelease ?? {},
  );
  release.value = knownRelease;
  const switches = computed(() => release.value && countrySwitches(release.value, getCompanyCountry()));
  return { release, switches, load };
}
