/*
 * Runs the recording engine on a simulated phone against a local server, and judges it by the
 * requests that arrived, by what the server then holds and by the app's own state. Each test
 * begins with a reseeded server, a new phone and account 0 signed in. `ride` delivers one fix a
 * second, `at` sets the clock, and `server.trouble` disturbs requests until the function it
 * returns is called. Sending runs on behind the fixes, so most results are awaited with `until`.
 */
import { type LiveUplinkModule, type NativeFix } from '@/platform/native/nativeModules.types';
import type * as Secrets from '@/platform/storage/secureStore.memory';
import { reseed, serveApp } from '@server/forTests';
import { type LocalServer } from '@server/index';
import { signIn } from '@server/world';

import {
  type App,
  at,
  killApp,
  newPhone,
  NOON,
  type Phone,
  ride,
  startApp,
  until,
} from './testing/testPhone';

let server: LocalServer;
let phone: Phone;
let app: App;

const PATH = '/events/7/live/positions';
/**
 * Bodies of the posts in order of arrival. Requests that `trouble` cuts are among them, which lets
 * the back-off test count tries.
 */
const posts = (path = PATH) =>
  server.seen.filter((request) => request.method === 'POST' && request.path === path).map(({ body }) => body);
const deletes = () => server.seen.filter(({ method }) => method === 'DELETE').map(({ path }) => path);
const signedIn = (account: number) => app.persistToken(signIn(server.world, server.world.accounts[account]!));
/**
 * Key 1 is the rider of account 0; undefined means that the event's live map does not show him.
 */
const rider = (event = '7') => server.world.live.positions.get(event)?.get(1);

/**
 * Also serves as a restart: the phone stays the same, so a new app finds what the last one left on
 * its disk. The native modules have to be in place before the app starts.
 */
async function open(native: Phone['native'] = {}) {
  phone.native = native;
  app = startApp(phone);
  await signedIn(0);
}

beforeAll(async () => {
  server = await serveApp();
});
afterAll(async () => {
  killApp();
  await server.close();
});
// The server is reseeded before `open`, because signing in needs the accounts of the new world.
beforeEach(async () => {
  at(0);
  reseed(server);
  server.seen.length = 0;
  phone = newPhone();
  await open();
});
afterEach(async () => {
  await app.stopLiveTransmission();
  await app.clearActiveRecordingPing(null); // behind the ride's own: the next test's server shall not hear them
});

test('the organiser sees a rider of the event, until the ride ends', async () => {
  await app.startTrackRecording({ eventId: '7' });
  ride(phone, 0, 3);
  await until(rider);
  // The first fix has no predecessor to be compared with, so it is kept and goes out alone,
  // without waiting for a batch to fill.
  expect(posts()[0]).toMatchObject({
    positions: [{ lat: 55, lng: 60.1, speed: 10, heading: 0, acc: 5, t: new Date(NOON).toISOString() }],
    device: { eng: 'legacy', mv: 1, scr: 0 },
  });
  // The server holds the position before the app has heard the reply, so the age needs a wait of
  // its own.
  await until(() => app.getLiveSendAgeSec() === 0);
  await app.stopLiveTransmission();
  expect(deletes()).toContain(`${PATH}/me`);
  expect(rider()).toBeUndefined();
});

test.each([
  ['a personal ride', { eventId: null }],
  ['a rider who does not want to be seen', { eventId: '7', transmit: false }],
])('%s sends no position', async (_, options) => {
  await app.startTrackRecording(options);
  // A minute of riding is well past the 12 s between flushes: a position that was allowed out
  // would have gone.
  ride(phone, 0, 60);
  await app.stopLiveTransmission();
  expect(posts()).toHaveLength(0);
  expect(app.getLiveSendAgeSec()).toBeNull();
});

test('after a dead spot one fresh position goes first, then the history in batches', async () => {
  await app.startTrackRecording({ eventId: '7' });
  const end = server.trouble({ path: PATH, cut: 'before' });
  // Fixes 11 s apart are beyond the 8 s within which a near one is dropped, so each of the 450 is
  // kept.
  for (let i = 0; i < 450; i++) ride(phone, i * 11, i * 11 + 1);
  // A flush still running when the network returns would send part of the history before the count
  // begins.
  await until(() => !app.slot.live!.flushing);
  end();
  server.seen.length = 0;
  await phone.push(null);
  // More than 20 waiting positions call for a heartbeat first. It repeats the newest one without
  // taking it from the buffer, so the batches still add up to 450.
  expect(posts().map(({ heartbeat, positions }) => [heartbeat, positions.length])).toEqual([
    [true, 1],
    [undefined, 200],
    [undefined, 200],
    [undefined, 50],
  ]);
});

