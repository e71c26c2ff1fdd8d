import { FileOpener } from '@capacitor-community/file-opener';
import { Directory, Filesystem } from '@capacitor/filesystem';
import { Share } from '@capacitor/share';
import { base64Of, download } from './http';
import { isNative } from './platform';

/** A downloaded file. The phone has it at a local address, a browser holds its content. */
export interface StoredFile {
  name: string;
  /** Found out from the name where it is missing. */
  contentType?: string;
  path?: string;
  content?: Blob;
}

/** Keeps content in the app's own folder: others read only what they are handed. One of the same name is replaced. */
async function write(data: string, name: string, contentType?: string): Promise<StoredFile> {
  const { uri } = await Filesystem.writeFile({ path: name, directory: Directory.Data, data });
  return { name, contentType, path: uri };
}

const pdf = 'application/pdf';

/** Some begin with an empty line or the like, and open all the same. A text of Base64 is read in groups of four. */
async function isPdf(content: Blob | string): Promise<boolean> {
  const start =
    typeof content === 'string'
      ? atob(content.slice(0, 1400).replace(/\s/g, '').slice(0, 1024))
      : await content.slice(0, 1024).text();
  return start.includes('%PDF');
}

/** Fails where something else comes in place of a PDF, such as a word that it isn't ready yet. */
export async function downloadFile(url: string, name: string, contentType?: string): Promise<StoredFile> {
  const content = await download(url);
  if (contentType === pdf && !(await isPdf(content))) throw new Error('Not a PDF');
  return typeof content === 'string' ? write(content, name, contentType) : { name, contentType, content };
}

/** For a file that the app holds already. */
export async function storeFile(content: File, name: string): Promise<StoredFile> {
  const contentType = content.type || undefined;
  return isNative ? write(await base64Of(content), name, contentType) : { name, contentType, content };
}

const fileOf = ({ name, contentType, content = new Blob() }: StoredFile): File =>
  new File([content], name, { type: contentType ?? content.type });

/**
 * Opens a tab for a PDF, if the browser can show one: an empty tab would stay beside the download.
 * Anything else could run as a page of the app's own. The tab needs the address to reload or save the file.
 */
function offerFile(file: File, inTab: boolean): void {
  const href = URL.createObjectURL(file);
  // A tab that opens long after the tap may be blocked.
  const isShown = inTab && file.type === pdf && navigator.pdfViewerEnabled;
  if (isShown && window.open(href)) return;
  Object.assign(document.createElement('a'), { href, download: file.name }).click();
  setTimeout(() => URL.revokeObjectURL(href), 60_000);
}

/** Shows the file with an app of the device. Fails when there is none for it. */
export async function openFile(file: StoredFile): Promise<void> {
  if (file.path) await FileOpener.open({ filePath: file.path, contentType: file.contentType });
  else offerFile(fileOf(file), true);
}

/** Settles when the file was passed on. Fails with "USER_CANCELLED" when the user thought better of it. */
export async function shareFile(stored: StoredFile): Promise<void> {
  try {
    if (stored.path) {
      await Share.share({ title: stored.name, files: [stored.path] });
      return;
    }
    const file = fileOf(stored);
    // Safari makes a text of a title, and some apps then send that alone.
    const data = { files: [file] };
    if (navigator.canShare?.(data)) await navigator.share(data);
    else offerFile(file, false);
  } catch (error) {
    const { name, message } = error as Error;
    if (name === 'AbortError' || message === 'Share canceled') throw new Error('USER_CANCELLED');
    // The browser lets nobody share long after the tap.
    if (name !== 'NotAllowedError') throw error;
    offerFile(fileOf(stored), false);
  }
}

/**
 * Lets the user choose a file of these types, or take a picture on a phone's browser with `camera`.
 * Nothing when they close the chooser.
 */
export function chooseFile(types: string, { camera = false } = {}): Promise<File | undefined> {
  const input = document.createElement('input');
  Object.assign(input, { type: 'file', accept: types, hidden: true });
  if (camera) input.capture = 'environment';
  // Some browsers forget an input that isn't part of the page.
  document.body.append(input);
  const end = new AbortController();
  return new Promise<File | undefined>((resolve) => {
    const close = () => resolve(undefined);
    input.onchange = () => resolve(input.files?.[0]);
    input.oncancel = close;
    // Chromium below 113 says nothing: who uses the page again has closed the chooser, but for a hasty second tap.
    if (Number(/Chrome\/(\d+)/.exec(navigator.userAgent)?.[1]) < 113)
      setTimeout(() => {
        for (const use of ['pointerdown', 'keydown'])
          addEventListener(use, close, { capture: true, signal: end.signal });
      }, 1000);
    input.click();
  }).finally(() => {
    end.abort();
    input.remove();
  });
}
