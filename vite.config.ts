import { fileURLToPath } from 'node:url';
import { getRequestListener } from '@hono/node-server';
import vue from '@vitejs/plugin-vue';
import { type Connect, type Plugin, runnerImport } from 'vite';
import { defineConfig } from 'vitest/config';
import { mergeCatalogs } from './scripts/catalogs.ts';
import { addHtmlTags } from './scripts/htmlTags.ts';
import { listSettingProblems } from './scripts/settings.js';
import { splitIonic } from './scripts/splitIonic.ts';

const alias = { '@': fileURLToPath(new URL('src', import.meta.url)) };

/** Tests use the sandbox, even if a developer's .env or shell has settings for another service. */
const isTest = ['VITEST', 'TEST_BUILD', 'TEST_PORT'].some((name) => process.env[name]);
if (isTest)
  for (const name of Object.keys(process.env)) if (name.startsWith('VITE_')) delete process.env[name];

/** Switches off Node's own `localStorage`, which hides that of happy-dom since Node 25. Node 20 has no such option. */
const noNodeStorage = ['--no-experimental-webstorage'].filter((option) =>
  process.allowedNodeEnvironmentFlags.has(option),
);

/** Runs the sandbox, the fake accounting service, in the same process and on the same port as the app. */
function sandbox(): Plugin {
  const mount = async ({ middlewares }: { middlewares: Connect.Server }): Promise<void> => {
    const { module } = await runnerImport<typeof import('./sandbox/app.ts')>('./sandbox/app.ts', {
      resolve: { alias },
    });
    const handleRequest = getRequestListener(module.sandbox.fetch, { overrideGlobalObjects: false });
    middlewares.use((request, response, next) => {
      if (request.url?.startsWith('/sandbox/')) void handleRequest(request, response);
      else next();
    });
  };
  return { name: 'sandbox', configureServer: mount, configurePreviewServer: mount };
}

/** Lists missing settings after a web build. The phone commands hide this list and print their own. */
const settingsCheck: Plugin = {
  name: 'settings-check',
  apply: 'build',
  closeBundle() {
    const { env, logger } = this.environment.config;
    const problems = listSettingProblems(env, 'web');
    if (problems) logger.info(problems);
  },
};

export default defineConfig({
  plugins: [vue(), mergeCatalogs(), splitIonic(), addHtmlTags(), sandbox(), settingsCheck],
  resolve: { alias },
  envDir: isTest ? false : undefined,
  // Test runs that overlap need separate caches.
  cacheDir: process.env.TEST_CACHE,
  build: {
    target: 'es2022',
    // One small file for all styles, because a screen that waits for its own file opens late.
    cssCodeSplit: false,
    modulePreload: { polyfill: false },
    // The app includes the licences of its packages. Android would leave out the default folder, `.vite`.
    license: { fileName: 'licenses.md' },
    rolldownOptions: {
      treeshake: {
        // Leaves out unused components: Ionic doesn't declare that its modules have no side effects.
        moduleSideEffects: [{ test: /@ionic\/core\/|ionicons\//, sideEffects: false }],
        // Removes a formatter for Maskito's date inputs, which the app doesn't use. It takes 80 ms on a slow phone.
        manualPureFunctions: ['Intl.DateTimeFormat'],
      },
      // One file for all code that the start needs, because forty small files load more slowly.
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
