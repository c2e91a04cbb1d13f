import { serveApp } from '@server/forTests';
import { type LocalServer } from '@server/index';
import { POINT } from '@server/world/course';
import { newTiming } from '@server/world/timing';

import { type App, hastyTimeout, newPhone, type Phone, RACE, startApp } from '../testing/marshalPhone';
import { allGoneText, lineButtonText, lineToStart, secondsToLine } from './lines';

let server: LocalServer;
let phone: Phone;
let app: App;
const realTimeout = setTimeout;
const runningClock = performance.now;
const posts = () => server.seen.filter(({ method }) => method === 'POST');
const downloads = () => server.seen.filter(({ path }) => path.endsWith('/participants')).length;
/** The phone's clocks and the server's jump ahead. */
function later(ms: number) {
  const running = performance.now() + ms;
  performance.now = () => running;
  return jest.spyOn(Date, 'now').mockReturnValue(Date.now() + ms);
}

beforeAll(async () => {
  server = await serveApp();
  globalThis.setTimeout = hastyTimeout;
});
afterAll(() => {
  globalThis.setTimeout = realTimeout;
  return server.close();
});
beforeEach(async () => {
  jest.spyOn(Date, 'now').mockRestore();
  performance.now = runningClock;
  jest.spyOn(console, 'log').mockImplementation(() => {});
  server.world.timing = newTiming();
  server.seen.length = 0;
  phone = newPhone();
  app = await startApp(phone, server);
});

test('a number is found by its exact text; a miss asks the server again unless the list has only just come', async () => {
  later(0);
  const finish = await app.openScanner(POINT.day1.finish);
  expect(await app.fix(finish, '0202')).toBe('Участник #0202 не найден');
  expect([downloads(), finish.state.get().typed]).toEqual([1, '0202']);
  later(3000);
  await app.fix(finish, 999);
  expect([downloads(), posts()]).toEqual([2, []]);
});

test('without a network numbers come from the saved list; without one nothing is queued', async () => {
  await app.openScanner(POINT.day1.finish);
  const mend = server.trouble({ cut: 'before' });
  app = await startApp(phone, server);
  expect(await app.fix(await app.openScanner(POINT.day1.finish), 202)).toBe('КП #202 · СОХРАНЕНО');

  app = await startApp((phone = newPhone()), server);
  await app.fix(await app.openScanner(POINT.day1.finish), 202);
  expect([phone.errors, (await app.pending(RACE)).items]).toEqual([['Нет соединения с сервером'], []]);
  mend();
});

test('without a network a scanner is what it was when last heard of, also if only the list of posts was open', async () => {
  await app.prepareScanners(RACE, [
    { id: POINT.day2.start, isQual: false, point: { type: 'START', day: 2 } },
  ]);
  await new Promise((resolve) => realTimeout(resolve, 20)); // the riders are written behind their answer
  const mend = server.trouble({ cut: 'before' });
  app = await startApp(phone, server);
  expect(await app.fix(await app.openScanner(POINT.day2.start), 301)).toBe('СТАРТ #301 · СОХРАНЕНО');
  mend();
});

test.each([
  ['is refused', 202, { status: 403, body: { error: 'Вы не маршал' } }, 'Вы не маршал'],
  ['has the number of nobody', 999, {}, 'Нет участника с таким номером'],
])('the time of a press that %s stays for the organiser', async (_, number, trouble, error) => {
  later(0);
  const finish = await app.openScanner(POINT.day1.finish);
  const passedAt = app.nowISO();
  const mend = server.trouble({ method: 'POST', ...trouble });
  await app.fix(finish, number);
  mend();
  expect((await app.pending(RACE)).failed).toMatchObject([
    { num: String(number), error, body: { passedAt } },
  ]);
});

test('a server that fails once gets the mark again, with the time of its press', async () => {
  const finish = await app.openScanner(POINT.day1.finish);
  server.trouble({ method: 'POST', times: 1, status: 500, body: {} });
  expect(await app.fix(finish, 202)).toBe('ФИНИШ #202 · СОХРАНЕНО');
  await app.flushQueue(finish);
  const [first, second] = posts();
  expect(second!.body).toEqual(first!.body);
  expect(await app.pending(RACE)).toEqual({ items: [], failed: [] });
});

