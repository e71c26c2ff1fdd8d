import { spawnSync } from 'node:child_process';
import { appendFileSync, cpSync, existsSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { installPackages } from './packages.js';
import { settingsToMend } from './settings.js';

installPackages();
const { loadEnv } = await import('vite');

const packageIn = (folder) => JSON.parse(readFileSync(`${folder}/package.json`, 'utf8'));

export const env = loadEnv('production', '.', '');
export const { version } = packageIn('.');

/** Ends the command while nothing is written yet. */
function refuse(reason) {
  console.error(reason);
  process.exit(1);
}

export const buildNumber = env.APP_BUILD || '1';
if (!/^[1-9]\d*$/.test(buildNumber)) refuse('APP_BUILD has to be a whole number, such as 12.');

const ownAddress = env.APP_ADDRESS || 'ledmor-mobile://open';
if (!URL.canParse(ownAddress) || !new URL(ownAddress).host)
  refuse('APP_ADDRESS has to be a whole address, such as https://app.example.com.');
/** Addresses that begin so open the app. */
export const address = new URL(ownAddress);

// Capacitor's command asks for a newer Node than everything else here.
const node = parseInt(process.versions.node) < 22 ? 'npx --yes node@22' : 'node';
const capacitor = `${node} node_modules/@capacitor/cli/bin/capacitor`;

function run(command) {
  // Without CI the native shell's tool may stop to ask questions.
  const { status } = spawnSync(command, { shell: true, stdio: 'inherit', env: { ...env, CI: '1' } });
  if (status !== 0) process.exit(1);
}

/** Makes the platform's project from Capacitor's template, unless it is there. */
export function makeProject(platform, options = '') {
  if (existsSync(platform)) return;
  // With a built app at hand it would go on to tools that refuse the bare template.
  rmSync('dist', { recursive: true, force: true });
  run(`${capacitor} add ${platform} ${options}`);
}

/** Puts the app's own files in, which stand in a folder beside this one as they stand in the project. */
export function copyFiles(platform) {
  cpSync(`scripts/${platform}`, platform, { recursive: true });
}

/**
 * Changes a file of the template: what a pattern finds becomes the text beside it. A pattern finds the template's
 * words and also what a former run made of them.
 */
export function edit(file, changes) {
  let text = readFileSync(file, 'utf8');
  for (const [pattern, replacement] of changes) {
    if (text.search(pattern) < 0) {
      console.error(`${file} has nothing like ${pattern}.`);
      console.error('Delete an old project and run this again; a new template needs another pattern here.');
      process.exit(1);
    }
    text = text.replace(pattern, replacement);
  }
  writeFileSync(file, text);
}

/** The build has named every package with a web part, the plugins among them. The native shell has none. */
function addShellNotice(platform) {
  const folder = `node_modules/@capacitor/${platform}`;
  const { name, version, license } = packageIn(folder);
  const text = readFileSync(`${folder}/LICENSE`, 'utf8').trim();
  const source = 'The source code of each package is at https://www.npmjs.com/package/ and its name.';
  appendFileSync('dist/licenses.md', `\n## ${name} - ${version} (${license})\n\n${text}\n\n${source}\n`);
}

/** Builds the app, brings it and its plugins into the project, and tells what keeps it from working on a phone. */
export function bringAppIn(platform) {
  run('vite build --logLevel warn --bypass-lock');
  addShellNotice(platform);
  run(`${capacitor} sync ${platform}`);
  console.log(settingsToMend(env, platform));
  if (address.protocol !== 'https:') {
    console.log(`Any other app may claim ${address.protocol}// too, and read the links that sign users in.`);
    console.log('For a release, set APP_ADDRESS to an https address of your own.\n');
  }
}
