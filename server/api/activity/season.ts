/*
 * Builds the rider's activity page and the list of events they organize. The outings are read
 * once, then narrowed by the `season` query, where a missing value counts as "all". The choice of
 * seasons comes from the full set, while entries, totals and the busiest month come from the
 * narrowed one.
 */
import { type ActivityOuting, type SeasonActivity } from '@/activity/season/records';
import { dayIn } from '@server/world/time';

import { type Ask, type Family } from '../ask';
import { recordOf } from '../events/records';
import { finishOf } from '../passport/finishes';
import { type Outing, outingsOf } from '../passport/outings';

/**
 * An outing without an event must hold at least one ride, since its id is then taken from the
 * first. With an event the rides may be empty, which `noTrack` reports.
 */
function entryOf({ world, me }: Ask, { rides, event, seconds, ...outing }: Outing): ActivityOuting {
  const [first] = rides;
  const finish = finishOf(world, event, me.id);
  return {
    ...outing,
    ...(event
      ? { eventId: event.id, perDay: Boolean(first) && (event.durationDays ?? 1) > 1 }
      : { rideId: first!.id }),
    noTrack: !first,
    durationSec: seconds,
    finished: Boolean(finish),
    resultSec: finish?.seconds,
    vehicleType: first?.vehicleType,
    source: first?.source,
    withWatch: first?.hrSource === 'watch',
  };
}

function busiestMonth(outings: Outing[]) {
  const counts = new Map<string, number>();
  for (const { day } of outings) counts.set(day.slice(0, 7), (counts.get(day.slice(0, 7)) ?? 0) + 1);
  // The sort is stable, so of two equal months the one met first wins. Without outings this gives
  // undefined.
  return [...counts].map(([month, count]) => ({ month, count })).sort((a, b) => b.count - a.count)[0];
}

export const season: Family = {
  'GET /profile/activity'(ask): SeasonActivity {
    const all = outingsOf(ask.world, ask.me.id);
    const year = ask.query.get('season') ?? 'all';
    const outings = all.filter(({ day }) => year === 'all' || day.startsWith(year));
    // `dayIn(0)` puts its own year among the seasons even for a rider without outings.
    return {
      seasons: [...new Set([dayIn(0), ...all.map(({ day }) => day)].map((day) => day.slice(0, 4)))]
        .sort()
        .reverse(),
      days: outings.map((outing) => entryOf(ask, outing)),
      totals: { outings: outings.length },
      records: { mostActiveMonth: busiestMonth(outings) },
    };
  },
  'GET /events/my/organizer': ({ world, me }) => ({
    events: world.events.rows
      .filter(({ staff }) => staff[me.id] === 'organizer')
      .map((row) => recordOf(world, row)),
  }),
};
