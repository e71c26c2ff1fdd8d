import { spawnSync } from 'node:child_process';
import { existsSync, readFileSync } from 'node:fs';

const read = (file) => JSON.parse(readFileSync(file, 'utf8'));
const packagesIn = (file) => (existsSync(file) ? read(file).packages : {});

/** Stops if Node is too old, because packages would then fail in different ways. */
function checkNode() {
  const numbers = (version) => version.match(/\d+/g).map(Number);
  const [major, minor] = numbers(read('package.json').engines.node);
  const [currentMajor, currentMinor] = numbers(process.versions.node);
  if (currentMajor > major || (currentMajor === major && currentMinor >= minor)) return;
  console.error(`This needs Node ${major}.${minor} or newer, but runs on ${process.versions.node}.`);
  process.exit(1);
}

/** Installs the packages of package-lock.json. Only uses Node itself, because it also runs on a fresh clone. */
export function installPackages() {
  checkNode();
  const installed = packagesIn('node_modules/.package-lock.json');
  const missing = Object.entries(packagesIn('package-lock.json')).some(
    ([path, { version, optional }]) => path && !optional && installed[path]?.version !== version,
  );
  if (!missing) return;
  console.log('Installing packages ...');
  // Hides the warning that Capacitor's command needs a newer Node: only the phone projects use it.
  const { status } = spawnSync('npm install --include=dev --no-audit --no-fund --loglevel=error', {
    shell: true,
    stdio: 'inherit',
  });
  if (status !== 0) process.exit(1);
}
