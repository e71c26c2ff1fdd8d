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

beforeEach(() => void vi.resetAllMocks());

test('the phone stores a file, then opens and shares it from there', async () => {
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

test.each([
  ['a PDF', `%PDF-1.4${'x'.repeat(5000)}`, true],
  ['a PDF after an empty line', '\r\n%PDF-1.4', true],
  ['a word that it isn’t ready yet', 'not ready yet', false],
  ['nothing', '', false],
])('%s comes in place of a PDF', async (_, text, isStored) => {
  // Android breaks Base64 into lines.
  const data = btoa(text).replace(/.{76}/g, '$&\n');
  request.mockResolvedValue({ status: 200, data });
  writeFile.mockResolvedValue({ uri: 'file:///store/a.pdf' });
  const download = downloadFile('https://x.co/a', 'a.pdf', 'application/pdf');
  if (isStored) await download;
  else await expect(download).rejects.toThrow('Not a PDF');
  expect(writeFile).toHaveBeenCalledTimes(Number(isStored));
});

test('a JSON file, which the phone hands over as its value, is stored as a text', async () => {
  request.mockResolvedValue({ status: 200, data: { total: 'ñ' } });
  writeFile.mockResolvedValue({ uri: 'file:///store/a.json' });
  await downloadFile('https://x.co/a', 'a.json');
  const [{ data }] = writeFile.mock.lastCall as [{ data: string }];
  expect(Buffer.from(data, 'base64').toString()).toBe('{"total":"ñ"}');
});

test('a download is given up after a minute', async () => {
  vi.useFakeTimers();
  request.mockReturnValue(new Promise(() => undefined));
  const given = expect(downloadFile('https://x.co/a', 'a.pdf')).rejects.toThrow('No answer in time');
  await vi.advanceTimersByTimeAsync(60_000);
  await given;
  vi.useRealTimers();
});

test('the phone stores a file that the app holds already', async () => {
  writeFile.mockResolvedValue({ uri: 'file:///store/a.pdf' });
  const content = new File(['%PDF'], 'a.pdf', { type: 'application/pdf' });
  expect(await storeFile(content, 'a.pdf')).toMatchObject({ path: 'file:///store/a.pdf' });
  expect(writeFile).toHaveBeenCalledWith({ path: 'a.pdf', directory: 'DATA', data: 'JVBERg==' });
});

test.each([
  ['the phone', { name: 'a.pdf', path: 'file:///a.pdf' }, new Error('Share canceled')],
  ['a browser', { name: 'a.pdf' }, new DOMException('Abort due to cancellation', 'AbortError')],
])('a share that is cancelled on %s has one name', async (_, file, error) => {
  share.mockRejectedValue(error);
  vi.stubGlobal('navigator', { canShare: () => true, share: () => Promise.reject(error) });
  await expect(shareFile(file)).rejects.toThrow(/^USER_CANCELLED$/);
});

test('a browser shares a file alone: Safari would send its title in its place', async () => {
  const shared = vi.fn();
  vi.stubGlobal('navigator', { canShare: () => true, share: shared });
  const file = { name: 'a.pdf', content: new Blob(['%PDF']) };
  await shareFile(file);
  expect(shared.mock.calls).toEqual([[{ files: [expect.any(File)] }]]);
});

test.each([
  ['a tab', true, 0],
  ['a download', false, 1],
])('%s keeps the address of its PDF as long as it needs it', async (_, pdfViewerEnabled, times) => {
  vi.useFakeTimers();
  vi.stubGlobal('navigator', { pdfViewerEnabled });
  vi.stubGlobal('open', () => window);
  const revoke = vi.spyOn(URL, 'revokeObjectURL');
  await openFile({ name: 'a.pdf', contentType: 'application/pdf' });
  await vi.advanceTimersByTimeAsync(3_600_000);
  expect(revoke).toHaveBeenCalledTimes(times);
  vi.useRealTimers();
});

test.each([
  ['Chrome/112.0.0.0 Mobile Safari/537.36', 1],
  ['Chrome/113.0.0.0 Mobile Safari/537.36', 0],
  ['Version/16.4 Mobile/15E148 Safari/604.1', 0],
])('%s: who uses the page again has closed the chooser, unless that is told', async (userAgent, times) => {
  vi.useFakeTimers();
  vi.stubGlobal('navigator', { userAgent });
  const ended = vi.fn();
  void chooseFile('image/png').then(ended);
  const touch = async (after: number) => {
    await vi.advanceTimersByTimeAsync(after);
    document.dispatchEvent(new Event('pointerdown', { bubbles: true }));
    await vi.advanceTimersByTimeAsync(0);
  };
  // The second of two quick taps comes before the chooser.
  await touch(200);
  expect(ended).not.toHaveBeenCalled();
  await touch(2000);
  expect(ended).toHaveBeenCalledTimes(times);
  vi.useRealTimers();
});
