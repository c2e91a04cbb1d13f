/*
 * Plays whole ride sessions against the recorder: starting, switching event, gathering friends,
 * saving, closing the summary. A test opens a ride with open(), acts through the functions in
 * `screen`, then checks the ride's state, the recorder in `app`, the data on the server and the
 * titles collected in `said`. The sheets are replaced by a rider who agrees to anything not listed
 * in `refuses`. One server serves the whole run and is reseeded before a test, while phone, app
 * and screen are made anew. The mocks have to be in place before load() requires the screen's
 * modules.
 */
import { type RideLaunchParams } from '@/core/dock/rideRequest';
import {
  type App,
  at,
  killApp,
  newPhone,
  type Phone,
  ride as rideOn,
  startApp,
} from '@/recording/testing/testPhone';
import { reseed, serveApp } from '@server/forTests';
import { type LocalServer } from '@server/index';
import { signIn } from '@server/world';

import type * as Close from './finish/closeSummary';
import type * as Stop from './finish/stopAndSave';
import type * as Friends from './friends/gatherFriends';
import type * as Launch from './launch';
import type * as RideModule from './ride';
import type * as Open from './start/openScreen';
import type * as Start from './start/startRide';
import type * as Switch from './start/switchContext';

// The ride screen's actions with the real recorder and the local server. Only the rider is played.

type Question = { title: string; onConfirm?: () => unknown; onGone?: () => void };

let server: LocalServer;
let phone: Phone;
let app: App;
/** What the rider was asked and told, in order. */
let said: string[];
/** What he does not agree to. */
let refuses: string[];
/**
 * How often a ride has called its exit callback. Rides opened in one test share the counter, so 0
 * means that none of them left the screen.
 */
let exits: number;
/**
 * Runs just before the recorder is pointed at another event. If a test lets it throw,
 * app.retargetLive is not reached and the recording keeps its event.
 */
let onRetarget: () => void;

const toast = (message: string | { text: string }) =>
  void said.push(typeof message === 'string' ? message : message.text);
/**
 * openConfirm calls onGone after a refusal too: a sheet leaves the screen whatever the answer, and
 * the caller may be waiting for that.
 */
const sheets = {
  async openConfirm({ title, onConfirm, onGone }: Question) {
    said.push(title);
    const agreed = !refuses.includes(title);
    // Awaited before onGone and the return, so a caller that goes on after the dialog finds the
    // confirmed work done. If onConfirm throws, onGone is skipped and the error reaches the
    // caller.
    if (agreed) await onConfirm?.();
    onGone?.();
    return agreed;
  },
  openInfo({ title, onGone }: Question) {
    said.push(title);
    onGone?.();
  },
  showToast: toast,
  // Without a phrase the entry begins with the word "undefined"; the test of the lost consent
  // expects exactly that.
  showError: (error: Error, phrase?: string) => void said.push(`${phrase}: ${error.message}`),
};

/**
 * Writes into the mocked device object instead of replacing it, so modules that already hold it
 * see the new values. That is why a test can call this after load().
 */
function handset({ maker, optimised }: { maker: string; optimised: boolean }): void {
  const { device } = jest.requireMock<{ device: object }>('@/platform/device/device');
  Object.assign(device, { maker, batteryOptimised: async () => optimised });
}

/**
 * The imports of these modules above are types and load nothing. They are required here at run
 * time because jest.doMock, unlike jest.mock, is not hoisted and affects just what is required
 * after it.
 */
function load() {
  return {
    ...jest.requireActual<typeof RideModule>('./ride'),
    ...jest.requireActual<typeof Launch>('./launch'),
    ...jest.requireActual<typeof Open>('./start/openScreen'),
    ...jest.requireActual<typeof Start>('./start/startRide'),
    ...jest.requireActual<typeof Switch>('./start/switchContext'),
    ...jest.requireActual<typeof Stop>('./finish/stopAndSave'),
    ...jest.requireActual<typeof Close>('./finish/closeSummary'),
    ...jest.requireActual<typeof Friends>('./friends/gatherFriends'),
  };
}
let screen: ReturnType<typeof load>;

