import { existsSync, readdirSync, rmSync } from 'node:fs';
import {
  appUrl,
  buildIntoProject,
  buildNumber,
  copyFiles,
  edit,
  env,
  makeProject,
  version,
} from './phoneProject.js';

const app = 'android/app/src/main';
const [beginMark, endMark] = ['<!-- From scripts/android.js -->', '<!-- End -->'];

/** Adds lines at the end of an element, between two comments by which the next run finds and replaces them. */
const appendTo = (element, lines) => [
  new RegExp(`\n( *)</${element}>`),
  (close, indent) =>
    [...[beginMark, ...lines, endMark].map((line) => `\n${indent}    ${line}`), close].join(''),
];

makeProject('android');

// The template's images show Capacitor's logo.
for (const folder of readdirSync(`${app}/res`))
  if (/^(drawable|mipmap)/.test(folder)) rmSync(`${app}/res/${folder}`, { recursive: true });
copyFiles('android');

edit('android/variables.gradle', [
  // Android 6 and 7 send uploads without their content.
  [/minSdkVersion = \d+/, 'minSdkVersion = 26'],
]);

edit('android/app/build.gradle', [
  [/versionCode .*/, `versionCode ${buildNumber}`],
  [/versionName ".*"/, `versionName "${version}"`],
]);

// Lets the app also share files from its own folder.
edit(`${app}/res/xml/file_paths.xml`, [
  [/(\n.*<files-path.*)?\n<\/paths>/, '\n    <files-path name="files" path="." />\n</paths>'],
]);

const { protocol, host, pathname } = appUrl;
const path = pathname.length > 1 ? ` android:pathPrefix="${pathname}"` : '';

// New plugins may need more permissions here.
edit(`${app}/AndroidManifest.xml`, [
  // Removes the additions of an earlier run.
  [new RegExp(`(\n *${beginMark}.*?${endMark})*`, 'gs'), ''],
  // A backup would carry the session to another phone.
  [
    /android:allowBackup="\w+"(\s+android:dataExtractionRules=".*")?/,
    'android:allowBackup="false"\n        android:dataExtractionRules="@xml/data_extraction_rules"',
  ],
  [/android:roundIcon=".*"/, 'android:roundIcon="@mipmap/ic_launcher"'],
  appendTo('activity', [
    // Android opens the app's own URLs in the app.
    '<intent-filter android:autoVerify="true">',
    '  <action android:name="android.intent.action.VIEW" />',
    '  <category android:name="android.intent.category.DEFAULT" />',
    '  <category android:name="android.intent.category.BROWSABLE" />',
    `  <data android:scheme="${protocol.slice(0, -1)}" android:host="${host}"${path} />`,
    '</intent-filter>',
  ]),
  appendTo('application', [
    // Installs the barcode scanner with the app, not at the first scan.
    '<meta-data android:name="com.google.mlkit.vision.DEPENDENCIES" android:value="barcode_ui" />',
    // The status bar would show the launcher's icon as a white disc.
    '<meta-data android:name="com.google.firebase.messaging.default_notification_icon" android:resource="@drawable/ic_notification" />',
  ]),
  // Permissions and queries. The template already has the permission for the network.
  appendTo('manifest', [
    '<uses-permission android:name="android.permission.ACCESS_COARSE_LOCATION" />',
    '<uses-permission android:name="android.permission.ACCESS_FINE_LOCATION" />',
    '<uses-permission android:name="android.permission.CAMERA" />',
    // Otherwise the store wouldn't offer the app for devices without a camera or location.
    '<uses-feature android:name="android.hardware.camera" android:required="false" />',
    '<uses-feature android:name="android.hardware.camera.autofocus" android:required="false" />',
    '<uses-feature android:name="android.hardware.location" android:required="false" />',
    '<uses-permission android:name="android.permission.POST_NOTIFICATIONS" />',
    // Contacts are only read, but the plugin needs both.
    '<uses-permission android:name="android.permission.READ_CONTACTS" />',
    '<uses-permission android:name="android.permission.WRITE_CONTACTS" />',
    // The mail apps that the app can open. Android reports all others as not installed.
    '<queries>',
    '  <package android:name="com.google.android.gm" />',
    '  <package android:name="com.microsoft.office.outlook" />',
    '  <package android:name="com.yahoo.mobile.client.android.mail" />',
    '</queries>',
  ]),
]);

const activity = readdirSync(`${app}/java`, { recursive: true }).find((file) => /MainActivity/.test(file));
edit(`${app}/java/${activity}`, [
  [
    /\{[^]*\}/,
    `{

    /** The text zoom enlarges text, but not the widths of columns, so words would break. The font size enlarges both. */
    @Override
    protected void load() {
        super.load();
        var settings = bridge.getWebView().getSettings();
        settings.setDefaultFontSize(Math.round(16 * getResources().getConfiguration().fontScale));
        settings.setTextZoom(100);
    }
}`,
  ],
]);

buildIntoProject('android');

if (env.VITE_PUSH_NOTIFICATIONS === 'on' && !existsSync('android/app/google-services.json'))
  console.log('Push messages are on, but android/app/google-services.json is missing: the app will crash.');
console.log('The project is in android/: open it in Android Studio, or run ./gradlew assembleDebug there.');
