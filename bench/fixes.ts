// A phone in a pocket takes a fix every three seconds for ten hours: the last one may cost no more than the first.
import { takeFix } from '@/recording/fixes';
import { buildLiveState, type LiveState } from '@/recording/state';

import { type Ratio } from './ratio';

const FIXES = 900;
const ROUNDS = 100;

let second = 0;

/** Times a stretch of riding in which every fix becomes a point. */
function rideOn(live: LiveState): number {
  const started = performance.now();
  for (const end = second + FIXES; second < end; second++) {
    const coords = { latitude: 50 + second * 1e-4, longitude: 60, accuracy: 5, altitude: 300, speed: 11 };
    takeFix(live, { coords, timestamp: second * 1000 }, second * 1000);
  }
  const took = performance.now() - started;
  live.storeBuf = []; // written by now
  return took;
}

function recording(points: number): LiveState {
  const given = { id: 'a', eventId: null, transmit: false, foregroundOnly: false, scrBaseMin: 0 };
  const live = buildLiveState(given, 0);
  live.dayEndTs = Infinity;
  rideOn(live);
  live.fullTrack = Array.from({ length: points }, (_, i) => ({ ...live.fullTrack[i % FIXES]! }));
  return live;
}

/** The calmer rounds tell more than the middle ones: other work on the machine only ever adds time. */
const calm = (times: number[]) => times.sort((a, b) => a - b)[times.length >> 2]!;

export function measure(): Ratio[] {
  const lengths = [99_000, 1000];
  const recordings = lengths.map(recording);
  const times = Array.from({ length: ROUNDS }, () =>
    recordings.map((live, i) => {
      const took = rideOn(live);
      live.fullTrack.length = lengths[i]!;
      return took;
    }),
  );
  const ratio = calm(times.map(([long]) => long!)) / calm(times.map(([, short]) => short!));
  return [{ name: 'one fix, with 100 000 against 1 000 points recorded', ratio, atMost: 1.2 }];
}