test('an event that refuses the rider ends the transmission, not the recording', async () => {
  await app.startTrackRecording({ eventId: '7' });
  // Refused just once: a further post would be accepted and show up in the count at the end.
  server.trouble({ path: PATH, status: 403, times: 1 });
  ride(phone, 0, 30);
  await until(() => app.isTransmitRevoked());
  expect(await app.setLiveTransmit(true)).toBe(false);
  // Being refused is kept apart from the rider's own switch, although both stop the sending.
  expect(app.isTransmitOff()).toBe(false);
  await until(() => deletes().includes(`${PATH}/me`));
  ride(phone, 30, 60);
  expect(app.getLiveTrack()).toHaveLength(60);
  expect(posts()).toHaveLength(1);
});

test('the rider’s own switch: off takes the position away, on brings it back at once', async () => {
  await app.startTrackRecording({ eventId: '7' });
  ride(phone, 0, 3);
  await until(rider);
  expect(await app.setLiveTransmit(false)).toBe(false);
  expect(app.isTransmitOff()).toBe(true);
  await until(() => !rider());
  ride(phone, 3, 30);
  expect(await app.setLiveTransmit(true)).toBe(true);
  // No fix has come since the switch was turned on: the heartbeat carries the last kept position.
  expect(posts().at(-1)).toMatchObject({ heartbeat: true, positions: [{ lng: 60.1 }] });
  expect(rider()).toBeDefined();
  // The choice is written to the disk without being awaited. It has to be there for a restart to
  // find it.
  await until(() => phone.disk.get('tracks/active/meta.json')?.includes('"transmit":true'));
});

describe('a ride that ends without a network', () => {
  // The server's entry for a recording under way. A farewell has to clear it as well as the
  // position on the map.
  const isWoken = () => server.world.live.recordings.has(1);

  beforeEach(async () => {
    await app.startTrackRecording({ eventId: '7' });
    ride(phone, 0, 3);
    // With no flush running, the cut below hits the farewells and not a post that is still on its
    // way.
    await until(() => rider() && isWoken() && !app.slot.live!.flushing);
    const networkIsBack = server.trouble({ cut: 'before' });
    await app.stopLiveTransmission();
    networkIsBack();
    // Stopping resolves although nothing reached the server; both entries are still there and the
    // farewells remain owed.
    expect([Boolean(rider()), isWoken()]).toEqual([true, true]);
  });

  test('leaves the live map with the next connection, after a restart and in that rider’s name alone', async () => {
    // Required anew at each call, since a restarted app has a new in-memory store. What a real
    // phone would have kept is therefore copied across by hand.
    const secrets = () => require('@/platform/storage/secureStore.memory') as typeof Secrets;
    const kept = [...secrets().stored];
    app = startApp(phone);
    for (const [key, value] of kept) secrets().stored.set(key, value);
    // Another rider's connection must not be used for the farewell: his token would speak for the
    // wrong person.
    await signedIn(1);
    await phone.push(null);
    expect(deletes().filter((path) => path.endsWith('/me'))).toHaveLength(1); // the one that was lost
    await signedIn(0);
    app.initTrackSync();
    await until(() => !rider() && !isWoken() && !secrets().stored.has('live_farewells'));
    server.seen.length = 0;
    // A farewell that has been said is struck off, so a further wake-up sends nothing.
    await phone.push(null);
    expect(deletes()).toEqual([]);
  });

  // The farewell still owed from the first ride would take away the position of the second, so it
  // has to lapse once the rider transmits to the same event again.
  test('stays on it when the rider records there again', async () => {
    server.seen.length = 0;
    await app.startTrackRecording({ eventId: '7' });
    ride(phone, 10, 20);
    await until(() => posts().length);
    app.initTrackSync();
    await phone.push(null);
    expect([deletes(), Boolean(rider())]).toEqual([[], true]);
  });
});

