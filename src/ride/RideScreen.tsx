/*
 * Draws one recording from its preparation to its summary, on a screen of its own or laid over the
 * map tab. The ride is created on the first render and kept; its store holds the state, from which
 * phase, status, progress and guide are derived at each render. The panel, the sheets and the
 * buttons write back through ride.change or through the actions that start, stop and pause. The
 * order of the hooks matters: exit comes before the ride, and the ride before all that reads it.
 */
import { router, useLocalSearchParams } from 'expo-router';
import { useCallback, useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { noteRideLeft, type RideLaunchParams, wasPressed } from '@/core/dock/rideRequest';
import { useGoBack } from '@/core/links/goBack';
import { usePressLock } from '@/core/load/pressLock';
import { useRequireAuth } from '@/core/session/session';
import { useUnifiedMap } from '@/core/session/unifiedMap';
import { useStore } from '@/core/state/store';
import { haptic } from '@/platform/device/haptics';
import { pauseLiveTransmission, resumeLiveTransmission } from '@/recording';
import { Coverable } from '@/ui/Cover';
import { C } from '@/ui/theme';

import { openVehicleChooser } from './chooseVehicle';
import { watchingEvent } from './context';
import { stopAndSave } from './finish/stopAndSave';
import { SummarySheet } from './finish/SummarySheet';
import { friendsGatherer } from './friends/gatherFriends';
import { GatherSheet } from './friends/GatherSheet';
import { InviteContactsSheet } from './friends/InviteContactsSheet';
import { useHealth } from './health/useHealth';
import { WarningsSheet } from './health/WarningsSheet';
import { readLaunch, unpressed } from './launch';
import { LockOverlay, toggleLock } from './lock/LockOverlay';
import { useCourseUp } from './map/choices';
import { MapButton } from './map/MapButton';
import { type RideMapOverlay } from './map/overlay';
import { RideMap } from './map/RideMap';
import { RidePanel } from './panel/RidePanel';
import { useSteady } from './panel/steady';
import { phaseOf, statusOf, statusTone } from './phase';
import { ContextPicker } from './pill/ContextPicker';
import { StartOverlay } from './pill/StartOverlay';
import { PILL_HEIGHT, StatusPill } from './pill/StatusPill';
import { createRide, hasChoice, type Ride } from './ride';
import { guideLineOf, progressOf } from './route/guideLine';
import { LoadSheet } from './route/LoadSheet';
import { hasRoute } from './route/route';
import { SosSheet } from './sos/SosSheet';
import { startRec } from './start/startRide';
import { switchContext } from './start/switchContext';
import { type PanelCover } from './state';
import { useLive } from './useLive';
import { useRideLife } from './useRideLife';
import { countsHours, vehicleChip } from './vehicle';

type RideScreenCoreProps = {
  /** Inside the map tab, which draws the map below and takes the touches that nothing here wants. */
  embedded?: boolean;
  /**
   * Read on the first render only, and only when embedded: for another launch the component must
   * be mounted anew.
   */
  embedParams?: RideLaunchParams;
  /** What the tab's map is to show and how, whenever that changes; null when the ride has left it. */
  onMapProps?: (overlay: RideMapOverlay | null) => void;
  onOpenLayers?: () => void;
  /**
   * Called in place of goBack when an embedded ride exits; on a screen of its own it is ignored.
   */
  onExit?: () => void;
};

export const RideScreen = () => <RideScreenCore />;

/** Prepares, shows and ends a recording. Leaving it never stops one. */
export function RideScreenCore(props: RideScreenCoreProps) {
  const { embedded = false, embedParams, onMapProps, onOpenLayers, onExit } = props;
  useRequireAuth();
  const query = useLocalSearchParams();
  const goBack = useGoBack();
  // createRide is given exit only once. A plain closure would keep the embedded, onExit and goBack
  // of the first render, however the props change later.
  const { exit } = useSteady({
    exit() {
      noteRideLeft();
      if (embedded) onExit?.();
      else goBack();
    },
  });
  // The initialiser runs for the first render only, so a later change of embedParams or of the
  // query does not reach the ride. Inside the tab the launch comes from embedParams; otherwise the
  // query counts as it stands if wasPressed() says so, and goes through unpressed if not.
  const [ride] = useState(() => {
    const given = embedded ? embedParams : wasPressed() ? query : unpressed(query);
    return createRide(readLaunch(given), exit);
  });
  const [gather] = useState(() => friendsGatherer(ride));
  const [inviting, invite] = usePressLock();
  const now = useStore(ride.state);
  const unified = useUnifiedMap();
  const { focused, live } = useLive();
  const phase = phaseOf(now, unified);
  useRideLife(ride, { now, phase, focused, live, unified, embedded });

  const window = useWindowDimensions();
  const insets = useSafeAreaInsets();
  // How much the panel covers below and on the right. RidePanel reports it through onCover, and
  // the map, the start overlay, the lock overlay and the top row are laid out by it; until the
  // first report nothing counts as covered.
  const [cover, setCover] = useState<PanelCover>({ bottom: 0, right: 0 });
  // context.eventId also decides what the invite button opens: with an event the sheet of
  // contacts, which is mounted only then, and without one the sheet that gathers friends.
  const { context, kind, reading, vehicles, vehicle, update } = now;
  // Null for an organiser's recording and for a ride without an event; then SosSheet is not
  // mounted, whatever needsHelp says.
  const watched = watchingEvent(kind, context);
  const landscape = window.width > window.height;
  // One object for both statusOf and statusTone, so that the words on the pill and the colour of
  // its dot are judged by the same facts. Without a choice the pill gets no onPress.
  const told = { phase, kind, context, reading, hasChoice: hasChoice(now), unified };
  const openPicker = useCallback(() => ride.change({ picking: true }), [ride]);
  const { health, heartRate } = useHealth(now);
  const [showsWarnings, setShowsWarnings] = useState(false);

  // Without a route there is no "ahead": the map stays north up.
  const [courseUp, toggleMapMode] = useCourseUp();
  // The rider's choice itself stays as it was, and takes effect once there is an update again.
  const headingUp = courseUp && update !== null;
  const progress = progressOf(update, reading.stats);
  // Zero for north up, and also while no course is known. With a bearing of 87 the guide is
  // reckoned against 87 when heading up, and against 0 otherwise.
  const mapBearing = headingUp ? (reading.course?.bearing ?? 0) : 0;
  // Needs a running recording as well as an update: before the start the panel gets null here,
  // though it gets progress already.
  const guide =
    update && reading.recording ? guideLineOf(update, { eta: progress.eta, mapBearing, unified }) : null;
  const corner = { size: embedded ? 48 : PILL_HEIGHT, square: embedded };

  // The lock overlay needs a running recording besides the lock, so it goes when the recording
  // ends. On the right the top row keeps 14 beyond the larger of cover and inset, not beyond their
  // sum: with 300 covered and an inset of 44 it ends 314 from the edge. Only in PREPARING does its
  // button call ride.leave; in the other phases it goes home, and it is disabled while SAVING.
  return (
    <View style={embedded ? styles.over : styles.screen}>
      <Coverable
        over={now.locked && reading.recording ? <LockOverlay ride={ride} right={cover.right} /> : null}
        style={styles.whole}
      >
        <RideMap
          ride={ride}
          now={now}
          embedded={embedded}
          focused={focused}
          live={live && phase !== 'SUMMARY'} // which covers it: no compass, and nobody else's positions
          unified={unified}
          landscape={landscape}
          cover={cover}
          headingUp={headingUp}
          onToggleMode={toggleMapMode}
          onMapProps={onMapProps}
        />
        {phase === 'AUTOSTART_WAIT' ? (
          <View
            style={[
              StyleSheet.absoluteFill,
              styles.through,
              { top: insets.top + PILL_HEIGHT + 12, bottom: cover.bottom, right: cover.right },
            ]}
          >
            <StartOverlay located={Boolean(reading.position ?? now.region)} />
          </View>
        ) : null}

        <View
          style={[
            styles.top,
            { top: insets.top + 12, left: insets.left + 14, right: Math.max(cover.right, insets.right) + 14 },
          ]}
        >
          <View style={styles.pill}>
            <StatusPill
              title={context.title}
              status={statusOf(told)}
              dot={statusTone(told)}
              onPress={told.hasChoice ? openPicker : undefined}
            />
          </View>
          {phase === 'PREPARING' ? (
            <MapButton {...corner} icon="close" label="Выйти из подготовки" onPress={ride.leave} />
          ) : (
            <MapButton
              {...corner}
              icon="home"
              label="На главную"
              disabled={phase === 'SAVING'}
              onPress={() => goHome(embedded)}
            />
          )}
          {embedded ? (
            <MapButton {...corner} icon="layers" label="Слои карты" onPress={() => onOpenLayers?.()} />
          ) : null}
        </View>

        <RidePanel
          phase={phase}
          kind={kind}
          context={context}
          reading={reading}
          live={live}
          unified={unified}
          landscape={landscape}
          vehicle={countsHours(kind, context) ? vehicleChip(vehicles, vehicle) : null}
          heartRate={heartRate}
          progress={progress}
          guide={guide}
          hasRoute={hasRoute(now.route)}
          readsFile={now.readsFile}
          health={health}
          company={now.riders.length}
          inviting={inviting}
          onStart={() => void startRec(ride)}
          onStop={() => void stopAndSave(ride)}
          onTogglePause={() => togglePause(ride)}
          onChooseVehicle={() => openVehicleChooser(ride)}
          onInvite={() => ride.change(context.eventId ? { calling: true } : { gathering: true })}
          onChooseRoute={() => ride.change({ choosingRoute: true })}
          onShowWarnings={() => setShowsWarnings(true)}
          onLock={() => toggleLock(ride, true)}
          onCallHelp={ride.callHelp}
          onExit={ride.leave}
          onCover={setCover}
        />

        <ContextPicker
          open={now.picking}
          today={now.today}
          chosen={context.eventId}
          onPick={(next) => void switchContext(ride, next)}
          onClose={() => ride.change({ picking: false })}
          onGone={ride.pickerGone}
        />
        <GatherSheet
          visible={now.gathering}
          unified={unified}
          busy={inviting}
          onGather={() => void invite(gather)}
          onClose={() => ride.change({ gathering: false })}
        />
        {context.eventId ? (
          <InviteContactsSheet
            eventId={context.eventId}
            visible={now.calling}
            unified={unified}
            onClose={() => ride.change({ calling: false })}
          />
        ) : null}
        {watched ? (
          <SosSheet
            eventId={watched}
            allowOther={context.eventType === 'RACE'}
            visible={now.needsHelp}
            onClose={() => ride.change({ needsHelp: false })}
          />
        ) : null}
        <LoadSheet
          ride={ride}
          visible={now.choosingRoute}
          hasRoute={hasRoute(now.route)}
          readsFile={now.readsFile}
          unified={unified}
        />
        <WarningsSheet
          visible={showsWarnings && reading.recording}
          health={health}
          onClose={() => setShowsWarnings(false)}
        />
        <SummarySheet ride={ride} summary={now.summary} unified={unified} />
      </Coverable>
    </View>
  );
}

// From a screen of its own "navigate" would lay another set of tabs over it.
const goHome = (embedded: boolean) => (embedded ? router.navigate('/') : router.dismissTo('/'));

/** Does what the button says, also when the recorder has just ended the pause by itself. */
function togglePause(ride: Ride): void {
  // Goes by the reading in the ride's state, the one the button was drawn from. Asking the
  // recorder afresh could turn a press on "resume" into a new pause.
  if (ride.state.get().reading.paused) resumeLiveTransmission();
  else pauseLiveTransmission();
  ride.look();
  haptic('selection');
}

/**
 * With box-none a view takes no touches itself but its children do: over and whole let the rest
 * through to the tab's map, and top leaves the gaps between its buttons to the map. The start
 * overlay is only looked at, so through refuses touches for its children too.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, overflow: 'hidden', backgroundColor: C.bg3 },
  over: { ...StyleSheet.absoluteFill, overflow: 'hidden', pointerEvents: 'box-none' },
  whole: { ...StyleSheet.absoluteFill, pointerEvents: 'box-none' },
  through: { pointerEvents: 'none' },
  top: {
    position: 'absolute',
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 10,
    pointerEvents: 'box-none',
  },
  pill: { flex: 1, alignItems: 'flex-start', pointerEvents: 'box-none' },
});
