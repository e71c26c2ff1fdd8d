import {
  BarcodeScanner,
  GoogleBarcodeScannerModuleInstallState as State,
} from '@capacitor-mlkit/barcode-scanning';
import { askText } from '@/core/dialogs';
import { withLoading } from '@/core/loading';
import { label } from '@/i18n';
import { tellCameraFailure } from './camera';
import { isIos, isNative } from './platform';

/** Without a connection the module never comes. It may go on coming after this time. */
const installTimeoutMs = 30_000;
const ends = [State.COMPLETED, State.FAILED, State.CANCELED, State.DOWNLOAD_PAUSED];

/** Android fetches the scanner's module when it is needed. The call only starts that; an event tells the end. */
async function installScanner(): Promise<void> {
  let end = (): void => undefined;
  const ended = new Promise<void>((resolve) => (end = resolve));
  const event = 'googleBarcodeScannerModuleInstallProgress';
  const listener = await BarcodeScanner.addListener(event, ({ state }) => {
    if (ends.includes(state)) end();
  });
  const timer = setTimeout(end, installTimeoutMs);
  BarcodeScanner.installGoogleBarcodeScannerModule().catch(end);
  await ended;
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

/** Reads a barcode with the camera; nothing when the user leaves it or none was read. A browser lets them type it. */
export async function scanBarcode(): Promise<string | undefined> {
  const name = label('Barcode');
  const code = isNative ? scan().catch(tellCameraFailure) : askText({ header: name, label: name });
  return (await code) || undefined;
}