beforeAll(async () => {
  server = await serveApp();
});
afterAll(() => {
  killApp();
  jest.useRealTimers();
  return server.close();
});

beforeEach(async () => {
  jest.spyOn(console, 'warn').mockImplementation(() => {});
  reseed(server);
  server.seen.length = 0;
  [said, refuses, exits, onRetarget] = [[], [], 0, () => {}];
  at(0);
  phone = newPhone();
  app = startApp(phone);
  jest.doMock('@/ui/sheets', () => sheets);
  jest.doMock('@/platform/device/haptics', () => ({ haptic() {} }));
  jest.doMock('@/platform/device/appSettings', () => ({ openAppSettings: async () => {} }));
  jest.doMock('@/core/push', () => ({ promptPush() {} }));
  jest.doMock('@/platform/device/batterySettings', () => ({ openBatterySettings: async () => {} }));
  jest.doMock('@/platform/screen/systemQuestion', () => ({ askBySystem: sheets.openInfo }));
  jest.doMock('@/recording', () => ({
    ...jest.requireActual<object>('@/recording'),
    // Looks up onRetarget and app when called, so a test can exchange the hook after the modules
    // are loaded.
    retargetLive(...to: Parameters<App['retargetLive']>) {
      onRetarget();
      app.retargetLive(...to);
    },
  }));
  // Puts back a phone that brings no battery warning, since an earlier test may have left another
  // maker behind.
  handset({ maker: 'Google', optimised: false });
  screen = load();
  await app.persistToken(signIn(server.world, server.world.accounts[1]!));
});

/**
 * A second call while a recording runs stands for coming back to it: createRide then takes kind
 * and context from the recorder and not from the parameters.
 */
const open = (params: RideLaunchParams = {}) => screen.createRide(screen.readLaunch(params), () => exits++);
/**
 * Compares the whole path without its query, so '/events' does not count '/events/201/consent'.
 */
const asked = (method: string, path: string) =>
  server.seen.filter((request) => request.method === method && request.path.split('?')[0] === path);
const RACE = { eventId: '201', type: 'RACE', title: 'Кубок' };

test('an organiser’s route stays one for whoever returns to it without parameters', async () => {
  const route = { eventId: '201', target: 'route', classId: '5', day: 2, name: 'Круг А' };
  await screen.startRec(open(route));
  rideOn(phone, 0, 60);
  const returned = open();
  expect(returned.state.get()).toMatchObject({ kind: 'route', context: { eventId: '201', classId: '5' } });
  // Turned down with the first message in `said`. The recording stays with event 201, as the saved
  // course route shows below.
  await screen.switchContext(returned, { ...returned.state.get().context, eventId: '202' });
  await screen.stopAndSave(returned);
  expect(said).toEqual([
    'Идёт служебная запись. Эталон маршрута нельзя перенацелить — остановите запись.',
    expect.stringMatching(/^Трек сохранён\. \d+ точ[а-я]+ добавлен[аы] как эталон\.$/),
  ]);
  expect(server.world.course.routes.filter(({ name }) => name === 'Круг А')).toMatchObject([
    { eventId: '201', day: 2, classIds: ['5'] },
  ]);
  expect(server.world.rides).toEqual([]);
});

test('an organiser’s route that ends by itself leaves whoever came by the dock with a plain ride', async () => {
  await screen.startRec(open({ eventId: '201', target: 'route', name: 'Круг А' }));
  const returned = open();
  await app.stopLiveTransmission();
  // The recording has ended without this screen, and look() is what notices. It finds no target,
  // sees that the old kind was an organiser's and goes back to what the screen was opened for,
  // here a plain ride.
  returned.look();
  expect(returned.state.get()).toMatchObject({
    kind: 'ride',
    context: { eventId: null, title: 'Личная поездка' },
  });
});

