import { logoGoogle, logoMicrosoft, logoYahoo, mailOutline } from 'ionicons/icons';
import { presentToast } from '@/core/dialogs';
import { settings } from '@/core/settings';
import { openOtherApp, type OtherApp } from '@/device/otherApps';
import type { MessageKey } from '@/i18n';

/** A mail app and the button that opens it. */
interface MailApp extends OtherApp {
  label: MessageKey;
  icon: string;
}

const gmail: MailApp = {
  label: 'goToGmailApp',
  icon: logoGoogle,
  ios: 'googlegmail://',
  android: 'com.google.android.gm',
};

const outlook: MailApp = {
  label: 'goToOutlook',
  icon: logoMicrosoft,
  ios: 'ms-outlook://',
  android: 'com.microsoft.office.outlook',
};

const yahoo: MailApp = {
  label: 'goToYahoo',
  icon: logoYahoo,
  ios: 'ymail://',
  android: 'com.yahoo.mobile.client.android.mail',
};

/** For all other addresses: opens Gmail, but the button says "my email". */
const unnamed: MailApp = { ...gmail, label: 'goToGmail', icon: mailOutline };

/** By domain without its last part: "gmail" for ana@gmail.com. Case-sensitive. */
const apps = new Map([
  ['gmail', gmail],
  ['google', gmail],
  // Ledmor's employees.
  [settings.mailLabel, gmail],
  ['hotmail', outlook],
  ['outlook', outlook],
  ['live', outlook],
  ['yahoo', yahoo],
]);

/** The app that most likely receives the address's mail. */
export function mailAppFor(address: string): MailApp {
  const [, domain = ''] = /@([^\s@]+)$/.exec(address) ?? [];
  return apps.get(domain.replace(/\.[^.]+$/, '')) ?? unnamed;
}

/** Spanish in every language. */
const notInstalled = 'La aplicación de correo electrónico no está instalada en el dispositivo.';

/** Opens the mail app of an address. Returns the error message that the user saw, or an empty text. */
export async function openMailApp(address: string): Promise<string> {
  const browser = `${settings.mailboxUrl}?to=${encodeURIComponent(address)}`;
  if (await openOtherApp({ ...mailAppFor(address), browser })) return '';
  await presentToast(notInstalled);
  return notInstalled;
}
