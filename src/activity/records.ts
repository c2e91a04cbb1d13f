import { type Id, type Sent } from '@/core/api/record';
import { type LatLng } from '@/geo/distance';
import { type Break } from '@/recording/records';

// A ride as the server holds it.

/** "SEED" is a ride that the server has made up for a demonstration. */
export type RideSourceKind = 'APP' | 'WATCH' | 'IMPORT' | 'SEED' | (string & {});

/** `spd` is in metres a second and wins over `speedKmh`. `brk` stands on the first point after a break. */
export type RidePoint = LatLng &
  Sent<{ t: string; ele: number; spd: number; speedKmh: number; hr: number; brk: Break }>;

/** One of the recordings that the server has merged into a ride. */
export type RideSource = { id: Id } & Sent<{
  source: RideSourceKind;
  filename: string;
  startedAt: string;
  endedAt: string;
  distanceM: number;
  pointCount: number;
}>;

type Scales = Sent<{ техничность: number; темп: number }>;

/** Two scales from 0 to 10, with the keys of the wire. */
export type RideScore = Scales &
  Sent<{
    /** Why there is no score: "короткий", "асфальт", or anything else for a smooth road. */
    нет: string;
    асфальтПроц: number;
    части: Sent<{ техничность: Record<string, number> }>;
    темпДетали: Sent<{ вДвиженииПроц: number; безОстановкиМин: number; остановокВЧас: number }>;
    /** Kilometres are counted from 1. */
    поКм: [km: number, tech: number][];
    /** Kinds: "m" moving, "r" a rest, "x" a gap, any other a stop. */
    лента: Sent<{ части: [kind: string, seconds: number][]; мин: number }>;
    сложнееВсегоКм: number[];
    чащеВсегоСтоялКм: number[];
    сравнение: Sent<{
      прошлый: Scales & Sent<{ дата: string; совпадениеПроц: number }>;
      другие: Scales & Sent<{ райдеров: number }>;
    }>;
  }>;

export type BoundEvent = { id: Id } & Sent<{ type: string; title: string }>;

export type OutingRaceResult = Sent<{
  position: number;
  totalSec: number;
  penaltyMin: number;
  ratingPoints: number;
}>;

type Recorded = Sent<{
  points: RidePoint[];
  source: RideSourceKind;
  /** "watch" */
  hrSource: string;
  /** "watch", or "dem" for heights taken from a relief model. */
  eleSource: string;
  /** The rider's highest heart rate, by age. */
  hrMaxAge: number;
  /** null while the server is still at it. */
  score: RideScore;
}>;

/** GET /rides/:id. The fields with an underscore are written by the phone, from the result of the ride's event. */
export type OutingRecord = Recorded &
  Sent<{
    id: Id;
    note: string;
    startedAt: string;
    distanceM: number;
    durationS: number;
    movingTimeS: number;
    sources: RideSource[];
    event: BoundEvent;
    communityTrackId: Id;
    vehicleType: string;
    motoHours: number;
    motorcycleId: Id;
    _type: string;
    _startNumber: number | string;
    _motoHours: number;
    _race: OutingRaceResult;
    _eventTitle: string;
    /** `startedAt` holds a day, not a time. */
    _dateOnly: boolean;
  }>;

/** GET /events/:id/my-result, for one day with `?day=`. */
export type MyEventResult = Recorded &
  Sent<{
    event: Sent<{ title: string; type: string; date: string }>;
    dayN: number;
    day: string;
    distanceKm: number;
    durationSec: number;
    startNumber: number | string;
    race: OutingRaceResult;
    motoHours: number;
  }>;

/** An entry of GET /events/:id/my-rides. */
export type MyEventRide = { id: Id } & Sent<{
  source: RideSourceKind;
  startedAt: string;
  distanceM: number;
  boundAfterPublish: boolean;
}>;

/** Which outing is meant: a personal ride, or the rider's result at an event or on one of its days. */
export type OutingRef =
  | { isEvent: false; rideId: string; eventId?: undefined; day?: undefined }
  | { isEvent: true; rideId?: undefined; eventId: string; day?: string };
