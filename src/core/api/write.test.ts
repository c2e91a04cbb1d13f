import { act, renderHook, waitFor } from '@testing-library/react-native';

import { serveApp } from '@server/forTests';
import { type LocalServer } from '@server/index';
import { signIn } from '@server/world';

jest.mock('expo-router', () => ({ router: { replace: jest.fn(), push: jest.fn() } }));

let server: LocalServer;
let write: typeof import('./write').write;
beforeAll(async () => {
  server = await serveApp();
  await require('./token').persistToken(signIn(server.world, server.world.accounts[0]!));
  ({ write } = require('./write'));
});
afterAll(() => server.close());

type Garage = { motorcycles: { id: string }[] };

test('a deletion whose answer is lost shows on the screen, and the second press is no failure', async () => {
  const { useApi }: typeof import('../load/useApi') = require('../load/useApi');
  const { result } = renderHook(() => useApi<Garage>('/garage'));
  await waitFor(() => expect(result.current.data?.motorcycles.length).toBeGreaterThan(1));
  const [first, ...others] = result.current.data!.motorcycles;
  const path = `/garage/${first!.id}`;
  server.trouble({ method: 'DELETE', cut: 'after', times: 2 });
  await act(() => expect(write.delete(path)).rejects.not.toHaveProperty('status'));
  await waitFor(() => expect(result.current.data?.motorcycles).toHaveLength(others.length));
  await act(() => write.delete(path));
});

test('a screen that cannot read again after that goes on showing what it has, and tells nobody', async () => {
  const { useApi }: typeof import('../load/useApi') = require('../load/useApi');
  const { result } = renderHook(() => useApi<Garage>('/garage'));
  await waitFor(() => expect(result.current.loading).toBe(false));
  server.trouble({ method: 'DELETE', cut: 'after', times: 2 });
  const endTrouble = server.trouble({ method: 'GET', status: 500 });
  const asked = server.seen.length;
  await act(() => write.delete(`/garage/${result.current.data!.motorcycles.at(-1)!.id}`).catch(() => {}));
  await waitFor(() =>
    expect([server.seen.length > asked + 1, result.current.loading]).toEqual([true, false]),
  );
  expect([result.current.data, result.current.error]).toEqual([expect.anything(), null]);
  endTrouble();
});

test.each([
  ['a web page', ' <!doctype html><h1>Вход в сеть</h1>', false],
  ['a plain text', 'OK', true],
  ['an empty body', '', true],
])('a write that is answered with a 200 and %s is done: %s → %s', async (_, body, isDone) => {
  server.trouble({ method: 'POST', status: 200, body, times: 1 });
  const sent = write.post('/garage', {});
  await (isDone
    ? expect(sent).resolves.toBeNull()
    : expect(sent).rejects.toMatchObject({ foreignPage: true }));
});

test('a deletion that only lacks its answer is sent once more, and done', async () => {
  const { motorcycles } = await require('./readFresh').readFresh('/garage');
  server.trouble({ method: 'DELETE', cut: 'after', times: 1 });
  await write.delete(`/garage/${motorcycles[0].id}`);
  expect((await require('./readFresh').readFresh('/garage')).motorcycles).toHaveLength(
    motorcycles.length - 1,
  );
});

test('a gateway that does not find the server is no proof that a record is gone', async () => {
  server.trouble({ method: 'DELETE', status: 404, body: '<html><h1>404 Not Found</h1></html>', times: 2 });
  await expect(write.delete('/garage/1')).rejects.toMatchObject({ foreignPage: true });
});
