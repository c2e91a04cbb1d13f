import { type LatLng } from '@/geo/distance';

// The records of a ride: in memory, in the phone's files and on the way to the server. Field names are those of the
// files and of the API; phones in the field hold files of this form, so none may change.

/** "pause": nothing was ridden in between. "lost": the fixes were missing for a while. */
export type Break = 'pause' | 'lost';
export type PauseSource = 'manual' | 'auto';
export type TrackKind = 'ride' | 'participant' | 'route' | 'qualification';

/** What a recording is for. */
export type RecordingTarget = {
  kind: TrackKind;
  eventId: string | null;
  classId?: string | null;
  /** The event's day, counted from 1. */
  day?: number | null;
  name?: string | null;
  title?: string | null;
  /** The rider's live position goes to the organiser. */
  transmit?: boolean;
};

/** One kept point. `lat` and `lng` are smoothed, `rlat` and `rlng` are as the phone measured them. */
export type TrackPoint = {
  lat: number;
  lng: number;
  /** ISO time of the fix. */
  t: string;
  /** Metres. */
  ele: number | null;
  rlat: number;
  rlng: number;
  /** Metres. */
  acc: number | null;
  speedKmh: number | null;
  /** Degrees. */
  heading: number | null;
  /** Only on the first point after a break: every reader starts a new piece of line here. */
  brk?: Break;
};

/** A fix that has passed `TrackPointFilter`. */
export type FilteredFix = {
  lat: number;
  lng: number;
  rlat: number;
  rlng: number;
  /** Metres. */
  alt: number | null;
  /** Milliseconds since the epoch. */
  ts: number;
  acc: number | null;
  speedKmh: number | null;
  heading: number | null;
};

/** The running figures of a recording. Times in ms, distances in metres. */
export type LiveStats = {
  distM: number;
  gainM: number;
  lossM: number;
  ele: number | null;
  startTs: number;
  points: number;
  paused: boolean;
  pauseSource: PauseSource | null;
  /** Time in motion: without the pauses. */
  elapsedMs: number;
  totalMs: number;
  /** Of gaps without fixes, and no part of the time in motion. */
  silentMs?: number;
  /** The part of the distance that belongs to them, and to no speed. */
  silentM?: number;
  curKmh: number | null;
  maxKmh: number;
  lastAcc: number | null;
};

/** What `tracks/active/meta.json` holds from the first moment of a recording … */
export type NewRecordingMeta = {
  id: string;
  target: RecordingTarget;
  startTs: number;
  /** The account that was signed in at the start. */
  owner: string | null;
};

/** … and what every write of points and every change of the pause adds to it. */
export type RecordingProgress = {
  /** Put right when the phone's clock was wrong. */
  startTs: number;
  /** How far the phone's clock was ahead of the satellites'. */
  aheadMs: number | null;
  distM: number;
  silentM?: number;
  gainM: number;
  lossM: number;
  maxKmh: number;
  pausedMs: number;
  /** Points kept so far. */
  count: number;
  paused: boolean;
  pauseStart: number | null;
  pauseSource: PauseSource | null;
  /** The break that the next kept point will carry. */
  pendingBrk: Break | null;
  pauseAnchor: LatLng | null;
};

/** A recording as it was when the app was cut off, and the time of its last point. */
export type CutOff = RecordingProgress & {
  lastT: string;
  /** The id of the ride that what has come since may become. Older versions of the app have given it none. */
  restId?: string;
};

export type ActiveRecordingMeta = NewRecordingMeta &
  Partial<RecordingProgress> & {
    /** Only while nobody knows whether what has come since belongs to the ride: the rider is asked. */
    cut?: CutOff;
  };

/** One file of a running recording: 200 points, the last file fewer. */
export type TrackSegment = TrackPoint[];

/** What the recorder gives for one disk write or change of state. */
export type MetaPatch = Partial<Omit<ActiveRecordingMeta, 'id'>>;

/** Engine hours of a ride: the new reading of the counter, or the hours to add to it. */
export type VehicleLog = { motoId: string; hours: number } | { motoId: string; deltaHours: number };

