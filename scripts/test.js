import { spawn } from 'node:child_process';
import { existsSync, mkdirSync, mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { installBrowser } from './browser.js';
import { installPackages } from './packages.js';

installPackages();

// Each run has a folder of its own for builds and reports, so that several can run at the same time.
mkdirSync('.cache', { recursive: true });
const folder = mkdtempSync('.cache/test-');
const unitReport = `${folder}/unit.json`;
const browserReport = `${folder}/browser.json`;

const env = {
  ...process.env,
  TEST_BUILD: `${folder}/app`,
  TEST_CACHE: `${folder}/cache`,
  PLAYWRIGHT_JSON_OUTPUT_FILE: browserReport,
};

const failures = [];

/** Runs one of package.json's scripts; prints a line when it passes, all of its output when it fails. */
function check(script, options = '') {
  const start = Date.now();
  const child = spawn(`npm run --silent ${script} -- ${options}`, { shell: true, env });
  let output = '';
  for (const stream of [child.stdout, child.stderr])
    stream.setEncoding('utf8').on('data', (text) => (output += text));
  return new Promise((resolve) => {
    child.on('close', (code) => {
      const passed = code === 0;
      const result = `${script}: ${passed ? 'passed' : 'FAILED'} (${Math.round((Date.now() - start) / 1000)} s)`;
      console.log(passed ? result : `\n${output.trim()}\n${result}\n`);
      if (!passed) failures.push(script);
      resolve(passed);
    });
  });
}

async function runBrowserTests() {
  // Browser tests wait for the unit tests, which use every core, but not for the slower `types` and `lint`.
  const [built, browser] = await Promise.all([
    check('build', `--outDir ${folder}/app --logLevel warn --bypass-lock`),
    installBrowser(),
    unitTests,
  ]);
  if (built && browser) await check('browser', `--reporter=list,json --output ${folder}/results`);
  else failures.push('browser');
}

const unitTests = check('unit', `--reporter=default --reporter=json --outputFile.json=${unitReport}`);
await Promise.all([unitTests, check('types'), check('lint'), check('format:check'), runBrowserTests()]);

const readReport = (file) => (existsSync(file) ? JSON.parse(readFileSync(file, 'utf8')) : {});
const unit = readReport(unitReport);
const browser = readReport(browserReport).stats;

// An interrupted run reports no failed test, but counts as one failure.
const countFailures = (script, count = 0) => Math.max(count, failures.includes(script) ? 1 : 0);

// Keeps the results of failed browser tests, such as screenshots.
const removable = failures.includes('browser') ? [env.TEST_BUILD, env.TEST_CACHE] : [folder];
for (const path of removable) rmSync(path, { recursive: true, force: true });
if (failures.length) {
  console.log(`Failed: ${failures.join(', ')}`);
  process.exitCode = 1;
}
console.log(
  `${(unit.numPassedTests ?? 0) + (browser?.expected ?? 0)} passed, ` +
    `${countFailures('unit', unit.numFailedTests) + countFailures('browser', browser?.unexpected)} failed`,
);
