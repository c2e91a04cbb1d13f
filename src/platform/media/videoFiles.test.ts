import { videoFiles } from './videoFiles';

// The trimmer's events, with what its Android side puts into them.
const mockListeners = new Map<string, (event?: object) => void>();
jest.mock('react-native-video-trim', () => {
  const on = (name: string) => (listener: () => void) => {
    mockListeners.set(name, listener);
    return { remove: () => mockListeners.delete(name) };
  };
  return {
    default: { onFinishTrimming: on('finish'), onError: on('error'), onHide: on('hide') },
    showEditor() {},
    closeEditor() {},
  };
});
jest.mock('expo-file-system/legacy', () => ({ cacheDirectory: 'file:///cache/', moveAsync: async () => {} }));
jest.mock('expo-video', () => ({}));
jest.mock('./photos', () => ({}));

function trimEndingWith(...events: [name: string, event?: object][]) {
  const trimmed = videoFiles.trim('file:///ride.mp4', 60);
  for (const [name, event] of events) mockListeners.get(name)!(event);
  return trimmed;
}

test('a trimmed video is as long as the piece that was kept', async () => {
  const cut = { outputPath: '/files/cut.mp4', startTime: 40_000, endTime: 52_000, duration: 480_000 };
  expect(await trimEndingWith(['finish', cut], ['hide'])).toEqual({
    uri: expect.stringMatching(/^file:\/\/\/cache\/.+\.mp4$/),
    duration: 12_000,
  });
  expect(mockListeners.size).toBe(0);
});

test('a trimmer that is left gives nothing, and one that fails says so in the rider’s language', async () => {
  expect(await trimEndingWith(['hide'])).toBeNull();
  const error = { message: 'Command failed with state FAILED and rc 1.null', errorCode: 'TRIMMING_FAILED' };
  await expect(trimEndingWith(['error', error], ['hide'])).rejects.toThrow('Не удалось обработать видео');
});
