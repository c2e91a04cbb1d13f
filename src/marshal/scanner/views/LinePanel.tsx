import { useEffect } from 'react';
import { ScrollView, StyleSheet } from 'react-native';

import { useStore } from '@/core/state/store';
import { mmss } from '@/core/time/mmss';
import { firstName } from '@/people/names';
import { vibrate } from '@/platform/device/vibrate';
import { IconButton } from '@/ui/controls/IconButton';
import { MaybeButton } from '@/ui/controls/MaybeButton';
import { Icon } from '@/ui/Icon';
import { Column, Panel, Row } from '@/ui/layout';
import { C, HUE, readable, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type HeldLines, type LineRider } from '../../records';
import { BUZZ } from '../fixation';
import { allGoneText, lineButtonText, secondsToLine, waiting } from '../lines';
import { startLine, toggleAbsent, turnLine } from '../starts';
import { isLineLeaving, type Scanner } from '../state';
import { BigButton } from './BigButton';
import { useRoom } from './room';
import { useServerNow } from './ServerClock';

function Countdown({ lines, index }: { lines: HeldLines; index: number }) {
  const left = secondsToLine(lines, index, useServerNow(500));
  const isDue = left === 0;
  useEffect(() => {
    if (isDue) vibrate(BUZZ.lineDue);
  }, [isDue]);
  if (left === null) return null;
  return (
    <Txt
      kind="title"
      color={left <= 0 ? HUE.green : left <= 10 ? readable(C.gold) : C.mu}
      style={styles.countdown}
    >
      {left <= 0 ? 'ПОРА' : mmss(left)}
    </Txt>
  );
}

function RiderChip({
  rider,
  isAbsent,
  onPress,
}: {
  rider: LineRider;
  isAbsent: boolean;
  onPress: () => void;
}) {
  const { startedAt, startNumber, name } = rider;
  const label = `#${startNumber ?? '—'} ${name ? firstName(name) : ''}`.trim();
  return (
    <MaybeButton
      aria-label={startedAt ? `${label}, стартовал` : isAbsent ? `${label}, не на месте` : label}
      onPress={!startedAt && onPress}
      style={[styles.chip, startedAt || isAbsent ? styles.dim : null]}
    >
      <Icon
        size={16}
        name={startedAt ? 'checkmark-circle' : isAbsent ? 'close-circle' : 'ellipse-outline'}
        color={startedAt ? HUE.green : isAbsent ? C.red : C.mu2}
      />
      <Txt kind="bodySm" weight="700">
        {label}
      </Txt>
    </MaybeButton>
  );
}

/** The line that starts next. */
export function LinePanel({ scanner }: { scanner: Scanner }) {
  const state = useStore(scanner.state);
  const { lines, lineIndex, absent } = state;
  const { isLow } = useRoom(true);
  if (!lines) return null;
  const line = lines.list[lineIndex];
  const before = (
    <IconButton
      size={36}
      icon="chevron-back"
      label="Предыдущая линия"
      disabled={!lineIndex}
      onPress={() => turnLine(scanner, -1)}
    />
  );
  if (!line) {
    return (
      <Panel style={styles.gone}>
        {lines.list.some((one) => waiting(one).length) ? before : null}
        <Column grow gap={2}>
          <Txt kind="h2">Все линии ушли</Txt>
          <Txt kind="bodySm" color={C.mu} lines={6}>
            {allGoneText(lines)}
          </Txt>
        </Column>
      </Panel>
    );
  }
  return (
    <Panel gap={7} style={styles.panel}>
      <Row gap={6}>
        {before}
        <Txt kind="h2" weight="800">
          {lines.isQueue ? 'Очередь ·' : 'Линия'} {line.line} из {lines.list.length}
        </Txt>
        <IconButton
          size={36}
          icon="chevron-forward"
          label="Следующая линия"
          onPress={() => turnLine(scanner, 1)}
        />
        <Countdown lines={lines} index={lineIndex} />
      </Row>
      <ScrollView
        key={line.line}
        horizontal
        showsHorizontalScrollIndicator={false}
        contentContainerStyle={styles.chips}
      >
        {line.riders.map((rider) => (
          <RiderChip
            key={rider.registrationId}
            rider={rider}
            isAbsent={absent.includes(rider.registrationId)}
            onPress={() => toggleAbsent(scanner, rider.registrationId)}
          />
        ))}
      </ScrollView>
      <BigButton
        kind="start"
        label={lineButtonText(line, absent)}
        disabled={isLineLeaving(state)}
        onPress={(heldMs) => startLine(scanner, heldMs)}
      />
      {isLow ? null : (
        <Txt kind="micro" weight="500" color={C.mu2} center>
          Тап по участнику — не на месте, стартует отдельно. Время ставится в момент нажатия.
        </Txt>
      )}
    </Panel>
  );
}

const styles = StyleSheet.create({
  panel: { padding: 10 },
  gone: { flexDirection: 'row', alignItems: 'center' },
  countdown: { ...T.text.num, flexShrink: 0, marginLeft: 'auto' },
  chips: { gap: 6 },
  chip: {
    height: 42,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 5,
    paddingHorizontal: 10,
    borderRadius: T.radius.md,
    backgroundColor: C.bg3,
  },
  dim: { opacity: 0.55 },
});
