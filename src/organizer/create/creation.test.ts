import { type UploadRequest } from '@/platform/network/upload';
import { reseed, serveApp } from '@server/forTests';
import { type LocalServer } from '@server/index';
import { signIn } from '@server/world';
import { type EventRow } from '@server/world/events';
import { dayIn } from '@server/world/time';

import { type Creation } from './creation';

// Every request of a creation is cut in turn, before and after the server has acted.

jest.mock('@/platform/network/upload', () => {
  const real = jest.requireActual('@/platform/network/upload');
  async function upload({ url, token, body }: UploadRequest) {
    const field = url.endsWith('regulation') ? 'file' : 'photo';
    const reply = await fetch(url, {
      method: 'POST',
      headers: { authorization: `Bearer ${token}`, 'content-type': 'multipart/form-data; boundary=b' },
      body: `--b\r\nContent-Disposition: form-data; name="${field}"; filename="a.bin"\r\n\r\n${body.length}\r\n--b--\r\n`,
    }).catch(() => Promise.reject(new real.NoReply('lost')));
    return { status: reply.status, text: await reply.text() };
  }
  return { ...real, upload };
});

const load = () => ({
  ...(require('./creation') as typeof import('./creation')),
  ...(require('./race/form') as typeof import('./race/form')),
  ...(require('./race/save') as typeof import('./race/save')),
  ...(require('./tour/form') as typeof import('./tour/form')),
  ...(require('./training/form') as typeof import('./training/form')),
  ...(require('./friendly/create') as typeof import('./friendly/create')),
  ...(require('./friendly/invitees') as typeof import('./friendly/invitees')),
  ...(require('@/core/api/token') as typeof import('@/core/api/token')),
  ...(require('@/ui/sheets/toasts') as typeof import('@/ui/sheets/toasts')),
});

let server: LocalServer;
let app: ReturnType<typeof load>;
let toasts: { text: string; tone?: string; at: number }[] = [];

beforeAll(async () => {
  server = await serveApp();
  app = load();
  await app.persistToken(signIn(server.world, server.world.accounts[1]!));
  app.setToastListener((toast) => toasts.push(toast));
});
afterAll(() => server.close());

const file = { uri: 'file:///a', fileName: 'a.pdf', mimeType: null };
const route = { name: 'Круг', points: [{ lat: 55, lng: 60 }], km: 0 };
const typed = {
  title: 'Проба',
  description: '',
  date: '2031-05-01',
  city: 'Челябинская область',
  pendingFile: file,
  regulationUrl: '',
  chatLinks: [],
  outing: { cover: '', coverLocal: file, tagline: 'Не спеша', rows: [], levels: [] },
};

const SAVES = {
  race: (creation: Creation, form = typed) => app.createRace(creation, { ...app.emptyRace(), ...form }, true),
  tour: (creation: Creation, form = typed) => app.createTour(creation, { ...app.emptyTour(), ...form }, true),
  training: (creation: Creation, form = typed) =>
    app.createTraining(creation, { ...app.emptyTraining(), ...form }, route, true),
  friendly(creation: Creation, form = typed) {
    const guests = { people: [app.personFromText('+79000000005')!], friends: [], clubIds: [] };
    return app.createFriendly(creation, { ...app.emptyTraining(), ...form }, route, guests);
  },
};

/** The steps that an event can do without: what each leaves on it, and how its failure is named. */
const STEPS: Record<string, [isDone: (event: EventRow) => unknown, named: RegExp]> = {
  regulation: [(event) => event.regulation, /Регламент не загружен/],
  'friendly-route': [(event) => event.friendlyRoute, /Маршрут не загрузился|Не сохранено: маршрут/],
  'tour-photo': [(event) => event.outingInfo?.cover, /Оформление экрана не|Не сохранено: оформление/],
  invites: [(event) => event.invites[5], /Не удалось пригласить: \+7 \(900\)/],
};

async function saved(kind: keyof typeof SAVES) {
  reseed(server);
  toasts = [];
  server.seen.length = 0;
  const creation = app.newCreation();
  await SAVES[kind](creation).catch(() => SAVES[kind](creation));
  return server.world.events.rows.filter(({ title }) => title === typed.title);
}

