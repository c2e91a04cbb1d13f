/*
 * Runs the sign-in flow against a local server started anew for each test, whose replies
 * `server.trouble` replaces, delays or cuts off. The tests act through the flow's own methods,
 * then look at its state, the stored token, the `entered` callback and the server's records.
 */
import { serveApp } from '@server/forTests';
import { type LocalServer } from '@server/index';

jest.mock('expo-router', () => ({ router: {} }));

let server: LocalServer;
let flow: import('./signIn').SignInFlow;
let getToken: () => Promise<string | null>;
const entered = jest.fn();

beforeEach(async () => {
  server = await serveApp();
  // The flow and `getToken` are required after the reset, so both come from the same new set of
  // modules and nothing held in module variables carries over from the test before.
  jest.resetModules();
  entered.mockClear();
  const { signInFlow } = require('./signIn') as typeof import('./signIn');
  ({ getToken } = require('@/core/api/token'));
  flow = signInFlow(entered);
  flow.onChangePhone('+7 (900) 000-00-01');
});
afterEach(async () => {
  // Closing also ends the resend countdown and the polling for a call, whose timers would
  // otherwise outlive the test.
  flow.close();
  await server.close();
});

const start = (body: object) => {
  server.trouble({ path: '/auth/call/start', body, status: 200, times: 1 });
  return flow.startAuth();
};
/**
 * Has no limit of its own: a condition that never comes true ends with Jest's timeout.
 */
const until = async (holds: () => boolean) => {
  while (!holds()) await new Promise((resolve) => setTimeout(resolve, 5));
};

test.each([
  [{ mode: 'flash' }, 'flash'],
  [{ mode: 'sms' }, 'sms'],
  [{ mode: 'call', callPhone: '+78005550102' }, 'sms'], // no check to wait for
  [{ mode: 'call', callPhone: '+78005550102', checkId: 'a' }, 'call'],
])('after %j the number is confirmed by "%s"', async (reply, step) => {
  await start(reply);
  expect(flow.state.get()).toMatchObject({ step, busy: false });
});

test('the fourth digit signs in, and the consent is recorded', async () => {
  await start({ mode: 'sms' });
  flow.typeCode('1234');
  // The flow calls `entered` without waiting for the consent to be saved, so both have to be
  // awaited here.
  await until(() => entered.mock.calls.length > 0 && server.world.consents.length > 0);
  expect(server.world.auth.sessions.get((await getToken())!)).toBe(1);
  expect(server.world.consents).toMatchObject([{ ownerId: 1, scope: 'PERSONAL_DATA', granted: true }]);
});

test('a code that arrives before the answer to its request can be typed', async () => {
  await start({ mode: 'sms' });
  flow.typeCode('12');
  server.trouble({ path: '/auth/call/start', delayMs: 300 });
  const asked = flow.startAuth();
  // The second start is still unanswered. The fourth digit raises the flow's request number, so
  // that start's late reply no longer counts.
  flow.typeCode('1234');
  await until(() => entered.mock.calls.length > 0);
  await asked;
  expect(flow.state.get()).toMatchObject({ step: 'sms', busy: false, error: '' });
});

test('the page of a public Wi-Fi has sent no SMS', async () => {
  server.trouble({ path: '/auth/call/start', status: 200, body: '<!doctype html><h1>Вход в сеть</h1>' });
  await flow.startAuth();
  expect(flow.state.get()).toMatchObject({ step: 'phone', error: expect.stringMatching(/^Нет соединения/) });
});

test.each([
  ['a wrong code', undefined, 'Неверный код'],
  ['a reply without a token', { status: 200, body: {} }, 'Ошибка сервера'],
  ['a server that is down', { cut: 'before' as const }, 'Нет соединения с сервером'],
])('%s says so, empties the boxes and signs nobody in', async (_, trouble, error) => {
  await start({ mode: 'sms' });
  if (trouble) server.trouble({ path: '/auth/verify-code', ...trouble });
  flow.typeCode('9999');
  // `typeCode` sets `busy` before it returns, so this loop cannot finish ahead of the check.
  await until(() => !flow.state.get().busy);
  expect(flow.state.get()).toMatchObject({ step: 'sms', code: '', error });
  expect([await getToken(), entered.mock.calls.length]).toEqual([null, 0]);
});

// Both ways of leaving raise the request number and clear `busy` at once. The changed number is
// one digit shorter, since an unchanged one would leave the request running.
test.each([
  ['cancelled', () => flow.cancelStart()],
  ['about a number that was changed meanwhile', () => flow.onChangePhone('+7 (900) 000-00-0')],
])('a late answer to a start %s changes nothing', async (_, leave) => {
  server.trouble({ path: '/auth/call/start', delayMs: 50 });
  const started = flow.startAuth();
  leave();
  expect(flow.state.get().busy).toBe(false);
  await started;
  expect(flow.state.get().step).toBe('phone');
});
