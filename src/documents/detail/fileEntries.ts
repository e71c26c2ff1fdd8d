import type { MenuEntry } from '@/components/openMenu';
import { choose } from '@/core/dialogs';
import { label, type MessageKey } from '@/i18n';
import {
  type DownloadableFile,
  downloadAndOpenFile,
  downloadAndShareFile,
  shareFileByWhatsApp,
} from '@/services/files';

/** A document as files. */
interface DocumentFiles {
  /** Without an extension. */
  name: string;
  /** Where they are. Who gets which is asked only when there are both. */
  pdf?: string;
  xml?: string | false;
}

type Shared = Parameters<typeof shareFileByWhatsApp>;

/** What can be done with a document's file, for a menu. */
export function fileEntries({ name, pdf = '', xml }: DocumentFiles, kind: Shared[1], record?: Shared[2]) {
  const entry = (
    text: MessageKey,
    question: MessageKey,
    use: (file: DownloadableFile) => Promise<void>,
  ): MenuEntry => ({
    text: label(text),
    async open() {
      const chosen = xml ? await choose({ message: label(question), answers: ['XML', 'PDF'] }) : 'PDF';
      if (chosen === 'XML' && xml) await use({ name: `${name}.xml`, url: xml, type: 'xml' });
      if (chosen === 'PDF') await use({ name: `${name}.pdf`, url: pdf, type: 'pdf' });
    },
  });
  return [
    entry('download', 'whatTypeOfDocumentDoYouWantToDownload', downloadAndOpenFile),
    entry('share', 'whatTypeOfDocumentDoYouWantToShare', downloadAndShareFile),
    entry('sendByWhatsapp', 'whatTypeOfDocumentDoYouWantToShare', (file) =>
      shareFileByWhatsApp(file, kind, record),
    ),
  ];
}
