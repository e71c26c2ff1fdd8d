/*
 * Checks how files are downloaded, stored, opened, shared and chosen. The platform is a phone in
 * all tests, so downloads and stored files go through the mocked plugins. The browser's way of
 * opening and sharing is reached with files that have no `path`, because that field, not the
 * platform, decides there. Tests that depend on time use fake timers and restore the real ones at
 * the end.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { chooseFile, downloadFile, openFile, shareFile, storeFile } from './files';

const { request, writeFile, open, share } = vi.hoisted(() => ({
  request: vi.fn(),
  writeFile: vi.fn(),
  open: vi.fn(),
  share: vi.fn(),
}));
vi.mock('./platform', () => ({ isNative: true }));
vi.mock('@capacitor/core', () => ({ CapacitorHttp: { request } }));
vi.mock('@capacitor/filesystem', () => ({
  Directory: { Data: 'DATA' },
  Filesystem: { writeFile },
}));
vi.mock('@capacitor-community/file-opener', () => ({ FileOpener: { open } }));
vi.mock('@capacitor/share', () => ({ Share: { share } }));

// Also removes the results set by earlier tests, so that call counts and answers belong to one
// test.
beforeEach(() => void vi.resetAllMocks());

test('the phone stores a file, then opens and shares it from there', async () => {
  // "JVBERg==" is Base64 for "%PDF", so the first download passes the PDF check. The second answer
  // is for "b.pdf", which must reject before anything is written.
  request.mockResolvedValueOnce({ status: 200, data: 'JVBERg==' }).mockResolvedValueOnce({ status: 404 });
  writeFile.mockResolvedValue({ uri: 'file:///store/a.pdf' });
  const file = await downloadFile('https://x.co/a', 'a.pdf', 'application/pdf');
  await openFile(file);
  await shareFile(file);
  expect(writeFile).toHaveBeenCalledWith({
    path: 'a.pdf',
    directory: 'DATA',
    data: 'JVBERg==',
  });
  expect(open).toHaveBeenCalledWith({
    filePath: 'file:///store/a.pdf',
    contentType: 'application/pdf',
  });
  expect(share).toHaveBeenCalledWith({ title: 'a.pdf', files: ['file:///store/a.pdf'] });
  await expect(downloadFile('https://x.co/b', 'b.pdf')).rejects.toThrow('404');
  expect(writeFile).toHaveBeenCalledOnce();
});

// The long text checks that Base64 with line breaks is cut correctly. Its first 1400 characters
// contain 18 line breaks, which leaves 1382. Of these, 1024 are decoded, a multiple of four as
// `atob` needs, and give 768 bytes.
test.each([
  ['stores a PDF', `%PDF-1.4${'x'.repeat(5000)}`, true],
  ['stores a PDF after an empty line', '\r\n%PDF-1.4', true],
  ['rejects a message that the PDF isn’t ready yet', 'not ready yet', false],
  ['rejects an empty file', '', false],
])('downloadFile %s', async (_, text, isStored) => {
  // Android breaks Base64 into lines.
  const data = btoa(text).replace(/.{76}/g, '$&\n');
  request.mockResolvedValue({ status: 200, data });
  writeFile.mockResolvedValue({ uri: 'file:///store/a.pdf' });
  const download = downloadFile('https://x.co/a', 'a.pdf', 'application/pdf');
  if (isStored) await download;
  else await expect(download).rejects.toThrow('Not a PDF');
  expect(writeFile).toHaveBeenCalledTimes(Number(isStored));
});

test('a JSON file, which the phone returns as parsed data, is stored as a text', async () => {
  request.mockResolvedValue({ status: 200, data: { total: 'ñ' } });
  writeFile.mockResolvedValue({ uri: 'file:///store/a.json' });
  await downloadFile('https://x.co/a', 'a.json');
  const [{ data }] = writeFile.mock.lastCall as [{ data: string }];
  // Reads the bytes as UTF-8, where "ñ" takes two. Text stored in a one-byte encoding would fail
  // here.
  expect(Buffer.from(data, 'base64').toString()).toBe('{"total":"ñ"}');
});

test('a download times out after a minute', async () => {
  vi.useFakeTimers();
  request.mockReturnValue(new Promise(() => undefined));
  // The expectation is attached before the clock moves. Otherwise the promise would reject while
  // nothing handles it.
  const timedOut = expect(downloadFile('https://x.co/a', 'a.pdf')).rejects.toThrow('No answer in time');
  await vi.advanceTimersByTimeAsync(60_000);
  await timedOut;
  vi.useRealTimers();
});

test('the phone stores a file that the app has already loaded', async () => {
  writeFile.mockResolvedValue({ uri: 'file:///store/a.pdf' });
  const content = new File(['%PDF'], 'a.pdf', { type: 'application/pdf' });
  expect(await storeFile(content, 'a.pdf')).toMatchObject({ path: 'file:///store/a.pdf' });
  expect(writeFile).toHaveBeenCalledWith({ path: 'a.pdf', directory: 'DATA', data: 'JVBERg==' });
});

// The plugin's cancellation is recognized by its message, the browser's by the error's name.
// Callers get the same error for both.
test.each([
  ['on the phone', { name: 'a.pdf', path: 'file:///a.pdf' }, new Error('Share canceled')],
  ['in a browser', { name: 'a.pdf' }, new DOMException('Abort due to cancellation', 'AbortError')],
])('a share that is cancelled %s rejects with USER_CANCELLED', async (_, file, error) => {
  share.mockRejectedValue(error);
  vi.stubGlobal('navigator', { canShare: () => true, share: () => Promise.reject(error) });
  // The pattern matches the whole message, while a plain string would also accept a longer one
  // that contains it.
  await expect(shareFile(file)).rejects.toThrow(/^USER_CANCELLED$/);
});

test('a browser shares a file without a title, because Safari could send that instead', async () => {
  const shared = vi.fn();
  vi.stubGlobal('navigator', { canShare: () => true, share: shared });
  const file = { name: 'a.pdf', content: new Blob(['%PDF']) };
  await shareFile(file);
  // Compares the complete argument, so a title next to `files` would fail.
  expect(shared.mock.calls).toEqual([[{ files: [expect.any(File)] }]]);
});

// A file without content becomes an empty one, which is enough here: only its type and
// `pdfViewerEnabled` decide between tab and download.
test.each([
  ['in a tab is never revoked', true, 0],
  ['that is downloaded is revoked', false, 1],
])('the URL of a PDF %s', async (_, pdfViewerEnabled, times) => {
  vi.useFakeTimers();
  vi.stubGlobal('navigator', { pdfViewerEnabled });
  // Any object that isn't null means that the tab was opened. With null, the file would be
  // downloaded instead.
  vi.stubGlobal('open', () => window);
  const revoke = vi.spyOn(URL, 'revokeObjectURL');
  await openFile({ name: 'a.pdf', contentType: 'application/pdf' });
  // An hour is well beyond the 60 seconds after which the URL of a download is revoked.
  await vi.advanceTimersByTimeAsync(3_600_000);
  expect(revoke).toHaveBeenCalledTimes(times);
  vi.useRealTimers();
});

// Safari's text has no "Chrome/", so its version becomes `NaN`. That is not less than 113, and no
// listeners are added.
test.each([
  ['Chrome/112.0.0.0 Mobile Safari/537.36', 1],
  ['Chrome/113.0.0.0 Mobile Safari/537.36', 0],
  ['Version/16.4 Mobile/15E148 Safari/604.1', 0],
])(
  '%s: only in browsers without a `cancel` event, a tap on the page counts as closing the file chooser',
  async (userAgent, times) => {
    vi.useFakeTimers();
    vi.stubGlobal('navigator', { userAgent });
    const onClose = vi.fn();
    void chooseFile('image/png').then(onClose);
    // The event must bubble to reach the window, where the listeners are. Advancing by 0 ms then
    // lets the promise's callbacks run before the next check.
    const tap = async (after: number) => {
      await vi.advanceTimersByTimeAsync(after);
      document.dispatchEvent(new Event('pointerdown', { bubbles: true }));
      await vi.advanceTimersByTimeAsync(0);
    };
    // The second tap of a double tap comes before the chooser.
    await tap(200);
    expect(onClose).not.toHaveBeenCalled();
    // This tap comes 2200 ms after the chooser was opened, when the listeners have been active
    // since 1000 ms.
    await tap(2000);
    expect(onClose).toHaveBeenCalledTimes(times);
    vi.useRealTimers();
  },
);
