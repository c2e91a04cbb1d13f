import { reseed, serveApp } from '@server/forTests';
import { type LocalServer } from '@server/index';
import { signIn } from '@server/world';

import {
  type App,
  at,
  fixAt,
  killApp,
  newPhone,
  type Phone,
  ride,
  startApp,
  until,
} from './testing/testPhone';

let server: LocalServer;
let phone: Phone;
let app: App;

const signInAs = (id: number) => app.persistToken(signIn(server.world, server.world.accounts[id - 1]!));

beforeAll(async () => {
  server = await serveApp();
});
afterAll(async () => {
  killApp();
  await server.close();
});
beforeEach(async () => {
  at(0);
  jest.spyOn(console, 'warn').mockImplementation(() => {});
  reseed(server);
  server.seen.length = 0;
  phone = newPhone();
  app = startApp(phone);
  await signInAs(1);
});
// The requests that nobody waits for must not reach the next test's server.
afterEach(() => app.stopLiveTransmission());

test('a ride reaches the server whole, and leaves nothing on the phone', async () => {
  await app.startTrackRecording();
  expect(phone.task).toMatchObject({ accuracy: 'best', everyMs: 3000, notice: { title: 'Запись поездки' } });
  ride(phone, 0, 100);
  expect(app.getLiveStats()).toMatchObject({ points: 100, curKmh: 36, elapsedMs: 99_000, paused: false });

  expect(await app.finishActiveRecording({ note: 'Вечер' })).toMatchObject({ ok: true });
  expect(server.world.rides).toMatchObject([{ ownerId: 1, note: 'Вечер', movingTimeS: 99 }]);
  expect(server.world.rides[0]!.points).toHaveLength(100);
  expect(app.isLiveActive()).toBe(false);
  expect(app.getLastFix()).toMatchObject({ speed: 10 });
  await until(() => !phone.disk.size);
  await until(() => !phone.task);
  await until(() => !server.world.live.recordings.size);
});