test('a race that is re-entered by the dock is one without asking anybody', async () => {
  server.world.events.consents.add('201 2 RACE_SAFETY');
  await screen.startRec(open(RACE));
  // This launch carries no event id, so it does not match 201 and tells nothing about it. Type and
  // title come from what the first screen left with rememberEvent.
  expect(open().state.get().context).toMatchObject({ eventId: '201', eventType: 'RACE', title: 'Кубок' });
});

test('a race that is taken up after a restart learns its type and title once', async () => {
  // Started through the recorder without a screen, so nobody has remembered the event yet and the
  // title is the general one.
  await app.startTrackRecording({ eventId: '201' });
  const ride = open();
  expect(ride.state.get().context).toMatchObject({ eventType: null, title: 'Текущая запись' });
  await screen.learnEvent(ride, '201');
  expect(open().state.get().context).toMatchObject({
    eventType: 'RACE',
    title: expect.stringContaining('Кубок'),
  });
});

test('a rider who leaves while the start waits for today’s events is recorded', async () => {
  // Holds the answer back for 300 ms so that close() falls into the wait. until() polls for about
  // 3 s, well past that delay.
  const end = server.trouble({ path: '/events/mine', delayMs: 300 });
  const close = screen.openScreen(open({ autostart: 1 }));
  close();
  await until(() => app.isLiveActive());
  end();
});

test('nobody leaves a ride that is being saved', async () => {
  const ride = open();
  await screen.startRec(ride);
  rideOn(phone, 0, 60);
  // Not awaited, so that leave() comes in the middle of the save. This works because stopAndSave
  // sets `saving` before it first yields; were it set later, leave() would call exit and the count
  // would be 1.
  const saved = screen.stopAndSave(ride);
  ride.leave();
  await saved;
  expect([exits, ride.state.get().summary?.queued]).toEqual([0, false]);
});

describe('a summary says where the ride is', () => {
  const summaryOf = (ride: ReturnType<typeof open>) => ride.state.get().summary;
  // The replacement timer calls this one, and afterEach puts it back so that shortened waits do
  // not reach other tests.
  const realTimeout = setTimeout;
  afterEach(() => void (globalThis.setTimeout = realTimeout));

  async function rideAndStop(seconds: number) {
    const ride = open();
    await screen.startRec(ride);
    rideOn(phone, 0, seconds);
    await screen.stopAndSave(ride);
    return ride;
  }

  // Sixty seconds make a ride that gets an id from the server. Four seconds are too short, and
  // that summary ends with neither an id nor a vehicle.
  test.each([
    ['delivered', 60, { queued: false, tooShort: false, rideId: expect.any(String) }],
    ['too short to keep', 4, { queued: false, tooShort: true, rideId: null, moto: null }],
  ])('on a network that hangs: it waits, and then it is %s', async (_, seconds, end) => {
    // Patience runs out in a moment, the request does not.
    globalThis.setTimeout = ((work: () => void, ms = 0) =>
      realTimeout(work, ms > 4000 && ms < 5000 ? 50 : ms)) as typeof setTimeout;
    // The answer takes 600 ms, while a wait of between 4 and 5 s is cut to 50 ms. The screen
    // therefore stops waiting first and shows the ride as queued, and the summary changes once the
    // answer is in.
    server.trouble({ method: 'POST', path: '/rides', delayMs: 600, times: 1 });
    const ride = await rideAndStop(seconds);
    expect(summaryOf(ride)).toMatchObject({ queued: true, unsaved: false });
    expect(app.isLiveActive()).toBe(false);
    await until(() => !summaryOf(ride)!.queued);
    expect(summaryOf(ride)).toMatchObject(end);
  });

  test('on a full phone without a network: in memory only, until there is room', async () => {
    // Both ways out are shut: no file can be written and the request is cut. The two flags then
    // clear one after the other, `unsaved` when there is room and `queued` when the server has the
    // ride.
    phone.onFile = ({ kind }) => {
      if (kind === 'write') throw new Error('ENOSPC');
    };
    const networkIsBack = server.trouble({ path: '/rides', cut: 'before' });
    const ride = await rideAndStop(60);
    expect(summaryOf(ride)).toMatchObject({ queued: true, unsaved: true });
    // The track counts as pending although no file holds it, and the rider is neither shown a
    // message nor sent off the screen.
    expect([await app.countPendingTracks(), said, exits]).toEqual([1, [], 0]);
    phone.onFile = () => {};
    // There is room but no network, so this sync gets the track out of memory and leaves it in the
    // queue.
    await app.trySyncPending();
    expect(summaryOf(ride)).toMatchObject({ queued: true, unsaved: false });
    networkIsBack();
    await app.trySyncPending();
    expect(summaryOf(ride)).toMatchObject({ queued: false, rideId: server.world.rides[0]!.id });
  });
});

