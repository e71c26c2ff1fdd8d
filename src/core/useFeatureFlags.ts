import { computed } from 'vue';
import { getCompanyCountry } from './company';
import { reportOnly, tryLoad } from './failures';
import { countryFeatureFlags, getRemoteConfig, lastRemoteConfig, type RemoteConfig } from './remoteConfig';
import { useRecord } from './useRecord';

/**
 * The feature flags of the service, `undefined` until they are known. If they can't be loaded, the last known ones apply,
 * or all are off.
 */
export function useFeatureFlags() {
  const { record: remoteConfig, load } = useRecord<RemoteConfig>(
    async () =>
      (await tryLoad(getRemoteConfig(), { ...reportOnly, on401: 'keepSession' })) ?? lastRemoteConfig ?? {},
  );
  remoteConfig.value = lastRemoteConfig;
  const flags = computed(
    () => remoteConfig.value && countryFeatureFlags(remoteConfig.value, getCompanyCountry()),
  );
  return { remoteConfig, flags, load };
}