test('a ride that ends after its rider was signed out is told in his name alone, once he is back', async () => {
  await app.startTrackRecording({ eventId: '7' });
  ride(phone, 0, 3);
  await until(() => rider() && !app.slot.live!.flushing);
  server.seen.length = 0;
  // Signed out before the stop, the app has no token to say farewell with, so it must remember
  // whose farewell it is.
  await app.clearToken();
  await app.stopLiveTransmission();
  await signedIn(1);
  await phone.push(null);
  expect([deletes(), Boolean(rider())]).toEqual([[], true]);
  await signedIn(0);
  await phone.push(null);
  expect([rider(), server.world.live.recordings.has(1)]).toEqual([undefined, false]);
});

describe('a rider whose app has ended in mid-race', () => {
  const isWoken = () => server.world.live.recordings.has(1);
  // Waits until the server knows of the ride and no post is running, then starts a new app on the
  // same phone, with the ride unfinished on its disk.
  const rideAndDie = async (seconds: number) => {
    phone.always = () => false; // no task that would bring the app back
    await app.startTrackRecording({ eventId: '7' });
    ride(phone, 0, seconds);
    await until(() => rider() && isWoken() && !app.slot.live!.flushing);
    phone.changeAppState('background');
    await app.readActive();
    await open();
  };

  // The last column tells whether the server should still know of a recording. Only the new ride
  // leaves one: it is personal, so the rider is off the map and yet recording. A ride of one
  // second needs no answer; finding it again is enough to end it.
  test.each<[string, number, () => Promise<unknown>, boolean]>([
    ['saves the ride', 30, () => app.saveOrphanRecording(), false],
    ['deletes it', 30, () => app.discardOrphanRecording(), false],
    ['had not left the start', 1, async () => {}, false],
    ['begins another one', 30, () => app.startTrackRecording(), true],
  ])('leaves the live map when he %s', async (_, seconds, answer, records) => {
    await rideAndDie(seconds);
    await app.rehydrateActiveRecording();
    await answer();
    await until(() => !rider() && isWoken() === records);
  });

  test('stays on it when he goes on', async () => {
    await rideAndDie(30);
    await app.rehydrateActiveRecording();
    await app.resumeOrphanRecording();
    await phone.push(null);
    expect([Boolean(rider()), isWoken()]).toEqual([true, true]);
  });
});

// Up to second 12 the last fix comes at 11 s, within the 12 s between flushes, so the positions
// still wait when the ride is stopped. Up to 30 a flush has begun, and the delay holds it on its
// way.
test.each([
  ['go out', 12],
  ['that are on their way arrive', 30],
])('a farewell is owed before the last positions %s, and is said after them', async (_, seconds) => {
  await app.startTrackRecording({ eventId: '7' });
  ride(phone, 0, 3);
  await until(() => rider() && !app.slot.live!.flushing);
  const end = server.trouble({ path: PATH, method: 'POST', delayMs: 300 });
  ride(phone, 3, seconds);
  await new Promise((resolve) => setTimeout(resolve, 20));
  const stopped = app.stopLiveTransmission();
  // A sync in the middle of the stop is the risk here: it must not say the farewells ahead of the
  // last positions.
  app.initTrackSync();
  await new Promise((resolve) => setTimeout(resolve, 100));
  const { stored } = require('@/platform/storage/secureStore.memory') as typeof Secrets;
  // The posts take 300 ms, so they are still out at this moment. Both farewells are already stored
  // and would survive the end of the app.
  expect(JSON.parse(stored.get('live_farewells') ?? '[]')).toHaveLength(2);
  await stopped;
  end();
  await until(() => !stored.has('live_farewells'));
  // Had the farewell overtaken the last post, that post would have put the rider back on the map.
  expect(rider()).toBeUndefined();
});

test('nobody’s positions go out in the name of whoever has signed in since', async () => {
  await app.startTrackRecording({ eventId: '7' });
  ride(phone, 0, 3);
  await until(() => rider() && !app.slot.live!.flushing);
  await signedIn(1);
  // Fixes, a push, a heartbeat, the health check and the stop are each a way to send, and each has
  // to notice that the token is no longer the rider's.
  ride(phone, 3, 60);
  await phone.push(null);
  await app.sendHeartbeat();
  await app.ensureLiveHealthy();
  await app.stopLiveTransmission();
  // Key 1 alone: nothing was filed under the second account, and the first rider's entries were
  // not removed in its name.
  expect([...server.world.live.positions.get('7')!.keys()]).toEqual([1]);
  expect([...server.world.live.recordings.keys()]).toEqual([1]);
});

