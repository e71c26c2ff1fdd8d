/*
 * Checks how the API address is built from its host, and which settings the message about a
 * build's configuration names.
 */
import { expect, it, test, vi } from 'vitest';
import { listSettingProblems } from '../../scripts/settings';

test('a host may end with a slash', async () => {
  vi.stubEnv('VITE_API_HOST', 'https://service.example/');
  // Imported only here, because a static import would run the module before the variable is
  // stubbed.
  const { apiConfig } = await import('./api');
  expect(apiConfig.url).toBe('https://service.example/api/v1');
});

const api = { VITE_API_HOST: 'https://service.example' };

// The last two columns list what the message must and must not contain. `VITE` as an excluded part
// means that no setting may be named. The sandbox's token alone is accepted, but together with an
// API host it is reported.
it.each<[string, 'web' | 'android', Record<string, string>, included: string[], excluded: string[]]>([
  ['no setting', 'web', { VITE_API_HOST: '' }, [], ['VITE']],
  ['the unchanged example', 'web', { VITE_CRM_BRIDGE_TOKEN: 'sandbox-crm-token' }, [], ['VITE']],
  ['one setting', 'web', api, ['VITE_CONFIG_HOST', 'VITE_TERMS_URL'], ['VITE_API_HOST', 'https addresses']],
  ['no setting for a phone', 'android', {}, ['VITE_API_HOST'], ['VITE_IOS_STORE_PAGE', 'VITE_MAILBOX_URL']],
  [
    'the sandbox’s key',
    'web',
    { ...api, VITE_CRM_BRIDGE_TOKEN: 'sandbox-crm-token' },
    ['VITE_CRM_BRIDGE_TOKEN'],
    [],
  ],
  [
    'a URL without https',
    'web',
    { VITE_UNITS_URL: 'http://service.example' },
    ['https addresses', 'VITE_UNITS_URL'],
    [],
  ],
  [
    'a URL with the store’s own scheme',
    'web',
    { VITE_ANDROID_STORE_PAGE: 'market://details?id=x' },
    [],
    ['https addresses'],
  ],
])(
  'the message for a build with %s names only the settings to correct',
  (_, platform, env, included, excluded) => {
    // Comparing the filtered parts with an empty list makes a failure show exactly which words are
    // missing or too many.
    const text = listSettingProblems(env, platform);
    expect(included.filter((part) => !text.includes(part))).toEqual([]);
    expect(excluded.filter((part) => text.includes(part))).toEqual([]);
  },
);
