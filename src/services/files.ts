import { trackAppEstimateShared, trackAppInvoiceShared, trackWhatsappInvoiceUsed } from '@/core/analytics';
import { confirm, presentAlert } from '@/core/dialogs';
import { withLoading } from '@/core/loading';
import { settings } from '@/core/settings';
import { downloadFile, openFile, shareFile, type StoredFile, storeFile } from '@/device/files';
import { openOutsidePage } from '@/device/outsidePages';
import { label } from '@/i18n';

export interface DownloadableFile {
  /** With its extension. The file is stored and shared under this name. */
  name: string;
  url: string;
  type: string;
  /** A file that was added in a form, and needs no download. */
  content?: File;
}

type SharedInvoice = Parameters<typeof trackAppInvoiceShared>[0];
type SharedKind = 'invoice' | 'estimate' | 'remission' | 'expense';

const contentTypes: Record<string, string> = { pdf: 'application/pdf', xml: 'application/xml' };

/** Removes path separators and control characters, because names contain document numbers, which are untrusted text. */
export const fileNameOf = (name: string): string => name.replace(/[/\\\p{Cc}]/gu, '');

/** Encodes spaces and accents, but leaves the URLs of XML files unchanged. */
export function urlOf({ url, type }: Pick<DownloadableFile, 'url' | 'type'>): string {
  const { protocol, href } = new URL(url);
  if (!/^https?:$/.test(protocol)) throw new Error(`Not a web address: ${protocol}`);
  return type === 'xml' ? url : href;
}

const showFailure = () => presentAlert(label('anErrorHasOccurredDownloadingTheFileTryAgain'));

/** Stores the file on the device. If that fails, shows an alert and returns `undefined`. */
async function download(
  file: DownloadableFile,
  loadingKey: 'downloading' | 'loading',
): Promise<StoredFile | undefined> {
  try {
    return await withLoading(loadingKey, async () => {
      const name = fileNameOf(file.name);
      if (file.content) return storeFile(file.content, name);
      return downloadFile(urlOf(file), name, contentTypes[file.type]);
    });
  } catch {
    await showFailure();
    return undefined;
  }
}

const pdfReader = 'Adobe Acrobat Reader App';

/** Advice for users without an app that can open the file, by file type. */
const showAdvice: Record<string, () => Promise<void>> = {
  async pdf() {
    const text = label('rememberThatYouHaveInstalledAnApplicationToViewAndPrintYourInvoicesInPDFWeRecommend');
    const wantsReader = await confirm({
      message: `${text}: ${pdfReader}.`,
      no: label('accept'),
      yes: pdfReader,
    });
    if (wantsReader) await openOutsidePage(settings.pdfReaderPage);
  },
  async xml() {
    await presentAlert(label('rememberThatYouMustHaveAnApplicationInstalledToViewXMLFilesWeRecommend'));
  },
};

export async function downloadAndOpenFile(file: DownloadableFile): Promise<void> {
  const stored = await download(file, 'downloading');
  if (stored) await openFile(stored).catch(showAdvice[file.type] ?? showFailure);
}

/** `error` is empty if the file was shared. */
type TrackShare = (error: string) => void;

async function share(file: DownloadableFile, track?: TrackShare): Promise<void> {
  const stored = await download(file, 'loading');
  if (!stored) return;
  try {
    await shareFile(stored);
  } catch (error) {
    const { message } = error as Error;
    if (message) track?.(message);
    if (message !== 'USER_CANCELLED') await showFailure();
    return;
  }
  // Counts all shared files, in spite of its name.
  trackWhatsappInvoiceUsed();
  track?.('');
}

export const downloadAndShareFile = (file: DownloadableFile): Promise<void> => share(file);

/** Like `downloadAndShareFile`, but also tracks an event for invoices and estimates. */
export function shareFileByWhatsApp(
  file: DownloadableFile,
  kind: SharedKind,
  invoice?: SharedInvoice,
): Promise<void> {
  const trackers: Partial<Record<SharedKind, TrackShare>> = {
    invoice: (error) => trackAppInvoiceShared(invoice, 'normal', error, [], 'whatsapp'),
    estimate: (error) => trackAppEstimateShared('whatsapp', error),
  };
  return share(file, trackers[kind]);
}
