/*
 * Checks what the guide says, and by which channel, with speech and notices replaced by recorders.
 * The voice module keeps its guide, switch and feeding flag in module variables, so `start` loads
 * it afresh, with the stored choice already in the in-memory store. A scripted guide then hands
 * out its events as fixes come in, and the tests read the phrases heard and the notices still
 * showing.
 */
import type * as Phone from '@/platform/storage/secureStore.memory';

import { type GuideEvent, type GuideUpdate, type RouteGuide } from './follow';
import { phraseOf } from './phrases';
import type * as Voice from './voice';

let voice: typeof Voice;
let stored: Map<string, string>;

// What the rider hears, and what lies among the notifications of the phone.
const mockHeard: { phrases: string[]; now: string | null; available: boolean } = {
  phrases: [],
  now: null,
  available: true,
};
/**
 * Jest hoists the factories below above the imports and accepts outer variables in them by the
 * `mock` prefix. Removal replaces the array, so the tests read this variable again after each
 * step.
 */
let mockNotices: object[] = [];
jest.mock('@/platform/sound/speech', () => ({
  speech: {
    // voice.ts reads this once, while it loads, so `start` has to set the flag before it requires
    // the module.
    get available() {
      return mockHeard.available;
    },
    say: (text: string) => mockHeard.phrases.push((mockHeard.now = text)),
    stop: () => (mockHeard.now = null),
  },
}));
jest.mock('@/platform/notices/notices', () => ({
  notices: {
    show(notice: object) {
      mockNotices.push(notice);
      return () => (mockNotices = mockNotices.filter((other) => other !== notice));
    },
  },
}));

/**
 * The order counts: modules are reset, then the store is loaded and seeded, then the voice, which
 * begins to read the stored choice as it loads and must find the same store.
 */
async function start({ choice, speaks = true }: { choice?: string; speaks?: boolean } = {}) {
  jest.resetModules();
  Object.assign(mockHeard, { phrases: [], now: null, available: speaks });
  mockNotices = [];
  stored = jest.requireActual<typeof Phone>('@/platform/storage/secureStore.memory').stored;
  if (choice) stored.set('ride_voice', choice);
  voice = jest.requireActual<typeof Voice>('./voice');
  // Lets that read settle; until then the voice counts as on, whatever was stored.
  await new Promise(process.nextTick);
}

/**
 * 63 m is spoken as 60, and a first lap without its number. Any event but 'off' has the phase
 * 'on', which withdraws an "off route" notice.
 */
const update = (event: GuideEvent | null, rest: Partial<GuideUpdate> = {}) =>
  ({ event, phase: event === 'off' ? 'off' : 'on', dist: 63, laps: 1, ...rest }) as GuideUpdate;

/** A guide that has these events in store, one a fix. */
const guideWith = (...events: (GuideEvent | null)[]) =>
  ({ update: () => update(events.shift() ?? null) }) as unknown as RouteGuide;
/**
 * The scripted guide ignores the position, so the same one will do; each fix that reaches it uses
 * up one event.
 */
const ride = (fixes: number) => {
  for (let i = 0; i < fixes; i++) voice.feedGuideFromBackground(56, 60, i * 1000);
};

test.each([
  [7, '10 метров'],
  [23, '20 метров'],
  [995, '1000 метров'],
  [1000, '1 километр'],
  [1450, '1,5 километра'],
  [2000, '2 километра'],
  [5000, '5 километров'],
  [21_000, '21 километр'],
])('%s m from the route are spoken as "%s"', (dist, words) => {
  // Metres are rounded to tens, so 995 becomes 1000 metres and not yet a kilometre; from 1000 on
  // it is kilometres, 1450 giving 1,5.
  expect(phraseOf(update('off', { dist }))).toBe(`Вы съехали с маршрута. До линии ${words}`);
});

test('a phone in a pocket says what happens on the route', async () => {
  await start();
  ride(1); // without a guide
  voice.setActiveGuide(guideWith('joined', null, 'off', 'back', 'lap', 'finish'));
  // Six fixes, five phrases: the null event is silent.
  ride(6);
  expect(mockHeard.phrases).toEqual([
    'Вы на маршруте',
    'Вы съехали с маршрута. До линии 60 метров',
    'Вы снова на маршруте',
    'Круг пройден',
    'Маршрут пройден',
  ]);
  expect(phraseOf(update('lap', { laps: 3 }))).toBe('Круг 3 пройден');
  expect(mockNotices).toEqual([]);
});

test('no position counts twice: while the screen feeds the guide, the recorder does not', async () => {
  await start();
  voice.setActiveGuide(guideWith('joined', 'finish'));
  voice.setScreenFeeds(true);
  ride(1);
  // The recorder's fix must not use up an event either: had it taken 'joined', the screen's update
  // below would get 'finish'.
  expect(voice.getGuideLast()).toBeNull();
  expect(voice.guideUpdate(56, 60)?.event).toBe('joined');
  voice.setScreenFeeds(false);
  ride(1);
  expect(voice.getGuideLast()?.event).toBe('finish');
});

test.each([
  ['switched off', { choice: 'off' }],
  ['missing', { speaks: false }],
])('with the voice %s, notifications tell what matters', async (_, phone) => {
  await start(phone);
  voice.setActiveGuide(guideWith('joined', 'off', 'back', 'lap', 'finish'));
  ride(2);
  const data = { type: 'route-guide', url: '/ride' };
  const body = 'До линии 60 метров. Вернитесь по стрелке на экране записи.';
  expect(mockNotices).toEqual([{ title: 'Вы съехали с маршрута', body, data }]);
  ride(3); // back on the route, where that notice would send the rider astray
  expect(mockNotices).toEqual([
    { title: 'Круг пройден', body: 'Запись продолжается.', data },
    { title: 'Маршрут пройден', body: 'Запись продолжается.', data },
  ]);
  expect(mockHeard.phrases).toEqual([]);
});

test('switching the voice off ends the phrase at once, and the choice outlives the app', async () => {
  await start();
  voice.speak('Вы на маршруте');
  voice.setVoiceOn(false);
  expect([mockHeard.now, voice.isVoiceOn()]).toEqual([null, false]);
  // `setVoiceOn` does not wait for its write to the store.
  await new Promise(process.nextTick);
  expect(stored.get('ride_voice')).toBe('off');
});
