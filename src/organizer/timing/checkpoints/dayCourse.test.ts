import { reseed, serveApp } from '@server/forTests';
import { type LocalServer } from '@server/index';
import { signIn } from '@server/world';
import { EVENT } from '@server/world/events';

jest.mock('@/media/files', () => ({
  downloadFile: async (uri: string) => ({ uri }),
  readText: async (uri: string) => (await fetch(uri)).text(),
}));

const load = () => ({
  ...(require('./dayCourse') as typeof import('./dayCourse')),
  ...(require('./dayMap') as typeof import('./dayMap')),
  ...(require('@/core/api/token') as typeof import('@/core/api/token')),
});

let server: LocalServer;
let app: ReturnType<typeof load>;

beforeAll(async () => {
  server = await serveApp();
  app = load();
  await app.persistToken(signIn(server.world, server.world.accounts[1]!));
});
beforeEach(() => reseed(server));
afterAll(() => server.close());

const eventId = EVENT.race.today;
const raceDay = async () => ({ eventId, day: 1, classes: (await app.loadDay(eventId, 1)).event.classes! });
const cps = async () => (await app.loadDay(eventId, 1)).course.cps;
const names = async () => (await cps()).map(({ order, name }) => `${order}: ${name}`);

test('deleting and moving renumber the checkpoints, and each keeps its own name', async () => {
  await app.createPoint(await raceDay(), 'CP', 3);
  const [first] = await cps();
  await app.deleteCp(await cps(), first!);
  expect(await names()).toEqual(['1: КП-1 Седловина', '2: КП-2']);
  await app.moveCp(await cps(), 0, 1);
  expect(await names()).toEqual(['1: КП-1', '2: КП-2 Седловина']);
});

test('a checkpoint for all classes stays one when it is edited', async () => {
  const [common] = await cps();
  expect(common).toMatchObject({ isGlobal: true });
  const classIds = ['2013'];
  expect([common!, { ...common!, isGlobal: false, classIds }].map((cp) => app.draftOf(cp).classIds)).toEqual([
    undefined,
    classIds,
  ]);
  await app.savePoint(await raceDay(), app.draftOf(common!));
  expect((await cps())[0]).toMatchObject({ isGlobal: true });
});

test('a new checkpoint counts for all classes, also where each has a route of its own', async () => {
  const day = await raceDay();
  const opened = (await app.createPoint(day, 'CP', 3))!;
  expect((await cps())[2]).toMatchObject({ isGlobal: true }); // its sheet may be closed unsaved
  await app.savePoint(day, await app.overNewest(day, opened, { ...opened, extraName: 'Мост' }));
  expect((await cps())[2]).toMatchObject({ name: 'КП-3 Мост', isGlobal: true });
});

test('routes that cannot be read are neither shown as none nor replaced by an empty one', async () => {
  const day = await raceDay();
  const before = structuredClone(server.world.course.routes);
  server.trouble({ method: 'GET', path: `/events/${eventId}/routes`, status: 500, times: 2 });
  await expect(app.loadDay(eventId, 1)).rejects.toMatchObject({ status: 500 });
  await expect(app.createPoint(day, 'CP', 3)).rejects.toMatchObject({ status: 500 });
  expect(server.world.course.routes).toEqual(before);
});

test('a save of which a part is refused fails, and the other part is kept', async () => {
  const { id } = (await cps())[0]!;
  server.trouble({ path: `/checkpoints/${id}/update`, status: 500, times: 1 });
  const point = { id, type: 'CP', place: 1, extraName: 'Мост', classIds: ['2013'] as string[] } as const;
  await expect(app.savePoint(await raceDay(), point)).rejects.toMatchObject({ status: 500 });
  expect((await cps())[0]).toMatchObject({ name: 'КП-1 Брод', classIds: ['2013'], isGlobal: false });
});

test('the map draws the chosen classes’ routes, from a file too: thinned, and whole for a tap', async () => {
  const gold = server.world.course.routes.find(({ asFile }) => asFile)!;
  gold.points = Array.from({ length: 1500 }, (_, i) => ({ lat: 55 + i / 1000, lng: 59 }));
  const { lines, snapPoints } = await app.loadGpxForMap(eventId, 1, gold.classIds);
  expect(lines.map(({ points }) => [points!.length, points!.at(-1)])).toEqual([[751, gold.points.at(-1)]]);
  expect(snapPoints).toEqual(gold.points);
  expect((await app.loadGpxForMap(eventId, 1)).lines).toHaveLength(2);
});
