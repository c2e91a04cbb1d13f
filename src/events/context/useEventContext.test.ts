import { act, renderHook, waitFor } from '@testing-library/react-native';

import { serveApp } from '@server/forTests';
import { type LocalServer } from '@server/index';
import { signIn } from '@server/world';
import { EVENT } from '@server/world/events';

jest.mock('expo-router', () => ({ router: { replace: jest.fn(), push: jest.fn() } }));

let server: LocalServer;
let useEventContext: typeof import('./useEventContext').useEventContext;
let toasts: jest.SpyInstance;

beforeAll(async () => {
  server = await serveApp();
  useEventContext = require('./useEventContext').useEventContext;
  await require('@/core/api/token').persistToken(signIn(server.world, server.world.accounts[0]!));
  toasts = jest.spyOn(require('@/ui/sheets/toasts'), 'showError').mockReturnValue(true);
});
afterAll(() => server.close());

const open = (id: string) => renderHook(() => useEventContext(id));
const failing = () => server.trouble({ path: /^.events./, status: 503 });

test('a page that was once read stays and opens again without the server, and tells the failure', async () => {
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
