import { reseed, serveApp } from '@server/forTests';
import { type LocalServer } from '@server/index';
import { signIn } from '@server/world';

jest.mock('expo-router', () => ({ router: { replace: jest.fn(), push: jest.fn() } }));

let server: LocalServer;
let health: typeof import('./health');
let endHost: () => void;
const signInAs = (id: number) =>
  require('@/core/api/token').persistToken(signIn(server.world, server.world.accounts[id - 1]!));
async function question() {
  await health.getHealthConsent();
  await new Promise((resolve) => setTimeout(resolve, 20));
  return health.healthQuestion.get()!;
}

beforeAll(async () => {
  server = await serveApp();
  health = require('./health');
});
beforeEach(async () => {
  reseed(server);
  await require('@/core/api/token').clearToken();
  await signInAs(1);
  endHost = health.hostHealthQuestions();
});
afterEach(() => endHost());
afterAll(() => server.close());

test('two who ask share one question, and its answer is not asked for again', async () => {
  await health.getHealthConsent();
  const answers = Promise.all([health.ensureHealthConsent('import'), health.ensureHealthConsent('device')]);
  const open = await question();
  expect(open.trigger).toBe('import');
  await health.setHealthConsent(false);
  open.end(false);
  expect([...(await answers), await health.ensureHealthConsent()]).toEqual([false, false, false]);
});

test('the next account on the phone does not inherit the consent, not even from a late save', async () => {
  await health.setHealthConsent(true);
  server.trouble({ path: '/profile/consent', delayMs: 100, times: 1 });
  const late = health.setHealthConsent(true);
  await new Promise((resolve) => setTimeout(resolve, 30));
  await signInAs(2);
  await late;
  expect(await health.getHealthConsent()).toBeNull();
});

test('a new token for the same rider keeps the answer', async () => {
  await health.setHealthConsent(true);
  await signInAs(1);
  server.trouble({ path: '/profile/consents', status: 500 });
  expect(await health.getHealthConsent()).toMatchObject({ granted: true });
});

test('a late save does not answer the next question', async () => {
  const dismissed = health.ensureHealthConsent();
  const first = await question();
  first.end(null);
  void health.ensureHealthConsent();
  const second = await question();
  first.end(true);
  expect([await dismissed, health.healthQuestion.get()]).toEqual([null, second]);
});
