/*
 * Tests the logic beneath the film screens: read paths, the place and time of a photo, upload
 * retries, the batch, the clip arithmetic and the thinning of a track. The network upload and the
 * video preparation are mocked, and the upload answers a plain 200 unless a test sets another
 * reply.
 */
import { fileSizeOf } from '@/media/mediaPrep';
import { type PickedMedia } from '@/media/pick';
import { NoReply, upload } from '@/platform/network/upload';

import { sendBatch } from './batch';
import { canTrim, clipOf, dragged, newCut } from './clip';
import { flyPoints } from './flyTrack';
import { readPath } from './records';
import { placeFields, uploadRideMedia } from './rideMedia';

// The rest of the module stays real, because the retry test needs the true NoReply class for its
// errors.
jest.mock('@/platform/network/upload', () => ({
  ...jest.requireActual('@/platform/network/upload'),
  upload: jest.fn(),
}));
jest.mock('@/media/mediaPrep', () => ({
  fileSizeOf: jest.fn(),
  // Every compression fails, so a video in the batch test takes the fallback and goes as picked.
  prepVideo: () => Promise.reject(new Error('no encoder')),
}));

const sent = jest.mocked(upload);
beforeEach(() => sent.mockReset().mockResolvedValue({ status: 200, text: '{}' }));
// Here and not at the end of the retry test, so that a failed expectation there does not leave
// fake timers to the tests after it.
afterEach(() => jest.useRealTimers());

test.each([
  [{ rideId: 'r1', day: '2026-05-01' }, '/rides/r1/movie'],
  [{ eventId: 7, day: '2026-05-01' }, '/events/7/movie?day=2026-05-01'],
  [{ eventId: 7 }, '/events/7/movie'],
  [{}, null],
])('the film of %j is read at %s', (owner, path) => {
  expect(readPath(owner, 'movie')).toBe(path);
});

// In turn: the offset is dropped from the original time; DateTime alone gives no time and a
// latitude alone no place; S turns 55.75 negative, while a longitude that is already negative
// stays so under W.
test.each([
  [
    { DateTimeOriginal: '2024:05:01 12:34:56+03', DateTime: '2025:01:01 00:00:00' },
    { takenAt: '2024-05-01T12:34:56' },
  ],
  [{ DateTime: '2024-05-01 12:34:56', GPSLatitude: 55.75 }, {}],
  [
    { GPSLatitude: 55.75, GPSLatitudeRef: 'S', GPSLongitude: -37, GPSLongitudeRef: 'W' },
    { lat: -55.75, lng: -37 },
  ],
])('a photo with %j is placed by %j', (exif, fields) => {
  expect(placeFields(exif)).toEqual(fields);
});

test.each([
  [() => Promise.resolve({ status: 413, text: '' }), 'Файл слишком большой (макс 80 МБ)'],
  [() => Promise.resolve({ status: 400, text: '{"error":"Уже десять"}' }), 'Уже десять'],
  [() => Promise.reject(new NoReply('late')), 'Загрузка не уложилась в 3 минуты'],
  [() => Promise.reject(new NoReply('lost')), 'Сеть оборвалась при загрузке'],
])('an upload is tried three times before it fails (%#)', async (reply, message) => {
  jest.useFakeTimers();
  sent.mockImplementation(reply);
  // The catch is attached at once, so the rejection is already handled when the timers are moved
  // on.
  const end = uploadRideMedia({ rideId: 'r1', asset: { uri: 'file:///a' } }).catch((error) => error.message);
  // One millisecond before the third attempt is due, only two have been made.
  await jest.advanceTimersByTimeAsync(2999);
  expect(sent).toHaveBeenCalledTimes(2);
  await jest.advanceTimersByTimeAsync(1);
  expect(await end).toBe(message);
});

test('a file that is too large does not stop the others, and a video that cannot be compressed goes as it is', async () => {
  // One byte above the limit for 'b'; the others have no known size, which lets them through.
  jest.mocked(fileSizeOf).mockImplementation(async (uri) => (uri === 'b' ? 83_886_081 : null));
  const files = ['a', 'b', 'c'].map((uri) => ({ uri, type: uri === 'c' ? 'video' : 'image' }) as PickedMedia);
  const told: string[] = [];
  expect(await sendBatch({ eventId: 7, day: '2026-05-01' }, files, (text) => told.push(text))).toBe(1);
  // The second file is missing because it is refused before its first percentage is told.
  expect(told).toEqual(['Файл 1 из 3 · 0%', 'Файл 3 из 3 · сжатие…', 'Файл 3 из 3 · 0%']);
  // The second upload is 'c', since 'b' never got that far.
  expect(sent.mock.calls[1]![0].body).toEqual([
    ['file', { uri: 'c', name: 'clip.mp4', type: 'video/mp4' }],
    ['day', '2026-05-01'],
  ]);
});

// From 10–15 in a video of 30 s, a grip at one edge stops where the piece would be 2 or 8 s long;
// the window keeps its 5 s and stops at the ends of the video.
test.each([
  ['end', 99, 10, 18],
  ['end', -99, 10, 12],
  ['start', 99, 13, 15],
  ['start', -99, 7, 15],
  ['window', 99, 25, 30],
  ['window', -99, 0, 5],
] as const)('the %s of a clip dragged by %i s stops at %i–%i', (grip, seconds, start, end) => {
  expect(dragged({ start: 10, end: 15 }, grip, seconds, 30)).toEqual({ start, end });
});

test('a clip is cut anew only when it has moved', () => {
  const video = { id: 1, kind: 'VIDEO', srcUrl: 'a', srcDur: '30', clipStart: '10' };
  // With no stored length the usual 5 s would end at 15, but this source ends at 13. clipOf
  // therefore gives 10–13, and those 3 s differ from 5, so a cut is asked for without any drag.
  const short = { ...video, srcDur: 13 };
  // A shift of 0.04 s is below the 0.05 that counts as a move; 0.06 is above it and is sent
  // rounded to tenths.
  expect(newCut(video, { start: 10.04, end: 15.04 })).toBeNull();
  expect(newCut(video, { start: 10.06, end: 15.06 })).toEqual({ start: 10.1, dur: 5 });
  expect(newCut(short, clipOf(short))).toEqual({ start: 10, dur: 3 });
  expect([2, 2.1].map((srcDur) => canTrim({ ...video, srcDur }))).toEqual([false, true]);
});

// 4800 points give a step of 2: 2400 even ones, the break at 7 and the last one make 2402. 5000
// give a step of 3: 1667 and the same two extras make 1669.
test.each([
  [2400, 2400],
  [4800, 2402],
  [5000, 1669],
])('of %i points with one break the flight gets %i', (length, kept) => {
  const points = Array.from({ length }, (_, i) => ({
    lat: 55.123456,
    lng: i,
    ele: 1.5,
    hr: 90,
    brk: i === 7 ? ('pause' as const) : null,
  }));
  const flown = flyPoints(points);
  expect(flown).toHaveLength(kept);
  // The last point survives whatever the step, with five decimals, a rounded height and no heart
  // rate.
  expect(flown.at(-1)).toEqual({ lat: 55.12346, lng: length - 1, ele: 2 });
  expect(flown.filter(({ brk }) => brk)).toHaveLength(1);
});
