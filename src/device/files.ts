import { FileOpener } from '@capacitor-community/file-opener';
import { Directory, Filesystem } from '@capacitor/filesystem';
import { Share } from '@capacitor/share';
import { base64Of, download } from './http';
import { isNative } from './platform';

/** A downloaded file. On a phone it has a local path, in a browser its content. */
export interface StoredFile {
  name: string;
  /** Inferred from the name if it is missing. */
  contentType?: string;
  path?: string;
  content?: Blob;
}

/** Stores a file in the app's private folder, and replaces one of the same name. */
async function writeFile(data: string, name: string, contentType?: string): Promise<StoredFile> {
  const { uri } = await Filesystem.writeFile({ path: name, directory: Directory.Data, data });
  return { name, contentType, path: uri };
}

const pdf = 'application/pdf';

/** Searches the first characters, because some PDFs begin with an empty line. */
async function isPdf(content: Blob | string): Promise<boolean> {
  // `atob` needs complete groups of four characters, without counting line breaks.
  const start =
    typeof content === 'string'
      ? atob(content.slice(0, 1400).replace(/\s/g, '').slice(0, 1024))
      : await content.slice(0, 1024).text();
  return start.includes('%PDF');
}

/** Downloads a file. Rejects if it should be a PDF and isn't, such as a message that the PDF isn't ready yet. */
export async function downloadFile(url: string, name: string, contentType?: string): Promise<StoredFile> {
  const content = await download(url);
  if (contentType === pdf && !(await isPdf(content))) throw new Error('Not a PDF');
  return typeof content === 'string' ? writeFile(content, name, contentType) : { name, contentType, content };
}

/** Stores a file that the app has already loaded. */
export async function storeFile(content: File, name: string): Promise<StoredFile> {
  const contentType = content.type || undefined;
  return isNative ? writeFile(await base64Of(content), name, contentType) : { name, contentType, content };
}

const fileOf = ({ name, contentType, content = new Blob() }: StoredFile): File =>
  new File([content], name, { type: contentType ?? content.type });

/**
 * Opens a PDF in a new tab if the browser can show it: otherwise an empty tab would stay beside the download. Other files
 * are always downloaded, because in a tab they could run with the app's rights. A tab's URL stays valid, so that the user
 * can reload or save the file.
 */
function openOrDownload(file: File, allowTab: boolean): void {
  const href = URL.createObjectURL(file);
  const canShow = allowTab && file.type === pdf && navigator.pdfViewerEnabled;
  // `open` returns null if the browser blocks the tab, because the tap was too long ago.
  if (canShow && window.open(href)) return;
  Object.assign(document.createElement('a'), { href, download: file.name }).click();
  setTimeout(() => URL.revokeObjectURL(href), 60_000);
}

/** Opens the file with another app on the phone. Rejects if there is none for it. */
export async function openFile(file: StoredFile): Promise<void> {
  if (file.path) await FileOpener.open({ filePath: file.path, contentType: file.contentType });
  else openOrDownload(fileOf(file), true);
}

/** Resolves when the file was shared. Rejects with "USER_CANCELLED" if the user cancels. */
export async function shareFile(stored: StoredFile): Promise<void> {
  try {
    if (stored.path) {
      await Share.share({ title: stored.name, files: [stored.path] });
      return;
    }
    const file = fileOf(stored);
    // No title, because Safari shares it as a text, and some apps then send only that text.
    const data = { files: [file] };
    if (navigator.canShare?.(data)) await navigator.share(data);
    else openOrDownload(file, false);
  } catch (error) {
    const { name, message } = error as Error;
    if (name === 'AbortError' || message === 'Share canceled') throw new Error('USER_CANCELLED');
    // If the tap was too long ago, the browser doesn't allow sharing: download the file instead.
    if (name !== 'NotAllowedError') throw error;
    openOrDownload(fileOf(stored), false);
  }
}

/**
 * Lets the user choose a file of these types. With `camera`, a phone's browser opens the camera.
 * Returns `undefined` if they close the file chooser.
 */
export function chooseFile(types: string, { camera = false } = {}): Promise<File | undefined> {
  const input = document.createElement('input');
  Object.assign(input, { type: 'file', accept: types, hidden: true });
  if (camera) input.capture = 'environment';
  // Some browsers drop an input that isn't part of the page.
  document.body.append(input);
  const chooserClosed = new AbortController();
  return new Promise<File | undefined>((resolve) => {
    const close = () => resolve(undefined);
    input.onchange = () => resolve(input.files?.[0]);
    input.oncancel = close;
    // Chromium before 113 has no `cancel` event. There, a tap or key on the page means that the chooser was closed. The
    // first second doesn't count, because of double taps.
    if (Number(/Chrome\/(\d+)/.exec(navigator.userAgent)?.[1]) < 113)
      setTimeout(() => {
        for (const event of ['pointerdown', 'keydown'])
          addEventListener(event, close, { capture: true, signal: chooserClosed.signal });
      }, 1000);
    input.click();
  }).finally(() => {
    chooserClosed.abort();
    input.remove();
  });
}
