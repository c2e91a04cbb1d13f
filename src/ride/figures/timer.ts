import { fmtDur } from '@/core/time/rideFormat';

// What the large timer counts. In a race the organiser's clock comes first, the phone's own recording second.

export type RaceResult = {
  /** An ISO date-time; absent until the rider has a place in the start list. */
  startTime?: string | null;
  /** There once the rider is classified. */
  totalTimeSec?: number | null;
};
export type RaceTiming = RaceResult & { startMs: number | null };

/** Who rides in several classes or on several days has several starts: the one nearest to now counts. */
export function pickTiming(results: RaceResult[] | null | undefined, now: number): RaceTiming | null {
  const away = ({ startMs }: RaceTiming) => (startMs === null ? Infinity : Math.abs(startMs - now));
  return (results ?? [])
    .map((result) => ({ ...result, startMs: Date.parse(result.startTime ?? '') || null }))
    .reduce<RaceTiming | null>((best, next) => (best && away(best) <= away(next) ? best : next), null);
}

export type Timer = { label: string; value: string };
/** Seconds. */
type Ridden = { moving: number; total: number };

export function rideTimer({ moving, total }: Ridden): Timer {
  const label = total - moving >= 60 ? `В движении · всего ${fmtDur(total)}` : 'В движении';
  return { label, value: fmtDur(moving) };
}

export function raceTimer(timing: RaceTiming | null, { moving, total }: Ridden, now: number): Timer {
  if (!timing) return { label: `Время в пути · в движении ${fmtDur(moving)}`, value: fmtDur(total) };
  const { startMs, totalTimeSec } = timing;
  const recorded = ` · запись ${fmtDur(total)}`;
  if (totalTimeSec != null) return { label: `Финиш · зачёт${recorded}`, value: fmtDur(totalTimeSec) };
  if (startMs === null) return { label: `Ждём старта${recorded}`, value: '0:00' };
  return startMs <= now
    ? { label: `Время на трассе${recorded}`, value: fmtDur((now - startMs) / 1000) }
    : { label: `До старта${recorded}`, value: fmtDur((startMs - now) / 1000) };
}

/** The one time of the compact card, in seconds. */
export function compactTime(
  isRace: boolean,
  timing: RaceTiming | null,
  { moving, total }: Ridden,
  now: number,
): number {
  if (!isRace) return moving;
  const startMs = timing?.startMs ?? null;
  return startMs !== null && startMs <= now ? (now - startMs) / 1000 : total;
}
