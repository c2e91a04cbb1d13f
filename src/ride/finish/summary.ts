import { decimalNumber } from '@/core/text/numbers';
import { type GarageSummary, type VehicleRecord } from '@/garage/records';
import { fmtH, vehiclesOf } from '@/garage/vehicles';
import {
  type Break,
  type DeliveredTrack,
  type FinishResult,
  type LiveStats,
  type TrackPoint,
} from '@/recording';

import { metresInMotion } from '../figures/tiles';
import { type RideContext } from '../state';
import { currentVehicle } from '../vehicle';

/** The engine hours of the ride, as the rider sees and corrects them. */
export type SummaryHours = {
  list: VehicleRecord[];
  /** The id of the chosen one. */
  sel: string;
  /** Moving time of the ride. */
  durH: number;
  /** What stands in the field … */
  hours: string;
  /** … and what the app has put there. */
  auto: string;
};

export type RideSummary = {
  /** Tells one summary from the next: late answers belong to theirs. */
  key: number;
  title: string;
  at: number;
  distM: number;
  movingS: number;
  totalS: number;
  /** km/h */
  avg: string | null;
  maxKmh: number | null;
  gain: number;
  /** The track, thinned for the drawing. */
  art: TrackPoint[];
  eventId: string | null;
  /** The phone has put the app to sleep: far too few points for so long a ride. */
  dead: boolean;
  rideId: string | null;
  queued: boolean;
  /** The phone has no room for it: it is lost when the app ends. */
  unsaved: boolean;
  /** The server has kept nothing. */
  tooShort: boolean;
  queuedId: string | null;
  moto: SummaryHours | null;
  skipMoto: boolean;
  busy: boolean;
};

/** What the server adds to its answer about a kept ride. */
type KeptRide = DeliveredTrack & { distanceM?: number; durationS?: number };

const DRAWN = 400;

export function thin(points: readonly TrackPoint[]): TrackPoint[] {
  const step = Math.max(1, Math.ceil(points.length / DRAWN));
  const last = points.length - 1;
  let brk: Break | undefined; // of a point that was left out
  return points.flatMap((point, i) => {
    brk = point.brk ?? brk;
    if (i % step !== 0 && i !== last) return [];
    const kept = brk ? { ...point, brk } : point;
    brk = undefined;
    return [kept];
  });
}

const GAP_S = 120;
/** `seconds`: all but the pauses. The gaps that the time in motion leaves out are the very sign. */
const isDead = (points: number, seconds: number) => points >= 2 && points * GAP_S < seconds;

/** Too short a ride has no average worth the name. */
const average = (distM: number, movingS: number) =>
  movingS > 30 && distM >= 50 ? ((distM / movingS) * 3.6).toFixed(1) : null;

const positive = (value: unknown): number | null => (typeof value === 'number' && value > 0 ? value : null);

const proposed = (vehicle: VehicleRecord | undefined, durH: number) =>
  fmtH((vehicle?.totalHours ?? 0) + durH);

/** The hours block for a garage, with the rider's vehicle chosen. null when there is nothing to log them on. */
export function hoursFor(
  garage: GarageSummary | null | undefined,
  choice: string | null,
  movingMs: number,
): SummaryHours | null {
  const list = vehiclesOf(garage);
  const vehicle = currentVehicle(list, choice);
  if (!vehicle) return null;
  const durH = Math.max(0, movingMs / 3_600_000);
  const auto = proposed(vehicle, durH);
  return { list, sel: String(vehicle.id), durH, hours: auto, auto };
}

export function pickVehicle(moto: SummaryHours, vehicle: VehicleRecord): SummaryHours {
  const auto = proposed(vehicle, moto.durH);
  return { ...moto, sel: String(vehicle.id), hours: auto, auto };
}

/** The rider knows better than the app what stands on the counter. */
const isTyped = ({ hours, auto }: SummaryHours): boolean => hours.trim() !== auto;

/** The garage has answered while the summary is open. What the rider has typed stays. */
export function freshenHours(shown: SummaryHours | null, fresh: SummaryHours): SummaryHours {
  if (!shown) return fresh;
  if (isTyped(shown)) return shown;
  const vehicle = fresh.list.find(({ id }) => String(id) === shown.sel);
  return vehicle ? pickVehicle({ ...shown, list: fresh.list }, vehicle) : { ...shown, list: fresh.list };
}

type Ended = {
  context: RideContext;
  result: FinishResult;
  track: readonly TrackPoint[];
  /** The recorder's last figures. */
  stats: LiveStats;
  moto: SummaryHours | null;
};

