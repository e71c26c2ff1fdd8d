import { exec } from 'node:child_process';
import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';

const names = ['chromium-headless-shell', 'chromium', 'google-chrome'];
const folders = [...(process.env.PATH ?? '').split(delimiter), '/usr/bin'];

/** The browser that is set, else one of the machine's. Without either Playwright starts its own download. */
export const browserPath = () =>
  process.env.CHROMIUM_PATH ||
  names.flatMap((name) => folders.map((folder) => join(folder, name))).find((path) => existsSync(path));

const succeeds = (command) =>
  new Promise((resolve) => exec(command, { maxBuffer: Infinity }, (error) => resolve(!error)));

/** Finds or installs a browser; false, and a line that says what to do, when neither works. */
export async function installBrowser() {
  if (browserPath()) return true;
  console.log('Installing a browser ...');
  const onDebian = existsSync('/etc/debian_version') && process.getuid?.() === 0;
  const installed =
    (onDebian && (await succeeds('apt-get update && apt-get install -y chromium-headless-shell'))) ||
    (await succeeds('playwright install --only-shell chromium'));
  if (!installed)
    console.log('No browser could be installed: install Chromium, or set CHROMIUM_PATH to one.');
  return installed;
}
