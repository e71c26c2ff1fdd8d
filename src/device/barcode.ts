import {
  BarcodeScanner,
  GoogleBarcodeScannerModuleInstallState as State,
} from '@capacitor-mlkit/barcode-scanning';
import { askText } from '@/core/dialogs';
import { withLoading } from '@/core/loading';
import { label } from '@/i18n';
import { showCameraError } from './camera';
import { isIos, isNative } from './platform';

/** The app waits at most this long: without a connection, the installation never ends. */
const installTimeoutMs = 30_000;
const finalStates = [State.COMPLETED, State.FAILED, State.CANCELED, State.DOWNLOAD_PAUSED];

/** Downloads the scanner's module on Android. An event reports the end of the download. */
async function installScanner(): Promise<void> {
  let finish = (): void => undefined;
  const finished = new Promise<void>((resolve) => (finish = resolve));
  const event = 'googleBarcodeScannerModuleInstallProgress';
  const listener = await BarcodeScanner.addListener(event, ({ state }) => {
    if (finalStates.includes(state)) finish();
  });
  const timer = setTimeout(finish, installTimeoutMs);
  BarcodeScanner.installGoogleBarcodeScannerModule().catch(finish);
  await finished;
  clearTimeout(timer);
  await listener.remove();
}

async function scan(): Promise<string> {
  if (!isIos) {
    const { available } = await BarcodeScanner.isGoogleBarcodeScannerModuleAvailable();
    if (!available) await withLoading('loading', installScanner);
  }
  const { barcodes } = await BarcodeScanner.scan();
  return barcodes[0]?.rawValue ?? '';
}

/** Scans a barcode with the camera. In a browser, the user types it. Returns `undefined` if they cancel or it fails. */
export async function scanBarcode(): Promise<string | undefined> {
  const name = label('Barcode');
  const code = isNative ? scan().catch(showCameraError) : askText({ header: name, label: name });
  return (await code) || undefined;
}
