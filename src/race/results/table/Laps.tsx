import { StyleSheet, View } from 'react-native';

import { fmtClock } from '@/core/time/clock';
import { Pressable } from '@/platform/screen/Pressable';
import { Icon } from '@/ui/Icon';
import { Row } from '@/ui/layout';
import { C, HUE, readable, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type Attempt, type CpTime } from '../records';
import { fmtSec } from '../times';
import { type CpMap, timeline, type TimelineRow } from './timeline';

type OnMark = (mark: CpTime, title: string) => void;

function MarkLine({
  nm,
  ct,
  missed,
  isFinish,
  split,
  zone,
  onMark,
}: TimelineRow & { zone?: string; onMark?: OnMark }) {
  const open = onMark && ct.id != null ? () => onMark(ct, nm) : undefined;
  const fill = missed ? C.red : isFinish ? '#22c55e' : null;
  const content = (
    <>
      <View style={[styles.dot, fill ? { backgroundColor: fill, borderColor: fill } : null]} />
      <Txt kind="bodySm" color={missed ? C.red : C.text} lines={1} grow>
        {nm}
      </Txt>
      {missed ? (
        <Txt kind="caption" color={C.red}>
          пропущен
        </Txt>
      ) : (
        <>
          {split === null ? null : (
            <Txt kind="caption" color={readable(C.gold)} style={T.text.num}>
              {split < 0 ? fmtSec(split) : `+${fmtSec(split)}`}
            </Txt>
          )}
          <Txt kind="caption" color={C.mu} style={T.text.num}>
            {fmtClock(ct.passedAt, zone)}
          </Txt>
          {open ? <Icon name="ellipsis-vertical" size={14} color={C.mu2} /> : null}
        </>
      )}
    </>
  );
  if (!open) return <View style={styles.mark}>{content}</View>;
  return (
    <Pressable role="button" onPress={open} onLongPress={open} style={[styles.mark, styles.pressable]}>
      {content}
    </Pressable>
  );
}

type LapsProps = { attempt: Attempt; cpMap: CpMap; zone?: string; onMark?: OnMark };

/** An attempt's marks, a box for each lap. */
export const Laps = ({ attempt, cpMap, zone, onMark }: LapsProps) =>
  timeline(attempt, cpMap).map(({ lap, rows, lapTime }) => (
    <View key={lap} style={styles.lap}>
      <Row style={styles.head}>
        <Txt kind="label" color={C.mu} grow>
          Круг {lap}
        </Txt>
        {lapTime === null ? null : (
          <Txt kind="bodySm" weight="800" color={HUE.green} style={T.text.num}>
            {fmtSec(lapTime)}
          </Txt>
        )}
      </Row>
      {rows.map((row, i) => (
        <MarkLine key={i} {...row} zone={zone} onMark={onMark} />
      ))}
    </View>
  ));

const styles = StyleSheet.create({
  lap: { paddingHorizontal: 12, paddingVertical: 8, borderRadius: T.radius.md, backgroundColor: C.bg2 },
  head: { marginBottom: 2 },
  mark: { minHeight: 28, flexDirection: 'row', alignItems: 'center', gap: 8 },
  pressable: { minHeight: 40 },
  dot: { width: 9, height: 9, borderRadius: 5, borderWidth: 1.5, borderColor: C.mu2 },
});
