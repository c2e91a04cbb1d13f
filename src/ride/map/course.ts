import { type LatLng } from '@/geo/distance';
import { planeAround } from '@/geo/place';

// Which way the rider goes. The GPS knows it at speed and the track at a crawl. The compass only knows where the phone
// points, beside an engine: it may turn the arrow of a standing rider, and never the map.

export type Course = {
  /** Degrees. */
  bearing: number;
  /** When a recording last measured it, ms; 0 for one from before the recording. */
  notedAt: number;
};

const JITTER_DEGREES = 3;
const FRESH_MS = 4000;
const GPS_FROM_MS = 3; // metres a second
const TRACK_FROM_KMH = 8;
const BASELINE_M = 8;
const POINTS_BACK = 39;

/** The value to show next: the last one, unless the new one differs by more than jitter. */
export function applyDeg(value: number, last: number | null | undefined, jitter = JITTER_DEGREES): number {
  if (last == null) return value;
  const turn = Math.abs(value - last) % 360;
  return Math.min(turn, 360 - turn) >= jitter ? value : last;
}

export const isFresh = (course: Course | null, now: number): boolean =>
  course !== null && now - course.notedAt < FRESH_MS;

type Motion = { speed?: number | null; heading?: number | null };

const headingOf = (fix: Motion | null) => (fix?.heading != null && fix.heading >= 0 ? fix.heading : null);

const steered = (before: Course | null, degrees: number | null, notedAt: number): Course | null =>
  degrees === null ? before : { bearing: applyDeg(degrees, before?.bearing), notedAt };

export const courseOfFix = (before: Course | null, fix: Motion, notedAt = 0): Course | null =>
  steered(before, (fix.speed ?? 0) > GPS_FROM_MS ? headingOf(fix) : null, notedAt);

function bearingOfTrack(track: readonly LatLng[]): number | null {
  const last = track.at(-1);
  if (!last) return null;
  const plane = planeAround(last);
  for (const point of track.slice(-1 - POINTS_BACK, -1).reverse()) {
    const { x, y } = plane.to(point);
    if (Math.hypot(x, y) >= BASELINE_M) return (Math.round((Math.atan2(-x, -y) * 180) / Math.PI) + 360) % 360;
  }
  return null;
}

type Recorded = { fix: Motion | null; kmh: number | null; track: readonly LatLng[] };

export function courseWhileRecording(before: Course | null, recorded: Recorded, now: number): Course | null {
  const { fix, track } = recorded;
  const kmh = recorded.kmh ?? 0;
  const course = courseOfFix(
    before,
    { heading: fix?.heading, speed: Math.max(fix?.speed ?? 0, kmh / 3.6) },
    now,
  );
  if ((headingOf(fix) !== null && isFresh(course, now)) || kmh < TRACK_FROM_KMH) return course;
  return steered(course, bearingOfTrack(track), now);
}