describe('a start', () => {
  test.each([
    ['ten minutes ago', 600, 0],
    ['yesterday', 20 * 3600, 0],
    ['yesterday, when its clock stopped,', 20 * 3600, 24 * 3600],
  ])('with a place that the phone remembers from %s begins here and now', async (_, age, behind) => {
    at(-behind * 1000);
    await app.startTrackRecording();
    const remembered = { ...fixAt(-2000), timestamp: fixAt(-age).timestamp };
    void phone.takeLocations([remembered], null);
    void phone.takeLocations([remembered], null);
    for (let second = 3; second < 103; second++) {
      at((second - behind) * 1000);
      void phone.takeLocations([fixAt(second)], null);
    }
    await app.finishActiveRecording();
    const startedAt = new Date(fixAt(0).timestamp!).toISOString();
    expect(server.world.rides).toMatchObject([{ startedAt, movingTimeS: 102 }]);
    expect(server.world.rides[0]!.points).toHaveLength(100);
  });

  test('without access to the location begins nothing', async () => {
    phone.inUse = () => false;
    await expect(app.startTrackRecording()).rejects.toThrow('Нужен доступ к геолокации');
    expect(app.isLiveActive()).toBe(false);
    expect(phone.disk.size).toBe(0);
  });

  test('that the phone refuses is undone', async () => {
    phone.onTaskStart = () => {
      throw new Error('no provider');
    };
    const refusal = { code: 'GPS_START_FAILED', cause: { message: 'no provider' } };
    await expect(app.startTrackRecording()).rejects.toMatchObject(refusal);
    expect(app.isLiveActive()).toBe(false);
    expect(phone.disk.size).toBe(0);
  });

  test('without access in the background records while the app is in front, and moves on later', async () => {
    phone.always = () => false;
    await app.startTrackRecording();
    expect([app.isForegroundOnly(), phone.task, phone.watches.size]).toEqual([true, null, 1]);
    ride(phone, 0, 5);
    expect(await app.upgradeToBackground()).toBe(false);

    phone.always = () => true;
    expect(await app.upgradeToBackground()).toBe(true);
    expect([app.isForegroundOnly(), phone.watches.size]).toEqual([false, 0]);
    ride(phone, 5, 10);
    expect(app.getLiveTrack()).toHaveLength(10);
  });

  test('without access in the background keeps its source until the phone gives the better one', async () => {
    phone.always = () => false;
    await app.startTrackRecording();
    phone.always = () => true;
    phone.onTaskStart = () => {
      throw new Error('no provider');
    };
    await app.ensureLiveHealthy();
    ride(phone, 0, 5);
    expect(app.getLiveTrack()).toHaveLength(5);
    phone.onTaskStart = () => {};
    await app.ensureLiveHealthy();
    expect([phone.task !== null, phone.watches.size]).toEqual([true, 0]);
  });

  test('pressed twice begins one recording', async () => {
    let answer = (_: boolean) => {};
    phone.inUse = () => new Promise<boolean>((resolve) => (answer = resolve));
    const presses = [app.startTrackRecording(), app.startTrackRecording({ eventId: '7' })];
    await until(() => answer);
    setTimeout(() => answer(true), 20);
    await Promise.all(presses);
    expect(phone.taskStarts).toHaveLength(1);
    expect(app.getLiveEventId()).toBeNull();
  });

  test('over a running recording loses neither ride', async () => {
    await app.startTrackRecording();
    ride(phone, 0, 30);
    await app.startTrackRecording();
    ride(phone, 30, 70);
    await app.finishActiveRecording();
    await until(() => server.world.rides.length === 2 && !phone.disk.size);
    expect(server.world.rides.map(({ points }) => points.length).sort()).toEqual([30, 40]);
  });

  test('during the last requests of the ride before keeps its source', async () => {
    const end = server.trouble({ method: 'POST', path: '/events/7/live/positions', delayMs: 300 });
    await app.startTrackRecording({ eventId: '7' });
    ride(phone, 0, 10);
    const stopped = app.stopLiveTransmission();
    await app.startTrackRecording({ eventId: '7' });
    end();
    await stopped;
    ride(phone, 10, 30);
    expect(phone.task).not.toBeNull();
    expect(app.getLiveTrack()).toHaveLength(20);
  });
});

test('a discarded ride is gone, also while the server does not answer', async () => {
  await app.startTrackRecording({ eventId: '7' });
  ride(phone, 0, 30);
  const end = server.trouble({ delayMs: 300 });
  const discarded = app.discardRecording();
  await until(() => !phone.disk.size);
  end();
  await discarded;
  expect(app.isLiveActive()).toBe(false);
  expect(server.world.rides).toHaveLength(0);
});

test('an app that leaves the screen writes what it holds', async () => {
  await app.startTrackRecording();
  ride(phone, 0, 7);
  phone.changeAppState('background');
  await until(() => phone.disk.has('tracks/active/seg-000.json'));
});

describe('a forgotten recording ends with its day', () => {
  const HOURS_12 = 12 * 3600;
  test.each([
    ['reaches the server', 100, {}, ['Запись завершена']],
    ['waits for a network', 100, { cut: 'before' as const }, ['Запись завершена']],
    ['is too short to keep', 100, { status: 200, body: { saved: false } }, []],
    ['has one point', 1, {}, []],
  ])('when it %s', async (_, seconds, trouble, notices) => {
    await app.startTrackRecording();
    ride(phone, 0, seconds);
    const end = server.trouble({ path: '/rides', ...trouble });
    if (!Object.keys(trouble).length) end();
    ride(phone, HOURS_12, HOURS_12 + 3);
    await until(() => !app.isLiveActive() && !app.finishingId());
    end();
    expect(phone.notices).toEqual(notices);
  });
});

