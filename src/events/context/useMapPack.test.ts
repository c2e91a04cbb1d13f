import { act, renderHook, waitFor } from '@testing-library/react-native';

import { serveApp } from '@server/forTests';
import { type LocalServer } from '@server/index';
import { signIn } from '@server/world';
import { EVENT } from '@server/world/events';

jest.mock('@/platform/storage/files', () => ({
  documents: require('@/platform/storage/files.memory').memoryFiles({ disk: new Map() }),
}));

let server: LocalServer;
beforeAll(async () => void (server = await serveApp()));
afterAll(() => server.close());

test('the map that a rider has downloaded is none for an event that was moved away since', async () => {
  const { useMapPack } = require('./useMapPack') as typeof import('./useMapPack');
  await require('@/core/api/token').persistToken(signIn(server.world, server.world.accounts[0]!));
  const event = server.world.events.rows.find(({ id }) => id === EVENT.tour.ahead)!;
  const { locationLat: lat, locationLng: lng } = event;
  const statusAt = async (locationLat?: number | null) => {
    const { result } = renderHook(() => useMapPack(event.id, { ...event, locationLat, locationLng: lng }));
    await act(async () => void (await new Promise((resolve) => setTimeout(resolve, 50))));
    return result.current.mapPack.status;
  };
  const { result } = renderHook(() => useMapPack(event.id, event));
  await act(async () => result.current.onDownloadMap());
  await waitFor(() => expect(result.current.mapPack.status).toBe('done'));
  expect([await statusAt(lat! + 0.01), await statusAt(null), await statusAt(lat! + 0.5)]).toEqual([
    'done',
    'done',
    'none',
  ]);
});
