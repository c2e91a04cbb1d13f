import { type Id, type Sent } from '@/core/api/record';
import { type LatLng } from '@/geo/distance';

// The course of a race and what is decided on it, as the server sends them.

export type CheckpointType = 'START' | 'CP' | 'FINISH';

export type Marshal = Sent<{ name: string; phone: string }>;

/** A start, a finish or a numbered checkpoint of one race day. */
export type RaceCheckpoint = { id: Id; type: CheckpointType } & Sent<{
  routeId: Id;
  eventId: string;
  /** "КП-3 Брод"; the start and the finish are named by their type. */
  name: string;
  /** From 1, in riding order; 0 for the start and the finish. */
  order: number;
  /** From 0; stands in for a missing `order`. */
  position: number;
  /** Zero is no position. */
  lat: number;
  lng: number;
  /** Counts for all classes. */
  isGlobal: boolean;
  shared: boolean;
  /** Empty: the classes of the route that lists it. */
  classIds: Id[];
  /** The first is the point's marshal. */
  marshals: Sent<{ marshal: Marshal }>[];
  day: number;
  /** Its number among the day's checkpoints, when it is asked for alone. */
  ordinal: number;
}>;

/** The reference route of one or more classes on one day. */
export type RaceRoute = { id: Id } & Sent<{
  name: string;
  day: number;
  classes: ({ id: Id } & Sent<{ name: string }>)[];
  gpxData: Sent<{ points: LatLng[] }>;
  /** A GPX file, for a track that is not kept as points. */
  gpxUrl: string;
  /** Metres. */
  allowedDeviation: number;
  penaltySeconds: number;
  /** Several routes of a day may list the same checkpoint. */
  checkpoints: RaceCheckpoint[];
  createdAt: string;
}>;

/** The answer of `GET /events/:id/routes`. The start and the finish are among `globalCps`. */
export type DayRoutes = Sent<{ routes: RaceRoute[]; globalCps: RaceCheckpoint[] }>;

export type QualificationTrack = Sent<{
  points: LatLng[];
  filename: string;
  /** Of a track that was recorded with the phone. */
  recordedAt: string;
  createdAt: string;
}>;

/** Absent or 0 laps are one lap. */
export type QualificationConfig = Sent<{ laps: number; track: QualificationTrack }>;

export type QualificationCheckpoint = { id: number; type: CheckpointType } & Sent<{
  name: string;
  lat: number;
  lng: number;
  /** Orders the checkpoints between the start and the finish, from 0. There may be gaps. */
  position: number;
  order: number;
  marshal_user_id: Id;
  marshal_name: string;
  marshal_phone: string;
}>;

export type StartFormat = 'MASS' | 'LINE' | 'QUEUE';

/** `lineSize` goes with "LINE"; `intervalSeconds` with "LINE" and "QUEUE". */
export type StartListConfig = { classOrder: Id[]; lineSize?: number; intervalSeconds?: number };
export type StartListRequest = { format: StartFormat; config: StartListConfig; day: number };

export type StartListEntry = { id: Id; registrationId: Id } & Sent<{
  /** The place in the whole day's start order, from 1. */
  globalPosition: number;
  startNumber: number;
  userName: string;
  /** The class code. */
  className: string;
  userCity: string;
  userTeam: string;
  fromQualification: boolean;
  /** With "LINE": the rider's line, from 1, and the place in it. */
  waveNumber: number;
  positionInWave: number;
  plannedStartAt: string;
}>;

/** Riders see only a published list. */
export type StartList = { status: 'DRAFT' | 'PUBLISHED'; format: StartFormat } & Sent<{
  config: Partial<StartListConfig>;
  entries: StartListEntry[];
}>;

export type PenaltyType = 'MISSED_CP' | 'MANUAL';

/** A time penalty as it is read … */
export type Penalty = { id: Id } & Sent<{
  type: PenaltyType | (string & {});
  qualification_result_id: Id;
  race_result_id: Id;
  registration_id: Id;
  checkpoint_id: Id;
  lap_number: number;
  penalty_sec: number;
  reason: string;
  participant_name: string;
  start_number: number;
}>;

/** … and as it is written. The result, the checkpoint and the lap name a missed checkpoint. */
export type PenaltyRequest = {
  registrationId: Id;
  type: PenaltyType;
  penaltySec: number;
  reason: string | null;
} & Sent<{
  qualificationResultId: Id;
  raceResultId: Id;
  checkpointId: Id;
  lapNumber: number;
  /** A request that comes again with the same one is the same penalty. */
  clientRequestId: string;
}>;

export type CandidateType = 'SHORTCUT' | 'OFF_ROUTE';
export type CandidateStatus = 'PENDING' | 'ACCEPTED' | 'REJECTED';

/** A skipped piece of the reference, or a stretch ridden beside it. Only the first is ever penalised. */
export type ConformanceCandidate = { id: Id; type: CandidateType } & Sent<{
  status: CandidateStatus;
  skippedM: number;
  lap: number;
  /** Found on live positions alone: the full track has not arrived. */
  live: boolean;
  suggestPenaltySec: number;
  /** "peers": the suggestion comes from the time of `peers` other riders, `peerSec`. Else from the length. */
  basis: string;
  peerSec: number;
  peers: number;
  line: LatLng[];
}>;

/** One rider's day against the reference of the class. */
export type ConformanceMap = Sent<{
  rider: Sent<{ startNumber: number; name: string }>;
  /** "RECORDED" for the full track; anything else is live positions. */
  source: string;
  coveragePct: number;
  /** The width of the corridor. */
  deviationM: number;
  ref: LatLng[];
  refCovered: LatLng[][];
  refMissed: LatLng[][];
  /** The rider's own track. */
  part: LatLng[];
  candidates: ConformanceCandidate[];
}>;
