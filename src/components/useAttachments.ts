import { onScopeDispose, shallowRef } from 'vue';
import type { Id } from '@/core/company';
import { presentAlert } from '@/core/dialogs';
import { withLoading } from '@/core/loading';
import { ignoreWhileBusy } from '@/core/tapGuards';
import { uploadEach } from '@/core/uploadEach';
import { takePhoto } from '@/device/camera';
import { chooseFile } from '@/device/files';
import { label } from '@/i18n';

/** A file of a record. In a form, new files are uploaded after the record is saved. */
export interface Attachment {
  name: string;
  url: string;
  /** The local copy of a file that isn't uploaded yet, or whose URL the service hasn't returned. */
  file?: File;
}

interface AttachmentOptions {
  /** Uploads a file to a record. Resolves with its URL, if the service returns one. */
  upload: (file: File, id: Id) => Promise<string | undefined>;
  /** In a form: keeps all chosen files, instead of only the newest. */
  many?: boolean;
  /** The id of a stored record, to which each file is uploaded at once. */
  uploadTo?: Id;
}

const acceptedTypes = 'image/png,image/jpeg,application/pdf';
const maxBytes = 2_000_000;

export function fileType(name: string): 'image' | 'pdf' | 'file' {
  if (/\.(jpe?g|png)$/i.test(name)) return 'image';
  return /\.pdf$/i.test(name) ? 'pdf' : 'file';
}

async function chooseAttachment(): Promise<File | undefined> {
  const file = await chooseFile(acceptedTypes);
  if (!file || file.size <= maxBytes) return file;
  await presentAlert(label('fileCouldNotBeChargedBecauseItsSizeIsGreaterThan2MB'));
  return undefined;
}

const localAttachment = (file: File): Attachment => ({
  name: file.name,
  url: URL.createObjectURL(file),
  file,
});

/** Copies the file, because one from a cloud folder may be gone when the record is saved. */
async function copyOf(file: File): Promise<File | undefined> {
  try {
    const content = await withLoading('loading', () => file.arrayBuffer());
    return new File([content], file.name, { type: file.type });
  } catch {
    await presentAlert(label('anErrorHasOccurredReadingTheFileCanTheyAreUsingAnotherApplicationTryAgain'));
    return undefined;
  }
}

/** The files of a record, newest first. `AttachmentsCard` shows them and lets the user add more. */
export function useAttachments({ upload, many, uploadTo }: AttachmentOptions) {
  const attachments = shallowRef<readonly Attachment[]>([]);
  const pendingFiles = (): File[] =>
    uploadTo === undefined ? attachments.value.flatMap(({ file }) => file ?? []) : [];

  function setAttachments(newAttachments: readonly Attachment[]): void {
    for (const attachment of attachments.value)
      if (attachment.file && !newAttachments.includes(attachment)) URL.revokeObjectURL(attachment.url);
    attachments.value = newAttachments;
  }

  onScopeDispose(() => setAttachments([]));

  async function add(file: File): Promise<void> {
    if (uploadTo === undefined) {
      setAttachments([localAttachment(file), ...(many ? attachments.value : [])]);
      return;
    }
    // There is one response, or none if the upload has failed.
    for (const url of await uploadEach([file], () => upload(file, uploadTo)))
      setAttachments([url ? { name: file.name, url } : localAttachment(file), ...attachments.value]);
  }

  const attach = ignoreWhileBusy(async (pick: () => Promise<File | undefined>) => {
    const picked = await pick();
    const file = picked && (await copyOf(picked));
    if (file) await add(file);
  });

  return {
    get list() {
      return attachments.value;
    },
    /** The names of files that aren't uploaded yet, which count as unsaved changes. */
    get pendingNames(): string[] {
      return pendingFiles().map(({ name }) => name);
    },
    attachPhoto: () => attach(takePhoto),
    attachFile: () => attach(chooseAttachment),
    /** Resets the list to the stored files of the record. */
    startWith(stored: readonly Attachment[] = []): void {
      setAttachments(stored.map(({ name, url }) => ({ name, url })));
    },
    /** Uploads the new files in the order in which they were chosen. */
    uploadPending: (id: Id) =>
      uploadEach(
        pendingFiles().reverse(),
        (file) => upload(file, id),
        // A single file is an item's picture, for which the alert has its own text.
        many ? undefined : 'AnErrorOccurredOnLoadingImagesPleaseTryAgain',
      ),
  };
}

export type Attachments = ReturnType<typeof useAttachments>;
