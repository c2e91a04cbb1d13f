/*
 * Runs the team page's loader against a local server and checks both the requests that a load
 * makes and the state it leaves. `server.seen` lists the requests, and `server.trouble` spoils the
 * answers of a path until the function it returns is called. All tests share one server, which is
 * reseeded and signed in to anew before each, so a test may change the world freely.
 */
import { reseed, serveApp } from '@server/forTests';
import { type LocalServer } from '@server/index';
import { signIn } from '@server/world';
import { CLUB } from '@server/world/clubs';

import { type TeamPage } from './teamPage';

jest.mock('expo-router', () => ({ router: { replace: jest.fn(), push: jest.fn() } }));

let server: LocalServer;
/**
 * Required in `beforeAll`, once the server is up; a static import would be evaluated before that.
 */
let membership: typeof import('../membership');
const openPage = (id: string): TeamPage => require('./teamPage').createTeamPage(id);

/** The last words of the paths that one load asks for, once it has come to rest. */
async function load(page: TeamPage, force = false): Promise<string[]> {
  const { api }: typeof import('@/core/api/client') = require('@/core/api/client');
  // The page starts its section requests without awaiting them, so `page.load` resolves too early.
  // The spies call through and keep the promise of each call, which lets the helper wait until
  // they have all settled.
  const calls = [jest.spyOn(api, 'swr'), jest.spyOn(api, 'get'), jest.spyOn(api, 'post')];
  const from = server.seen.length;
  await page.load(force);
  await Promise.allSettled(calls.flatMap(({ mock }) => mock.results.map(({ value }) => value)));
  for (const call of calls) call.mockRestore();
  // "/teams/x/feed?a=1" becomes "feed", and the record's own path becomes the community's id.
  // Sorting is needed because parallel requests arrive in no fixed order.
  return server.seen
    .slice(from)
    .map(({ path }) => /([^/?]+)(\?.*)?$/.exec(path)![1]!)
    .sort();
}

beforeAll(async () => {
  server = await serveApp();
  membership = require('../membership');
}, 60_000);
beforeEach(async () => {
  // Reseeding comes first, so that the sign-in is made in the world that the test will use.
  reseed(server);
  await require('@/core/api/token').clearToken();
  await require('@/core/api/token').persistToken(signIn(server.world, server.world.accounts[0]!));
});
afterAll(() => server.close());

/**
 * `seen` is the POST that reports the visit, not a section. Visitors get `rides` and `standings`
 * too.
 */
const OF_A_MEMBER = ['barriers', 'club-posts', 'feed', 'finance', 'merch', 'rides', 'seen', 'standings'];

test('a load asks for each section once, and a return within 20 s only for the chat', async () => {
  const page = openPage(CLUB.venue);
  const everything = [CLUB.venue, 'chat-preview', ...OF_A_MEMBER].sort();
  expect(await load(page)).toEqual(everything);
  expect(await load(page)).toEqual(['chat-preview', 'seen']);
  expect(await load(page, true)).toEqual(everything); // though the record answers twice
});

test('a visitor gets the member’s sections as soon as a fresh record says that they were admitted', async () => {
  const page = openPage(CLUB.open);
  expect(await load(page)).toEqual([CLUB.open, 'chat-preview', 'rides', 'standings']);
  server.world.clubs[1]!.members[1] = 'MEMBER';
  // `rides` and `standings` come twice: the cached record still describes a visitor and asks for
  // them, then the fresh one turns `isMember` true and `loadSections` runs again in full.
  expect(await load(page, true)).toEqual(
    [CLUB.open, 'chat-preview', 'rides', 'standings', ...OF_A_MEMBER].sort(),
  );
  expect(page.state.get().barriers).toHaveLength(2);
});

test('who has left sees no gate, however fresh the cached page is', async () => {
  const page = openPage(CLUB.venue);
  await load(page);
  await membership.leaveTeam(CLUB.venue);
  await load(page);
  expect(page.state.get().team).not.toHaveProperty('myRole');
  expect(page.state.get()).toMatchObject({ barriers: [], fin: null, feed: [], preview: { disabled: true } });
});

test('a public Wi-Fi’s page is neither a club nor a filed request', async () => {
  // Status 200 makes this look like a success, so only the body can give it away.
  const mend = server.trouble({ path: /^\/teams/, status: 200, body: '<!doctype html><h1>Вход в сеть</h1>' });
  const page = openPage(CLUB.hard);
  await load(page);
  await expect(membership.joinTeam(CLUB.hard)).rejects.toThrow('Нет соединения');
  mend();
  expect(page.state.get()).toMatchObject({ team: null, failure: expect.anything() });
  await load(page, true);
  expect(page.state.get()).toMatchObject({ team: { id: CLUB.hard }, failure: null });
});

test('a refused section is empty and the others stay; a failed reload changes nothing', async () => {
  const page = openPage(CLUB.venue);
  await load(page);
  const path = `/teams/${CLUB.venue}/feed`;
  // A 502 keeps the posts already shown, both in `reloadList` and in a full load; the 403 below is
  // a real refusal and empties the section.
  const mendGateway = server.trouble({ path, status: 502 });
  await page.reloadList('feed');
  await load(page, true);
  mendGateway();
  expect(page.state.get().feed).toHaveLength(2);
  const mend = server.trouble({ path, status: 403 });
  await load(page, true);
  mend();
  expect(page.state.get()).toMatchObject({ feed: [], barriers: [{ uid: 'taganay-main' }] });
});
