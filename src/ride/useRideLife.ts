import { router } from 'expo-router';
import { useEffect, useRef } from 'react';
import { AppState } from 'react-native';

import { api } from '@/core/api/client';
import { setDockHidden, subscribeDock } from '@/core/dock/dock';
import { forgetPress, holdRideScreen, type RideLaunchParams } from '@/core/dock/rideRequest';
import { usePolling } from '@/core/load/polling';
import { track } from '@/core/session/appEvents';
import { type GarageSummary } from '@/garage/records';
import { vehiclesOf } from '@/garage/vehicles';
import { isOnline } from '@/platform/network/network';
import { keepAwake } from '@/platform/screen/keepAwake';
import { secureStore } from '@/platform/storage/secureStore';
import { isForegroundOnly, upgradeToBackground } from '@/recording';
import { showToast } from '@/ui/sheets';
import { useDismissKey } from '@/ui/sheets/ModalWindow';

import { openVehicleChooser, VEHICLE } from './chooseVehicle';
import { isEventTitle, isFreeRide } from './context';
import { useRotation } from './lock/rotation';
import { useOwnPlace } from './map/useOwnPlace';
import { hasChoice, type Ride, type RideState } from './ride';
import { hasRoute } from './route/route';
import { followCommunityTrack } from './route/sources';
import { useRoute } from './route/useRoute';
import { learnEvent, openScreen } from './start/openScreen';
import { startRec } from './start/startRide';
import { type RidePhase } from './state';
import { countsHours } from './vehicle';

const LOOK_MS = 1000;
const UPKEEP_MS = 2000;
const LEARN_MS = 60_000;
const LEAVE_MS = 350;
const CHOOSER_MS = 900;

type Life = {
  now: RideState;
  phase: RidePhase;
  focused: boolean;
  live: boolean;
  unified: boolean;
  embedded: boolean;
};

/** What goes on by itself while the screen is there. */
export function useRideLife(ride: Ride, life: Life): void {
  const { now, phase, focused, live, unified, embedded } = life;
  const { recording, foregroundOnly } = now.reading;
  useEffect(() => openScreen(ride), [ride]);
  useEffect(() => {
    forgetPress();
    // The address is done with it: whoever copies it from a browser asks for no start.
    if (!embedded && ride.launch.autostart) router.setParams({ autostart: undefined });
  }, [ride, embedded]);
  useRecorder(ride, now, live);
  useVehicles(ride, focused && countsHours(now.kind, now.context));
  useChooser(ride, ride.launch.open !== null && unified && phase === 'PREPARING');
  usePlaceInMap(ride, embedded, focused);
  useEffect(
    () => holdRideScreen({ inMap: embedded, take: (params) => followChosen(ride, params) }),
    [ride, embedded],
  );
  useDismissKey(focused && phase === 'SAVING', ride.leave); // or the back button would close the route

  useRotation({ focused, locked: now.locked, showsSummary: phase === 'SUMMARY' });
  useOwnPlace(ride, live && (phase === 'PREPARING' || phase === 'AUTOSTART_WAIT'));
  useRoute(ride, { context: now.context, live, unified });

  // A dark screen would end the recording.
  const awake = recording && foregroundOnly;
  useEffect(() => (awake ? keepAwake('ride') : undefined), [awake]);

  const { hasRecorded } = now;
  useEffect(() => {
    if (!hasRecorded) return;
    const { launch, state } = ride;
    track('ride_start', {
      from: launch.autostart ? 'dock_hold' : 'ride',
      route: hasRoute(state.get().route),
      event: state.get().context.eventId !== null,
    });
  }, [ride, hasRecorded]);

  const leaves = phase === 'FINISHED' && focused;
  useEffect(() => {
    if (!leaves) return;
    const timer = setTimeout(ride.exit, LEAVE_MS);
    return () => clearTimeout(timer);
  }, [ride, leaves]);
}

function useRecorder(ride: Ride, { reading, saving, context }: RideState, live: boolean): void {
  useEffect(() => {
    if (live) ride.look();
  }, [ride, live]);
  // Also before a recording: an interrupted one may be taken up above this screen.
  usePolling(saving ? null : 'look', LOOK_MS, ride.look);
  usePolling(reading.recording && !saving ? 'upkeep' : null, UPKEEP_MS, async (wanted) => {
    if (isForegroundOnly()) await upgradeToBackground();
    const offline = !(await isOnline());
    const { reading: now } = ride.state.get();
    if (wanted() && now.offline !== offline) ride.change({ reading: { ...now, offline } });
  });
  // Also for a ride that was taken up in the forest, where the first question finds no answer.
  const { eventId, eventType, title } = context;
  const unknown = eventType && isEventTitle(title) ? null : eventId;
  usePolling(unknown, LEARN_MS, () => unknown && learnEvent(ride, unknown));
  useEffect(() => {
    const subscription = AppState.addEventListener('change', (state) => {
      if (state === 'active') ride.look();
    });
    return () => subscription.remove();
  }, [ride]);
}

function useVehicles(ride: Ride, wanted: boolean): void {
  useEffect(() => {
    void secureStore.read(VEHICLE).then(
      (vehicle) => ride.state.get().vehicle ?? ride.change({ vehicle }),
      () => {}, // the default vehicle then
    );
  }, [ride]);
  useEffect(() => {
    if (!wanted) return;
    const show = (garage?: GarageSummary | null) => garage && ride.change({ vehicles: vehiclesOf(garage) });
    show(api.peek<GarageSummary>('/garage'));
    api.get<GarageSummary>('/garage').then(show, () => {}); // what the phone remembers will do
  }, [ride, wanted]);
}

/** A link may open one of the choosers with the screen: once, and not into whatever the rider does meanwhile. */
function useChooser(ride: Ride, wanted: boolean): void {
  const done = useRef(false);
  useEffect(() => {
    if (!wanted || done.current) return;
    done.current = true;
    const timer = setTimeout(() => openChooser(ride), CHOOSER_MS);
    return () => clearTimeout(timer);
  }, [ride, wanted]);
}

function openChooser(ride: Ride): void {
  const now = ride.state.get();
  if (ride.launch.open === 'route' && isFreeRide(now.kind, now.context)) ride.change({ choosingRoute: true });
  if (ride.launch.open === 'moto' && countsHours(now.kind, now.context)) openVehicleChooser(ride);
  if (ride.launch.open !== 'ctx') return;
  if (hasChoice(now)) ride.change({ picking: true });
  else {
    showToast({ text: 'Сегодня нет событий с вашим участием. Запись — личная поездка.', tone: 'info' });
  }
}

/** A trail that was chosen elsewhere in the app while this screen was there. */
function followChosen(ride: Ride, { communityTrack, autostart }: RideLaunchParams): void {
  if (!communityTrack) return;
  void followCommunityTrack(ride, String(communityTrack));
  const { saving, summary } = ride.state.get();
  if (autostart && !saving && !summary) void startRec(ride);
}

/** Inside the map tab the ride takes the dock's place and the phone's back button. */
function usePlaceInMap(ride: Ride, embedded: boolean, focused: boolean): void {
  const inFront = embedded && focused;
  useEffect(() => {
    if (!inFront) return;
    setDockHidden(true);
    // The tab that was left, and the dock at a change of tabs, bring it back: at times after this.
    const end = subscribeDock(() => setDockHidden(true));
    return () => {
      end();
      setDockHidden(false);
    };
  }, [inFront]);
  useDismissKey(inFront, ride.leave);
}
