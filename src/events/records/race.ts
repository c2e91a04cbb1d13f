import { type Id, type Sent } from '@/core/api/record';
import { type LinePoint } from '@/geo/track';

/** `name` is a code of `CLASS_ORDER`, or the event's own name for the class. */
export type EventClass = { id: string; name: string } & Sent<{
  numberFrom: number;
  numberTo: number;
  maxRiders: number;
  registeredCount: number;
  laps: number;
  /** The time limit. Absent or 0: none. */
  timeBarMin: number;
}>;

/** In force up to and including `until`. */
export type PriceTier = Sent<{ name: string; price: number; until: string }>;

export type EventDiscounts = Sent<{
  female: { enabled: boolean; percent: number };
  child: { enabled: boolean; maxAge: number; percent: number };
}>;

/** The answer of `GET /events/:id/race/my-result`. */
export type MyRaceResult = Sent<{
  registered: boolean;
  hasResult: boolean;
  registrationId: Id;
  className: string;
  status: 'FINISHED' | 'RUNNING' | 'DNF' | 'DSQ';
  /** In the class; counts only with "FINISHED". */
  place: number;
  classSize: number;
  startNumber: number;
  /** Without and with the penalties. */
  totalTimeSec: number;
  effectiveTimeSec: number;
  penaltySec: number;
  /** The type "GPS" is a shortcut that the comparison with the course has found. */
  penalties: Sent<{ type: string; reason: string; penaltySec: number }>[];
  conformance: Sent<{ coverage_pct: number; shortcut_count: number; off_route_count: number }>;
  track: { points: LinePoint[] };
  reference: { points: LinePoint[] };
  bike: string;
  team: string;
}>;
