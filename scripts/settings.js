import { readFileSync } from 'node:fs';

/** What a platform never reads. */
const others = { web: /GOOGLE_IOS/, android: /MAILBOX|IOS/, ios: /MAILBOX|ANDROID/ };

/** A store's page may also be named in the store's own way. */
const isAddress = (name, value) =>
  /^https:\/\/\w/i.test(value) || (name.endsWith('_STORE_PAGE') && /^(itms-apps|market):\/\//.test(value));

const list = (text, names) => (names.length ? `\n${text}\n  ${names.join('\n  ')}\n` : '');

/** Names the settings that keep a build from working without the sandbox; an empty text where there are none. */
export function settingsToMend(env, platform) {
  const isRead = (name) => !others[platform].test(name);
  // These fall back on the sandbox or on nothing.
  const fallback = /'(VITE_\w+)',\s+(?:''|'sandbox-|`\$\{sandbox\})/g;
  const needed = [...readFileSync('src/core/settings.ts', 'utf8').matchAll(fallback)]
    .map(([, name]) => name)
    .filter(isRead);
  const missing = needed.filter((name) => !env[name] || env[name].startsWith('sandbox-'));
  const addresses = Object.keys(env).filter(
    (name) => /^VITE_\w+_(HOST|URL|PAGE)$/.test(name) && isRead(name),
  );
  // A browser finds the sandbox where nothing is set, a phone never does.
  const isSandbox = platform === 'web' && missing.length === needed.length;
  return (
    list('These settings are missing. Only the sandbox does without them:', isSandbox ? [] : missing) +
    list(
      'These settings are not https addresses:',
      addresses.filter((name) => env[name] && !isAddress(name, env[name])),
    )
  );
}
