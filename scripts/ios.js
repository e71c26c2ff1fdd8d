import { mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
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

const { default: plist } = await import('plist');
const app = 'ios/App/App';
const project = 'ios/App/App.xcodeproj/project.pbxproj';

/** The reasons that an iPhone shows when it asks for a permission. New plugins may need more. */
const reasons = {
  NSCameraUsageDescription: {
    en: 'To photograph receipts, products and your logo, and to scan barcodes.',
    es: 'Para tomar fotos de recibos, productos y tu logo, y para escanear códigos de barras.',
  },
  NSPhotoLibraryUsageDescription: {
    en: 'To attach your photos to documents and products.',
    es: 'Para adjuntar tus fotos a documentos y productos.',
  },
  NSPhotoLibraryAddUsageDescription: {
    en: 'To keep the photos you take in the app.',
    es: 'Para guardar las fotos que tomes en la app.',
  },
  NSContactsUsageDescription: {
    en: 'To create your clients and suppliers from the contacts on your phone.',
    es: 'Para crear tus clientes y proveedores desde los contactos de tu teléfono.',
  },
  NSLocationWhenInUseUsageDescription: {
    en: 'To choose your country for you when you sign in or create your account.',
    es: 'Para elegir tu país por ti cuando ingresas o creas tu cuenta.',
  },
  NSUserTrackingUsageDescription: {
    en: 'To learn which parts of the app are used, and improve them.',
    es: 'Para saber qué partes de la app se usan y mejorarlas.',
  },
};
// The app doesn't ask for this permission, but the store expects a reason.
reasons.NSLocationAlwaysAndWhenInUseUsageDescription = reasons.NSLocationWhenInUseUsageDescription;

const reasonsIn = (language) => Object.entries(reasons).map(([key, texts]) => [key, texts[language]]);

// The barcode plugin only supports CocoaPods.
makeProject('ios', '--packagemanager CocoaPods');

// The template's splash screen shows Capacitor's logo.
rmSync(`${app}/Assets.xcassets/Splash.imageset`, { recursive: true });
copyFiles('ios');

for (const language of ['en', 'es']) {
  const lines = reasonsIn(language).map(([key, text]) => `${key} = ${JSON.stringify(text)};\n`);
  mkdirSync(`${app}/${language}.lproj`, { recursive: true });
  writeFileSync(`${app}/${language}.lproj/InfoPlist.strings`, lines.join(''));
}

/** The app's own scheme, and the one by which Google returns to the app: its client id with the parts in reverse order. */
const schemes = [appUrl.protocol.slice(0, -1), env.VITE_GOOGLE_IOS_CLIENT_ID?.split('.').reverse().join('.')];
const info = {
  ...plist.parse(readFileSync(`${app}/Info.plist`, 'utf8')),
  ...Object.fromEntries(reasonsIn('en')),
  // An https URL needs the capability "Associated Domains" instead, which is added in Xcode.
  CFBundleURLTypes: schemes
    .filter((scheme) => scheme && scheme !== 'https')
    .map((scheme) => ({ CFBundleURLSchemes: [scheme] })),
  // The mail apps that the app can open. iOS reports all others as not installed.
  LSApplicationQueriesSchemes: ['googlegmail', 'ms-outlook', 'ymail'],
};
writeFileSync(`${app}/Info.plist`, `${plist.build(info, { indent: '\t' })}\n`);

/** Changes a file, unless it contains `addedText` from an earlier run. */
function editOnce(file, addedText, changes) {
  if (!readFileSync(file, 'utf8').includes(addedText)) edit(file, changes);
}

editOnce(`${app}/AppDelegate.swift`, 'URLCache', [
  [
    /\/\/ Override point for customization after application launch\./,
    `// Otherwise the service's responses would be stored in a file, with the session's header.
        URLCache.shared.memoryCapacity = 0
        URLCache.shared.diskCapacity = 0`,
  ],
]);

editOnce(`${app}/AppDelegate.swift`, 'didRegisterForRemoteNotifications', [
  [
    /\n}\s*$/,
    `
    func application(_ application: UIApplication, didRegisterForRemoteNotificationsWithDeviceToken deviceToken: Data) {
        NotificationCenter.default.post(name: .capacitorDidRegisterForRemoteNotifications, object: deviceToken)
    }

    func application(_ application: UIApplication, didFailToRegisterForRemoteNotificationsWithError error: Error) {
        NotificationCenter.default.post(name: .capacitorDidFailToRegisterForRemoteNotifications, object: error)
    }

}
`,
  ],
]);

edit(`${app}/Base.lproj/LaunchScreen.storyboard`, [
  [/contentMode="\w+"/, 'contentMode="center"'],
  [
    /<color key="backgroundColor" .*\/>/,
    '<color key="backgroundColor" red="0" green="0.69411764705882351" blue="0.61568627450980395" alpha="1" colorSpace="custom" customColorSpace="sRGB"/>',
  ],
]);

/** New ids in Xcode's project file. A file that belongs to the app has two: its own, and one as part of the app. */
const [strings, english, spanish, privacy, stringsInApp, privacyInApp] = [1, 2, 3, 4, 5, 6].map(
  (number) => `A11E0000000000000000000${number}`,
);
editOnce(project, strings, [
  [
    /(?=\/\* End PBXFileReference)/,
    `${english} = {isa = PBXFileReference; lastKnownFileType = text.plist.strings; name = en; path = en.lproj/InfoPlist.strings; sourceTree = "<group>"; };
${spanish} = {isa = PBXFileReference; lastKnownFileType = text.plist.strings; name = es; path = es.lproj/InfoPlist.strings; sourceTree = "<group>"; };
${privacy} = {isa = PBXFileReference; lastKnownFileType = text.xml; path = PrivacyInfo.xcprivacy; sourceTree = "<group>"; };
`,
  ],
  [
    /(?=\/\* End PBXVariantGroup)/,
    `${strings} = {isa = PBXVariantGroup; children = (${english}, ${spanish},); name = InfoPlist.strings; sourceTree = "<group>"; };
`,
  ],
  [
    /(?=\/\* End PBXBuildFile)/,
    `${stringsInApp} = {isa = PBXBuildFile; fileRef = ${strings}; };
${privacyInApp} = {isa = PBXBuildFile; fileRef = ${privacy}; };
`,
  ],
  // Adds to these lists: the files that Xcode shows, the files in the app, and the app's languages.
  [/(?<=\/\* Info\.plist \*\/,\n)/, `${strings}, ${privacy},\n`],
  [/(?<=\/\* config\.xml in Resources \*\/,\n)/, `${stringsInApp}, ${privacyInApp},\n`],
  [/(?<=\tBase,\n)/, 'es,\n'],
]);

// Older web views don't support the app's regular expressions.
edit(project, [
  [/IPHONEOS_DEPLOYMENT_TARGET = [^;]+/g, 'IPHONEOS_DEPLOYMENT_TARGET = 16.4'],
  [/CURRENT_PROJECT_VERSION = [^;]+/g, `CURRENT_PROJECT_VERSION = ${buildNumber}`],
  [/MARKETING_VERSION = [^;]+/g, `MARKETING_VERSION = ${version}`],
]);
edit('ios/App/Podfile', [[/platform :ios, '[^']+'/, "platform :ios, '16.4'"]]);

buildIntoProject('ios');

console.log('The project is in ios/: run this on a Mac with Xcode, and open ios/App/App.xcworkspace.');