test('a rider who moves to another event is seen there only, whatever the old one still answers', async () => {
  await app.startTrackRecording({ eventId: '7' });
  const end = server.trouble({ path: PATH, status: 403, delayMs: 50 });
  ride(phone, 0, 3);
  await until(() => posts().length);
  // The space and the slash in this id show that it is escaped in the path. The refusal from event
  // 7 is still 50 ms away and must not count against the new event.
  app.retargetLive('8 1/2');
  ride(phone, 3, 30);
  await until(() => rider('8 1/2'));
  // Outlasts the 50 ms, so the late 403 has been heard before the state is checked.
  await new Promise((resolve) => setTimeout(resolve, 80));
  end();
  expect([app.isTransmitRevoked(), app.getLiveEventId()]).toEqual([false, '8 1/2']);
  expect(app.getRecordingMeta()!.target).toMatchObject({ kind: 'participant', eventId: '8 1/2' });
  expect(deletes()).toContain(`${PATH}/me`);
});

test('without a network it is tried ever more seldom, until a fix promises open sky', async () => {
  await app.startTrackRecording({ eventId: '7' });
  // A cut request alone does not slow the tries down; the phone must also report that it is
  // offline.
  phone.online = false;
  const end = server.trouble({ path: PATH, cut: 'before' });
  ride(phone, 0, 1);
  await until(() => !app.slot.live!.flushing);
  const tries = [0];
  for (let second = 1; second < 1000; second++) {
    at(second * 1000);
    const before = posts().length;
    // Not forced, so it respects the waiting time. The list below holds the gaps between tries:
    // 30, 60 and 120 s, then 300 s each time.
    await app.flushLive();
    if (posts().length > before) tries.push(second);
  }
  expect(tries.map((second, i) => second - (tries[i - 1] ?? 0))).toEqual([0, 30, 60, 120, 300, 300]);
  const before = posts().length;
  // The last try was at 810 s and the next is due at 1110 s, so a post at 1000 s is owed to the
  // fix.
  ride(phone, 1000, 1001);
  await until(() => posts().length > before);
  end();
});
test.each([
  ['seen from the start', () => app.startTrackRecording({ eventId: '7' })],
  ['seen since he came to the event', () => app.startTrackRecording().then(() => app.retargetLive('7'))],
])('a resting rider %s is not taken for lost, though the phone has stopped the timers', async (_, start) => {
  await start();
  ride(phone, 0, 3);
  await until(() => rider() && !app.slot.live!.flushing);
  const heartbeats = () => posts().filter(({ heartbeat }) => heartbeat);
  // Fixes at 100, 140, 180 and 220 s, each of which has to bring one heartbeat by itself. The
  // place is about 20 m north of the start, where 10 m/s lead in two seconds: under 25 m from the
  // kept position, so it is no new one for the buffer.
  for (let i = 1; i <= 4; i++) {
    at(60_000 + i * 40_000);
    const coords = { latitude: 55.00018, longitude: 60.1, speed: 0 };
    void phone.takeLocations([{ coords, timestamp: Date.now() }], null);
    await until(() => heartbeats().length === i);
  }
  // The rider last moved at about 2 s, so some 218 s of rest are reported as 4 minutes.
  expect(heartbeats().at(-1)).toMatchObject({ device: { mv: 0, stopMin: 4 } });
});

