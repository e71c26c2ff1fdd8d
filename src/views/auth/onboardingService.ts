import { apiConfig, request } from '@/core/api';
import type { Id } from '@/core/company';
import { settings } from '@/core/settings';
import { storage } from '@/core/storage';

export interface Sector {
  id: Id;
  key: string;
  value: string;
}

export const getSectors = (): Promise<Sector[]> =>
  request('GET', 'sectors', { base: apiConfig.configUrl, query: { lang: storage.read('userLanguage') } });

/** The wizard's answers for the CRM. */
export interface OnboardingProperties {
  idCompany?: Id;
  email?: string;
  properties: { name: string; value?: string }[];
}

/** The CRM accepts the app's own token, not that of the user. */
export const postOnboardingProperties = (body: OnboardingProperties): Promise<unknown> =>
  request('POST', ['v1', 'send-properties'], {
    base: settings.crmBridgeUrl,
    headers: () => ({ Authorization: `Bearer ${settings.crmBridgeToken}` }),
    body,
  });
