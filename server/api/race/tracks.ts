/*
 * Sums up how a rider's GPS track compares with the reference route, briefly for result tables and
 * in full for the rider's own result. Both forms rest on comparisonOf, which may have nothing to
 * give.
 */
import { type MyRaceResult } from '@/events/records/race';
import { type World } from '@server/world';
import { comparisonOf } from '@server/world/timing/conformance';
import { lapTracks, referenceOf } from '@server/world/timing/gps';
import { type AttemptRow } from '@server/world/timing/rows';

// What the results tell of a rider's GPS track.

export function matchOf(
  world: World,
  attempt: AttemptRow,
): { state: 'ok' | 'review' | 'no_data'; pct?: number } {
  const compared = comparisonOf(world, attempt);
  if (!compared) return { state: 'no_data' };
  // One shortcut still waiting for a decision is enough to put the whole track under review.
  const isOpen = compared.shortcuts.some(({ status }) => status === 'PENDING');
  return { state: isOpen ? 'review' : 'ok', pct: compared.coveragePct };
}

export function ownTrackOf(world: World, attempt: AttemptRow): MyRaceResult {
  // Without a comparison the track and reference are still sent. Rejected shortcuts are not
  // counted, and off-route places are the candidates that are no shortcuts: 5 candidates with 2
  // shortcuts give 3.
  const compared = comparisonOf(world, attempt);
  return {
    track: { points: lapTracks(world, attempt).flat() },
    reference: { points: referenceOf(world, attempt) },
    conformance: compared && {
      coverage_pct: compared.coveragePct,
      shortcut_count: compared.shortcuts.filter(({ status }) => status !== 'REJECTED').length,
      off_route_count: compared.candidates.length - compared.shortcuts.length,
    },
  };
}
