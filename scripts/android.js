import { spawnSync } from 'node:child_process';
import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { installPackages } from './packages.js';

installPackages();
const { loadEnv } = await import('vite');
const env = loadEnv('production', '.', '');
const { protocol, host } = new URL(env.APP_ADDRESS || 'ledmor-mobile://open');

/** What the template's manifest lacks, by the element it belongs to. A new plugin adds its lines here. */
const additions = {
  activity: [
    // The system opens the app for its own addresses.
    '<intent-filter android:autoVerify="true">',
    '  <action android:name="android.intent.action.VIEW" />',
    '  <category android:name="android.intent.category.DEFAULT" />',
    '  <category android:name="android.intent.category.BROWSABLE" />',
    `  <data android:scheme="${protocol.slice(0, -1)}" android:host="${host}" />`,
    '</intent-filter>',
  ],
  application: [
    // The barcode scanner comes with the app, not with the first scan.
    '<meta-data android:name="com.google.mlkit.vision.DEPENDENCIES" android:value="barcode_ui" />',
  ],
  // Permissions and queries. The template has the network.
  manifest: [
    '<uses-permission android:name="android.permission.ACCESS_COARSE_LOCATION" />',
    '<uses-permission android:name="android.permission.ACCESS_FINE_LOCATION" />',
    '<uses-permission android:name="android.permission.CAMERA" />',
    // Or the store would keep the app from tablets without a camera.
    '<uses-feature android:name="android.hardware.camera" android:required="false" />',
    '<uses-feature android:name="android.hardware.camera.autofocus" android:required="false" />',
    '<uses-permission android:name="android.permission.POST_NOTIFICATIONS" />',
    // Contacts are only read, but the plugin asks for both.
    '<uses-permission android:name="android.permission.READ_CONTACTS" />',
    '<uses-permission android:name="android.permission.WRITE_CONTACTS" />',
    // The mail apps that may be opened; unnamed ones count as not installed.
    '<queries>',
    '  <package android:name="com.google.android.gm" />',
    '  <package android:name="com.microsoft.office.outlook" />',
    '  <package android:name="com.yahoo.mobile.client.android.mail" />',
    '</queries>',
  ],
};

function run(command) {
  // Without CI the native shell's tool may stop to ask questions.
  const { status } = spawnSync(command, { shell: true, stdio: 'inherit', env: { ...env, CI: '1' } });
  if (status !== 0) process.exit(1);
}

run('vite build --logLevel warn --bypass-lock');
run(existsSync('android') ? 'cap sync android' : 'cap add android');

const file = 'android/app/src/main/AndroidManifest.xml';
const [begin, end] = ['<!-- From scripts/android.js -->', '<!-- End -->'];
let manifest = readFileSync(file, 'utf8').replace(new RegExp(`\n *${begin}.*?${end}`, 'gs'), '');
for (const [element, lines] of Object.entries(additions)) {
  manifest = manifest.replace(new RegExp(`\n( *)</${element}>`), (close, indent) =>
    [...[begin, ...lines, end].map((line) => `\n${indent}    ${line}`), close].join(''),
  );
}
writeFileSync(file, manifest);

if (!env.VITE_API_HOST) {
  console.log('No VITE_API_HOST is set: this build looks for the sandbox, which a phone does not have.');
}
console.log('The project is in android/: open it in Android Studio, or run ./gradlew assembleDebug there.');
