import { getToken, ownerOf } from '@/core/api/token';
import { newestWriter } from '@/core/state/serial';
import { swallow } from '@/core/swallow';
import { secureStore } from '@/platform/storage/secureStore';

import { type NewRecordingMeta } from './records';
import { ask } from './requests';
import { type LiveState, slot } from './state';

// What ends a rider's stay on a live map, and the server's waking of the phone. Often the ride ends where there is no
// network: each is owed, under the rider's name, until the server has answered.

/** `eventId` null: the phone records no longer. */
type Farewell = { owner: string; eventId: string | null };

const KEY = 'live_farewells';
const write = newestWriter((all: Farewell[]) =>
  all.length ? secureStore.write(KEY, JSON.stringify(all)) : secureStore.remove(KEY),
);
let owed: Farewell[] = [];
let reading: Promise<void> | null = null;

async function read(): Promise<void> {
  const kept = await secureStore.read(KEY);
  if (kept) owed = [...(JSON.parse(kept) as Farewell[]), ...owed];
}

async function all(): Promise<Farewell[]> {
  await (reading ??= read()).catch((error) => {
    reading = null;
    swallow(error, 'farewells: чтение');
  });
  return owed;
}

async function note(owner: string | null, eventId: string | null, isOwed: boolean): Promise<void> {
  if (owner === null) return;
  const known = (await all()).filter((one) => one.owner === owner && one.eventId === eventId);
  if (isOwed === known.length > 0) return;
  owed = isOwed ? [...owed, { owner, eventId }] : owed.filter((one) => !known.includes(one));
  await write(owed).catch((error) => swallow(error, 'farewells: запись'));
}

/** A recording has ended, or is about to: what its rider's stay needs to end is owed before anything else is sent. */
export async function oweFarewells({ owner, target }: Pick<NewRecordingMeta, 'owner' | 'target'>) {
  const rider = owner ?? ownerOf(await getToken());
  const wasSeen = target?.kind === 'participant' && target.transmit !== false;
  await Promise.all([
    note(rider, null, true),
    wasSeen && target.eventId !== null && note(rider, target.eventId, true),
  ]);
}

/** Anything but "sign in first", "later" and a server's own fault. */
const isAnswer = (status: number) => status < 500 && ![401, 408, 429].includes(status);

type Leaving = {
  /** Whose ride it was. null: it began before anybody had signed in. */
  rider: string | null;
  path: string;
  timeoutMs: number;
  /** Whether a recording of this rider makes the farewell void. */
  isBack: (live: LiveState) => boolean;
};

/** Resolves when the server has answered, or could not be asked in that rider's name. */
export async function sayFarewell(
  eventId: string | null,
  { rider, path, timeoutMs, isBack }: Leaving,
): Promise<void> {
  const token = await getToken();
  const signedIn = ownerOf(token);
  const owner = rider ?? signedIn;
  const { live } = slot;
  const isOurs = live !== null && (live.owner ?? owner) === owner && isBack(live);
  if (!isOurs || live.ended) {
    await note(owner, eventId, true);
    if (isOurs || !token || signedIn !== owner) return; // its last positions would bring the rider back
    const isHeard = await ask('DELETE', path, { token, timeoutMs }, ({ status }) => isAnswer(status)).catch(
      () => false,
    );
    if (!isHeard) return;
  }
  await note(owner, eventId, false);
}

/** Of the rider who is signed in. */
export async function owedFarewells(): Promise<Farewell[]> {
  const owner = ownerOf(await getToken());
  return (await all()).filter((one) => one.owner === owner);
}
