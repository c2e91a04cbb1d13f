/*
 * Tests `useShooting` without a real camera, and the small conversions in `capture`. The
 * permission questions and the file size are mocked, and `openCamera` puts a fake pane into the
 * hook's ref where a mounted camera would put itself. Fake timers then drive the recording's
 * clock, and the shared `calls` show what reached the caller.
 */
import { act, renderHook } from '@testing-library/react-native';

import { camera } from '@/platform/camera/camera';
import { type Video } from '@/platform/camera/camera.types';
import { fileSizeOf } from '@/platform/media/mediaFiles';

import { fileAddress, pinched, videoLength } from './capture';
import { useShooting } from './useShooting';

// Jest lifts these mocks above the imports, so the hook already gets the fakes when it loads.
jest.mock('@/platform/camera/camera', () => ({ camera: { askCamera: jest.fn(), askMicrophone: jest.fn() } }));
jest.mock('@/platform/media/mediaFiles', () => ({ fileSizeOf: jest.fn() }));

const ask = jest.mocked(camera);
const calls = { onResult: jest.fn(), onFallback: jest.fn(), onClose: jest.fn() };

/** A camera whose recording lasts until it is stopped. */
async function openCamera(maxVideoSec?: number) {
  // The empty `act` below lets the permission promises settle, so the hook is past its questions
  // when a test begins.
  const hook = renderHook(() => useShooting({ maxVideoSec, ...calls }));
  await act(async () => {});
  // Replaced as soon as `record` runs: `stop` then resolves the very promise the hook is waiting
  // for.
  let finish = (_: Video) => {};
  const pane = {
    takePhoto: jest.fn(async () => '/data/x.jpg'),
    record: jest.fn(() => new Promise<Video>((resolve) => (finish = resolve))),
    stop: jest.fn(() => finish({ path: '/data/x.mp4', seconds: 12.3456 })),
  };
  hook.result.current.pane.current = pane;
  return { ...hook, camera: pane };
}

// Clearing forgets the calls but keeps the mocked answers, so the answers are set anew: a refusal
// from one test would otherwise carry over to the next.
beforeEach(() => {
  jest.useFakeTimers();
  jest.clearAllMocks();
  ask.askCamera.mockResolvedValue(true);
  ask.askMicrophone.mockResolvedValue(true);
  jest.mocked(fileSizeOf).mockResolvedValue(4096);
});
afterEach(() => jest.useRealTimers());

test('a photo is handed over as a file with its size, known or not', async () => {
  const { result, camera: pane } = await openCamera();
  await act(() => result.current.takePhoto());
  jest.mocked(fileSizeOf).mockResolvedValue(null);
  await act(() => result.current.takePhoto());
  // The third photo fails: it adds no result, and the shutter must come free again.
  pane.takePhoto.mockRejectedValue(new Error('lens'));
  await act(() => result.current.takePhoto());
  const photo = { type: 'image', uri: 'file:///data/x.jpg' };
  expect(calls.onResult.mock.calls).toEqual([[{ ...photo, fileSize: 4096 }], [{ ...photo, fileSize: null }]]);
  expect(result.current.taking).toBe(false);
});

test('a recording ends by itself at the limit', async () => {
  const { result, camera: pane } = await openCamera(60);
  act(() => void result.current.recordVideo());
  // One second short of the limit, 59 ticks have been counted and nothing has stopped the pane.
  await act(() => jest.advanceTimersByTimeAsync(59_000));
  expect([result.current.recording, result.current.elapsed]).toEqual([true, 59]);
  expect(pane.stop).not.toHaveBeenCalled();
  await act(() => jest.advanceTimersByTimeAsync(1000));
  // 12.3456 seconds become 12345.6 milliseconds, rounded to 12346.
  expect(calls.onResult).toHaveBeenCalledWith({
    type: 'video',
    uri: 'file:///data/x.mp4',
    duration: 12346,
    fileSize: 4096,
  });
  expect(result.current.recording).toBe(false);
});

test('a recording that fails, or that the rider leaves, reports nothing', async () => {
  const { result, camera: pane, unmount } = await openCamera();
  // Fails once; the second recording gets the pending promise again.
  pane.record.mockRejectedValueOnce(new Error('no room on the phone'));
  await act(() => result.current.recordVideo());
  expect(result.current.recording).toBe(false);
  act(() => void result.current.recordVideo());
  unmount();
  // The video arrives after the unmount, when the hook has marked itself closed and drops it.
  await act(async () => pane.stop());
  expect(pane.record).toHaveBeenCalledTimes(2);
  expect(calls.onResult).not.toHaveBeenCalled();
});

// The last two columns are the expected `granted` and the number of fallbacks: a refused
// microphone still leaves a working camera.
test.each([
  ['refuses the camera', () => ask.askCamera.mockResolvedValue(false), false, 1],
  ['has a camera that fails', () => ask.askCamera.mockRejectedValue(new Error('busy')), false, 1],
  ['refuses the microphone', () => ask.askMicrophone.mockResolvedValue(false), true, 0],
])('a rider who %s', async (_, answer, granted, fallbacks) => {
  answer();
  const { result } = await openCamera();
  expect(result.current).toMatchObject({ granted, microphone: false });
  expect(calls.onFallback).toHaveBeenCalledTimes(fallbacks);
});

test('addresses, lengths and zoom are as callers expect them', () => {
  expect(['/data/x.jpg', 'file:///data/x.jpg', 'blob:1'].map(fileAddress)).toEqual([
    'file:///data/x.jpg',
    'file:///data/x.jpg',
    'blob:1',
  ]);
  expect(videoLength(0)).toBeNull();
  // 0 is first raised to 0.1 and doubled to 0.2; 0.2 halved reaches 0.1 and snaps to 0; 0.6
  // tripled is capped at 1.
  expect([pinched(0, 2), pinched(0.2, 0.5), pinched(0.6, 3)]).toEqual([0.2, 0, 1]);
});
