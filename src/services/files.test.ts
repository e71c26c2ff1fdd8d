/*
 * Checks how files are named, requested, opened and shared, with the device, the dialogs and the
 * analytics replaced by fakes. The code under test runs for real up to `downloadFile`, `openFile`
 * and `shareFile`; a test makes one of these fail and then looks at the alerts and at `events`,
 * the shared list of tracked calls.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { confirm, presentAlert } from '@/core/dialogs';
import { downloadFile, openFile, shareFile } from '@/device/files';
import { downloadAndOpenFile, downloadAndShareFile, fileNameOf, shareFileByWhatsApp, urlOf } from './files';

/**
 * Hoisted because `vi.mock` factories run before the module's own constants exist.
 */
const events = vi.hoisted((): unknown[] => []);
vi.mock('@/core/analytics', () => {
  const names = ['trackWhatsappInvoiceUsed', 'trackAppInvoiceShared', 'trackAppEstimateShared'];
  return Object.fromEntries(
    names.map((name) => [name, (...values: unknown[]) => void events.push([name, ...values])]),
  );
});
vi.mock('@/device/files');
vi.mock('@/core/dialogs', () => ({
  presentAlert: vi.fn(),
  confirm: vi.fn(),
}));

beforeEach(() => {
  // A reset also drops the fakes' return values, so `downloadFile` needs its result again
  // afterwards. `events` is emptied in place because the analytics fakes hold this same array.
  vi.resetAllMocks();
  events.length = 0;
  vi.mocked(downloadFile).mockResolvedValue({ name: 'a.pdf' });
});

const file = { name: 'a.pdf', url: 'https://files.example/a.pdf', type: 'pdf' };

// Only separators and control characters go; dots stay, so `../../FV/1\2.pdf` becomes
// `....FV12.pdf`.
test.each([
  ['FV-12.pdf', 'FV-12.pdf'],
  ['../../FV/1\\2.pdf', '....FV12.pdf'],
  ['Año 1\u0000\n.pdf', 'Año 1.pdf'],
])('a file called %j is stored as %s', (name, stored) => expect(fileNameOf(name)).toBe(stored));

// The space becomes `%20`, while the existing `%2F` isn't encoded a second time.
test.each([
  [
    'a PDF is encoded',
    'pdf',
    'https://x.co/dos palabras.pdf?a=b%2Fc',
    'https://x.co/dos%20palabras.pdf?a=b%2Fc',
  ],
  ['an XML file stays unchanged', 'xml', 'https://x.co/a%20b.xml?c=á', 'https://x.co/a%20b.xml?c=á'],
])('the URL of %s', (_, type, url, requestedUrl) => expect(urlOf({ type, url })).toBe(requestedUrl));

// The first two parse as URLs but fail the protocol check; `/a.pdf` and the empty text already
// fail in `new URL`. Both errors end in the same alert.
test.each(['file:///etc/hosts', 'javascript:alert(1)', '/a.pdf', ''])(
  'a file with the URL %j isn’t downloaded',
  async (url) => {
    await downloadAndOpenFile({ ...file, url });
    expect(downloadFile).not.toHaveBeenCalled();
    expect(presentAlert).toHaveBeenCalledOnce();
  },
);

test('if no app can open a PDF, the user is offered a reader; for an XML file, there is only a message', async () => {
  vi.mocked(openFile).mockRejectedValue(new Error('Activity not found'));
  await downloadAndOpenFile(file);
  expect(confirm).toHaveBeenCalledOnce();
  expect(presentAlert).not.toHaveBeenCalled();
  // Calls add up within a test, so the single alert counted below comes from the XML file, and the
  // PDF caused none.
  await downloadAndOpenFile({ ...file, type: 'xml' });
  expect(presentAlert).toHaveBeenCalledOnce();
});

const invoice = { id: 7 };
/**
 * Returns a function, so that sharing starts only after the test has set up the failure.
 */
const shareByWhatsApp = (kind: Parameters<typeof shareFileByWhatsApp>[1]) => () =>
  shareFileByWhatsApp(file, kind, kind === 'invoice' ? invoice : undefined);
const invoiceShared = (error: string) => ['trackAppInvoiceShared', invoice, 'normal', error, [], 'whatsapp'];
const estimateShared = (error: string) => ['trackAppEstimateShared', 'whatsapp', error];
const fileShared = ['trackWhatsappInvoiceUsed'];

// Events are compared in order: the general one comes before the one for the kind. In the last
// row, the error has an empty message, which trackers would read as success, so nothing is
// tracked, but the alert still appears.
test.each([
  ['a plain file', undefined, 0, () => downloadAndShareFile(file), [fileShared]],
  ['an invoice', undefined, 0, shareByWhatsApp('invoice'), [fileShared, invoiceShared('')]],
  ['an estimate', undefined, 0, shareByWhatsApp('estimate'), [fileShared, estimateShared('')]],
  ['a remission', undefined, 0, shareByWhatsApp('remission'), [fileShared]],
  ['a plain file', 'USER_CANCELLED', 0, () => downloadAndShareFile(file), []],
  ['an invoice', 'USER_CANCELLED', 0, shareByWhatsApp('invoice'), [invoiceShared('USER_CANCELLED')]],
  ['an estimate', 'No app', 1, shareByWhatsApp('estimate'), [estimateShared('No app')]],
  ['an expense', 'No app', 1, shareByWhatsApp('expense'), []],
  ['an invoice', '', 1, shareByWhatsApp('invoice'), []],
])(
  'sharing %s with the error %j shows %i alerts and tracks the right events',
  async (_, failure, alerts, share, expectedEvents) => {
    // Compares with `undefined` because an empty text is also a failure here. Without a failure,
    // the fake `shareFile` returns `undefined`, which counts as shared.
    if (failure !== undefined) vi.mocked(shareFile).mockRejectedValue(new Error(failure));
    await share();
    expect(events).toEqual(expectedEvents);
    expect(presentAlert).toHaveBeenCalledTimes(alerts);
  },
);
