import { trackAppEstimateShared, trackAppInvoiceShared, trackWhatsappInvoiceUsed } from '@/core/analytics';
import { confirm, presentAlert } from '@/core/dialogs';
import { withLoading } from '@/core/loading';
import { settings } from '@/core/settings';
import { downloadFile, openFile, shareFile, storeFile, type StoredFile } from '@/device/files';
import { openOutsidePage } from '@/device/outsidePages';
import { label } from '@/i18n';

/** A file of a document, as the screens describe it. */
export interface DownloadableFile {
  /** With its extension; the file is kept and shared under it. */
  name: string;
  url: string;
  type: string;
  /** There without a download, as a form holds it. */
  content?: File;
}

type SharedInvoice = Parameters<typeof trackAppInvoiceShared>[0];
type SharedKind = 'invoice' | 'estimate' | 'remission' | 'expense';

const contentTypes: Record<string, string> = { pdf: 'application/pdf', xml: 'application/xml' };

/** Document numbers come from outside: they may neither name a folder nor hide what follows. */
export const fileNameOf = (name: string): string => name.replace(/[/\\\p{Cc}]/gu, '');

/** XML addresses are used as they stand, others may hold blanks and accents. */
export function addressOf({ url, type }: Pick<DownloadableFile, 'url' | 'type'>): string {
  const { protocol, href } = new URL(url);
  if (!/^https?:$/.test(protocol)) throw new Error(`Not a web address: ${protocol}`);
  return type === 'xml' ? url : href;
}

const tellFailure = () => presentAlert(label('anErrorHasOccurredDownloadingTheFileTryAgain'));

/** The file as the device has it now; nothing when that failed and has been told. */
async function download(
  file: DownloadableFile,
  busyKey: 'downloading' | 'loading',
): Promise<StoredFile | undefined> {
  try {
    return await withLoading(busyKey, async () => {
      const name = fileNameOf(file.name);
      if (file.content) return storeFile(file.content, name);
      return downloadFile(addressOf(file), name, contentTypes[file.type]);
    });
  } catch {
    await tellFailure();
    return undefined;
  }
}

const pdfReader = 'Adobe Acrobat Reader App';

/** What to say when the device has no app for a file. */
const advice: Record<string, () => Promise<void>> = {
  async pdf() {
    const text = label('rememberThatYouHaveInstalledAnApplicationToViewAndPrintYourInvoicesInPDFWeRecommend');
    const toStore = await confirm({ message: `${text}: ${pdfReader}.`, no: label('accept'), yes: pdfReader });
    if (toStore) await openOutsidePage(settings.pdfReaderPage);
  },
  async xml() {
    await presentAlert(label('rememberThatYouMustHaveAnApplicationInstalledToViewXMLFilesWeRecommend'));
  },
};

export async function downloadAndOpenFile(file: DownloadableFile): Promise<void> {
  const stored = await download(file, 'downloading');
  if (stored) await openFile(stored).catch(advice[file.type] ?? tellFailure);
}

type Report = (error: string) => void;

async function share(file: DownloadableFile, report?: Report): Promise<void> {
  const stored = await download(file, 'loading');
  if (!stored) return;
  try {
    await shareFile(stored);
  } catch (error) {
    const { message } = error as Error;
    if (message) report?.(message);
    if (message !== 'USER_CANCELLED') await tellFailure();
    return;
  }
  trackWhatsappInvoiceUsed();
  report?.('');
}

export const downloadAndShareFile = (file: DownloadableFile): Promise<void> => share(file);

/** The same share sheet; only what is reported differs. */
export function shareFileByWhatsApp(
  file: DownloadableFile,
  kind: SharedKind,
  invoice?: SharedInvoice,
): Promise<void> {
  const reports: Partial<Record<SharedKind, Report>> = {
    invoice: (error) => trackAppInvoiceShared(invoice, 'normal', error, [], 'whatsapp'),
    estimate: (error) => trackAppEstimateShared('whatsapp', error),
  };
  return share(file, reports[kind]);
}
