/*
 * Runs the sending and the kept list of open calls against a local server, with only the location
 * and the file storage replaced. The modules under test are imported as types and loaded for real
 * once the server is up. All tests share that server, its world and the rider signed in at the
 * start, so a call sent in one is still there in the next.
 */
import type * as Token from '@/core/api/token';
import { locationService } from '@/platform/location/location';
import { serveApp } from '@server/forTests';
import { type LocalServer } from '@server/index';
import { signIn } from '@server/world';

import type * as Alert from './alert';
import type * as Calls from './ownCalls';

// Permission is missing at first but given when asked for, so quickGeo gets as far as asking for a
// position.
jest.mock('@/platform/location/location', () => ({
  locationService: { inUse: { granted: async () => false, ask: async () => true }, current: jest.fn() },
}));
// Required inside the factory, because jest lifts this call above the imports. The files last
// through a change of rider, which the last test needs.
jest.mock('@/platform/storage/files', () => ({
  documents: jest.requireActual('@/platform/storage/files.memory').memoryFiles(),
}));

let server: LocalServer;
let sendSos: typeof Alert.sendSos;
let signInAs: (index: number) => Promise<void>;
beforeAll(async () => {
  server = await serveApp();
  // The app learns the server's address when it is loaded.
  ({ sendSos } = jest.requireActual<typeof Alert>('./alert'));
  const { persistToken } = jest.requireActual<typeof Token>('@/core/api/token');
  signInAs = (index) => persistToken(signIn(server.world, server.world.accounts[index]!));
  await signInAs(4);
});
afterAll(() => server.close());
beforeEach(() => jest.mocked(locationService.current).mockRejectedValue(new Error('no satellites')));

test('a call without a position goes out, and the rider is told that nobody knows where he is', async () => {
  expect(await sendSos('201', { type: 'SELF' })).toMatch(/без геопозиции\. Позвоните/);
  // A missing place spreads into nothing, so the request carries no coordinates at all.
  expect(server.world.sos.at(-1)).toMatchObject({ type: 'SELF', lat: undefined });
});

test('a public Wi-Fi’s page is not the organiser', async () => {
  // Status 200 makes the page look like a success; the body alone gives it away.
  const end = server.trouble({ status: 200, body: '<!doctype html><h1>Вход в сеть</h1>' });
  await expect(sendSos('201', { type: 'SELF' })).rejects.toMatchObject({ foreignPage: true });
  end();
});

test('a call that has gone out is known without a network, too, until somebody else signs in', async () => {
  const { ownCalls } = jest.requireActual<typeof Calls>('./ownCalls');
  const calls = ownCalls('201');
  // Its late answer would replace the added call if add did not make it stale.
  const before = calls.reload(); // asked before the call, and answered after it
  calls.add({ type: 'OTHER', startNumber: 42 });
  await before;
  // A failed read must leave the list as it was.
  const end = server.trouble({ path: '/events/201/sos/mine', status: 500 });
  await calls.reload();
  end();
  // The number 201 and the text "201" give the same path, and so the same list.
  expect(ownCalls(201).alerts.get()).toMatchObject([{ type: 'OTHER', subject_start_number: 42 }]);
  await signInAs(5);
  // The list is restored from its file in the background after a change of rider, with no promise
  // to await.
  const settled = () => new Promise((resolve) => setTimeout(resolve, 50));
  await settled();
  expect(calls.alerts.get()).toEqual([]);
  await signInAs(4);
  await settled();
  expect(calls.alerts.get()).toHaveLength(1);
  // An empty answer also clears the file, so signing in again brings nothing back.
  server.world.sos.length = 0; // the organiser has closed them all
  await calls.reload();
  await signInAs(4);
  await settled();
  expect(calls.alerts.get()).toEqual([]);
});