describe('with the native modules', () => {
  const uplink = () => {
    const fixes: NativeFix[] = [];
    const told: string[] = [];
    const note = (name: string) => (value?: unknown) => void told.push(value ? `${name} ${value}` : name);
    const module: LiveUplinkModule = {
      isSupported: () => true,
      configure: (url) => (told.push(url.replace(server.origin, '')), true),
      setDevice: () => {},
      enqueue: (positions) => told.push(`enqueue ${JSON.parse(positions).length}`),
      heartbeat: () => {},
      flush: note('flush'),
      stats: () => null,
      stop: note('stop'),
      collectorStart: () => true,
      collectorStop: note('collectorStop'),
      // Empties the list as it returns it, so no fix is handed over twice.
      drain: () => fixes.splice(0),
      collectorStats: () => ({ colFix: 12, src: 'fused' }),
    };
    return { module, fixes, told };
  };

  test('the uplink sends, and the collector measures', async () => {
    const { module, fixes, told } = uplink();
    await open({ LiveUplink: module });
    await app.startTrackRecording({ eventId: '7' });
    await until(() => told.includes(`/api${PATH}`));
    // While the collector measures, the system's location task runs at a modest accuracy and a
    // slow pace.
    expect(phone.task).toMatchObject({ accuracy: 'balanced', everyMs: 30_000 });
    fixes.push({ lat: 55, lng: 60.1, t: NOON, spd: 10 }, { lat: 55.0001, lng: 60.1, t: NOON + 1000 });
    ride(phone, 2, 3); // the task's own fix only rouses the collector
    expect(app.getLiveTrack().map(({ lat }) => lat)).toEqual([55, 55.0001]);
    expect(await app.getDeviceSnapshot()).toMatchObject({ nat: 1, col: 1, colFix: 12, src: 'fused' });
    await app.stopLiveTransmission();
    expect(told).toContain('collectorStop');
    // The app's own posts must stay out, or positions would be sent by two senders.
    expect(posts()).toHaveLength(0);
  });

  test('the system is asked to let each work end, and told when it has', async () => {
    const running = new Map<number, string>();
    const begun: string[] = [];
    await open({
      BackgroundGuard: {
        // `push` returns the new length, which serves as a unique id: 1, 2, 3 and so on.
        begin: (name) => (running.set(begun.push(name), name), begun.length),
        end: (id) => void running.delete(id),
        remaining: () => 30,
      },
    });
    await app.startTrackRecording({ eventId: '7' });
    // With the requests cut, the work fails on its way, and its guard has to be ended all the
    // same.
    const end = server.trouble({ path: PATH, cut: 'before' });
    ride(phone, 0, 30);
    await phone.push(null);
    await app.finishActiveRecording();
    end();
    expect(new Set(begun)).toEqual(new Set(['live-flush', 'push-wake', 'track-finish', 'pending-sync']));
    await until(() => !running.size);
  });

  test('a collector that falls silent gives way to the system’s own fixes', async () => {
    const { module } = uplink();
    await open({ LiveUplink: module });
    await app.startTrackRecording();
    ride(phone, 0, 1);
    // The collector has delivered nothing for 181 s, so this fix makes the app start the location
    // task a second time, now at full accuracy.
    ride(phone, 181, 182);
    await until(() => phone.taskStarts.length === 2);
    expect(phone.task).toMatchObject({ accuracy: 'best', everyMs: 3000 });
    ride(phone, 182, 190);
    // Seconds 182 to 189. The fixes at 0 and 181 came while the collector was still in charge and
    // are not part of the track.
    expect(app.getLiveTrack()).toHaveLength(8);
    expect(await app.getDeviceSnapshot()).toMatchObject({ colFb: 'silent', txErr: 'colFb:silent' });
  });

  test('the server chooses the live engine, for this ride and the next', async () => {
    const fixes: NativeFix[] = [];
    const LiveUpdatesProbe = {
      isSupported: () => true,
      start: () => true,
      stop: () => {},
      drain: () => fixes.splice(0),
    };
    await open({ LiveUpdatesProbe });
    server.world.live.source = true;
    await app.startTrackRecording();
    // The ride starts on the location task; once the server's choice is known, the task is given
    // up for the live engine.
    await until(() => phone.task === null);
    fixes.push({ lat: 55, lng: 60.1, t: NOON });
    // What is gathered up to the end belongs to the ride.
    await until(() => app.getLiveTrack().length === 1);
    await app.stopLiveTransmission();

    phone.taskStarts = [];
    await app.startTrackRecording();
    // The choice was remembered from the first ride, so the task is not even started for a moment.
    expect(phone.taskStarts).toHaveLength(0);
    server.world.live.source = false;
    // The health check brings the server's new choice into a running ride, and the location task
    // returns.
    await app.ensureLiveHealthy();
    await until(() => phone.task !== null);
    expect(await app.getDeviceSnapshot()).toMatchObject({ eng: 'legacy' });
  });
});
