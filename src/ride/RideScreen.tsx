import { router, useLocalSearchParams } from 'expo-router';
import { useCallback, useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { type RideLaunchParams } from '@/core/dock/rideRequest';
import { useGoBack } from '@/core/links/goBack';
import { usePressLock } from '@/core/load/pressLock';
import { useRequireAuth } from '@/core/session/session';
import { useUnifiedMap } from '@/core/session/unifiedMap';
import { useStore } from '@/core/state/store';
import { haptic } from '@/platform/device/haptics';
import { Pressable } from '@/platform/screen/Pressable';
import { pauseLiveTransmission, resumeLiveTransmission } from '@/recording';
import { AppBackground } from '@/ui/backdrop/AppBackground';
import { Icon } from '@/ui/Icon';
import { C, tone } from '@/ui/theme';

import { openVehicleChooser } from './chooseVehicle';
import { stopAndSave } from './finish/stopAndSave';
import { SummarySheet } from './finish/SummarySheet';
import { friendsGatherer } from './friends/gatherFriends';
import { GatherSheet } from './friends/GatherSheet';
import { readLaunch } from './launch';
import { RidePanel } from './panel/RidePanel';
import { useSteady } from './panel/steady';
import { phaseOf, statusOf, statusTone } from './phase';
import { ContextPicker } from './pill/ContextPicker';
import { StartOverlay } from './pill/StartOverlay';
import { PILL_HEIGHT, StatusPill } from './pill/StatusPill';
import { createRide, hasChoice, type Ride } from './ride';
import { startRec } from './start/startRide';
import { switchContext } from './start/switchContext';
import { type PanelCover } from './state';
import { useLive } from './useLive';
import { useRideLife } from './useRideLife';
import { countsHours, vehicleChip } from './vehicle';

type RideScreenCoreProps = {
  /** Inside the map tab, which draws the map below and takes the touches that nothing here wants. */
  embedded?: boolean;
  embedParams?: RideLaunchParams;
  onExit?: () => void;
};

export const RideScreen = () => <RideScreenCore />;

/** Prepares, shows and ends a recording. Leaving it never stops one. */
export function RideScreenCore({ embedded = false, embedParams, onExit }: RideScreenCoreProps) {
  useRequireAuth();
  const query = useLocalSearchParams();
  const goBack = useGoBack();
  const { exit } = useSteady({ exit: () => (embedded ? onExit?.() : goBack()) });
  const [ride] = useState(() => createRide(readLaunch(embedded ? embedParams : query), exit));
  const [gather] = useState(() => friendsGatherer(ride));
  const [inviting, invite] = usePressLock();
  const now = useStore(ride.state);
  const unified = useUnifiedMap();
  const { focused, live } = useLive();
  const phase = phaseOf(now, unified);
  useRideLife(ride, { now, phase, focused, live, unified, embedded });

  const window = useWindowDimensions();
  const insets = useSafeAreaInsets();
  const [cover, setCover] = useState<PanelCover>({ bottom: 0, right: 0 });
  const { context, kind, reading, vehicles, vehicle } = now;
  const told = { phase, kind, context, reading, hasChoice: hasChoice(now), unified };
  const openPicker = useCallback(() => ride.change({ picking: true }), [ride]);

  return (
    <View style={embedded ? styles.over : styles.screen}>
      {/* The map's place. */}
      {embedded ? null : <AppBackground />}
      {phase === 'AUTOSTART_WAIT' ? (
        <View style={[StyleSheet.absoluteFill, styles.through, { bottom: cover.bottom, right: cover.right }]}>
          <StartOverlay located={reading.position !== null || reading.acc !== null} />
        </View>
      ) : null}

      <View
        style={[
          styles.top,
          { top: insets.top + 12, left: insets.left + 14, right: Math.max(cover.right, insets.right) + 14 },
        ]}
      >
        <StatusPill
          title={context.title}
          status={statusOf(told)}
          dot={statusTone(told)}
          onPress={told.hasChoice ? openPicker : undefined}
        />
        {phase === 'PREPARING' ? (
          <RoundButton icon="close" label="Выйти из подготовки" onPress={exit} />
        ) : (
          <RoundButton
            icon="home"
            label="На главную"
            disabled={phase === 'SAVING'}
            onPress={() => goHome(embedded)}
          />
        )}
      </View>

      <RidePanel
        phase={phase}
        kind={kind}
        context={context}
        reading={reading}
        live={live}
        unified={unified}
        landscape={window.width > window.height}
        vehicle={countsHours(kind, context) ? vehicleChip(vehicles, vehicle) : null}
        // Nobody can be invited yet, nor can the rider hide from those who see him: no outing is offered.
        canInvite={false}
        inviting={inviting}
        onStart={() => void startRec(ride)}
        onStop={() => void stopAndSave(ride)}
        onTogglePause={() => togglePause(ride)}
        onChooseVehicle={() => openVehicleChooser(ride)}
        onInvite={() => ride.change({ gathering: true })}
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
      <SummarySheet ride={ride} summary={now.summary} unified={unified} />
    </View>
  );
}

// From a screen of its own "navigate" would lay another set of tabs over it.
const goHome = (embedded: boolean) => (embedded ? router.navigate('/') : router.dismissTo('/'));

/** Does what the button says, also when the recorder has just ended the pause by itself. */
function togglePause(ride: Ride): void {
  if (ride.state.get().reading.paused) resumeLiveTransmission();
  else pauseLiveTransmission();
  ride.look();
  haptic('selection');
}

type RoundButtonProps = { icon: 'close' | 'home'; label: string; disabled?: boolean; onPress: () => void };

const RoundButton = ({ icon, label, disabled, onPress }: RoundButtonProps) => (
  <Pressable
    onPress={onPress}
    disabled={disabled}
    accessibilityRole="button"
    accessibilityLabel={label}
    hitSlop={8}
    style={({ pressed }) => [styles.round, (pressed || disabled) && styles.dim]}
  >
    <Icon name={icon} size={24} />
  </Pressable>
);

const styles = StyleSheet.create({
  screen: { flex: 1, overflow: 'hidden', backgroundColor: C.bg3 },
  over: { ...StyleSheet.absoluteFill, overflow: 'hidden', pointerEvents: 'box-none' },
  through: { pointerEvents: 'none' },
  top: {
    position: 'absolute',
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 10,
    pointerEvents: 'box-none',
  },
  round: {
    width: PILL_HEIGHT,
    height: PILL_HEIGHT,
    borderRadius: PILL_HEIGHT / 2,
    borderWidth: 1,
    alignItems: 'center',
    justifyContent: 'center',
    borderColor: C.brd2,
    backgroundColor: tone('rgba(16,18,23,0.94)', 'rgba(255,255,255,0.96)'),
  },
  dim: { opacity: 0.7 },
});
