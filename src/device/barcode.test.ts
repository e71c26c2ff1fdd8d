/*
 * Checks scanning on Android, where the scanner's module may have to be installed first. The
 * mocked plugin hands its progress listener to the tests, so that they decide when the
 * installation ends.
 */
import { GoogleBarcodeScannerModuleInstallState as State } from '@capacitor-mlkit/barcode-scanning';
import { beforeEach, expect, test, vi } from 'vitest';
import { scanBarcode } from './barcode';

const plugin = vi.hoisted(() => ({
  isGoogleBarcodeScannerModuleAvailable: vi.fn(),
  installGoogleBarcodeScannerModule: vi.fn(),
  addListener: vi.fn(),
  scan: vi.fn(),
}));
vi.mock('./platform', () => ({ isNative: true, isIos: false }));
// The real enum stays, because the scanner's list of final states is built from it.
vi.mock('@capacitor-mlkit/barcode-scanning', async (original) => ({
  ...(await original<object>()),
  BarcodeScanner: plugin,
}));

const remove = vi.fn(() => Promise.resolve());
let emitProgress: (event: { state: State }) => void;

beforeEach(() => {
  vi.resetAllMocks();
  plugin.isGoogleBarcodeScannerModuleAvailable.mockResolvedValue({ available: false });
  plugin.installGoogleBarcodeScannerModule.mockResolvedValue(undefined);
  plugin.addListener.mockImplementation((_, listener: typeof emitProgress) => {
    emitProgress = listener;
    return Promise.resolve({ remove });
  });
  plugin.scan.mockResolvedValue({ barcodes: [{ rawValue: '0770' }, { rawValue: '2' }] });
});

test('scans after the scanner’s module has been installed', async () => {
  const code = scanBarcode();
  // The installation starts after the listener is registered, so from here on `emitProgress`
  // belongs to this scan.
  await vi.waitFor(() => expect(plugin.installGoogleBarcodeScannerModule).toHaveBeenCalledOnce());
  emitProgress({ state: State.DOWNLOADING });
  // Lets all pending promise callbacks run. A scan that started too early would be noticed in the
  // next line.
  await new Promise((resolve) => setTimeout(resolve));
  expect(plugin.scan).not.toHaveBeenCalled();
  emitProgress({ state: State.COMPLETED });
  expect(await code).toBe('0770');
  expect(remove).toHaveBeenCalledOnce();
});

test('returns undefined if the module can’t be installed and the scan is cancelled', async () => {
  // A failed installation also ends the wait, so the scan is still tried. Its error contains
  // "cancel", so no alert is shown.
  plugin.installGoogleBarcodeScannerModule.mockRejectedValue(new Error('No connection'));
  plugin.scan.mockRejectedValue(new Error('scan canceled.'));
  expect(await scanBarcode()).toBeUndefined();
});
