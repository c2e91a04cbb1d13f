import { type LocalServer } from '@server/index';
import { signIn } from '@server/world';

import { type PendingTrack, type TrackPoint } from '../records';
import { type App, type Phone, startApp, until } from './testPhone';

// How do we know that a phone has lost nothing? In the end everything that was ever safe on its disk is on the server,
// once, in order, and under the name of whoever rode it.

/** A ride of fewer points may be too short for the server to keep. */
const SHORTEST = 10;

export const signInAs = (app: App, { world }: LocalServer, id: number): Promise<void> =>
  app.persistToken(signIn(world, world.accounts[id - 1]!));

/** Starts the app anew. The one before is dead: the server hears nothing more of it. */
export async function openApp(phone: Phone, server: LocalServer, account = 1): Promise<App> {
  const app = startApp(phone);
  server.world.auth.sessions.clear();
  await signInAs(app, server, account);
  return app;
}

/** A clean start in calm weather: the riders save what was cut off, and everything that waits goes out. */
export async function settle(phone: Phone, server: LocalServer, accounts = [1]): Promise<void> {
  const app = await openApp(phone, server, accounts[0]);
  await app.rehydrateActiveRecording();
  if (app.isLiveActive()) await app.finishActiveRecording();
  else await app.saveOrphanRecording();
  const waitsFor = (account: number) => (path: string) => {
    if (path.startsWith('tracks/failed/') || /\.note(\.tmp)?$/.test(path)) return false;
    if (!/^tracks.pending.*json$/.test(path)) return true;
    const { owner } = JSON.parse(phone.disk.get(path)!) as PendingTrack;
    return !owner || owner === String(account);
  };
  for (const account of accounts) {
    await signInAs(app, server, account);
    await until(() => {
      void app.trySyncPending();
      return phone.task === null && ![...phone.disk.keys()].some(waitsFor(account));
    });
  }
}

/** What is wrong in the end. `due`: times of points that must have arrived beside those that the disk has held. */
export function reckon({ disk, kept }: Phone, { world }: LocalServer, due: Iterable<string> = []) {
  const refused = [...disk].flatMap(([path, text]) =>
    path.endsWith('.note') ? [] : [(JSON.parse(text) as PendingTrack).points],
  );
  const arrived = [
    ...world.rides.map(({ points }) => points),
    // The seeded routes were not recorded: their points have no time.
    ...world.course.routes.flatMap(({ points }) => (points[0]?.t ? [points as TrackPoint[]] : [])),
  ];
  const held = [...arrived, ...refused].flatMap((points) => points.map(({ t }) => t));
  const there = new Set(held);
  const safe = [...kept.values()].flatMap(({ times }) => (times.size < SHORTEST ? [] : [...times]));
  return {
    missing: [...new Set([...safe, ...due])].filter((t) => !there.has(t)),
    disordered: arrived.filter((points) => points.some(({ t }, i) => i > 0 && t < points[i - 1]!.t)).length,
    twice: held.length - there.size,
    misplaced: world.rides.filter(({ id, ownerId }) => {
      const owner = kept.get(id)?.owner;
      return owner && owner !== String(ownerId);
    }).length,
  };
}
