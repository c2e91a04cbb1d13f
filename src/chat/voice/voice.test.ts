import { microphone } from '@/platform/sound/microphone';
import { openVoice } from '@/platform/sound/voicePlayer';
import { type Playback } from '@/platform/sound/voicePlayer.types';
import { openPermission, showToast } from '@/ui/sheets';

import { barsFor } from './bars';
import { createListening } from './listening';
import { recordVoice } from './recordVoice';

jest.mock('@/platform/sound/microphone', () => ({ microphone: { ask: jest.fn(), open: jest.fn() } }));
jest.mock('@/platform/sound/voicePlayer', () => ({ openVoice: jest.fn() }));
jest.mock('@/ui/sheets', () => ({ openPermission: jest.fn(), showToast: jest.fn() }));

const pass = (ms: number) => jest.advanceTimersByTimeAsync(ms);
const said = () => jest.mocked(showToast).mock.calls.map(([toast]) => (toast as { text: string }).text);

beforeEach(() => {
  jest.useFakeTimers();
  jest.resetAllMocks();
});

describe('recording', () => {
  function record({
    opensInMs = 100,
    file = 'file:///v.m4a' as string | null,
    allowed = true,
    starts = true,
  }) {
    const seen = { ends: [] as unknown[], holdsMicrophone: false };
    jest.mocked(microphone.ask).mockResolvedValue(allowed);
    jest.mocked(microphone.open).mockImplementation(async () => {
      await new Promise((opened) => setTimeout(opened, opensInMs));
      seen.holdsMicrophone = true;
      return {
        start() {
          if (!starts) throw new Error('busy');
        },
        stop: async () => ((seen.holdsMicrophone = false), file),
      };
    });
    const recorder = recordVoice({
      onSend: ({ durationS }) => seen.ends.push(durationS),
      onCancel: () => seen.ends.push('cancel'),
    });
    return { recorder, seen };
  }

  test.each([
    ['sent', {}, 2700, 'send', [3], null],
    ['thrown away', {}, 2700, 'cancel', ['cancel'], null],
    ['removed', {}, 2700, 'drop', [], null],
    ['sent before it has begun', { opensInMs: 900 }, 300, 'send', ['cancel'], null],
    ['removed while it prepares', { opensInMs: 900 }, 300, 'drop', [], null],
    ['left running', {}, 400_000, 'cancel', [300], null],
    [
      'whose microphone answers too late',
      { opensInMs: 9000 },
      8500,
      'send',
      ['cancel'],
      'Микрофон не ответил',
    ],
    ['that cannot start', { starts: false }, 500, 'send', ['cancel'], 'Не получилось начать запись.'],
    ['without a file', { file: null }, 2000, 'send', ['cancel'], 'Запись не сохранилась'],
  ])('a recording %s ends once, and the microphone is free', async (_, phone, ms, how, ends, toast) => {
    const { recorder, seen } = record(phone);
    await pass(ms);
    if (how === 'drop') recorder.drop();
    else recorder.finish(how === 'send');
    recorder.finish(true);
    await pass(400_000);
    expect(seen).toEqual({ ends, holdsMicrophone: false });
    expect(said()).toEqual(toast ? [expect.stringContaining(toast)] : []);
  });

  test('a refused microphone is explained', async () => {
    const { seen } = record({ allowed: false });
    await pass(1000);
    expect(seen).toEqual({ ends: ['cancel'], holdsMicrophone: false });
    expect(jest.mocked(openPermission).mock.calls[0]![0].title).toBe('Нужен доступ к микрофону');
  });
});

describe('listening', () => {
  function listen() {
    const players: {
      tell(now: Partial<Playback>): void;
      pause: jest.Mock;
      seek: jest.Mock;
      close: jest.Mock;
    }[] = [];
    jest.mocked(openVoice).mockImplementation((_, onChange) => {
      const player = { play: jest.fn(), pause: jest.fn(), seek: jest.fn(), close: jest.fn() };
      const usual = { loaded: true, playing: true, ended: false, position: 0, duration: 0 };
      players.push({ ...player, tell: (now) => onChange({ ...usual, ...now }) });
      return player;
    });
    return { players, ...createListening('file:///v.m4a', 60) };
  }

  test('a tap on the wave starts there; a wait for data is no new load; the end frees the player', async () => {
    const { players, playback, playFrom } = listen();
    playFrom(0.25);
    for (const loaded of [false, true, false, true]) players[0]!.tell({ loaded });
    await pass(30_000);
    expect(players[0]!.seek.mock.calls).toEqual([[15]]);
    players[0]!.tell({ ended: true });
    expect([playback.get(), players.length, players[0]!.close.mock.calls.length]).toEqual([null, 1, 1]);
  });

  test('the rider who begins to record hears no more of it, nor what loads only then', async () => {
    const { players, playback, toggle, pause } = listen();
    toggle();
    players[0]!.tell({ position: 7 });
    pause();
    expect([players[0]!.pause.mock.calls.length, playback.get()?.position]).toEqual([1, 7]);
    players[0]!.tell({ ended: true });
    toggle();
    pause();
    await pass(30_000);
    expect([players.length, playback.get()]).toEqual([2, null]);
  });

  test('after three players that do not load it gives up, and the next tap begins anew', async () => {
    const { players, playback, toggle } = listen();
    toggle();
    await pass(21_000);
    expect(players.map(({ close }) => close.mock.calls.length)).toEqual([1, 1, 1]);
    expect([playback.get(), said()]).toEqual([null, [expect.stringMatching(/^Голосовое не загрузилось/)]]);
    toggle();
    await pass(7000);
    expect(players).toHaveLength(5);
  });
});

test('bars grow in number with the length, and follow the levels', () => {
  expect([3, 5, 10, 14, 60].map((seconds) => barsFor(null, seconds).length)).toEqual([18, 21, 32, 41, 42]);
  expect(barsFor([], null)).toEqual(Array(18).fill(5));
  expect(barsFor([-2, 40], 1)).toEqual([...Array(9).fill(3), ...Array(9).fill(20)]);
});
