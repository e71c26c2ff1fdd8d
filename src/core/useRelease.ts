import { computed } from 'vue';
import { getCompanyCountry } from './company';
import { reportOnly, tryLoad } from './failures';
import { countrySwitches, getReleaseSettings, knownRelease, type ReleaseSettings } from './release';
import { useRecord } from './useRecord';

/**
 * The feature switches of the service, `undefined` until they are known. If they can't be loaded, the last known ones apply,
 * or all are off.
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
