/*
 * Tests picking, uploading and labelling attachments, with the pickers, the media preparation, the
 * upload and the toasts replaced by mocks. The steps in between are the real ones, so a case sets
 * what a mock answers and then looks at the resulting draft, the last toast or the file handed to
 * the upload.
 */
import { sendUnlessStalled } from '@/core/upload';
import { fileSizeOf, prepPhoto, prepVideo } from '@/media/mediaPrep';
import { pickDocument, pickMedia } from '@/media/pick';
import { showToast } from '@/ui/sheets';

import { type ChatAttachmentDraft } from '../records';
import { durationLabel, fileSizeLabel, fileTitle, MB } from './labels';
import { pickFile, pickFromLibrary } from './pick';
import { uploadChatMedia } from './upload';

// Jest lifts these calls above the imports, so the modules under test get the mocks too.
jest.mock('@/core/upload', () => ({ sendUnlessStalled: jest.fn() }));
jest.mock('@/media/mediaPrep', () => ({ fileSizeOf: jest.fn(), prepPhoto: jest.fn(), prepVideo: jest.fn() }));
jest.mock('@/media/pick', () => ({ pickDocument: jest.fn(), pickMedia: jest.fn() }));
jest.mock('@/ui/sheets', () => ({ showToast: jest.fn() }));

const mock = (fn: unknown) => fn as jest.Mock;
const said = () => mock(showToast).mock.calls.at(-1)?.[0].text;

beforeEach(() => {
  jest.resetAllMocks();
  // The reset also removes implementations, so a working upload is set again for each test: it
  // reports half, then answers with a token.
  mock(sendUnlessStalled).mockImplementation(async (_path, _fields, { onProgress }) => {
    onProgress(0.5);
    return { media: { token: 't' } };
  });
});

describe('choosing', () => {
  test.each([
    ['Регламент.PDF', 'application/pdf', 20 * MB, 'file', undefined],
    ['map.png', 'image/png', 90 * MB, 'image', undefined],
    ['big.pdf', null, 20 * MB + 1, undefined, 'Файл больше 20 МБ.'],
    [
      'gpx',
      null,
      1,
      undefined,
      expect.stringMatching(/^Такой файл отправить нельзя\. Можно: pdf, gpx, .*csv\.$/),
    ],
    [
      'race.mov',
      'video/quicktime',
      3072 * MB + 1,
      undefined,
      expect.stringMatching(/^Видео слишком большое/),
    ],
  ])('the document %s', async (fileName, mimeType, fileSize, kind, refusal) => {
    // The rows show that 20 MB is allowed to the byte and binds only plain files, as a picture of
    // 90 MB passes. A bare `gpx` has no dot, hence no extension.
    mock(pickDocument).mockResolvedValue({ uri: 'file:///a', fileName, mimeType, fileSize });
    expect((await pickFile())[0]?.kind).toBe(kind);
    expect(said()).toEqual(refusal);
  });

  test('the library gives no more than the free places, and no video above 5:05', async () => {
    // 305.4 s rounds to 305 and passes, 305.6 s rounds to 306 and is refused. The refused video
    // still uses up one of the three places, so the fourth is not taken.
    const videos = [305_400, 305_600, 1000, 2000].map((duration) => ({ type: 'video', uri: 'v', duration }));
    mock(pickMedia).mockResolvedValue(videos);
    const drafts = await pickFromLibrary(3);
    expect(drafts.map(({ durationS }) => durationS)).toEqual([305, 1]);
    expect(drafts[0]!.lid).not.toBe(drafts[1]!.lid);
    expect(said()).toMatch(/^Видео длиннее пяти минут/);
  });

  test('a picker that fails is told, and gives nothing', async () => {
    mock(pickMedia).mockRejectedValue(new Error('no activity'));
    expect(await pickFromLibrary()).toEqual([]);
    expect(said()).toBe('Не получилось открыть галерею.');
  });
});

describe('uploading', () => {
  const video = { lid: 'l', kind: 'video', uri: 'own', name: 'a.mov', mime: 'video/quicktime' } as const;
  const sentFile = () => mock(sendUnlessStalled).mock.calls[0][1].file;

  test.each([
    ['IMG_0001.HEIC', 'image/heic', { uri: 'made', name: 'IMG_0001.jpg', type: 'image/jpeg' }],
    ['fall.gif', 'image/GIF', { uri: 'own', name: 'fall.gif', type: 'image/GIF' }],
  ])('the picture %s', async (name, mime, file) => {
    // Set for both rows: the GIF going out as `own` shows that the prepared copy is not used for
    // it.
    mock(prepPhoto).mockResolvedValue('made');
    await uploadChatMedia(1, { lid: 'l', kind: 'image', uri: 'own', name, mime });
    expect(sentFile()).toEqual(file);
  });

  test('a video is compressed in the first half of its progress, and its own size no longer counts', async () => {
    mock(prepVideo).mockImplementation(async (_, { onProgress }) => (onProgress(0.5), 'made'));
    const progress: number[] = [];
    await uploadChatMedia(1, { ...video, size: 900 * MB }, (done) => progress.push(done));
    // Half of the compression is 0.5 / 2 = 0.25, and half of the upload is 0.5 + 0.5 / 2 = 0.75.
    expect(progress).toEqual([0.25, 0.75]);
    expect(sentFile()).toEqual({ uri: 'made', name: 'a.mp4', type: 'video/mp4' });
  });

  test('a round video, which was recorded small, is not compressed again', async () => {
    mock(fileSizeOf).mockResolvedValue(3 * MB);
    await uploadChatMedia(1, { ...video, round: true });
    expect([mock(prepVideo).mock.calls, sentFile().uri]).toEqual([[], 'own']);
  });

  test('a video that cannot be compressed goes as it is, up to 200 MB', async () => {
    mock(prepVideo).mockRejectedValue(new Error('no encoder'));
    // `fileSizeOf` has no answer yet, so this refusal rests on the draft's own size; the next
    // upload has none and takes the measured one, exactly at the limit.
    await expect(uploadChatMedia(1, { ...video, size: 200 * MB + 1 })).rejects.toThrow(/больше 200 МБ/);
    mock(fileSizeOf).mockResolvedValue(200 * MB);
    await uploadChatMedia(1, video);
    expect(sentFile().uri).toBe('own');
  });

  test('a reply without a token is a failure', async () => {
    mock(sendUnlessStalled).mockResolvedValue({});
    const draft: ChatAttachmentDraft = { ...video, kind: 'file' };
    await expect(uploadChatMedia(1, draft)).rejects.toThrow('Сервер не принял файл');
  });
});

test('labels', () => {
  // 500 bytes count as a whole kilobyte, and one byte below a megabyte is still written in
  // kilobytes, as 1024.
  expect([0, 500, MB - 1, MB].map(fileSizeLabel)).toEqual(['', '1 КБ', '1024 КБ', '1,0 МБ']);
  expect([0, 65].map(durationLabel)).toEqual(['', '1:05']);
  expect(['%D0%B8%CC%86.pdf', '100%.pdf', null].map(fileTitle)).toEqual(['й.pdf', '100%.pdf', '']);
});
