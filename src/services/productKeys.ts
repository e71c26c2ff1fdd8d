import { apiConfig, request } from '@/core/api';
import type { CountryVersion } from '@/core/company';

export { defaultProductKeys } from '@/codes/productKeys';

/** A kind of product or service in the tax authority's catalog. The key is a text, because it may begin with 0. */
export interface ProductKeyOption {
  key: string;
  name: string;
}

export const searchProductKeys = (text: string, country: CountryVersion): Promise<ProductKeyOption[]> =>
  request('GET', 'products-keys', {
    base: apiConfig.configUrl,
    loggableQuery: { name_contains: text, limit: 20, application_version: country },
  });
