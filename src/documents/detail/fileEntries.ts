import type { MenuEntry } from '@/components/openMenu';
import { choose } from '@/core/dialogs';
import { label, type MessageKey } from '@/i18n';
import {
  type DownloadableFile,
  downloadAndOpenFile,
  downloadAndShareFile,
  shareFileByWhatsApp,
} from '@/services/files';

interface DocumentFiles {
  /** Without an extension. */
  name: string;
  /** URLs. If there are both, the user chooses one. */
  pdf?: string;
  xml?: string | false;
}

type WhatsAppParameters = Parameters<typeof shareFileByWhatsApp>;

/** The menu entries for a document's files. `kind` and `invoice` are only for analytics. */
export function fileEntries(
  { name, pdf = '', xml }: DocumentFiles,
  kind: WhatsAppParameters[1],
  invoice?: WhatsAppParameters[2],
) {
  const entry = (
    text: MessageKey,
    question: MessageKey,
    use: (file: DownloadableFile) => Promise<void>,
  ): MenuEntry => ({
    text: label(text),
    async run() {
      const chosen = xml ? await choose({ message: label(question), answers: ['XML', 'PDF'] }) : 'PDF';
      if (chosen === 'XML' && xml) await use({ name: `${name}.xml`, url: xml, type: 'xml' });
      if (chosen === 'PDF') await use({ name: `${name}.pdf`, url: pdf, type: 'pdf' });
    },
  });
  return [
    entry('download', 'whatTypeOfDocumentDoYouWantToDownload', downloadAndOpenFile),
    entry('share', 'whatTypeOfDocumentDoYouWantToShare', downloadAndShareFile),
    entry('sendByWhatsapp', 'whatTypeOfDocumentDoYouWantToShare', (file) =>
      shareFileByWhatsApp(file, kind, invoice),
    ),
  ];
}
