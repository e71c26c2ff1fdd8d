/*
 * Installs the packages, serves the app with Vite's development server and prints how to sign in:
 * with an account of the service in VITE_API_HOST or, if that is empty, with the sandbox's demo
 * accounts.
 */
import { installPackages } from './packages.js';

installPackages();
/**
 * Imported here because a static import would load Vite before installPackages() has run.
 */
const { createServer, runnerImport } = await import('vite');

const server = await createServer({ clearScreen: false });
await server.listen();
const [app] = server.resolvedUrls.local;
const { VITE_API_HOST: service } = server.config.env;

console.log(`\nThe app is at ${app}`);
if (service) {
  console.log(`It calls ${service}, which has to allow ${new URL(app).origin} to do so (CORS).`);
  console.log('Sign in with an account of that service.');
} else {
  const { module: accounts } = await runnerImport('./sandbox/accounts.ts', {
    resolve: { alias: server.config.resolve.alias },
  });
  console.log(`E-mails, sample receipts and simulated errors are at ${app}sandbox/

Sign in with the password ${accounts.demoPassword} as one of
  ${accounts.demoEmails.join('\n  ')}`);
}
console.log('\nCtrl+C ends it.');
