/*
 * Chooses what an event's page offers for recording a track: a locked row, a button to hold, or a
 * row that leads back to a running recording. The choice follows `available` first and then
 * useRunning, which polls the recorder, so the control changes while the page stays open. Both
 * active controls end in goRecord, which asks for an automatic start only when no recording is
 * live.
 */
import { StyleSheet, View } from 'react-native';

import { HoldButton } from '@/ui/controls/HoldButton';
import { Icon } from '@/ui/Icon';
import { Panel } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { C, HUE } from '@/ui/theme';

import { type EventRecording, goRecord, type Running, useRunning } from './recording';

/**
 * The ride screen opens only after a full hold of 1.2 seconds; letting go earlier does nothing.
 */
export const HoldToRecord = (recording: EventRecording) => (
  <HoldButton
    tint
    duration={1200}
    icon="play"
    color={HUE.green}
    label="Начать запись трека"
    idleSub="удерживайте для старта"
    holdSub="отпустите, чтобы отменить"
    onComplete={() => goRecord(recording)}
  />
);

/**
 * Keyed by every Running value but 'nothing', so the lookup in RunningRow cannot miss. A new value
 * of Running needs an entry here.
 */
const RUNNING = {
  seen: { title: 'Открыть запись · идёт трансляция', color: C.acc },
  unseen: { title: 'Открыть запись', color: C.acc },
  elsewhere: { title: 'Запись идёт не для этого события · переключить', color: C.gold },
};

/** The way to a recording that runs. Its own screen asks before it is switched over. */
export function RunningRow({
  running,
  ...recording
}: EventRecording & { running: Exclude<Running, 'nothing'> }) {
  const { title, color } = RUNNING[running];
  return (
    <Panel flush style={{ borderColor: color + '55' }}>
      <ListRow
        left={<View style={[styles.dot, { backgroundColor: color }]} />}
        title={title}
        onPress={() => goRecord(recording)}
      />
    </Panel>
  );
}

type RaceTrackButtonProps = EventRecording & { available?: boolean; lockLabel?: string; note?: string };

/** The way from an event's page to its recording: locked before its day, held to start, pressed to return. */
export function RaceTrackButton(props: RaceTrackButtonProps) {
  const { available, lockLabel = 'Запись трека', note = 'Откроется в день гонки', ...recording } = props;
  // Called before the early return below, because React needs the same hooks on each render even
  // when `available` changes.
  const running = useRunning(recording.eventId);
  // An absent `available` locks too, and the lock wins even over a recording that already runs.
  if (!available) {
    const lock = (
      <View style={styles.ring}>
        <Icon name="lock-closed" size={16} color={C.mu2} />
      </View>
    );
    return (
      <Panel flush>
        <ListRow left={lock} title={lockLabel} titleColor={C.mu} sub={note} />
      </Panel>
    );
  }
  return running === 'nothing' ? (
    <HoldToRecord {...recording} />
  ) : (
    <RunningRow {...recording} running={running} />
  );
}

const styles = StyleSheet.create({
  ring: {
    width: 38,
    height: 38,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 19,
    borderWidth: 1.5,
    borderStyle: 'dashed',
    borderColor: C.brd2,
  },
  dot: { width: 10, height: 10, borderRadius: 5 },
});
