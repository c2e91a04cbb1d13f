import { gpxOf } from '@/geo/gpx';
import { startServer } from '@server/index';
import { signIn } from '@server/world';

test('a track file becomes a ride once, and another file says why it does not', async () => {
  const server = await startServer();
  const token = signIn(server.world, server.world.accounts[0]!);
  const send = async (text: string) => {
    const form = new FormData();
    form.append('file', new File([text], 'ride.gpx'));
    const headers = { Authorization: `Bearer ${token}` };
    const reply = await fetch(`${server.origin}/api/rides/import`, { method: 'POST', headers, body: form });
    return reply.json();
  };
  const points = Array.from({ length: 20 }, (_, i) => ({
    lat: 55 + i / 1000,
    lng: 60,
    ele: 300,
    t: new Date(1_750_000_000_000 + i * 10_000).toISOString(),
  }));
  const gpx = gpxOf('Карьер & лес', points);
  const first = await send(gpx);
  expect(first).toMatchObject({ saved: true, dedup: false, pointCount: 20, distanceM: 2113 });
  expect(await send(gpx)).toMatchObject({ id: first.id, dedup: true });
  expect(server.world.rides).toMatchObject([{ id: first.id, ownerId: 1, durationS: 190 }]);
  expect(await send('привет')).toEqual({ error: 'В файле нет трека. Этот сервер читает только GPX' });
  await server.close();
});