const CONSENT = 'Записывать трек и показывать геопозицию?';

// The second column holds functions because Jest builds the rows before beforeAll has set
// `server`. The last column is the event that the recording ends up with; with null it still runs,
// as a personal ride.
test.each([
  ['given before', () => server.world.events.consents.add('201 2 RACE_SAFETY'), [], '201'],
  ['given now', () => {}, [CONSENT], '201'],
  ['refused', () => refuses.push(CONSENT), [CONSENT], null],
  [
    'lost on the way',
    () => server.trouble({ path: '/events/201/consent', status: 500, times: 9 }),
    [CONSENT, 'undefined: Ошибка сервера'],
    null,
  ],
])(
  'with the consent %s, a race’s recording is seen or becomes a personal ride',
  async (_, before, questions, eventId) => {
    const end = before();
    const ride = open(RACE);
    await screen.startRec(ride);
    expect(said).toEqual(questions);
    expect(app.getLiveEventId()).toBe(eventId);
    expect(ride.state.get()).toMatchObject({
      context: { eventId, title: eventId ? 'Кубок' : 'Личная поездка' },
      reading: { recording: true },
    });
    // The other rows return a Set, a number or nothing from before(). The row with the failing
    // server returns the function that ends the trouble, which has to be called.
    if (typeof end === 'function') end();
  },
);

test('a race that the rider was seen in once is started without a network, too', async () => {
  await screen.startRec(open(RACE));
  await app.discardRecording();
  // The consent cannot reach the server now, so a start for 201 without a question has to rest on
  // the one given at the first start.
  const networkIsBack = server.trouble({ path: '/events/201/consent', cut: 'before' });
  said = [];
  await screen.startRec(open(RACE));
  networkIsBack();
  expect([said, app.getLiveEventId()]).toEqual([[], '201']);
});

// The last column is the number of exits: without proper access the rider is taken off the screen,
// while a recorder that fails to start leaves him on it.
test.each([
  ['no access', () => (phone.inUse = () => false), 'Нужен доступ к геолокации', 1],
  ['an approximate position', () => (phone.approximate = true), 'Нужен доступ к геолокации', 1],
  [
    'no fixes',
    () =>
      (phone.onTaskStart = () => {
        throw new Error('busy');
      }),
    'Запись не запустилась',
    0,
  ],
])('a start with %s is explained', async (_, fail, title, left) => {
  fail();
  await screen.startRec(open());
  expect([said, exits, app.isLiveActive()]).toEqual([[title], left, false]);
});

test('a location for the open app only is disclosed before, and warned of after the start', async () => {
  phone.always = () => false;
  const ride = open();
  // Both are refused at first, and the start ends at the disclosure. shift() then takes the
  // disclosure off the list, so the second start gets past it to the warning.
  refuses = ['Геолокация в фоне', 'Запись только при включённом экране'];
  await screen.startRec(ride);
  expect(app.isLiveActive()).toBe(false);
  refuses.shift();
  await screen.startRec(ride);
  expect(said).toEqual(['Геолокация в фоне', 'Геолокация в фоне', 'Запись только при включённом экране']);
});

