import { readFileSync } from 'node:fs';

const unusedSettings = { web: /GOOGLE_IOS/, android: /MAILBOX|IOS/, ios: /MAILBOX|ANDROID/ };

/** A store's page may also have a URL that opens the store's app. */
const isAddress = (name, value) =>
  /^https:\/\/\w/i.test(value) || (name.endsWith('_STORE_PAGE') && /^(itms-apps|market):\/\//.test(value));

const formatList = (text, names) => (names.length ? `\n${text}\n  ${names.join('\n  ')}\n` : '');

/** Lists settings that are missing or wrong for a build without the sandbox. Returns "" if there are none. */
export function listSettingProblems(env, platform) {
  const isUsed = (name) => !unusedSettings[platform].test(name);
  // Finds settings without a default, or with the sandbox as default.
  const withoutDefault = /'(VITE_\w+)',\s+(?:''|'sandbox-|`\$\{sandbox\})/g;
  const required = [...readFileSync('src/core/settings.ts', 'utf8').matchAll(withoutDefault)]
    .map(([, name]) => name)
    .filter(isUsed);
  const missing = required.filter((name) => !env[name] || env[name].startsWith('sandbox-'));
  const addresses = Object.keys(env).filter(
    (name) => /^VITE_\w+_(HOST|URL|PAGE)$/.test(name) && isUsed(name),
  );
  // Without any settings, a browser uses the sandbox. A phone can't.
  const isSandbox = platform === 'web' && missing.length === required.length;
  return (
    formatList('These settings are missing. Only the sandbox works without them:', isSandbox ? [] : missing) +
    formatList(
      'These settings are not https addresses:',
      addresses.filter((name) => env[name] && !isAddress(name, env[name])),
    )
  );
}
