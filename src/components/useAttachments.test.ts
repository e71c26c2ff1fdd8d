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

const refusal = new Error('Too large.', { cause: new ServiceError('/', 400) });

const upload = vi.fn<(file: File, id: Id) => Promise<string | undefined>>(({ name }) =>
  name === 'bad.png'
    ? Promise.reject(refusal)
    : Promise.resolve(name === 'untold.png' ? undefined : `/${name}`),
);

const open = (options: { many?: boolean; uploadTo?: Id }) =>
  effectScope().run(() => useAttachments({ upload, ...options }))!;

beforeEach(() => void vi.clearAllMocks());

async function choose(files: ReturnType<typeof useAttachments>, file: File | undefined): Promise<void> {
  vi.mocked(chooseFile).mockResolvedValueOnce(file);
  await files.attachFile();
}

const named = (name: string, size = 1) => new File([new Uint8Array(size)], name);

test.each([
  ['a.b.JPG', 'image'],
  ['a.jpeg', 'image'],
  ['a.png', 'image'],
  ['a.PDF', 'pdf'],
  ['pdf', 'file'],
  ['a.png.exe', 'file'],
])('%s counts as %s', (name, type) => expect(fileType(name)).toBe(type));

test('a form holds one file or all of them, and uploads them once there is a record', async () => {
  const one = open({});
  const all = open({ many: true });
  for (const files of [one, all]) {
    files.startWith([{ name: 'stored.png', url: '/stored.png' }]);
    await choose(files, named('bad.png'));
    vi.mocked(takePhoto).mockResolvedValueOnce(named('1.jpeg'));
    await files.attachPhoto();
    await choose(files, undefined);
  }
  expect(one.attachments.map(({ name }) => name)).toEqual(['1.jpeg']);
  expect(all.attachments.map(({ name }) => name)).toEqual(['1.jpeg', 'bad.png', 'stored.png']);
  expect(all.names).toEqual(['1.jpeg', 'bad.png']);
  expect(upload).not.toHaveBeenCalled();

  await one.uploadHeld(7);
  await all.uploadHeld(7);
  expect(upload.mock.calls.map(([file, id]) => `${file.name} ${id}`)).toEqual([
    '1.jpeg 7',
    'bad.png 7',
    '1.jpeg 7',
  ]);
});

test('files that are too large or can’t be read are refused', async () => {
  const files = open({ many: true });
  await choose(files, named('fits.pdf', 2_000_000));
  expect(presentAlert).not.toHaveBeenCalled();
  await choose(files, named('large.pdf', 2_000_001));
  const gone = named('gone.pdf');
  gone.arrayBuffer = () => Promise.reject(new Error('NotReadableError'));
  await choose(files, gone);
  expect(presentAlert).toHaveBeenCalledTimes(2);
  expect(files.names).toEqual(['fits.pdf']);
});

test('a detail uploads each file at once and lists it when it is stored', async () => {
  const files = open({ uploadTo: 7 });
  files.startWith([{ name: 'old.png', url: '/old.png' }]);
  await choose(files, named('new.png'));
  await choose(files, named('bad.png'));
  await choose(files, named('untold.png'));
  expect(files.names).toEqual([]);
  expect(files.attachments).toEqual([
    { name: 'untold.png', url: expect.stringMatching(/^blob:/) as string, file: expect.any(File) as File },
    { name: 'new.png', url: '/new.png' },
    { name: 'old.png', url: '/old.png' },
  ]);
  expect(confirm).toHaveBeenCalledOnce();
});