test('a lap, a checkpoint, the same checkpoint again, the finish, and a finish too many', async () => {
  const [finish, cp1, cp2] = [
    await app.openScanner(POINT.day1.finish),
    await app.openScanner(POINT.day1.cp1),
    await app.openScanner(POINT.day1.cp2),
  ];
  const told = [];
  for (const [seconds, scanner] of [
    [60, finish],
    [60, cp1],
    [29, cp1],
    [60, cp2],
    [60, finish],
    [60, finish],
  ] as const) {
    later(seconds * 1000);
    told.push(await app.fix(scanner, 202));
  }
  expect(told).toEqual([
    'КРУГ 1 из 2 · #202',
    'КП · #202',
    '#202: отметка уже на сервере',
    'КП · #202',
    'ФИНИШ #202',
    '#202: уже финишировал',
  ]);
  expect(phone.buzzes).toEqual([200, 200, 200, [0, 100, 80, 100, 80, 200]]);
});

test('a forced pass keeps the time of the first press, also in the queue', async () => {
  const finish = await app.openScanner(POINT.day1.finish);
  await app.fix(finish, 101);
  expect(finish.state.get()).toMatchObject({ typed: '101', prompt: { text: 'Нет отметок: КП-2 Седловина' } });
  later(120_000);
  server.trouble({ method: 'POST', cut: 'before', times: 1 });
  await app.forceCp(finish);
  const [{ body }] = (await app.pending(RACE)).items as unknown as [{ body: object }];
  expect(body).toEqual({ force: true, passedAt: posts()[0]!.body.passedAt });
  await app.flushQueue(finish);
  expect(finish.state.get().banner).toMatchObject({ title: 'Отправлено: 1', sub: 'Все отметки на сервере' });
});

test('a racing rider’s pass in the qualification’s scanner moves to the race’s, and so does the marshal', async () => {
  await app.fix(await app.openScanner(POINT.qualification.finish, 'qualification'), 202);
  expect(phone.questions).toEqual(['Открыт сканер квалификации']);
  expect(posts()[1]).toMatchObject({
    path: `/events/${RACE}/race/results/${RACE}-11/cp/${POINT.day1.finish}`,
    body: posts()[0]!.body,
  });
  expect(phone.replacedBy).toBe(`/marshal/${POINT.day1.finish}?eventId=${RACE}`);
});

test('a rider who lacks a checkpoint takes his mark and the marshal to the right scanner all the same', async () => {
  await app.fix(await app.openScanner(POINT.qualification.finish, 'qualification'), 101);
  expect(phone.replacedBy).toBe(`/marshal/${POINT.day1.finish}?eventId=${RACE}`);
  expect((await app.pending(RACE)).failed).toMatchObject([
    { num: '101', path: posts()[1]!.path, missedCps: ['КП-2 Седловина'], body: posts()[0]!.body },
  ]);
});