const [SLEEPS, FREEZES] = ['Телефон может усыпить запись', 'Телефон может замораживать запись'];

test.each([
  ['Google', false, [[], [], []]],
  ['Xiaomi', false, [[FREEZES], [], [FREEZES]]],
  ['Xiaomi', true, [[SLEEPS], [SLEEPS], [SLEEPS]]],
])(
  'a %s, optimised: %s, warns on the first day, the 30th and the 31st with %j',
  async (maker, optimised, nags) => {
    handset({ maker, optimised });
    phone.always = () => false;
    refuses = ['Геолокация в фоне'];
    // Counted from 0, so 29 is the 30th day and 30 the 31st. A Xiaomi that is not optimised warns
    // on day 0, is quiet at 29 days and warns again at 30, whereas an optimised one warns at all
    // three. `i` pairs the day with its expected warnings.
    for (const [i, day] of [0, 29, 30].entries()) {
      at(day * 86_400_000);
      said = [];
      await screen.startRec(open());
      expect(said).toEqual(['Геолокация в фоне', ...nags[i]!]);
    }
  },
);

test('a running ride goes over to another event with all that is ridden', async () => {
  const ride = open();
  await screen.startRec(ride);
  rideOn(phone, 0, 30);
  const outing = {
    ...ride.state.get().context,
    eventId: '202',
    eventType: 'FRIENDLY',
    title: 'Вечерний круг',
  };
  // The first switch gets as far as the recorder and fails there. The ride must keep its old
  // context, or the screen would name an event that the recording is not for.
  onRetarget = () => {
    throw new Error('busy');
  };
  await screen.switchContext(ride, outing);
  expect(ride.state.get().context.eventId).toBeNull();
  onRetarget = () => {};
  // A second screen over the same recording, opened before the switch succeeds. It learns of the
  // new event through look(), not from the other ride.
  const below = open();
  await screen.switchContext(ride, outing);
  below.look();
  expect(below.state.get().context.eventId).toBe('202');
  rideOn(phone, 30, 60);
  await screen.stopAndSave(ride);
  // The consent is asked for once: the second attempt uses the answer given before the failed one.
  expect(said).toEqual([CONSENT, expect.stringMatching(/^Не удалось переключить/)]);
  // One ride and not two: what was ridden before the switch is not cut off into a ride of its own.
  expect(server.world.rides).toMatchObject([{ eventId: '202' }]);
  expect(server.world.rides[0]!.distanceM).toBeGreaterThan(500);
  expect(ride.state.get().summary).toMatchObject({ title: 'Вечерний круг', eventId: '202', queued: false });
});

test.each([
  [true, '201'],
  [false, null],
])(
  'a screen opened for another event asks before it takes the running ride (%p)',
  async (agrees, eventId) => {
    await screen.startRec(open());
    server.world.events.consents.add('201 2 RACE_SAFETY');
    if (!agrees) refuses.push('Запись уже идёт');
    const ride = open(RACE);
    const close = screen.openScreen(ride);
    // Needed before the next wait. When the rider refuses, the live event is null from the
    // beginning, so that wait alone would pass before the question is asked.
    await until(() => said.length > 0);
    await until(() => app.getLiveEventId() === eventId);
    expect(said).toEqual(['Запись уже идёт']);
    expect(ride.state.get().context.eventId).toBe(eventId);
    close();
  },
);

