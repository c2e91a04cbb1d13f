import { type LatLng } from '@/geo/distance';
import { type MapPoint } from '@/maps/view/types';
import { type LiveStats } from '@/recording';

import { type RouteProgress } from './figures/tiles';
import { type HealthNotes } from './health/notes';
import { type Course } from './map/course';
import { type GuideLine } from './route/guideLine';

// What the ride screen knows, and what it hands to its panel and figures.

/** Where the screen stands; `phaseOf` works it out. */
export type RidePhase =
  | 'PREPARING'
  /** The dock was held: the recording starts by itself as soon as we know what it is for. */
  | 'AUTOSTART_WAIT'
  | 'RECORDING'
  | 'PAUSED'
  | 'SAVING'
  | 'SUMMARY'
  /** The recording ended by itself: the screen closes in a moment. */
  | 'FINISHED';

/** "route" and "qualification" are an organiser's recordings for an event: seen by nobody, and not a ride of anybody's. */
export type RecordingKind = 'ride' | 'route' | 'qualification';

/** Who sees the rider: the organiser and the marshals, or everybody who rides along. */
export type ConsentScope = 'RACE_SAFETY' | 'FRIENDLY_PEERS';

/** What a ride is recorded for. Without an event it is a personal ride. */
export type RideContext = {
  eventId: string | null;
  /** "RACE", "FRIENDLY", "TOUR", "TRAINING" or a type that this version does not know. */
  eventType: string | null;
  classId: string | null;
  scope: ConsentScope;
  title: string;
};

/** What the recorder said when it was last asked: once a second while it records and the screen is seen. */
export type LiveReading = {
  /** The recorder holds a recording, be it paused. */
  recording: boolean;
  paused: boolean;
  /** All zero before a recording; the last ones after it. */
  stats: LiveStats;
  /** null until the first fix. */
  position: LatLng | null;
  /** Whole metres. */
  acc: number | null;
  /** null until the rider has moved. */
  course: Course | null;
  /** The recorded track, thinned for the map. Renewed every second time. */
  line: readonly MapPoint[];
  /** Seconds since the organiser last heard of the rider; null when nothing is sent. */
  sendAgeSec: number | null;
  /** The server refuses the rider's live position. */
  transmitRevoked: boolean;
  /** The rider has hidden himself. */
  transmitOff: boolean;
  /** Worse than 40 m for 20 seconds. */
  weakGps: boolean;
  offline: boolean;
  /** Fixes come only while the screen is on. */
  foregroundOnly: boolean;
};

/** How much of the screen the panel takes, in pixels: the bottom when upright, the right side in landscape. */
export type PanelCover = { bottom: number; right: number };

export type RidePanelProps = {
  phase: RidePhase;
  /** Of the running recording; before it, of the one that will start. */
  kind: RecordingKind;
  context: RideContext;
  reading: LiveReading;
  /** The screen is in front and the app too: whatever asks the server or shows a running clock works only now. */
  live: boolean;
  /** The unified map is on: several texts differ, and figures have a decimal comma. */
  unified: boolean;
  landscape: boolean;
  /** What stands on the vehicle chip, and what it says to a screen reader. null when the ride is nobody's engine hours. */
  vehicle: { text: string; label: string } | null;
  /** Beats per minute, while a watch sends them. */
  heartRate?: number | null;
  /** Along the followed route. */
  progress?: RouteProgress | null;
  /** Where the guide leads; null without one. */
  guide: GuideLine | null;
  /** The route to follow is on the map, and whether a file for it is being read. */
  hasRoute: boolean;
  readsFile: boolean;
  health: HealthNotes;
  /** How many others are seen on the map. */
  company?: number;
  /** An outing for friends is being made. */
  inviting: boolean;
  onStart: () => void;
  onStop: () => void;
  onTogglePause: () => void;
  onChooseVehicle: () => void;
  onInvite: () => void;
  onChooseRoute: () => void;
  onShowWarnings: () => void;
  onLock: () => void;
  onCallHelp: () => void;
  /** Leaves the screen. The recording goes on. */
  onExit: () => void;
  /** Told whenever the panel's size changes, so that nothing else is drawn under it. */
  onCover: (cover: PanelCover) => void;
};
