import { fileURLToPath } from 'node:url';
import { getRequestListener } from '@hono/node-server';
import vue from '@vitejs/plugin-vue';
import { type Connect, type Plugin, runnerImport } from 'vite';
import { defineConfig } from 'vitest/config';
import { joinedCatalogs } from './scripts/catalogs.ts';
import { kitParts } from './scripts/kitParts.ts';
import { settingsToMend } from './scripts/settings.js';
import { startPage } from './scripts/startPage.ts';

const alias = { '@': fileURLToPath(new URL('src', import.meta.url)) };

/** Tests speak to the sandbox, whatever service a developer's .env or shell names. */
const isTest = ['VITEST', 'TEST_BUILD', 'TEST_PORT'].some((name) => process.env[name]);
if (isTest)
  for (const name of Object.keys(process.env)) if (name.startsWith('VITE_')) delete process.env[name];

/** Since Node 25 a `localStorage` of its own, always empty, hides the test browser's. Node 20 refuses the word. */
const noNodeStorage = ['--no-experimental-webstorage'].filter((word) =>
  process.allowedNodeEnvironmentFlags.has(word),
);

/** Answers the accounting service's addresses from the same process and port as the app. */
function sandbox(): Plugin {
  const mount = async ({ middlewares }: { middlewares: Connect.Server }): Promise<void> => {
    const { module } = await runnerImport<typeof import('./sandbox/app.ts')>('./sandbox/app.ts', {
      resolve: { alias },
    });
    const answer = getRequestListener(module.sandbox.fetch, { overrideGlobalObjects: false });
    middlewares.use((request, response, next) => {
      if (request.url?.startsWith('/sandbox/')) void answer(request, response);
      else next();
    });
  };
  return { name: 'sandbox', configureServer: mount, configurePreviewServer: mount };
}

/** The phone commands build without such notes, and tell their own. */
const settingsCheck: Plugin = {
  name: 'settings-check',
  apply: 'build',
  closeBundle() {
    const { env, logger } = this.environment.config;
    const faults = settingsToMend(env, 'web');
    if (faults) logger.info(faults);
  },
};

export default defineConfig({
  plugins: [vue(), joinedCatalogs(), kitParts(), startPage(), sandbox(), settingsCheck],
  resolve: { alias },
  envDir: isTest ? false : undefined,
  // Runs of the tests that stand side by side must not share one.
  cacheDir: process.env.TEST_CACHE,
  build: {
    target: 'es2022',
    // Little as it is, one file: a screen that waits for its own comes late.
    cssCodeSplit: false,
    modulePreload: { polyfill: false },
    // The notices of what the app contains travel with it. Android leaves out files that begin with a dot.
    license: { fileName: 'licenses.md' },
    rolldownOptions: {
      // Ionic doesn't declare this itself; without it every unused component is bundled.
      treeshake: {
        moduleSideEffects: [{ test: /@ionic\/core\/|ionicons\//, sideEffects: false }],
        // Maskito makes one as it loads, for dates that nobody types here: 80 ms on a slow phone.
        manualPureFunctions: ['Intl.DateTimeFormat'],
      },
      // One file for all that the start needs: forty small ones take longer to fetch than to run.
      output: { codeSplitting: { groups: [{ name: 'start', tags: ['$initial'] }] } },
    },
  },
  test: {
    environment: 'happy-dom',
    include: ['{src,sandbox}/**/*.test.ts'],
    setupFiles: 'test-setup.ts',
    env: { TZ: 'America/Bogota' },
    execArgv: noNodeStorage,
    deps: { optimizer: { client: { enabled: true, include: ['@ionic/vue'] } } },
  },
});