test('a receiver that has lost 1,024 weeks dates its rides like any other', async () => {
  await app.startTrackRecording();
  for (let second = 0; second < 30; second++) {
    at(second * 1000);
    const fix = fixAt(second);
    void phone.takeLocations([{ ...fix, timestamp: fix.timestamp! - 1024 * 7 * 24 * 3_600_000 }], null);
  }
  await app.finishActiveRecording();
  const [startedAt, endedAt] = [0, 29].map((second) => new Date(fixAt(second).timestamp!).toISOString());
  expect(server.world.rides).toMatchObject([{ startedAt, endedAt, movingTimeS: 29 }]);
  expect(server.world.rides[0]!.points[0]!.t).toBe(startedAt);
});

test.each([
  ['alone', [0]],
  ['with the next ones', [0, 1, 2]],
])(
  'on a phone that is a day behind, a first position by its own time (%s) ends no ride',
  async (_, first) => {
    const DAY = 24 * 3600;
    const rideOn = (from: number, to: number) => {
      for (let second = from; second < to; second++) {
        at((second - DAY) * 1000);
        void phone.takeLocations([fixAt(second)], null);
      }
    };
    at(-DAY * 1000);
    await app.startTrackRecording();
    const [own, ...rest] = first.map((second) => fixAt(second));
    void phone.takeLocations([{ ...own!, timestamp: Date.now() }, ...rest], null);
    rideOn(3, 60);
    phone.changeAppState('background');
    await app.readActive();
    app = startApp(phone);
    await signInAs(1);
    await app.rehydrateActiveRecording();
    rideOn(60, 100);
    await app.finishActiveRecording();
    expect(phone.notices).toEqual([]);
    expect(server.world.rides.map(({ points }) => points.length)).toEqual([97 + first.length]);
  },
);

test('a clock that is put right before the first fix ends no recording', async () => {
  const DAY = 24 * 3600;
  await app.startTrackRecording({ eventId: '7' });
  at(DAY * 1000);
  await jest.requireActual<typeof import('./watchdog')>('./watchdog').liveTick();
  ride(phone, DAY, DAY + 30);
  await app.finishActiveRecording();
  expect(server.world.rides).toMatchObject([{ startedAt: new Date(fixAt(DAY).timestamp!).toISOString() }]);
  expect(server.world.rides[0]!.points).toHaveLength(30);
});

