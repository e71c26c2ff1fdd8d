import { spawnSync } from 'node:child_process';
import { existsSync, readFileSync } from 'node:fs';

const packagesIn = (file) => (existsSync(file) ? JSON.parse(readFileSync(file, 'utf8')).packages : {});

/** Brings node_modules in step with package-lock.json. Runs on a fresh clone, so it stands on Node alone. */
export function installPackages() {
  const present = packagesIn('node_modules/.package-lock.json');
  const missing = Object.entries(packagesIn('package-lock.json')).some(
    ([path, { version, optional }]) => path && !optional && present[path]?.version !== version,
  );
  if (!missing) return;
  console.log('Installing packages ...');
  const { status } = spawnSync('npm install --include=dev --no-audit --no-fund', {
    shell: true,
    stdio: 'inherit',
  });
  if (status !== 0) process.exit(1);
}
