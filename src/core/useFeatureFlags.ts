import { computed } from 'vue';
import { getCompanyCountry } from './company';
import { reportOnly, tryLoad } from './failures';
import {
  countryFeatureFlags,
  getReleaseSettings,
  lastReleaseSettings,
  type ReleaseSettings,
} from './releaseSettings';
import { useRecord } from './useRecord';

/**
 * The feature flags of the service, `undefined` until they are known. If they can't be loaded, the last known ones apply,
 * or all are off.
 */
export function useFeatureFlags() {
  const { record: releaseSettings, load } = useRecord<ReleaseSettings>(
    async () =>
      (await tryLoad(getReleaseSettings(), { ...reportOnly, on401: 'keepSession' })) ??
      lastReleaseSettings ??
      {},
  );
  releaseSettings.value = lastReleaseSettings;
  const flags = computed(
    () => releaseSettings.value && countryFeatureFlags(releaseSettings.value, getCompanyCountry()),
  );
  return { releaseSettings, flags, load };
}
