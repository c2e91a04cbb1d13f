/*
 * Tests the round recorder and the player's reports on fake time, with a mocked camera that
 * answers like a slow one. `shoot` brings a recorder to the point where the camera is ready; the
 * tests then move the clock, act, and compare what the host was told with the toasts shown.
 */
import { api } from '@/core/api/client';
import { camera } from '@/platform/camera/camera';
import { type Video } from '@/platform/camera/camera.types';
import { showToast } from '@/ui/sheets';

import { watchPlayer } from './diagnostics';
import { recordRound } from './recordRound';

// It must return a promise, because `roundDiag` calls `catch` on the result.
jest.mock('@/core/api/client', () => ({ api: { post: jest.fn(async () => null) } }));
jest.mock('@/platform/camera/camera', () => ({ camera: { askCamera: jest.fn(), askMicrophone: jest.fn() } }));
jest.mock('@/ui/cues', () => ({ tap: jest.fn() }));
jest.mock('@/ui/sheets', () => ({ openPermission: jest.fn(), showToast: jest.fn() }));

/**
 * The async form also lets promise callbacks run between timers, which the permissions and clips
 * depend on.
 */
const pass = (ms: number) => jest.advanceTimersByTimeAsync(ms);
const said = () => jest.mocked(showToast).mock.calls.map(([toast]) => (toast as { text: string }).text);

// `askMicrophone` gets no answer, so `sound` is undefined and the recording goes on as without a
// microphone.
beforeEach(() => {
  jest.useFakeTimers();
  jest.clearAllMocks();
  jest.mocked(camera.askCamera).mockResolvedValue(true);
});

/** A camera that hands a clip over a second after it was stopped. */
async function shoot({ hasFile = true } = {}) {
  const ends: unknown[] = [];
  const clips: ((video: Video | null) => void)[] = [];
  const round = recordRound({
    onSend: (recorded) => ends.push(recorded),
    onCancel: () => ends.push('cancel'),
  });
  round.attach({
    takePhoto: async () => null,
    record: () => new Promise((end) => clips.push(end)),
    // The file is numbered by the clips begun so far. Its `seconds` of 0 makes the recorder
    // measure by the clock, which includes the second that the hand-over takes.
    stop() {
      const video = { path: `/clip${clips.length}.mp4`, seconds: 0 };
      setTimeout(clips.at(-1)!, 1000, hasFile ? video : null);
    },
  });
  round.begin();
  // Lets both permission answers arrive before the camera reports ready.
  await pass(0);
  round.cameraReady();
  return { round, ends, clips };
}

type Shot = Awaited<ReturnType<typeof shoot>>;

// The number is the wait before the event. Recording begins at 700 ms, so 600 finds no clip. Left
// running, it stops itself at 60 seconds, and the file a second later gives 61, cut to 60.
test.each<[string, number, (shot: Shot) => unknown, unknown[], string]>([
  ['left running', 90_000, () => {}, [{ uri: 'file:///clip1.mp4', durationS: 60 }], ''],
  ['sent before it has begun', 600, ({ round }) => round.finish(true), ['cancel'], ''],
  ['thrown away', 3000, ({ round }) => round.finish(false), ['cancel'], ''],
  ['removed', 3000, ({ round }) => round.drop(), [], ''],
  ['whose camera is taken', 3000, ({ round }) => round.cameraFailed(), ['cancel'], 'Камера недоступна'],
  ['that breaks off', 3000, ({ clips }) => clips[0]!(null), ['cancel'], 'Не получилось записать видео'],
  [
    'that the system has ended',
    3000,
    ({ clips }) => clips[0]!({ path: '/a', seconds: 2 }),
    ['cancel'],
    'Видео не записалось',
  ],
])('a round video %s ends once', async (_, ms, happen, expected, toast) => {
  const shot = await shoot();
  await pass(ms);
  happen(shot);
  await pass(0);
  // A second end must change nothing. In the last case it is the first one: the system's clip was
  // dropped, so this send finds none and cancels with the toast.
  shot.round.finish(true);
  await pass(90_000);
  expect(shot.ends).toEqual(expected);
  expect(said()).toEqual(toast ? [expect.stringContaining(toast)] : []);
});

// The send has already marked the recorder as done when the empty result comes, yet the host must
// still get its `onCancel`.
test('a send that brings no file still closes the recorder', async () => {
  const { round, ends } = await shoot({ hasFile: false });
  await pass(2000);
  round.finish(true);
  await pass(2000);
  expect([ends, said()]).toEqual([['cancel'], ['Видео не записалось. Удерживайте кнопку дольше.']]);
});

test('a flip drops the first clip, also when that comes after the second has begun', async () => {
  const { round, ends } = await shoot();
  await pass(10_000);
  round.flip();
  round.cameraReady();
  // The flip comes at 10 s, the second clip begins at 10.7 and the first file arrives at 11. At
  // 12.7 the second has run for 2 seconds; its file at 13.7 makes the length 3.
  await pass(2700);
  expect(round.shooting.get()).toMatchObject({ side: 'back', elapsed: 2 });
  round.finish(true);
  await pass(1000);
  expect(ends).toEqual([{ uri: 'file:///clip2.mp4', durationS: 3 }]);
});

// An empty key marks the file on the phone: it sets no slow timer and sends no error. Both players
// count as live at the slow report; `local.end()` leaves 1 for the error.
test('a player reports a slow load once and three touches; a file on the phone is never slow or broken', async () => {
  const [stored, local] = [watchPlayer('m1', () => undefined), watchPlayer('', () => undefined)];
  await pass(30_000);
  for (let i = 0; i < 5; i++) stored.touched();
  local.failed('broken');
  local.end();
  stored.failed(new Error('404'));
  expect(jest.mocked(api.post).mock.calls.map(([, body]) => (body as any).events[0].props)).toMatchObject([
    { kind: 'slow', live: 2, status: '?', key: 'm1' },
    ...[1, 2, 3].map((n) => ({ kind: 'touch', n, ready: false })),
    { kind: 'error', live: 1, err: '404', ms: 30_000 },
  ]);
});
