/*
 * Turns the guide's last update into what the rider reads. progressOf works out the figures for
 * the tiles, with an arrival time based on the pace of the ride so far. guideLineOf takes that eta
 * back in and builds the sentence, the hint and the arrow for the current phase. Neither keeps any
 * state, so the same update and figures give the same result.
 */
import { fmtDur } from '@/core/time/rideFormat';
import { type LiveStats } from '@/recording';
import { type GuideUpdate } from '@/recording/guide/follow';

import { fmtLeft, metresInMotion, type RouteProgress } from '../figures/tiles';

// What the guide's last word means for the panel.

export type GuideLine = {
  phase: GuideUpdate['phase'];
  text: string;
  hint: string | null;
  /** The rider is not on the route: it lies this many degrees clockwise from the top of the screen. */
  away: { angle: number } | null;
  /** null until it is known which way he rides it. */
  pct: number | null;
};

type Ridden = Pick<LiveStats, 'distM' | 'silentM' | 'elapsedMs'>;

/** Metres a second; 0 while there is too little to tell. */
function paceOf(stats: Ridden): number {
  const metres = metresInMotion(stats);
  // Both limits must be passed, and elapsedMs becomes seconds here: 3000 m in 600 000 ms gives 5.
  return stats.elapsedMs > 60_000 && metres > 200 ? metres / (stats.elapsedMs / 1000) : 0;
}

export function progressOf(update: GuideUpdate | null, stats: Ridden): RouteProgress {
  if (!update || update.phase === 'approach') return { left: null, pct: null, eta: null };
  const left = update.dir === 0 ? null : update.left;
  const pace = paceOf(stats);
  // Asking for at least 1 m/s also rules out the 0 of an unknown pace, so nothing is divided by
  // zero.
  const eta = left !== null && update.phase !== 'done' && pace >= 1 ? Math.round(left / pace) : null;
  return { left, pct: update.pct, eta };
}

type Around = { eta: number | null; mapBearing: number; unified: boolean };

function lengthText(metres: number | null, comma: boolean): string {
  const { v, u } = fmtLeft(metres, comma);
  return `${v} ${u}`;
}

export function guideLineOf(update: GuideUpdate, { eta, mapBearing, unified }: Around): GuideLine {
  const { phase, dir, laps } = update;
  // The defaults that the branches override. Off the route pct stays null here, although
  // progressOf still reports the share ridden.
  const plain = { phase, hint: null, away: null, pct: null };
  if (phase === 'done') return { ...plain, text: 'Маршрут пройден', pct: update.pct };
  if (phase === 'on') {
    if (dir === 0)
      return { ...plain, text: 'На маршруте', hint: 'Направление определим по первым метрам езды' };
    const left = lengthText(update.left, unified);
    const rest = update.isLoop ? `До конца круга ${left}` : `Осталось ${left}`;
    // laps counts finished laps, so the one being ridden is laps + 1.
    const text = rest + (eta === null ? '' : ` · ~${fmtDur(eta)}`) + (laps > 0 ? `  · круг ${laps + 1}` : '');
    return { ...plain, text, pct: update.pct };
  }

  const far = lengthText(update.dist, unified);
  // The remainder of a negative number is negative, hence the added turn: 30 - 90 = -60 becomes
  // 300. The second remainder brings 360 back to 0, so the angle stays within 0 to 359.
  const away = { angle: ((Math.round(update.brg - mapBearing) % 360) + 360) % 360 };
  if (phase === 'off') {
    return unified
      ? { ...plain, away, text: `Сход с маршрута: ${far}`, hint: 'Следуйте по стрелке' }
      : { ...plain, away, text: `Вы съехали — ${far}`, hint: 'Вернитесь к маршруту по стрелке' };
  }
  const hint = unified ? 'Ведение к ближайшей точке маршрута' : 'Ведём к ближайшей точке маршрута';
  return { ...plain, away, text: `До маршрута ${far}`, hint };
}