test.each(Object.keys(SAVES) as (keyof typeof SAVES)[])(
  'a %s is made once, whichever request breaks',
  async (kind) => {
    await saved(kind);
    const requests = server.seen.map(({ method, path }) => ({ method, path }));
    const steps = Object.entries(STEPS).filter(([name]) => requests.some(({ path }) => path.endsWith(name)));
    expect(steps.length).toBeGreaterThan(0);

    for (const { method, path } of requests) {
      for (const cut of ['before', 'after'] as const) {
        const mend = server.trouble({ method, path: new RegExp(`${path}$`), cut, times: 1 });
        const events = await saved(kind);
        mend();
        expect([path, cut, events.map(({ status }) => status)]).toEqual([path, cut, ['PUBLISHED']]);
        const lacking = steps.filter(([, [isDone]]) => !isDone(events[0]!));
        expect(lacking.length).toBeLessThanOrEqual(cut === 'before' || path.endsWith('photo') ? 1 : 0);
        const failures = toasts.filter(({ tone }) => tone === 'danger').map(({ text }) => text);
        for (const [, [, named]] of lacking) expect(failures.join()).toMatch(named);
      }
    }
  },
);

test.each(Object.keys(SAVES) as (keyof typeof SAVES)[])(
  'a %s that is corrected after a failure is published as it was corrected',
  async (kind) => {
    reseed(server);
    server.seen.length = 0;
    const events = () => server.world.events.rows.filter(({ title }) => title?.startsWith('Проба'));
    for (const [path, cut] of [
      [/events$/, 'after'],
      [/publish$/, 'before'],
    ] as const) {
      const creation = app.newCreation();
      server.trouble({ method: 'POST', path, cut, times: 1 });
      await expect(SAVES[kind](creation, { ...typed, description: 'Сбор в 9' })).rejects.toThrow();
      const title = `Проба: ${path}`;
      expect(await SAVES[kind](creation, { ...typed, title })).toMatchObject({ title });
      expect(events().at(-1)).toMatchObject({ title, status: 'PUBLISHED' });
      expect(events().at(-1)!.description ?? '').toBe('');
    }
    expect(events()).toHaveLength(2);
    expect(server.seen.some(({ method }) => method === 'PUT')).toBe(kind !== 'friendly'); // a ride is patched
  },
);

test('nothing is written over an event that was published while its form was closed', async () => {
  reseed(server);
  const first = app.newCreation();
  server.trouble({ path: /publish$/, cut: 'after', times: 1 });
  await expect(SAVES.tour(first)).rejects.toThrow();
  const reopened = app.newCreation();
  reopened.resume(JSON.parse(JSON.stringify(first.progress)));
  await SAVES.tour(reopened, { ...typed, title: 'Другой тур' });
  expect(server.world.events.rows.slice(-2)).toMatchObject([
    { title: typed.title, status: 'PUBLISHED' },
    { title: 'Другой тур', status: 'PUBLISHED' },
  ]);
});

test.each([
  ['corrects what it has published itself', 'after'],
  ['makes another event when its own was deleted meanwhile', 'before'],
] as const)('a form that was left once %s', async (_, cut) => {
  reseed(server);
  const ofToday = { ...typed, date: dayIn(0) }; // under way as soon as it is public
  const first = app.newCreation();
  server.trouble({ path: /publish$/, cut: 'before', times: 1 });
  await expect(SAVES.training(first, ofToday)).rejects.toThrow();
  const reopened = app.newCreation();
  reopened.resume(JSON.parse(JSON.stringify(first.progress)));
  server.trouble({ path: /publish$/, cut, times: 1 });
  await expect(SAVES.training(reopened, ofToday)).rejects.toThrow();
  if (cut === 'before') server.world.events.rows.pop();
  await SAVES.training(reopened, { ...ofToday, title: 'Проба сил' });
  const events = server.world.events.rows.filter(({ title }) => title?.startsWith('Проба'));
  expect(events).toMatchObject([{ title: 'Проба сил', status: 'ACTIVE' }]);
});

test.each(Object.keys(SAVES) as (keyof typeof SAVES)[])(
  'a %s whose form was left during the first request, and opened and sent again, is made once',
  async (kind) => {
    reseed(server);
    const first = app.newCreation();
    const kept = JSON.parse(JSON.stringify(first.progress));
    await SAVES[kind](first);
    const reopened = app.newCreation();
    reopened.resume(kept);
    await SAVES[kind](reopened);
    const events = server.world.events.rows.filter(({ title }) => title === typed.title);
    expect(events.map(({ status }) => status)).toEqual(['PUBLISHED']);
  },
);

test('the closing toast leaves the word of a failed step its time', async () => {
  toasts = [];
  const creation = app.newCreation();
  await creation.tryStep(
    'reg',
    () => Promise.reject(new Error('Нет места')),
    ({ message }) => message,
  );
  await creation.close('Готово');
  expect(toasts.map(({ text }) => text)).toEqual(['Нет места', 'Готово']);
  expect(toasts[1]!.at - toasts[0]!.at).toBeGreaterThanOrEqual(1990);
});
