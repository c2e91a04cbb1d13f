import { AppState } from 'react-native';

import { videoFiles } from '@/platform/media/videoFiles';
import { errorText } from '@/ui/sheets/errorText';

import { safeFileName } from './fileName';
import { prepPhoto, prepVideo, withoutPlace } from './mediaPrep';

const MB = 1024 * 1024;
const mockBytes: Record<string, number> = {
  'small.jpg': MB / 2,
  'wide.jpg': MB / 2,
  'heavy.jpg': 4 * MB,
  'small.heic': MB / 2,
  'made.mp4': 20 * MB,
};
jest.mock('@/platform/media/mediaFiles', () => ({
  fileSizeOf: async (uri: string) => mockBytes[uri] ?? null,
}));
jest.mock('@/platform/media/photos', () => ({
  photoSize: async (uri: string) => ({ width: uri === 'wide.jpg' ? 4000 : 1600, height: 1200 }),
  saveJpeg: async (uri: string) => {
    if (uri === 'broken.heic') throw new Error('Could not decode the image');
    return 'made.jpg';
  },
}));
jest.mock('@/platform/media/videoFiles', () => ({ videoFiles: { canCompress: () => true } }));

/** A compression that the test brings to its end. */
function compression() {
  const run = { stopped: false, tell: (_: number) => {}, end: () => {}, fail: () => {} };
  videoFiles.compress = (_uri, _side, onProgress) => ({
    result: new Promise((resolve, reject) => {
      Object.assign(run, {
        tell: onProgress,
        end: () => resolve('made.mp4'),
        fail: () => reject(new Error('codec')),
      });
    }),
    stop: () => void (run.stopped = true),
  });
  return run;
}

test.each([
  ['small.jpg', 'small.jpg'],
  ['wide.jpg', 'made.jpg'],
  ['heavy.jpg', 'made.jpg'],
  ['small.heic', 'made.jpg'],
  ['unreadable.jpg', 'made.jpg'],
])('the photo %s is sent as %s', async (picked, sent) => {
  expect(await prepPhoto(picked)).toBe(sent);
});

test('a photo that cannot be read says so in the rider’s language', async () => {
  const failure: unknown = await prepPhoto('broken.heic').catch((error) => error);
  expect((failure as Error).message).toBe('Не удалось подготовить фото — выберите другое.');
  await expect(withoutPlace('broken.heic')).rejects.toEqual(failure);
  expect(errorText(failure, 'загрузить значок')).toMatch(/^Не удалось загрузить значок: не удалось подгот/);
});

test.each([
  ['a heavy video is compressed', 100 * MB, 60, 'made.mp4'],
  ['so is one of unknown size', null, null, 'made.mp4'],
  ['a lean one stays', 30 * MB, 300, 'clip.mov'],
  ['one that would grow stays', 16 * MB, 10, 'clip.mov'],
])('%s', async (_, sizeBytes, durationSec, sent) => {
  const run = compression();
  const prepared = prepVideo('clip.mov', { sizeBytes, durationSec });
  run.end();
  expect(await prepared).toBe(sent);
});

test('a stop gives the original back at once, and the progress only ever rises', async () => {
  const run = compression();
  const abortRef = { current: null as (() => void) | null };
  const told: number[] = [];
  const prepared = prepVideo('clip.mov', { abortRef, onProgress: (p) => told.push(p) });
  [0.2, 0.1, 0.5].forEach(run.tell);
  abortRef.current!();
  expect(await prepared).toBe('clip.mov');
  run.tell(0.6);
  run.fail();
  expect([told, run.stopped, abortRef.current]).toEqual([[0.2, 0.5], true, null]);
});

test('a failure rejects; in the background it means that the time is up', async () => {
  const run = compression();
  const onExpired = jest.fn();
  const inFront = prepVideo('clip.mov', { onExpired });
  run.fail();
  await expect(inFront).rejects.toThrow('codec');

  AppState.currentState = 'background';
  const behind = prepVideo('clip.mov', { onExpired });
  run.fail();
  expect(await behind).toBe('clip.mov');
  expect(onExpired).toHaveBeenCalledTimes(1);
});

test.each([
  ['Трек: день 1.gpx', 'Трек_ день 1.gpx'],
  ['../../tracks/pending/1.json', '.._.._tracks_pending_1.json'],
  ['..', 'file'],
  [null, 'file'],
  ['half \ud83d.pdf', 'half _.pdf'],
  [`${'я'.repeat(200)}.pdf`, `${'я'.repeat(60)}.pdf`],
])('a file wanted as %j is named %j', (wanted, name) => {
  expect(safeFileName(wanted)).toBe(name);
});
