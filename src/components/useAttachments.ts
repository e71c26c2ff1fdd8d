import { onScopeDispose, shallowRef } from 'vue';
import type { Id } from '@/core/company';
import { presentAlert } from '@/core/dialogs';
import { withLoading } from '@/core/loading';
import { ignoreWhileBusy } from '@/core/tapGuards';
import { uploadEach } from '@/core/uploadEach';
import { takePhoto } from '@/device/camera';
import { chooseFile } from '@/device/files';
import { label } from '@/i18n';

/** A file that belongs to a record, or will once that is saved. */
export interface Attachment {
  name: string;
  url: string;
  /** The phone's own copy: held until the record is saved, or shown where nobody knows the stored one's address. */
  file?: File;
}

interface AttachmentOptions {
  /** Stores one file with the record and gives its address, if the service tells it. */
  upload: (file: File, id: Id) => Promise<string | undefined>;
  /** Holds several files; otherwise a new one takes the place of the last. */
  many?: boolean;
  /** The record on show, which gets each file as soon as it is chosen. */
  uploadTo?: Id;
}

const types = 'image/png,image/jpeg,application/pdf';
const sizeLimit = 2_000_000;

/** By the end of the name, in whatever case. */
export function fileType(name: string): 'image' | 'pdf' | 'file' {
  if (/\.(jpe?g|png)$/i.test(name)) return 'image';
  return /\.pdf$/i.test(name) ? 'pdf' : 'file';
}

async function chooseAttachment(): Promise<File | undefined> {
  const file = await chooseFile(types);
  if (!file || file.size <= sizeLimit) return file;
  await presentAlert(label('fileCouldNotBeChargedBecauseItsSizeIsGreaterThan2MB'));
  return undefined;
}

const local = (file: File): Attachment => ({ name: file.name, url: URL.createObjectURL(file), file });

/** A file from a cloud folder may be gone when the record is saved. */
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
  const held = (): File[] =>
    uploadTo === undefined ? attachments.value.flatMap(({ file }) => file ?? []) : [];

  function show(next: readonly Attachment[]): void {
    for (const attachment of attachments.value)
      if (attachment.file && !next.includes(attachment)) URL.revokeObjectURL(attachment.url);
    attachments.value = next;
  }

  onScopeDispose(() => show([]));

  async function add(file: File): Promise<void> {
    if (uploadTo === undefined) {
      show([local(file), ...(many ? attachments.value : [])]);
      return;
    }
    for (const url of await uploadEach([file], () => upload(file, uploadTo)))
      show([url ? { name: file.name, url } : local(file), ...attachments.value]);
  }

  const attach = ignoreWhileBusy(async (pick: () => Promise<File | undefined>) => {
    const picked = await pick();
    const file = picked && (await copyOf(picked));
    if (file) await add(file);
  });

  return {
    get attachments() {
      return attachments.value;
    },
    /** Of the files held: a form has changed once there are any. */
    get names(): string[] {
      return held().map(({ name }) => name);
    },
    attachPhoto: () => attach(takePhoto),
    attachFile: () => attach(chooseAttachment),
    /** Begins anew, with the files that the record has already. */
    startWith(stored: readonly Attachment[] = []): void {
      show(stored.map(({ name, url }) => ({ name, url })));
    },
    /** Uploads what is held, the newest last, as if each had been attached to the record at once. */
    uploadHeld: (id: Id) =>
      uploadEach(
        held().reverse(),
        (file) => upload(file, id),
        // The single file of a record is its picture.
        many ? undefined : 'AnErrorOccurredOnLoadingImagesPleaseTryAgain',
      ),
  };
}

export type Attachments = ReturnType<typeof useAttachments>;
