import { type LocalServer } from '@server/index';
import { signIn } from '@server/world';

import { type PendingTrack } from './records';
import { type App, type Phone, startApp, until } from './testPhone';

// How do we know that a phone has lost nothing? In the end everything that was ever safe on its disk is on the server,
// once.

/** A ride of fewer points may be too short for the server to keep. */
const SHORTEST = 10;

/** Starts the app anew, signed in. The one before is dead: the server hears nothing more of it. */
export async function openApp(phone: Phone, server: LocalServer): Promise<App> {
  const app = startApp(phone);
  server.world.sessions.clear();
  await app.persistToken(signIn(server.world, server.world.accounts[0]!));
  return app;
}

/** A clean start in calm weather: the rider saves what was cut off, and everything that waits goes out. */
export async function settle(phone: Phone, server: LocalServer): Promise<void> {
  const app = await openApp(phone, server);
  await app.rehydrateActiveRecording();
  if (app.isLiveActive()) await app.finishActiveRecording();
  else await app.saveOrphanRecording();
  await until(() => {
    void app.trySyncPending();
    return phone.task === null && ![...phone.disk.keys()].some((path) => !path.startsWith('tracks/failed/'));
  });
}

/** What is wrong in the end. `due`: times of points that must have arrived beside those that the disk has held. */
export function reckon(phone: Phone, { world }: LocalServer, due: Iterable<string> = []) {
  const refused = [...phone.disk.values()].map((text) => (JSON.parse(text) as PendingTrack).points);
  const arrived = [
    ...world.rides.map(({ points }) => points),
    ...world.raceRoutes.map(({ gpxData }) => gpxData.points),
    ...[...world.qualificationTracks.values()].map(({ points }) => points),
  ];
  const held = [...arrived, ...refused].flatMap((points) => points.map(({ t }) => t));
  const there = new Set(held);
  const kept = [...phone.kept.values()].filter(({ size }) => size >= SHORTEST).flatMap((times) => [...times]);
  return {
    missing: [...new Set([...kept, ...due])].filter((t) => !there.has(t)),
    twice: held.length - there.size,
  };
}
