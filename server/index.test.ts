/*
 * Starts one local server on a free port and talks to it over HTTP, then compares the answers with
 * the state that the server holds in memory. All the tests share that server, signed in as the
 * first seeded account, so what one test posts is still there for the next. The checks of
 * `unknown` and `seen` therefore depend on the requests made before them.
 */
import { routesOf } from './http/router';
import { type LocalServer, startServer } from './index';
import { signIn } from './world';
import { mediaUrl } from './world/media';

let server: LocalServer;
let headers: Record<string, string>;
beforeAll(async () => {
  server = await startServer({ remembers: 2 });
  headers = { Authorization: `Bearer ${signIn(server.world, server.world.accounts[0]!)}` };
});
afterAll(() => server.close());

/**
 * A form goes without `type`: fetch then writes the multipart header itself, with the boundary
 * that is needed to split the body.
 */
const post = (path: string, body: BodyInit, type?: string) =>
  fetch(`${server.origin}/api${path}`, {
    method: 'POST',
    body,
    headers: { ...headers, ...(type && { 'Content-Type': type }) },
  });

test('a route cannot be declared twice, whatever its places are called', () => {
  expect(() => routesOf([{ 'GET /a/:id': 1 }, { 'open GET /a/:name': 2 }])).toThrow('declared twice');
});

test('broken JSON is refused, and a route that does not exist is noted', async () => {
  expect((await post('/events', '{"title":', 'application/json')).status).toBe(400);
  expect((await post('/no/such/route', '{}')).status).toBe(404);
  expect(server.unknown).toEqual(['POST /no/such/route']);
});

test('what is uploaded is served back, also in pieces, and a repeated field keeps its values', async () => {
  const form = new FormData();
  form.append('media', new File(['0123456789'], 'a.mp4', { type: 'video/mp4' }));
  form.append('club', '11');
  form.append('club', '12');
  await post('/posts/uploads', form);
  // The file is kept apart from the body, which holds the plain fields alone.
  expect(server.seen.at(-1)!.body).toEqual({ club: ['11', '12'] });
  const address = mediaUrl(server.world.uploads[0]!.path).replace('{origin}', server.origin);
  // Both ends of a range count, so 2-4 asks for three bytes.
  const piece = await fetch(address, { headers: { Range: 'bytes=2-4' } });
  expect([piece.status, piece.headers.get('content-type'), await piece.text()]).toEqual([
    206,
    'video/mp4',
    '234',
  ]);
});

test('the addresses of an answer lead to this server, which forgets old requests', async () => {
  for (let i = 0; i < 3; i++) await fetch(`${server.origin}/api/app-config`);
  const { regulation } = await (await fetch(`${server.origin}/api/events/201`, { headers })).json();
  expect((await fetch(regulation.url)).headers.get('content-type')).toBe('application/pdf');
  // This test alone makes four API requests, three for the config and one for the event, yet
  // `remembers: 2` caps the list.
  expect(server.seen).toHaveLength(2);
});

test('an event that is moved is moved on its card in the chat of an invited club too', async () => {
  const json = 'application/json';
  const ride = {
    title: 'Пески',
    type: 'FRIENDLY',
    startDate: '2031-01-14T19:30:00.000Z',
    clubTeamIds: ['11'],
  };
  const { event } = await (await post('/events', JSON.stringify(ride), json)).json();
  // Searches again at each call, so the second check sees the state after the PATCH. With no card
  // it gives undefined, and the check fails.
  const card = () =>
    server.world.chats.rows
      .flatMap(({ messages }) => messages)
      .find((message) => message.ride?.eventId === event.id);
  expect(card()).toMatchObject({ ride: { startsAt: ride.startDate } });
  const startDate = '2031-01-21T21:30:00.000Z';
  const body = JSON.stringify({ startDate });
  await fetch(`${server.origin}/api/events/${event.id}`, {
    method: 'PATCH',
    body,
    headers: { ...headers, 'Content-Type': json },
  });
  expect(card()).toMatchObject({
    ride: { title: 'Пески', startsAt: startDate },
    changedAt: expect.any(String),
  });
});