test('an outing for friends is made once, whatever fails on the way', async () => {
  const ride = open();
  await screen.startRec(ride);
  const gather = screen.friendsGatherer(ride);
  // Three attempts follow: the first creates the event and fails to publish it, the second
  // publishes it and fails to retarget, the third has just the retargeting left.
  server.trouble({ path: /publish$/, times: 1, status: 500 });
  await gather();
  onRetarget = () => {
    throw new Error('busy');
  };
  await gather();
  expect(app.getLiveEventId()).toBeNull();
  onRetarget = () => {};
  await gather();
  const [outing] = server.world.events.rows.slice(-1);
  expect(outing).toMatchObject({ title: 'Групповой выезд', status: 'PUBLISHED', isPrivate: true });
  // One creation and two publish requests, the failed one and the good one. An attempt that began
  // from scratch would leave a second outing behind.
  expect(asked('POST', '/events')).toHaveLength(1);
  expect(asked('POST', `/events/${outing!.id}/publish`)).toHaveLength(2);
  expect(app.getLiveEventId()).toBe(outing!.id);
  expect(ride.state.get()).toMatchObject({ context: { eventId: outing!.id }, gathering: false });
});

test('a recording without a track is thrown away only when the rider says so', async () => {
  const ride = open();
  await screen.startRec(ride);
  // Nothing has been ridden, so stopping brings up this question instead of a save. A refusal
  // keeps the recording going.
  refuses = ['Прекратить запись?'];
  await screen.stopAndSave(ride);
  expect([app.isLiveActive(), exits]).toEqual([true, 0]);
  refuses = [];
  await screen.stopAndSave(ride);
  expect([app.isLiveActive(), exits, asked('POST', '/rides').length]).toEqual([false, 1, 0]);
});

test.each([
  ['waits in the queue', false, { deltaHours: 0.02 }],
  ['has left the queue for good', true, { deltaHours: 0.02, rideId: null }],
])('engine hours follow a ride that %s', async (_, isLost, hours) => {
  await jest.requireActual<typeof import('@/core/api/client')>('@/core/api/client').api.get('/garage');
  const ride = open();
  await screen.startRec(ride);
  rideOn(phone, 0, 60);
  // A 503 leaves the ride in the queue, so the engine hours have to be kept until the ride or the
  // rider's own entry reaches the server.
  const networkIsBack = server.trouble({ path: '/rides', status: 503 });
  await screen.stopAndSave(ride);
  const { summary } = ride.state.get();
  expect(summary).toMatchObject({ queued: true, moto: { sel: '104', hours: '203.7' } });
  if (isLost) {
    const queues = jest.requireActual<typeof import('@/recording/trackQueues')>('@/recording/trackQueues');
    // Once the ride is among the failed ones, no delivery will carry its hours. They go to the
    // garage directly, with a null rideId.
    await queues.movePendingToFailed(summary!.queuedId!, {});
    const noGarage = server.trouble({ path: '/garage/104/log-outing', status: 500, times: 1 });
    // The garage refuses once. The summary stays open and is no longer busy, so closing it again
    // below can repeat the entry.
    await screen.closeSummary(ride, false);
    noGarage();
    expect([said, ride.state.get().summary?.busy, exits]).toEqual([
      ['записать моточасы: Ошибка сервера'],
      false,
      0,
    ]);
  }
  await screen.closeSummary(ride, false);
  expect([ride.state.get().summary, exits]).toEqual([null, 1]);
  networkIsBack();
  await app.trySyncPending();
  // 60 s are 1/60 h, about 0.0167, which is rounded to 0.02. There is a single entry in both
  // cases, so neither way logs the hours twice.
  expect(server.world.garage.hoursEntries).toMatchObject([{ motoId: '104', ...hours }]);
});

/**
 * Checks before it first waits, then every 10 ms up to 300 times, about 3 s. The condition is run
 * once more at the end to fail the test if it still does not hold, so it must not change anything.
 */
async function until(condition: () => unknown): Promise<void> {
  for (let i = 0; i < 300 && !condition(); i++) await new Promise((resolve) => setTimeout(resolve, 10));
  expect(condition()).toBeTruthy();
}
