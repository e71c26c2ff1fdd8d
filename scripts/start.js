import { installPackages } from './packages.js';

installPackages();
const { createServer, runnerImport } = await import('vite');

const server = await createServer({ clearScreen: false });
await server.listen();
const { module: accounts } = await runnerImport('./sandbox/accounts.ts', {
  resolve: { alias: server.config.resolve.alias },
});

console.log(`
The app is at ${server.resolvedUrls.local[0]}

Sign in with the password ${accounts.demoPassword} as one of
  ${accounts.demoAddresses.join('\n  ')}

Ctrl+C ends it.`);