describe('the system kills the app in mid-ride', () => {
  const kill = async () => {
    phone.changeAppState('background');
    await app.readActive(); // the disk has done what it was told
    app = startApp(phone);
    await signInAs(1);
  };
  const startAndRide = async () => {
    await app.startTrackRecording();
    ride(phone, 0, 50);
  };

  test('and starts it again for the next fix, without a screen: the ride goes on', async () => {
    await startAndRide();
    await kill();
    at(120_000);
    let isOpen = true;
    void Promise.resolve(phone.takeLocations([fixAt(119), fixAt(120)], null)).then(() => (isOpen = false));
    await until(() => app.isLiveActive());
    ride(phone, 121, 150);
    expect(app.getLiveTrack()).toHaveLength(81);
    expect(app.getLiveTrack()[50]).toMatchObject({ brk: 'lost' });
    // Android ends an app without a screen once its last task has ended.
    expect(isOpen).toBe(true);
    // A screen that opens later finds the recording running.
    expect(await app.rehydrateActiveRecording()).toBeNull();

    await app.finishActiveRecording();
    await until(() => !isOpen);
    expect(server.world.rides.map(({ points }) => points.length)).toEqual([81]);
  });

  test('again and again, with a fix each ten minutes: the distance grows, and the speed stays what it was', async () => {
    await startAndRide();
    for (const second of [600, 1200]) {
      await kill();
      at(second * 1000);
      void phone.takeLocations([fixAt(second)], null);
      await until(() => app.isLiveActive());
    }
    const { distM, silentM, elapsedMs } = app.getLiveStats()!;
    expect(distM).toBeGreaterThan(11_900);
    expect((distM - silentM!) / elapsedMs).toBeCloseTo(0.01, 3); // metres a millisecond
  });

  test('and the rider opens it: the ride goes on with what came before the screen', async () => {
    await startAndRide();
    await kill();
    at(60_000);
    void phone.takeLocations([fixAt(58)], null);
    void phone.takeLocations([fixAt(59), fixAt(60)], null);
    expect(await app.rehydrateActiveRecording()).toEqual({ resumed: true, pointCount: 53 });
  });

  test('for good: the rider decides, and goes on', async () => {
    await startAndRide();
    app.pauseLiveTransmission();
    await kill();
    phone.task = null;
    const orphan = await app.rehydrateActiveRecording();
    expect(orphan).toMatchObject({ orphan: true, pointCount: 50, meta: { owner: '1', paused: true } });

    at(600_000);
    expect(await app.resumeOrphanRecording()).toEqual({ resumed: true, pointCount: 50 });
    expect(app.getLiveStats()).toMatchObject({ paused: true, pauseSource: 'manual', elapsedMs: 49_000 });
    app.resumeLiveTransmission();
    ride(phone, 601, 611);
    await app.finishActiveRecording();
    expect(server.world.rides[0]!.points).toHaveLength(60);
    expect(server.world.rides[0]!.points[50]).toMatchObject({ brk: 'pause' });
  });

  const HOUR = 3600;
  test.each([
    ['in motion', () => {}],
    [
      'just after a pause',
      () => {
        app.pauseLiveTransmission();
        at(HOUR * 1000);
        app.resumeLiveTransmission();
      },
    ],
  ])('%s: the hours in which it was dead are no time in motion', async (_, before) => {
    await startAndRide();
    before();
    await kill();
    phone.task = null;
    at(5 * HOUR * 1000);
    await app.resumeOrphanRecording();
    expect(app.getLiveStats()).toMatchObject({ elapsedMs: (49 + 90) * 1000, paused: false });
    ride(phone, 5 * HOUR + 5, 5 * HOUR + 16);
    await app.finishActiveRecording();
    expect(server.world.rides).toMatchObject([{ movingTimeS: 49 + 90 + 10 }]);
  });

  test.each([
    ['is still a day behind', -24, -24],
    ['was an hour behind, and is right now', -1, 0],
    ['was a day ahead, and is right now', 24, 0],
  ])('in a pause, on a phone whose clock %s: it was a pause', async (_, before, after) => {
    const rideOn = (from: number, to: number, ahead: number) => {
      for (let second = from; second < to; second++) {
        at((second + ahead * HOUR) * 1000);
        void phone.takeLocations([fixAt(second)], null);
      }
    };
    at(before * HOUR * 1000);
    await app.startTrackRecording();
    rideOn(0, 100, before);
    app.pauseLiveTransmission();
    await kill();
    at((400 + after * HOUR) * 1000);
    expect(await app.rehydrateActiveRecording()).toEqual({ resumed: true, pointCount: 100 });
    app.resumeLiveTransmission(); // before the first fix
    rideOn(401, 501, after);
    await app.finishActiveRecording();
    const { movingTimeS, points } = server.world.rides[0]!;
    expect(Math.abs(movingTimeS! - 200)).toBeLessThan(5);
    expect(points).toHaveLength(200);
  });

  test.each([1, 24])('in a rest in which its clock was set forwards by %i h', async (hours) => {
    const stand = (from: number, to: number, ahead: number) => {
      for (let second = from; second < to; second += 5) {
        at((second + ahead) * 1000);
        const { timestamp } = fixAt(second);
        void phone.takeLocations([{ ...fixAt(1799, { speed: 0 }), timestamp }], null);
      }
    };
    await app.startTrackRecording();
    ride(phone, 0, 1800);
    app.pauseLiveTransmission();
    stand(1800, 1900, 0);
    at((1901 + hours * HOUR) * 1000);
    app.resumeLiveTransmission(); // before a fix could tell
    stand(1902, 2000, hours * HOUR);
    await kill();
    at((2200 + hours * HOUR) * 1000);
    expect(await app.rehydrateActiveRecording()).toEqual({ resumed: true, pointCount: 1800 });
    for (let second = 2201; second < 2801; second++) {
      at((second + hours * HOUR) * 1000);
      void phone.takeLocations([fixAt(second)], null);
    }
    const { elapsedMs } = app.getLiveStats()!;
    expect(Math.abs(elapsedMs / 1000 - 2400)).toBeLessThan(120);
  });

  test('and it is taken up next morning: the ride has ended with its last point', async () => {
    await startAndRide();
    await kill();
    phone.task = null;
    at(20 * HOUR * 1000);
    await app.resumeOrphanRecording();
    ride(phone, 20 * HOUR, 20 * HOUR + 1);
    await until(() => server.world.rides.length);
    const endedAt = new Date(fixAt(49).timestamp!).toISOString();
    expect(server.world.rides).toMatchObject([{ movingTimeS: 49, endedAt }]);
  });

  describe('with its battery, and hours later the system takes the ride up by itself', () => {
    const LATER = 2 * HOUR;
    beforeEach(async () => {
      await startAndRide();
      await kill();
      for (const from of [LATER, LATER + 20]) {
        if (from > LATER) await kill();
        at(from * 1000);
        void phone.takeLocations([fixAt(from)], null);
        await until(() => app.slot.settled && app.slot.live);
        ride(phone, from + 1, from + 20);
      }
    });

    test.each<[string, () => Promise<unknown>, number[]]>([
      [
        'who still rides, with all that has come',
        () => app.resumeOrphanRecording().then(() => app.finishActiveRecording()),
        [90],
      ],
      ['who has ended it, and the way since is a ride of its own', () => app.saveOrphanRecording(), [40, 50]],
      [
        'who begins another one, and the way since is a ride of its own',
        async () => {
          await app.startTrackRecording();
          ride(phone, LATER + 100, LATER + 130);
          await app.finishActiveRecording();
        },
        [30, 40, 50],
      ],
      ['who throws it away', () => app.discardOrphanRecording(), []],
    ])('it waits for its rider, %s', async (_, answer, points) => {
      expect(app.isLiveActive()).toBe(false);
      for (let times = 0; times < 2; times++) {
        const told = { orphan: true, pointCount: 50, meta: { cut: { count: 50 } } };
        expect(await app.rehydrateActiveRecording()).toMatchObject(told);
      }
      await answer();
      await until(() => !phone.disk.size && !phone.task);
      expect(server.world.rides.map((one) => one.points.length).sort()).toEqual(points);
    });

    test('also when the phone begins with the last place that it remembers', async () => {
      await app.saveOrphanRecording();
      await until(() => !phone.disk.size && !phone.task);
      at(0);
      await startAndRide();
      await kill();
      at(LATER * 1000);
      void phone.takeLocations([fixAt(49)], null);
      await until(() => app.slot.settled && app.slot.live);
      ride(phone, LATER + 1, LATER + 20);
      expect(await app.rehydrateActiveRecording()).toMatchObject({ orphan: true, pointCount: 50 });
    });

    test('at midnight it ends, and is asked about in the morning', async () => {
      ride(phone, 12 * HOUR, 12 * HOUR + 1);
      await until(() => !phone.task);
      expect(server.world.rides).toHaveLength(0);
      expect(await app.rehydrateActiveRecording()).toMatchObject({ orphan: true, pointCount: 50 });
    });
  });

  test('twice on one slope: the climb still counts', async () => {
    await app.startTrackRecording();
    for (let second = 0; second < 33; second++) {
      at(second * 1000);
      void phone.takeLocations([fixAt(second, { altitude: 320 + second })], null);
      if (second % 11 < 10) continue;
      await kill();
      await app.rehydrateActiveRecording();
    }
    expect(app.getLiveStats()).toMatchObject({ gainM: 30 });
  });

  test('and one file of its points stays unreadable: the ride goes on with the rest', async () => {
    await app.startTrackRecording();
    ride(phone, 0, 450);
    await kill();
    const unread = phone.disk.get('tracks/active/seg-002.json');
    phone.onFile = ({ kind, path }) => {
      if (kind === 'read' && path.endsWith('seg-002.json')) throw new Error('EIO');
    };
    expect(await app.rehydrateActiveRecording()).toEqual({ resumed: true, pointCount: 400 });
    ride(phone, 450, 470);
    phone.changeAppState('background');
    const { points } = (await app.readActive())!;
    expect([points.length, points[400]!.brk]).toEqual([420, 'lost']);
    expect(phone.disk.get('tracks/active/seg-002.json')).toBe(unread);
  });

  test('for good, and none of its points can be read: it is not cleared away as an empty one', async () => {
    await startAndRide();
    await kill();
    phone.task = null;
    phone.onFile = ({ kind, path }) => {
      if (kind === 'read' && path.includes('seg-')) throw new Error('EIO');
    };
    expect(await app.rehydrateActiveRecording()).toBeNull();
    phone.onFile = () => {};
    expect(await app.rehydrateActiveRecording()).toMatchObject({ orphan: true, pointCount: 50 });
  });

  test('for good, and the phone will not start the GPS: the ride stays on the disk', async () => {
    await startAndRide();
    await kill();
    phone.task = null;
    phone.onTaskStart = () => {
      throw new Error('no provider');
    };
    await expect(app.resumeOrphanRecording()).rejects.toMatchObject({ code: 'GPS_START_FAILED' });
    expect(app.isLiveActive()).toBe(false);
    expect(await app.rehydrateActiveRecording()).toMatchObject({ orphan: true, pointCount: 50 });
  });

  test('after the rider has ended the ride on a full disk: it is sent, and no other ride goes on in it', async () => {
    await startAndRide();
    phone.changeAppState('background');
    await until(() => phone.disk.has('tracks/active/seg-000.json'));
    phone.onFile = ({ kind }) => {
      if (kind === 'write') throw new Error('ENOSPC');
    };
    server.trouble({ path: '/rides', cut: 'after', times: 1 }); // it has arrived, but nobody knows
    await expect(app.finishActiveRecording()).rejects.toThrow();
    app = startApp(phone);
    await signInAs(1);
    await expect(app.resumeOrphanRecording()).rejects.toThrow('Запись не найдена');

    phone.onFile = () => {};
    expect(await app.rehydrateActiveRecording()).toBeNull();
    await until(() => !phone.disk.size);
    expect(server.world.rides.map(({ points }) => points.length)).toEqual([50]);
  });

  test('with nothing recorded: its leftovers are cleared away', async () => {
    await app.startTrackRecording();
    await until(() => phone.disk.size);
    app = startApp(phone);
    phone.task = null;
    expect(await app.rehydrateActiveRecording()).toBeNull();
    expect(phone.disk.size).toBe(0);
    await expect(app.resumeOrphanRecording()).rejects.toThrow('Запись не найдена');
  });

  test('after a stop that did not reach the location task: the task ends', async () => {
    phone.task = {} as Phone['task'];
    expect(await app.rehydrateActiveRecording()).toBeNull();
    expect(phone.task).toBeNull();
  });
});

test('a route that is recorded for an event is not shown to it, also not after a restart', async () => {
  const target = { kind: 'route' as const, eventId: '7', classId: '2', day: 1 };
  await app.startTrackRecording({ transmit: false, target });
  expect(app.getRecordingMeta()).toMatchObject({ target: { ...target, transmit: false } });
  await until(() => server.world.live.recordings.size);
  expect(server.world.live.recordings.get(1)).toMatchObject({
    kind: 'route',
    eventId: null,
    engine: 'legacy',
  });
  ride(phone, 0, 30);
  await until(() => phone.disk.has('tracks/active/seg-000.json'));
  app = startApp(phone);
  await app.rehydrateActiveRecording();
  expect([app.isLiveActive(), app.getLiveEventId()]).toEqual([true, null]);
});
