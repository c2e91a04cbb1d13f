import { type Id, type Sent } from '@/core/api/record';
import { fmtClock } from '@/core/time/clock';
import { type TimingMode } from '@/race/results/records';

// What a marshal's phone asks the server for, and what it sends.

/** One of the places at which a marshal stands: an element of `checkpoints` of `GET /events/:id/my-role`. */
export type MarshalAssignment = { id: Id } & Sent<{
  isQual: boolean;
  /** The qualification's scanner is opened with this id. */
  qualId: Id;
  type: string;
  name: string;
  /** From 1. */
  order: number;
  /** From 0; stands in for a missing `order`. */
  position: number;
  day: number;
}>;

/** Where a scanner is open. */
export type Post = { eventId: string; checkpointId: string; mode: TimingMode };

/** What stands there. */
export type Checkpoint = Sent<{ type: string; name: string; ordinal: number; day: number }>;

/** A registration, as the scanner looks a start number up. */
export type MarshalParticipant = { id: Id } & Sent<{
  startNumber: number;
  name: string;
  userName: string;
  status: string;
  classId: Id;
  class: Sent<{ name: string }>;
  className: string;
}>;

/** The body of a start or of a pass. Its time is that of the press, by the server's clock. */
export type MarshalMark = {
  registrationIds?: Id[];
  startTime?: string;
  day?: number;
  lineNumber?: number;
  /** Although checkpoints before it were missed. */
  force?: true;
  passedAt?: string;
};

export const clockOf = ({ passedAt, startTime }: MarshalMark): string => fmtClock(passedAt ?? startTime);

export type CpPassAnswer = Sent<{
  /** Either: the server held this pass already. */
  duplicate: boolean;
  healed: boolean;
  isFinalLap: boolean;
  totalTimeSec: number;
  lapNumber: number;
  totalLaps: number;
}>;

export type LineRider = { registrationId: Id } & Sent<{
  startNumber: number;
  name: string;
  startedAt: string;
}>;
export type StartLine = { line: number } & Sent<{
  plannedAt: string;
  startedAt: string;
  riders: LineRider[];
}>;
export type StartLines = Sent<{
  startList: Sent<{ format: string; intervalSeconds: number }>;
  lines: StartLine[];
}>;

/** The start lines, as a scanner holds them. */
export type Line = StartLine & { riders: LineRider[] };
export type HeldLines = { isQueue: boolean; intervalSeconds: number; list: Line[] };

export type CheckpointLogRow = { id: Id } & Sent<{
  /** One for each attempt. */
  result_id: Id;
  start_number: number;
  participant_name: string;
  class_name: string;
  passed_at: string;
  status: string;
  attempt_number: number;
  total_attempts: number;
  lap_number: number;
  lap_index: number;
  laps_in_attempt: number;
  total_passes: number;
  lap_time_sec: number | string;
  total_time_sec: number | string;
  is_penalty: boolean;
}>;
