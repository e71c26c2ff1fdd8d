import { spawnSync } from 'node:child_process';
import { appendFileSync, cpSync, existsSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { installPackages } from './packages.js';
import { listSettingProblems } from './settings.js';

installPackages();
const { loadEnv } = await import('vite');

const readPackageJson = (folder) => JSON.parse(readFileSync(`${folder}/package.json`, 'utf8'));

export const env = loadEnv('production', '.', '');
export const { version } = readPackageJson('.');

/** Ends the command before anything is written. */
function exitWith(reason) {
  console.error(reason);
  process.exit(1);
}

export const buildNumber = env.APP_BUILD || '1';
if (!/^[1-9]\d*$/.test(buildNumber)) exitWith('APP_BUILD has to be a whole number, such as 12.');

const appAddress = env.APP_ADDRESS || 'ledmor-mobile://open';
if (!URL.canParse(appAddress) || !new URL(appAddress).host)
  exitWith('APP_ADDRESS has to be a whole address, such as https://app.example.com.');
/** URLs that begin with this one open the app. */
export const appUrl = new URL(appAddress);

// Capacitor's command needs a newer Node than everything else here.
const node = parseInt(process.versions.node) < 22 ? 'npx --yes node@22' : 'node';
const capacitor = `${node} node_modules/@capacitor/cli/bin/capacitor`;

function run(command) {
  // Without `CI`, Capacitor's command may stop to ask questions.
  const { status } = spawnSync(command, { shell: true, stdio: 'inherit', env: { ...env, CI: '1' } });
  if (status !== 0) process.exit(1);
}

/** Creates the platform's project from Capacitor's template, unless it exists. */
export function makeProject(platform, options = '') {
  if (existsSync(platform)) return;
  // If `dist/` exists, `capacitor add` also runs `sync`, which fails until the template is edited.
  rmSync('dist', { recursive: true, force: true });
  run(`${capacitor} add ${platform} ${options}`);
}

/** Copies the app's own files, such as icons, from `scripts/android/` to the same folders in `android/`. */
export function copyFiles(platform) {
  cpSync(`scripts/${platform}`, platform, { recursive: true });
}

/**
 * Replaces text in a file of the project. An earlier run may have edited the file already, so each pattern has to match
 * both the original text and its replacement.
 */
export function edit(file, changes) {
  let text = readFileSync(file, 'utf8');
  for (const [pattern, replacement] of changes) {
    if (text.search(pattern) < 0) {
      console.error(`${file} has no text that matches ${pattern}.`);
      console.error(
        'Delete the project and run this again. If that fails, too, adapt the pattern to the new template.',
      );
      process.exit(1);
    }
    text = text.replace(pattern, replacement);
  }
  writeFileSync(file, text);
}

/** Adds the licence of Capacitor's native code to `licenses.md`. Vite lists only the packages in the web code. */
function addNativeLicense(platform) {
  const folder = `node_modules/@capacitor/${platform}`;
  const { name, version, license } = readPackageJson(folder);
  const text = readFileSync(`${folder}/LICENSE`, 'utf8').trim();
  const source = 'The source code of each package is at https://www.npmjs.com/package/ and its name.';
  appendFileSync('dist/licenses.md', `\n## ${name} - ${version} (${license})\n\n${text}\n\n${source}\n`);
}

/** Builds the app, copies it and its plugins into the project, and lists settings that a phone still needs. */
export function buildIntoProject(platform) {
  run('vite build --logLevel warn --bypass-lock');
  addNativeLicense(platform);
  run(`${capacitor} sync ${platform}`);
  console.log(listSettingProblems(env, platform));
  if (appUrl.protocol !== 'https:') {
    console.log(`Any other app may claim ${appUrl.protocol}// too, and read the links that sign users in.`);
    console.log('For a release, set APP_ADDRESS to an https address of your own.\n');
  }
}
