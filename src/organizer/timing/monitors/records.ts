import { type Id, type Sent } from '@/core/api/record';
import { type LivePosition } from '@/maps/view/types';

// What the server makes of the riders' positions and tracks. Instants are ISO texts.

/** A pass that the server has found in live positions. It is advice: the protocol is the marshals'. */
export type GpsDetection = { id: Id } & Sent<{
  start_number: number;
  rider_name: string;
  cp_type: string;
  cp_name: string;
  cp_order: number;
  /** From the checkpoint. */
  distance_m: number;
  detected_at: string;
}>;

export type LivePositions = Sent<{ positions: LivePosition[]; count: number; online: number }>;

export type MarksAuditIssue = Sent<{
  /** "PASS_NO_MARK", "MARK_NO_PASS", "SHIFT" or "EXTRA_AFTER_FINISH". */
  kind: string;
  lap: number;
  gpsAt: string;
  markAt: string;
  markId: Id;
  /** Between the mark and the pass, with its sign. */
  deltaSec: number;
  /** Of the pass from the finish line. */
  distM: number;
}>;

export type MarksAuditItem = { registrationId: Id; resultId: Id } & Sent<{
  startNumber: number;
  riderName: string;
  className: string;
  /** Both at the finish alone. */
  marks: number;
  gpsPasses: number;
  noData: boolean;
  /** "LIVE": put together from live positions, and incomplete. */
  source: string;
  issues: MarksAuditIssue[];
}>;

/** The marshals' finish marks of a day against the riders' tracks. */
export type MarksAudit = Sent<{ noFinish: boolean; withIssues: number; items: MarksAuditItem[] }>;
