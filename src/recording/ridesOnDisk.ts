import { haversineM } from '@/geo/distance';
import { newUuid } from '@/platform/device/uuid';

import { countUntil, PERSONAL, type StoredRecording, type Told, trackFromDisk } from './queuedTrack';
import { type PendingTrack } from './records';

// Which rides does a recording on the disk hold? Two, when its rider has rested for hours, the system has ended the app
// in that, and taken the recording up again.

/** A phone that lies at home measures ways, too, but none that leads away. */
const AWAY_M = 300;

/**
 * What came after the cut, when it leads anywhere. It is a ride of its own, and nobody else's business: the rider may
 * have left the event by then.
 */
function sinceCut({ meta, points }: StoredRecording): StoredRecording | null {
  const { cut, owner, target } = meta;
  const end = cut ? countUntil(cut, points) : 0;
  const [first, ...rest] = end ? points.slice(end) : [];
  const isRide = !['route', 'qualification'].includes(target?.kind);
  if (!first || !isRide || !rest.some((point) => haversineM(first, point) > AWAY_M)) return null;
  const { brk: _, ...begun } = first;
  const ride = { id: cut!.restId ?? newUuid(), target: PERSONAL, startTs: Date.parse(first.t), owner };
  return { meta: ride, points: [begun, ...rest] };
}

/**
 * The rides that a recording on the disk holds, as they are to be queued: the recording itself comes last, because a
 * start of the app clears it from the disk once it finds that in the queue.
 */
export function tracksFromDisk(stored: StoredRecording, told: Told): PendingTrack[] {
  const since = sinceCut(stored);
  return [...(since ? [trackFromDisk(since, told)] : []), trackFromDisk(stored, told)];
}
