import { pressLock } from '@/core/load/pressLock';
import { createStore, type Store } from '@/core/state/store';
import { type MyEventsEntry } from '@/events/records/event';
import { type VehicleRecord } from '@/garage/records';
import { type LatLng } from '@/geo/distance';
import { type LivePosition } from '@/maps/view/types';
import { getRecordingMeta, type RecordingTarget } from '@/recording';
import { type GuideUpdate, type RouteGuide } from '@/recording/guide/follow';

import { contextOf, contextOfTarget, isService, kindOf } from './context';
import { type RideSummary } from './finish/summary';
import { knownEvent, rememberEvent } from './knownEvents';
import { type RideLaunch } from './launch';
import { type PhaseFacts } from './phase';
import { NOTHING_YET, recorderReader } from './reading';
import { NO_ROUTE, type RideRoute } from './route/route';
import { type LiveReading, type RecordingKind, type RideContext } from './state';

export type RideState = PhaseFacts & {
  reading: LiveReading;
  kind: RecordingKind;
  context: RideContext;
  /** Today's events that the rider may record for. */
  today: MyEventsEntry[];
  /** The list of what to record for is open. */
  picking: boolean;
  summary: RideSummary | null;
  vehicles: VehicleRecord[];
  /** The id of the vehicle that the rider has chosen, or "none" for one that is not his. */
  vehicle: string | null;
  /** The sheet that makes an outing of this ride is open. */
  gathering: boolean;
  /** The sheet that calls friends to the event is open. */
  calling: boolean;
  /** The sheet that calls the event's people for help is open. */
  needsHelp: boolean;
  /** Where the phone was when the screen opened: good enough for the map, too rough for the guide. */
  region: LatLng | null;
  /** The others at this event. */
  riders: readonly LivePosition[];
  route: RideRoute;
  /** The sheet with the routes to choose from is open. */
  choosingRoute: boolean;
  readsFile: boolean;
  guide: RouteGuide | null;
  /** What the guide has said last. */
  update: GuideUpdate | null;
  /** No touch gets through, while a recording runs. */
  locked: boolean;
};

/**
 * Whether there is more than one thing to record for. An organiser's recording is for what it was opened for; while it
 * runs, the list is there to say so.
 */
export const hasChoice = ({ today, context, kind, reading }: RideState): boolean =>
  (today.length > 0 || context.eventId !== null) && (reading.recording || !isService(kind));

/** One ride screen: what it knows, and what its actions share. */
export type Ride = {
  readonly launch: RideLaunch;
  readonly state: Store<RideState>;
  change(what: Partial<RideState>): void;
  callHelp(): void;
  /** Asks the recorder how the recording stands. */
  look(): void;
  /** Leaves the screen. The recording goes on. */
  exit(): void;
  /** The rider wants to leave. Not while the ride is being saved: its summary and its engine hours would be lost. */
  leave(): void;
  readonly starting: ReturnType<typeof pressLock>;
  /** Resolves when the list of contexts has left the screen: a dialog asked for before would go with its window. */
  closePicker(): Promise<void>;
  pickerGone(): void;
};

/**
 * What the screen shows of a recording comes from the recording. Whoever returns by the dock passes nothing, and
 * somebody else's link must not turn an organiser's route into a ride.
 */
function runningRide(launch: RideLaunch, target: RecordingTarget) {
  const told = target.eventId === launch.eventId ? launch : null;
  const known = knownEvent(target.eventId);
  const context = contextOfTarget(target, {
    type: told?.type ?? known?.type ?? null,
    title: told?.title ?? known?.title ?? null,
  });
  rememberEvent(context);
  return { kind: kindOf(target), context };
}

export function createRide(launch: RideLaunch, exit: () => void): Ride {
  const asked = { kind: launch.kind, context: contextOf(launch) };
  const running = getRecordingMeta();
  const read = recorderReader();
  const reading = read(NOTHING_YET);
  const state = createStore<RideState>({
    ...(running ? runningRide(launch, running.target) : asked),
    reading,
    today: [],
    picking: false,
    hasRecorded: reading.recording,
    awaitsStart: launch.autostart && !reading.recording,
    saving: false,
    summary: null,
    vehicles: [],
    vehicle: null,
    gathering: false,
    calling: launch.invite && launch.eventId !== null,
    needsHelp: false,
    region: null,
    riders: [],
    route: NO_ROUTE,
    choosingRoute: false,
    readsFile: false,
    guide: null,
    update: null,
    locked: false,
  });
  const change = (what: Partial<RideState>) => {
    if (what.context) rememberEvent(what.context);
    state.set((now) => ({ ...now, ...what }));
  };
  let waiting: (() => void)[] = [];

  return {
    launch,
    state,
    change,
    callHelp: () => change({ needsHelp: true }),
    exit,
    leave() {
      if (!state.get().saving) exit();
    },
    starting: pressLock(),
    look() {
      const before = state.get();
      const next = read(before.reading);
      if (next === before.reading) return;
      const target = getRecordingMeta()?.target;
      if (target) {
        const isOurs = target.eventId === before.context.eventId;
        change({
          // Above us an interrupted ride was taken up, or this one was pointed at another event.
          ...(!isOurs && runningRide(launch, target)),
          reading: next,
          kind: kindOf(target),
          hasRecorded: true,
          awaitsStart: false,
        });
      }
      // The next recording is the one that the screen was opened for: the organiser's again, or the dock's plain ride.
      else if ((isService(launch.kind) || isService(before.kind)) && !before.saving)
        change({ reading: next, ...asked });
      else change({ reading: next });
    },
    closePicker() {
      if (!state.get().picking) return Promise.resolve();
      const gone = new Promise<void>((resolve) => waiting.push(resolve));
      change({ picking: false });
      return gone;
    },
    pickerGone() {
      const told = waiting;
      waiting = [];
      for (const tell of told) tell();
    },
  };
}
