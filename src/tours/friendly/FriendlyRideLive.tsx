import { useCallback, useState } from 'react';
import { AppState, StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle, withRepeat, withTiming } from 'react-native-reanimated';

import { apiPath } from '@/core/api/apiPath';
import { api } from '@/core/api/client';
import { listOf } from '@/core/api/record';
import { poll } from '@/core/load/polling';
import { useScreenFocus } from '@/core/load/screenFocus';
import { keepingSame } from '@/core/state/same';
import { HoldToRecord, RunningRow } from '@/events/page/RaceTrackButton';
import { type EventRecording, goRecord, useRunning } from '@/events/page/recording';
import { type EventRecord } from '@/events/records/event';
import { FaceStack } from '@/people/FaceStack';
import { Icon } from '@/ui/Icon';
import { Panel, Row } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { useEndless } from '@/ui/motion/endless';
import { C, M, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { FRIENDLY_ACCENT, onAirText } from './outing';

const POLL_MS = 60_000;
const breathe = () => withRepeat(withTiming(1, { duration: 1200, easing: M.ease.breathe }), -1, true);

type Riders = Pick<EventRecord, 'participants'>;

function useOnAir(eventId: EventRecording['eventId'], given: Riders['participants']) {
  const [held, hold] = useState({ given, riders: given });
  if (held.given !== given) hold({ given, riders: given });
  useScreenFocus(
    useCallback(() => {
      let isFresh = AppState.currentState !== 'background'; // the page has just read them itself
      return poll(
        async (wanted) => {
          if (isFresh) return void (isFresh = false);
          const reply = await api.get<Riders | null>(apiPath`/events/${eventId}/participants-live`);
          if (!wanted() || !reply?.participants) return;
          hold((now) => keepingSame(now, { ...now, riders: reply.participants }));
        },
        () => POLL_MS,
      );
    }, [eventId]),
  );
  return listOf(held.riders).filter(({ live }) => live?.online);
}

/** On the day of a friendly ride: the way to its recording, and who is out there already. */
export function FriendlyRideLive({ participants, ...ride }: Omit<EventRecording, 'scope'> & Riders) {
  const recording = { ...ride, scope: 'FRIENDLY_PEERS' } as const;
  const running = useRunning(ride.eventId);
  const onAir = useOnAir(ride.eventId, participants);
  const pulse = useEndless(breathe, { rest: 0.5 });
  const glow = useAnimatedStyle(() => ({ opacity: 0.12 + 0.43 * pulse.get() }));
  const blink = useAnimatedStyle(() => ({ opacity: 0.45 + 0.55 * pulse.get() }));
  const halo = useAnimatedStyle(() => ({
    opacity: 0.15 + 0.35 * pulse.get(),
    transform: [{ scale: 1 + 0.35 * pulse.get() }],
  }));

  if (running === 'elsewhere') return <RunningRow {...recording} running={running} />;
  if (running !== 'nothing') {
    const mark = (
      <View style={styles.mark}>
        <Animated.View style={[StyleSheet.absoluteFill, styles.halo, halo]} />
        <View style={styles.dot} />
      </View>
    );
    return (
      <Panel flush style={styles.running}>
        <ListRow
          left={mark}
          title="Идёт запись трека"
          sub={running === 'seen' ? 'трансляция группе · открыть' : 'открыть'}
          spoken="Открыть запись трека"
          onPress={() => goRecord(recording)}
        />
      </Panel>
    );
  }
  return (
    <Panel gap={12}>
      <Animated.View style={[StyleSheet.absoluteFill, styles.glow, glow]} />
      <Row>
        <Icon name="flag" size={16} color={FRIENDLY_ACCENT} />
        <Txt kind="h2">Сегодня выезд</Txt>
      </Row>
      <HoldToRecord {...recording} />
      {onAir.length > 0 ? (
        <Row>
          <FaceStack people={onAir} max={5} circle />
          <Animated.View style={[styles.dot, blink]} />
          <Txt kind="bodySm" color={C.mu} lines={1}>
            {onAirText(onAir)}
          </Txt>
        </Row>
      ) : null}
    </Panel>
  );
}

const styles = StyleSheet.create({
  running: { borderColor: FRIENDLY_ACCENT + '55' },
  mark: { width: 24, height: 24, alignItems: 'center', justifyContent: 'center' },
  halo: { borderRadius: 12, backgroundColor: FRIENDLY_ACCENT },
  dot: { width: 9, height: 9, borderRadius: 5, backgroundColor: FRIENDLY_ACCENT },
  glow: {
    pointerEvents: 'none',
    borderRadius: T.radius.lg - 1,
    borderWidth: 2,
    borderColor: FRIENDLY_ACCENT,
  },
});
