// A phone in a pocket takes a fix every three seconds for ten hours: the last one may cost no more than the first.
import { takeFix } from '@/recording/fixes';
import { buildLiveState, type LiveState } from '@/recording/state';

import { type Ratio } from './ratio';

const FIXES = 900;

/** Milliseconds that a work took. */
type Timed = () => number | Promise<number>;

/** The calmer rounds tell more than the middle ones: other work on the machine only ever adds time. */
const calm = (times: number[]) => times.sort((a, b) => a - b)[times.length >> 2]!;

/** One work against another. They take turns, so that whatever else the machine does falls on both. */
export async function against(one: Timed, other: Timed, rounds = 100): Promise<number> {
  const times: [number[], number[]] = [[], []];
  for (let i = 0; i < rounds; i++) {
    times[0].push(await one());
    times[1].push(await other());
  }
  return calm(times[0]) / calm(times[1]);
}

/** A recording of so many points. Each call times a stretch of riding in which every fix becomes a point. */
function rider(points: number): Timed {
  const given = { id: 'a', eventId: null, transmit: false, foregroundOnly: false, scrBaseMin: 0 };
  const live: LiveState = { ...buildLiveState(given, 0), dayEndTs: Infinity };
  let second = 0;
  const rideOn = () => {
    const started = performance.now();
    for (const end = second + FIXES; second < end; second++) {
      const coords = { latitude: 50 + second * 1e-4, longitude: 60, accuracy: 5, altitude: 300, speed: 11 };
      takeFix(live, { coords, timestamp: second * 1000 }, second * 1000);
    }
    const took = performance.now() - started;
    live.storeBuf = []; // written by now
    live.fullTrack.length = Math.min(live.fullTrack.length, points);
    return took;
  };
  while (live.fullTrack.length < points) rideOn();
  return rideOn;
}

export const measure = async (): Promise<Ratio[]> => [
  {
    name: 'one fix, with 100 000 against 1 000 points recorded',
    ratio: await against(rider(100_000 - FIXES), rider(1000)),
    atMost: 1.2,
  },
];
