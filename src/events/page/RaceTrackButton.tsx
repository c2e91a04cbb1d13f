import { StyleSheet, View } from 'react-native';

import { HoldButton } from '@/ui/controls/HoldButton';
import { Icon } from '@/ui/Icon';
import { Panel } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { C, HUE } from '@/ui/theme';

import { type EventRecording, goRecord, useIsRecording } from './recording';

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

type RaceTrackButtonProps = EventRecording & { available?: boolean; lockLabel?: string; note?: string };

/** The way from an event's page to its recording: locked before its day, held to start, pressed to return. */
export function RaceTrackButton(props: RaceTrackButtonProps) {
  const { available, lockLabel = 'Запись трека', note = 'Откроется в день гонки', ...recording } = props;
  const isRecording = useIsRecording();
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
  if (!isRecording) return <HoldToRecord {...recording} />;
  return (
    <Panel flush style={styles.running}>
      <ListRow
        left={<View style={styles.dot} />}
        title="Открыть запись · идёт трансляция"
        onPress={() => goRecord(recording)}
      />
    </Panel>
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
  running: { borderColor: C.acc + '55' },
  dot: { width: 10, height: 10, borderRadius: 5, backgroundColor: C.acc },
});
