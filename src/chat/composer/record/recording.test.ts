/*
 * Plays written scenarios against a recording object without drawing anything. Each scenario is a
 * string of steps that `play` runs in order, with a fake recorder that answers `finish` at once.
 * What was sent, the state left behind and the cues heard are then compared as one object. A
 * second table covers the remembered mode, with a camera and without.
 */
import { secureStore } from '@/platform/storage/secureStore';

import { chatRecording } from '../../round/chatRecording';
import { createRecording } from './recording';

let mockHasCamera = true;
let mockCues: string[] = [];
// Jest lifts these mocks above the imports and lets the factories use outer variables only if
// their names begin with `mock`. Both are read at call time, so each test sees its own values.
jest.mock('@/ui/camera', () => ({ hasVisionCamera: () => mockHasCamera }));
jest.mock('@/ui/cues', () =>
  Object.fromEntries(['tap', 'press', 'sent'].map((cue) => [cue, () => mockCues.push(cue)])),
);

beforeEach(() => {
  // The fake clock moves `Date.now` as well, so a step of 700 also makes the recording 700 ms
  // long.
  jest.useFakeTimers();
  mockHasCamera = true;
  mockCues = [];
});

/** Steps: the button's reports, "mount" and "start" of the recorder, and milliseconds. */
function play(steps: string) {
  const sent: string[] = [];
  const { state, button, hostOf, attach } = createRecording((mode) => sent.push(mode));
  let host = hostOf(0, 'voice');
  const actions: Record<string, () => void> = {
    ...button,
    // Takes the callbacks of the turn that is on now. Without another "mount", a later "start"
    // still speaks for the earlier turn, and the last scenario relies on that.
    mount() {
      host = hostOf(state.get().turn, state.get().rec!.mode);
      attach({ finish: (send) => (send ? host.onSend({ uri: 'file', durationS: 1 }) : host.onCancel()) });
    },
    start: () => host.onStarted!(Date.now()),
  };
  // A step that names no action is read as milliseconds.
  for (const step of steps.split(' ')) (actions[step] ?? (() => jest.advanceTimersByTime(Number(step))))();
  const { rec, hint } = state.get();
  // The shared flag must agree with the state at the end of every scenario.
  expect(chatRecording.get()).toBe(rec !== null);
  return { sent, rec, hinted: hint !== null, cues: mockCues.join(' ') };
}

/**
 * What a scenario leaves behind unless its row says otherwise.
 */
const idle = { sent: [], rec: null, hinted: false };

// The length counts from "start", not from the press: 5000 ms of preparing and 699 of recording
// are still too short, while 700 is enough. A hint lasts 2200 ms, so a wait that long leaves none.
test.each([
  ['onBegin mount start 700 onRelease', { sent: ['voice'], cues: 'press sent' }],
  ['onTap onBegin mount start 700 onRelease', { sent: ['round'], cues: 'tap press sent' }],
  ['onBegin mount 5000 start 699 onRelease', { hinted: true, cues: 'press' }],
  ['onBegin onRelease 2200', { cues: 'press' }],
  ['onBegin mount 900 onRelease start', { hinted: true, cues: 'press' }],
  ['onBegin mount start 900 onCancel', { cues: 'press tap' }],
  [
    'onBegin mount onLock onTap start onBegin onLock 900 onRelease onTap',
    { sent: ['voice'], cues: 'press tap' },
  ],
  ['onActivate mount onActivate start 900 onActivate', { sent: ['voice'], cues: 'press tap' }],
  ['onBegin mount start onLock onBegin onCancel', { cues: 'press tap tap' }],
  [
    'onBegin mount onCancel onBegin start',
    { rec: { mode: 'voice', locked: false, started: 0 }, cues: 'press tap press' },
  ],
])('%s', (steps, expected) => {
  expect(play(steps)).toEqual({ ...idle, ...expected });
});

test.each([
  [true, 'round', 'voice'],
  [false, 'voice', 'voice'],
])(
  'with a camera: %s, a remembered "round" opens as "%s" and a tap leaves "%s"',
  async (has, opened, tapped) => {
    mockHasCamera = has;
    await secureStore.write('chat_rec_mode', 'round');
    const { state, button, open } = createRecording(() => {});
    open();
    // Moves no time, but lets the promise of the stored mode settle.
    await jest.advanceTimersByTimeAsync(0);
    expect(state.get().mode).toBe(opened);
    button.onTap();
    expect(state.get()).toMatchObject({ mode: tapped, hint: 'Удерживайте, чтобы записать голосовое' });
  },
);