test('a forced lap that is not the last one is told as that lap', async () => {
  const finish = await app.openScanner(POINT.day1.finish);
  await app.fix(finish, 101);
  await app.forceCp(finish);
  expect(finish.state.get().banner?.title).toMatch(/^КРУГ \d из \d · #101 \[ШТРАФ\]$/);
});

test('a group starts once, with the typed rider; an unknown number stops it', async () => {
  const start = await app.openScanner(POINT.day2.start);
  for (const typed of ['301', '302', '301']) {
    start.change({ typed });
    await app.addToGroup(start);
  }
  expect(await app.fix(start, 999)).toBe('Участник #999 не найден');
  expect(await app.fix(start, 302)).toBe('СТАРТ · #301, #302');
  expect(posts()).toMatchObject([{ body: { registrationIds: [`${RACE}-5`, `${RACE}-10`], day: 2 } }]);
  expect(start.state.get()).toMatchObject({ group: [], typed: '' });
});

test('who has started already keeps his time, and the marshal is told', async () => {
  const start = await app.openScanner(POINT.day2.start);
  await app.fix(start, 301);
  for (const typed of ['301', '302']) {
    start.change({ typed });
    await app.addToGroup(start);
  }
  expect(await app.fix(start, 303)).toBe('СТАРТ · #301, #302, #303');
  expect(start.state.get().banner!.sub).toMatch(/уже стартовали раньше: 1$/);
});

test('a group starts with the press that follows its last rider at once', async () => {
  const start = await app.openScanner(POINT.day2.start);
  app.typeDigit(start, '3');
  app.typeDigit(start, '0');
  app.typeDigit(start, '1');
  await app.addToGroup(start);
  await app.fixStart(start);
  expect(posts()).toMatchObject([{ body: { registrationIds: [`${RACE}-5`] } }]);
});

test('a rider of a later line starts only after a question, and with the current line’s number', async () => {
  const start = await app.openScanner(POINT.day1.start);
  app.turnLine(start, -1);
  phone.agrees = () => false;
  await app.fix(start, 110);
  expect([phone.questions, posts()]).toEqual([['№110 стоит в линии 6'], []]);
  phone.agrees = () => true;
  expect(await app.fix(start, 110)).toBe('СТАРТ #110');
  expect(posts()[0]!.body).toMatchObject({ lineNumber: 5, day: 1 });
});

test.each([
  ['--- --- -x- ---', 0],
  ['xxx xx- -x- --x', 2],
  ['xxx --- xxx ---', 3],
  ['xxx xxx', 2],
  ['x x - - x - -', 5],
  ['x x - - - x x', 7], // who has not come does not throw a queue back
  ['x x - - - x -', 6],
])('lines that have left as in "%s" are taken up at index %d', (text, index) => {
  const list = text.split(' ').map((riders, i) => ({
    line: i + 1,
    riders: [...riders].map((mark, j) => ({
      registrationId: i * 10 + j,
      startedAt: mark === 'x' ? 'now' : null,
    })),
  }));
  expect(lineToStart({ isQueue: false, intervalSeconds: 30, list })).toBe(index);
});

test('a line that leaves without a rider leaves him to his number; pressed twice, it starts once', async () => {
  const start = await app.openScanner(POINT.day1.start);
  app.toggleAbsent(start, `${RACE}-36`);
  const { lines, absent } = start.state.get();
  expect(lineButtonText(lines!.list[5]!, absent)).toBe('СТАРТОВАТЬ ЛИНИЮ 6 (без 1)');
  expect(secondsToLine(lines!, 5, Date.parse(lines!.list[4]!.startedAt!) + 700_000)).toBe(20);
  await Promise.all([app.startLine(start), app.startLine(start)]);
  expect(posts().map(({ body }) => (body.registrationIds as string[]).length)).toEqual([4]);
  expect(start.state.get()).toMatchObject({ lineIndex: 6, absent: [`${RACE}-36`] });
  expect(allGoneText(start.state.get().lines!)).toBe('Ещё не стартовали: #110 — стартуйте по номеру');
});

test('a start list that the organiser replaces reaches the open scanner; its place and the absent stay, also when a reading fails', async () => {
  const start = await app.openScanner(POINT.day1.start);
  app.toggleAbsent(start, `${RACE}-36`);
  const list = server.world.timing.startLists.find(({ day }) => day === 1)!;
  const line6 = () => start.state.get().lines!.list[5]!.riders.map(({ startNumber }) => startNumber);
  const before = line6();
  list.entries = list.entries.filter(
    ({ waveNumber, registrationId }) => waveNumber !== 6 || registrationId === `${RACE}-36`,
  );
  server.trouble({ path: /start-list/, status: 500, body: {}, times: 1 });
  await app.loadLines(start);
  expect(line6()).toEqual(before);
  const end = app.keepUp(start);
  for (let i = 0; i < 500 && line6().length > 1; i++)
    await new Promise((resolve) => realTimeout(resolve, 20));
  end();
  expect([before.length, line6()]).toEqual([5, [110]]);
  expect(start.state.get()).toMatchObject({ lineIndex: 5, absent: [`${RACE}-36`] });
});

test('the line leaves while a start by number is still on its way, and without that rider', async () => {
  const start = await app.openScanner(POINT.day1.start);
  server.trouble({ method: 'POST', delayMs: 300, times: 1 });
  const fixing = app.fix(start, 110);
  await new Promise((resolve) => realTimeout(resolve, 50));
  await app.startLine(start);
  await fixing;
  await app.flush();
  const [single, line] = posts();
  expect(single!.path).toContain(`${RACE}-36`);
  expect(line!.body.registrationIds).toHaveLength(4);
  expect(line!.body.registrationIds).not.toContain(`${RACE}-36`);
});

test('a line started without a network stays started, while its mark waits, through a reload and a restart', async () => {
  const start = await app.openScanner(POINT.day1.start);
  const mend = server.trouble({ method: 'POST', cut: 'before' });
  await app.startLine(start);
  expect(start.state.get()).toMatchObject({ lineIndex: 6, banner: { title: 'СТАРТ #линия 6 · СОХРАНЕНО' } });
  await app.loadLines(start);
  app = await startApp(phone, server);
  const reopened = await app.openScanner(POINT.day1.start);
  expect([start, reopened].map(({ state }) => state.get().lineIndex)).toEqual([6, 6]);
  await app.flushQueue(reopened, true);
  expect(reopened.state.get().banner).toMatchObject({ title: 'Связи нет' });
  mend();
});

test('ended and opened again without a network, a start still has its lines', async () => {
  await app.openScanner(POINT.day1.start);
  const mend = server.trouble({ cut: 'before' });
  app = await startApp(phone, server);
  const { lines, lineIndex } = (await app.openScanner(POINT.day1.start)).state.get();
  expect([lines?.list.length, lineIndex]).toEqual([6, 5]);
  mend();
});

test('a double tap without a network starts one line, not the next one too', async () => {
  later(0);
  const start = await app.openScanner(POINT.day1.start);
  const { lines } = start.state.get();
  const list = lines!.list.map((line) => ({
    ...line,
    riders: line.riders.map((one) => ({ ...one, startedAt: null })),
  }));
  start.change({ lines: { ...lines!, list }, lineIndex: 0 });
  const mend = server.trouble({ cut: 'before' });
  for (const ms of [0, 200, 5000]) {
    later(ms);
    await app.startLine(start);
  }
  await app.loadLines(start);
  expect((await app.pending(RACE)).items).toMatchObject([
    { num: 'линия 1' },
    { num: 'линия 2', body: { startTime: app.nowISO() } },
  ]);
  mend();
});

describe('on a network that stalls', () => {
  const realFetch = fetch;
  let letThrough: () => void;
  function stall() {
    const open = new Promise<void>((resolve) => (letThrough = resolve));
    globalThis.fetch = (url, init) => open.then(() => realFetch(url, init));
  }
  afterEach(() => void (globalThis.fetch = realFetch));

  test('three riders are noted one after the other, each with the time of its press, and sent once', async () => {
    const finish = await app.openScanner(POINT.day1.finish);
    const type = (number: string) => [...number].forEach((digit) => app.typeDigit(finish, digit));
    later(120_000); // the list of riders is due to be downloaded again
    stall();
    const times = [];
    type('202');
    for (const next of ['204', '101', '7']) {
      later(1500);
      times.push(app.nowISO());
      const fixing = app.fixCp(finish);
      type(next);
      await fixing;
      expect(finish.state.get().typed).toBe(next);
    }
    expect(JSON.parse(phone.disk.get('marshal/queue.json')!).items).toMatchObject([
      { num: '202' },
      { num: '204' },
      { num: '101' },
    ]);

    letThrough();
    expect(await app.flush()).toEqual({ sent: 2, failed: 1, left: 0 });
    expect(
      posts()
        .map(({ body }) => body.passedAt)
        .sort(),
    ).toEqual(times);
    expect((await app.pending(RACE)).failed).toMatchObject([{ num: '101', body: { passedAt: times[2] } }]);
  });

  test('a pass that is refused after the marshal has left is kept for his return', async () => {
    const finish = await app.openScanner(POINT.day1.finish);
    stall();
    const fixing = app.fix(finish, 101);
    app.leave(finish);
    await fixing;
    letThrough();
    await app.flush();
    expect((await app.pending(RACE)).failed).toMatchObject([{ num: '101', missedCps: ['КП-2 Седловина'] }]);
  });
});

test('a mass start takes its time after the question; refused, its sheet stays open', async () => {
  const start = await app.openScanner(POINT.day2.start);
  await app.openMassStart(start);
  server.trouble({ method: 'POST', status: 409, body: { error: 'Рано' }, times: 1 });
  await app.triggerMassStart(start, 'ALL');
  expect([start.state.get().massStart, phone.errors]).toEqual(['open', ['Рано']]);
  phone.agrees = () => Boolean(later(30_000));
  await app.triggerMassStart(start, `${RACE}2`);
  expect(posts()[1]!.body.startTime).toBe(new Date(Date.now()).toISOString());
  expect(start.state.get()).toMatchObject({ massStart: 'closed', banner: { title: 'МАСС-СТАРТ · Серебро' } });
});

test.each([
  ['none', 1],
  ['one that loses the answer', 0],
])(
  'a class that had started before is told as not taken, though its start was queued (network: %s)',
  async (network, refused) => {
    const start = await app.openScanner(POINT.day2.start);
    await app.openMassStart(start);
    await app.triggerMassStart(start, 'ALL');
    later(60_000);
    phone.hasNetwork = network !== 'none';
    server.trouble({ method: 'POST', cut: 'before', times: 1 });
    await app.triggerMassStart(start, 'ALL');
    expect(start.state.get().banner?.title).toBe('МАСС-СТАРТ #Все классы · СОХРАНЕНО');
    phone.hasNetwork = true;
    expect(await app.flush()).toEqual({ sent: 1 - refused, failed: refused, left: 0 });
    expect((await app.pending(RACE)).failed).toMatchObject(
      refused ? [{ num: 'Все классы', error: 'Уже стартовали раньше. Время прежнее' }] : [],
    );
  },
);

test('a scanner whose own event has nothing waiting does not send another’s marks', async () => {
  await app.enqueue({ eventId: '7', path: '/other', body: {}, num: '1', label: 'КП' });
  await app.flushQueue(await app.openScanner(POINT.day1.finish), true);
  expect(posts()).toEqual([]);
});