/** A finished ride on its way to the server. */
export type PendingTrack = Omit<RecordingTarget, 'kind'> & {
  id: string;
  kind?: TrackKind;
  /** The title that the rider gave to a personal ride. */
  note?: string | null;
  points: TrackPoint[];
  startedAt?: string;
  endedAt?: string;
  movingTimeS?: number;
  device?: DeviceSnapshot | null;
  /** The account that it belongs to; null means whoever is signed in. */
  owner?: string | null;
  attempts?: number;
  /** When it was queued, ms. */
  queuedAt?: number;
  /** Status of the last failure: 200 when the server answered that it kept nothing, null without an answer. */
  lastStatus?: number | null;
  lastError?: string | null;
  /** It was already put back once by a sign-in. */
  requeued?: boolean;
  vehicleLog?: VehicleLog;
};

/** Engine hours that wait until their ride has arrived and they can follow it. */
export type QueuedVehicleLog = {
  /** Id of the delivered track. */
  id: string;
  owner: string | null;
  eventId: string | null;
  /** The server's id of the ride. */
  rideId: string | null;
} & VehicleLog;

/** What the server answers to a delivered track. */
export type DeliveredTrack = {
  /** false: it did not keep the track. */
  saved?: boolean;
  reason?: string;
  id?: string;
  rideId?: string;
};

export type FinishResult =
  | { ok: true; res: DeliveredTrack }
  | { ok: true; empty: true }
  | { queued: true; id: string }
  | { queued: true; foreignOwner: true }
  | { queued: true; fromDisk: true };

/** A queued track as the screens show it. */
export type PendingTrackBrief = {
  id: string;
  kind: TrackKind;
  eventId: string | null;
  title: string | null;
  startedAt: string | null;
  endedAt: string | null;
  points: number;
  km: number;
  attempts: number;
  lastStatus: number | null;
  /** The disk has no room for it: only the running app holds it. */
  unsaved?: true;
  /** Only of a track that delivery gave up on. */
  reason?: string;
};

/**
 * What lies in a small file beside a queued track: all that changes while it waits, and what the cards show of it. The
 * track itself may have a hundred thousand points: it is read to be sent, and never rewritten.
 */
export type TrackNote = PendingTrackBrief &
  Pick<PendingTrack, 'owner' | 'queuedAt' | 'lastError' | 'requeued' | 'vehicleLog'>;

export type PendingTracksOverview = { waiting: PendingTrackBrief[]; failed: PendingTrackBrief[] };

/** The recording phone's state, as it travels with live positions and with the delivered track. */
export type DeviceSnapshot = {
  app?: string | null;
  os?: string;
  /** Permission for the location. */
  bg?: 'always' | 'whenInUse';
  /** Location services are on. */
  svc?: boolean;
  /** Per cent. */
  batt?: number;
  low?: boolean;
  fgOnly?: boolean;
  txTry: number;
  txOk: number;
  txFail: number;
  txSkip: number;
  /** The build has the native module that keeps work running in the background. */
  bgG: boolean;
  /** How often a push has made the background task send what it held … */
  txWake?: number;
  /** … how often that forced a batch out past a running one and past the wait for a network … */
  txFrc?: number;
  /** … and how many such pushes the running app has received, whether their task ran or not. */
  txRecv?: number;
  /** The native uplink sends in the recorder's place. */
  nat?: 1;
  /** From here to `ring` the native collector speaks of itself; we pass it on as it comes. */
  col?: string | number | boolean;
  colFix?: string | number | boolean;
  colErr?: string | number | boolean;
  colAge?: string | number | boolean;
  src?: string | number | boolean;
  colIdle?: string | number | boolean;
  /** Its watchdog, which looks after a collector that has fallen silent. */
  colWd?: string | number | boolean;
  colWdWake?: string | number | boolean;
  /** Its wake lock, without which the processor sleeps between two fixes. */
  wl?: string | number | boolean;
  ring?: string | number | boolean;
  /** Why the collector was given up. */
  colFb?: string;
  txErr?: string;
  eng?: 'live' | 'legacy';
  /** Minutes with the screen on. */
  scr?: number;
  /** The hint of this name, once `setTelemetryHint` was given one. No screen gives it today. */
  ks?: 0 | 1;
  batt0?: number;
  /** 1 while the rider moves. */
  mv?: 0 | 1;
  /** Minutes since the last movement. */
  stopMin?: number;
};
