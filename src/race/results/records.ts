import { type Id, type Sent } from '@/core/api/record';

// What the server works out of the marshals' marks. Times are seconds, instants ISO texts.

/** The two things that are timed at a race. It is a segment of their paths too. */
export type TimingMode = 'race' | 'qualification';

export type ResultStatus = 'RUNNING' | 'FINISHED' | 'DNF' | 'DSQ';

export type LeaderboardRow = { userId: Id; name: string } & Sent<{
  start_number: number;
  bike: string;
  team: string;
  /** In the class. */
  place: number;
  finished: boolean;
  status: string;
  /** Of the rider's last mark. */
  cpLabel: string;
  lapsDone: number;
  totalLaps: number;
  /** From the start to the finish, or to the last mark. */
  elapsedSec: number;
  /** With penalties. */
  effectiveSec: number;
  /** Behind the leader at the same point of the course. */
  gapSec: number;
  penaltySec: number;
  conformanceState: 'ok' | 'review' | 'no_data';
  conformancePct: number;
}>;

/** Its rows come best first. */
export type LeaderboardClass = Sent<{ class_id: Id; class_name: string; rows: LeaderboardRow[] }>;

export type MyQualResult = Sent<{
  hasResult: boolean;
  totalTimeSec: number;
  place: number;
  className: string;
}>;

/** A rider's pass of a checkpoint, or the note that there was none. Only one with an `id` can be corrected. */
export type CpTime = { checkpointId: number; lapNumber: number } & Sent<{
  id: Id;
  passedAt: string;
  /** The checkpoint was missed. */
  isPenalty: boolean;
}>;

export type Attempt = { id: Id } & Sent<{
  attemptNumber: number;
  startTime: string;
  totalTimeSec: number;
  cpTimes: CpTime[];
}>;

/** A rider's race day, or all of a rider's qualification. */
export type RaceResultRow = { id: Id; registration_id: Id } & Sent<{
  participant_name: string;
  start_number: number;
  bike: string;
  class_name: string;
  /** A `ResultStatus`. */
  status: string;
  place: number;
  gapSec: number;
  /** With penalties. */
  effectiveTimeSec: number;
  /** Without them. */
  total_time_sec: number | string;
  totalPenaltySec: number;
  /** The limit. Absent or 0: none. */
  time_bar_min: number;
  attempts: number;
  all_attempts: Attempt[];
  penalties: { id: Id; penalty_sec: number; reason?: string | null }[];
  /** Absent without a GPS track. */
  trackMatchPct: number;
  /** "review" while the organiser has not decided. */
  trackState: string;
}>;
