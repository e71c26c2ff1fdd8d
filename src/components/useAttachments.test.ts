/*
 * Tests the attachments of a record in both modes: a form, which collects files and uploads them
 * once there is an id, and a detail page with `uploadTo`, which uploads at once. Camera, file
 * chooser and dialogs are mocked. `upload` answers by file name, so a test picks success, failure
 * or a missing URL through the name it uses.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { effectScope } from 'vue';
import { ServiceError } from '@/core/api';
import type { Id } from '@/core/company';
import { confirm, presentAlert } from '@/core/dialogs';
import { takePhoto } from '@/device/camera';
import { chooseFile } from '@/device/files';
import { fileType, useAttachments } from './useAttachments';

vi.mock('@/device/camera');
vi.mock('@/device/files');
vi.mock('@/core/dialogs', () => ({
  presentAlert: vi.fn(),
  confirm: vi.fn(() => Promise.resolve(false)),
}));

const uploadError = new Error('Too large.', { cause: new ServiceError('/', 400) });

const upload = vi.fn<(file: File, id: Id) => Promise<string | undefined>>(({ name }) =>
  name === 'bad.png'
    ? Promise.reject(uploadError)
    : Promise.resolve(name === 'no-url.png' ? undefined : `/${name}`),
);

/**
 * `useAttachments` registers a cleanup with `onScopeDispose`, which needs an active effect scope.
 * `run` has no result in a stopped scope, hence the `!`.
 */
const open = (options: { many?: boolean; uploadTo?: Id }) =>
  effectScope().run(() => useAttachments({ upload, ...options }))!;

beforeEach(() => void vi.clearAllMocks());

async function choose(files: ReturnType<typeof useAttachments>, file: File | undefined): Promise<void> {
  vi.mocked(chooseFile).mockResolvedValueOnce(file);
  await files.attachFile();
}

const fileNamed = (name: string, size = 1) => new File([new Uint8Array(size)], name);

test.each([
  ['a.b.JPG', 'image'],
  ['a.jpeg', 'image'],
  ['a.png', 'image'],
  ['a.PDF', 'pdf'],
  ['pdf', 'file'],
  ['a.png.exe', 'file'],
])('%s counts as %s', (name, type) => expect(fileType(name)).toBe(type));

test('a form keeps one file or several, and uploads them only after the record is saved', async () => {
  const single = open({});
  const many = open({ many: true });
  // The steps are a stored file, bad.png, a photo, and a cancelled choice, which changes nothing.
  // A new file goes to the front of `many` but replaces the only one in `single`, which therefore
  // ends with the photo alone.
  for (const files of [single, many]) {
    files.startWith([{ name: 'stored.png', url: '/stored.png' }]);
    await choose(files, fileNamed('bad.png'));
    vi.mocked(takePhoto).mockResolvedValueOnce(fileNamed('1.jpeg'));
    await files.attachPhoto();
    await choose(files, undefined);
  }
  expect(single.list.map(({ name }) => name)).toEqual(['1.jpeg']);
  expect(many.list.map(({ name }) => name)).toEqual(['1.jpeg', 'bad.png', 'stored.png']);
  expect(many.pendingNames).toEqual(['1.jpeg', 'bad.png']);
  expect(upload).not.toHaveBeenCalled();

  await single.uploadPending(7);
  await many.uploadPending(7);
  // The first call is from `single`. `many` lists its files newest first but uploads them in the
  // order of choice, and goes on after bad.png has failed.
  expect(upload.mock.calls.map(([file, id]) => `${file.name} ${id}`)).toEqual([
    '1.jpeg 7',
    'bad.png 7',
    '1.jpeg 7',
  ]);
});

test('files that are too large or can’t be read are refused', async () => {
  const files = open({ many: true });
  // The limit is inclusive: 2,000,000 bytes pass, and one more is refused.
  await choose(files, fileNamed('fits.pdf', 2_000_000));
  expect(presentAlert).not.toHaveBeenCalled();
  await choose(files, fileNamed('large.pdf', 2_000_001));
  const deletedFile = fileNamed('deleted.pdf');
  // This file is small enough, so the second alert comes from the failed attempt to copy its
  // content.
  deletedFile.arrayBuffer = () => Promise.reject(new Error('NotReadableError'));
  await choose(files, deletedFile);
  expect(presentAlert).toHaveBeenCalledTimes(2);
  expect(files.pendingNames).toEqual(['fits.pdf']);
});

test('a detail page uploads each file at once, and shows it after the upload', async () => {
  const files = open({ uploadTo: 7 });
  files.startWith([{ name: 'old.png', url: '/old.png' }]);
  await choose(files, fileNamed('new.png'));
  await choose(files, fileNamed('bad.png'));
  await choose(files, fileNamed('no-url.png'));
  expect(files.pendingNames).toEqual([]);
  // no-url.png was uploaded but got no URL, so it is shown from its local copy and still isn't
  // pending. bad.png is missing because its upload failed and the mocked `confirm` answers no.
  expect(files.list).toEqual([
    { name: 'no-url.png', url: expect.stringMatching(/^blob:/) as string, file: expect.any(File) as File },
    { name: 'new.png', url: '/new.png' },
    { name: 'old.png', url: '/old.png' },
  ]);
  // Asks whether to upload bad.png again.
  expect(confirm).toHaveBeenCalledOnce();
});
