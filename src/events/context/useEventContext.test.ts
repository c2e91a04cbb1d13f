import { act, renderHook, waitFor } from '@testing-library/react-native';

import { serveApp } from '@server/forTests';
import { type LocalServer } from '@server/index';
import { signIn } from '@server/world';
import { POINT } from '@server/world/course';
import { EVENT } from '@server/world/events';

jest.mock('expo-router', () => ({ router: { replace: jest.fn(), push: jest.fn() } }));

const { replace, push } = jest.requireMock<{ router: Record<'replace' | 'push', jest.Mock> }>(
  'expo-router',
).router;
let server: LocalServer;
let useEventContext: typeof import('./useEventContext').useEventContext;
let toasts: jest.SpyInstance;

beforeAll(async () => {
  server = await serveApp();
  useEventContext = require('./useEventContext').useEventContext;
  toasts = jest.spyOn(require('@/ui/sheets/toasts'), 'showError').mockReturnValue(true);
});
afterAll(() => server.close());

const be = (rider: number) =>
  require('@/core/api/token').persistToken(signIn(server.world, server.world.accounts[rider - 1]!));
const open = (id: string) => renderHook(() => useEventContext(id));
const failing = () => server.trouble({ path: /^.events./, status: 503 });

test('a page that was once read stays and opens again without the server, and tells the failure', async () => {
  await be(1);
  const first = open(EVENT.tour.today);
  expect(first.result.current.ctx).toBeNull();
  await waitFor(() => expect(first.result.current.ctx?.event.id).toBe(EVENT.tour.today));

  const mend = failing();
  act(() => first.result.current.ctx!.setMyReg(null));
  await act(first.result.current.ctx!.loadData);
  expect(first.result.current.ctx).toMatchObject({ event: { id: EVENT.tour.today }, myReg: null });
  expect(toasts).toHaveBeenCalledTimes(1);
  first.unmount();

  const again = open(EVENT.tour.today);
  expect(again.result.current.ctx?.event.id).toBe(EVENT.tour.today);
  const unknown = open(EVENT.tour.ahead);
  await waitFor(() => expect(unknown.result.current.error).toBeTruthy());
  expect(unknown.result.current.ctx).toBeNull();
  mend();
});

test('a marshal is sent to his post without the server too, and never sees the page', async () => {
  await be(3);
  const sent = async () => {
    const { result, unmount } = open(EVENT.race.today);
    await waitFor(() => expect(replace).toHaveBeenCalled());
    expect(result.current.ctx).toBeNull();
    unmount();
    return replace.mock.calls.splice(0).flat();
  };
  const post = await sent();
  const mend = failing();
  expect(await sent()).toEqual(post);
  expect(post).toEqual([expect.stringContaining('/marshal/')]);
  mend();
});

test('behind the scanner of a single post lies the list of posts, which can lead to the page itself', async () => {
  await be(38);
  const { course } = server.world;
  course.qualificationPoints.forEach((point) => (point.marshalId = null));
  const { unmount } = open(EVENT.race.today);
  await waitFor(() => expect(push).toHaveBeenCalled());
  unmount();
  expect([replace, push].map((go) => go.mock.calls.splice(0).flat())).toEqual([
    [`/marshal/checkpoints?id=${EVENT.race.today}`],
    [`/marshal/${POINT.day1.cp2}?eventId=${EVENT.race.today}`],
  ]);

  const page = renderHook(() => useEventContext(EVENT.race.today, true));
  await waitFor(() => expect(page.result.current.ctx?.event.id).toBe(EVENT.race.today));
  await act(page.result.current.ctx!.loadData);
  expect(page.result.current.ctx).toMatchObject({ myRole: 'MARSHAL' });
  expect([replace, push].flatMap((go) => go.mock.calls)).toEqual([]);
});