export function summaryOf({ context, result, track, stats, moto }: Ended, now: number): RideSummary {
  const kept: KeptRide = 'res' in result ? result.res : {};
  const queued = 'queued' in result;
  const distM = positive(kept.distanceM) ?? stats.distM;
  const movedS = stats.elapsedMs / 1000;
  // The server may count the pauses in. The rider has watched the time in motion.
  const movingS = Math.min(positive(kept.durationS) ?? movedS, movedS || Infinity);
  const maxKmh = Math.round(stats.maxKmh);
  return {
    key: now,
    at: now,
    title: context.title,
    distM,
    movingS,
    totalS: Math.max(stats.totalMs / 1000, movingS),
    // What was ridden without fixes is measured by the phone alone: the server may have left it out.
    avg: average(stats.silentM ? metresInMotion(stats) : distM, movingS),
    maxKmh: maxKmh > 0 ? maxKmh : null,
    gain: Math.round(stats.gainM),
    art: thin(track),
    eventId: context.eventId,
    dead: isDead(track.length, movingS + (stats.silentMs ?? 0) / 1000),
    rideId: context.eventId ? null : (kept.id ?? null),
    queued,
    unsaved: false,
    tooShort: false,
    queuedId: 'id' in result ? result.id : null,
    moto,
    skipMoto: false,
    busy: false,
  };
}

/**
 * The ride has left the phone while its summary is open. The figures stay: the rider is reading them. Too short a ride
 * adds no engine hours, but what he has typed is on the counter all the same.
 */
export function answered(summary: RideSummary, reply: DeliveredTrack): RideSummary {
  const { eventId, queuedId, moto } = summary;
  const tooShort = reply.saved === false;
  return {
    ...summary,
    queued: false,
    unsaved: false,
    tooShort,
    rideId: eventId || tooShort ? null : (reply.id ?? queuedId),
    moto: tooShort && moto && !isTyped(moto) ? null : moto,
  };
}

/** Engine hours can follow the ride: not when it waits for another account, or for nobody that we know. */
export const takesHours = (result: FinishResult): boolean => !('queued' in result) || 'id' in result;

export const asksHours = ({ moto, skipMoto }: RideSummary): boolean => moto !== null && !skipMoto;

/** "12,5" and "12.5" are readings; an empty field, words and negative numbers are none. */
export function readHours(text: string): number | null {
  const hours = decimalNumber(text);
  return hours !== null && hours >= 0 ? hours : null;
}

/** What the vehicle's counter is told. An untouched proposal adds the ride to whatever the counter holds by then. */
export function hoursToAdd(moto: SummaryHours, reading: number) {
  return isTyped(moto) ? { hours: reading } : { deltaHours: Math.round(moto.durH * 100) / 100 };
}

/** The page of the finished ride. */
export function outingLink({ eventId, rideId, tooShort }: RideSummary): string | null {
  if (tooShort) return null;
  if (eventId) return `/outing?eventId=${encodeURIComponent(eventId)}`;
  return rideId ? `/outing?rideId=${encodeURIComponent(rideId)}` : null;
}

export type Drawing = {
  path: string;
  /** Where the fixes were missing: the rider was there, but nobody knows the way. */
  lost: string;
  start: [number, number];
  end: [number, number];
};

const MARGIN = 16;

/** The track in a frame of this size, north up, without a map. */
export function drawTrack(
  art: readonly Pick<TrackPoint, 'lat' | 'lng' | 'brk'>[],
  width: number,
  height: number,
): Drawing | null {
  if (art.length < 2) return null;
  const narrowing = Math.cos((art[0]!.lat * Math.PI) / 180);
  const xs = art.map(({ lng }) => lng * narrowing);
  const ys = art.map(({ lat }) => -lat);
  const [left, top] = [Math.min(...xs), Math.min(...ys)];
  const [wide, high] = [Math.max(...xs) - left, Math.max(...ys) - top];
  const scale = Math.min(
    (width - 2 * MARGIN) / Math.max(wide, 1e-9),
    (height - 2 * MARGIN) / Math.max(high, 1e-9),
  );
  const points = xs.map((x, i): [number, number] => [
    (width - wide * scale) / 2 + (x - left) * scale,
    (height - high * scale) / 2 + (ys[i]! - top) * scale,
  ]);
  const at = (i: number) => points[i]!.map((place) => place.toFixed(1)).join(' ');
  // Joined across a break, the line would run over ground that nobody rode.
  const path = art.map(({ brk }, i) => (i === 0 || brk ? 'M' : 'L') + at(i));
  const lost = art.map(({ brk }, i) => (i > 0 && brk === 'lost' ? `M${at(i - 1)}L${at(i)}` : ''));
  return { path: path.join(''), lost: lost.join(''), start: points[0]!, end: points.at(-1)! };
}
