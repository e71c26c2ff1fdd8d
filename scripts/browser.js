import { exec } from 'node:child_process';
import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';

const names = ['chromium-headless-shell', 'chromium', 'google-chrome'];
const folders = [...(process.env.PATH ?? '').split(delimiter), '/usr/bin'];

/** The configured or an installed browser. If there is none, Playwright starts the one that it has downloaded. */
export const browserPath = () =>
  process.env.CHROMIUM_PATH ||
  names.flatMap((name) => folders.map((folder) => join(folder, name))).find((path) => existsSync(path));

const succeeds = (command) =>
  new Promise((resolve) => exec(command, { maxBuffer: Infinity }, (error) => resolve(!error)));

/** Installs a browser if there is none. If that fails, prints what to do and returns false. */
export async function installBrowser() {
  if (browserPath()) return true;
  console.log('Installing a browser ...');
  const canUseApt = existsSync('/etc/debian_version') && process.getuid?.() === 0;
  const installed =
    (canUseApt && (await succeeds('apt-get update && apt-get install -y chromium-headless-shell'))) ||
    (await succeeds('playwright install --only-shell chromium'));
  if (!installed)
    console.log('No browser could be installed: install Chromium, or set CHROMIUM_PATH to one.');
  return installed;
}
