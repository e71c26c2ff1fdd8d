import { spawnSync } from 'node:child_process';
import { existsSync, readFileSync } from 'node:fs';

const read = (file) => JSON.parse(readFileSync(file, 'utf8'));
const packagesIn = (file) => (existsSync(file) ? read(file).packages : {});

/** An older Node gets as far as the packages, where each fails in its own way. */
function checkNode() {
  const numbers = (version) => version.match(/\d+/g).map(Number);
  const [major, minor] = numbers(read('package.json').engines.node);
  const [ownMajor, ownMinor] = numbers(process.versions.node);
  if (ownMajor > major || (ownMajor === major && ownMinor >= minor)) return;
  console.error(`This needs Node ${major}.${minor} or newer, but runs on ${process.versions.node}.`);
  process.exit(1);
}

/** Brings node_modules in step with package-lock.json. Runs on a fresh clone, so it stands on Node alone. */
export function installPackages() {
  checkNode();
  const present = packagesIn('node_modules/.package-lock.json');
  const missing = Object.entries(packagesIn('package-lock.json')).some(
    ([path, { version, optional }]) => path && !optional && present[path]?.version !== version,
  );
  if (!missing) return;
  console.log('Installing packages ...');
  // Without its warnings: Capacitor's command asks for a newer Node, which only the phone projects need.
  const { status } = spawnSync('npm install --include=dev --no-audit --no-fund --loglevel=error', {
    shell: true,
    stdio: 'inherit',
  });
  if (status !== 0) process.exit(1);
}
