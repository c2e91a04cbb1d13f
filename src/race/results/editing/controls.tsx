import { StyleSheet, View } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { Button } from '@/ui/controls/Button';
import { Row } from '@/ui/layout';
import { C, HUE, readable, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type RaceResultRow } from '../records';
import { isOverLimit } from '../table/lines';
import { type MissedCheckpoint } from '../table/timeline';
import { type OutStatus } from './corrections';

export type OnPenalty = (row: RaceResultRow, missed?: MissedCheckpoint) => void;

type MissedWarningProps = { missed: MissedCheckpoint[]; onPress: (missed: MissedCheckpoint) => void };

export const MissedWarning = ({ missed, onPress }: MissedWarningProps) =>
  missed.length ? (
    <View style={styles.warning}>
      <Txt kind="label" color={C.red}>
        Пропущенные КП без штрафа
      </Txt>
      {missed.map((one, i) => (
        <Pressable key={i} role="button" onPress={() => onPress(one)} style={styles.missed}>
          <Txt kind="bodySm" grow>
            {one.name} · круг {one.lap}
          </Txt>
          <Txt kind="caption" weight="700" color={readable(C.gold)}>
            начислить штраф
          </Txt>
        </Pressable>
      ))}
    </View>
  ) : null;

type StatusActionsProps = {
  row: RaceResultRow;
  onPenalty: OnPenalty;
  onStatus: (row: RaceResultRow, target: OutStatus) => void;
};

export function StatusActions({ row, onPenalty, onStatus }: StatusActionsProps) {
  const out = (target: OutStatus, color: string) => (
    <Button
      small
      look="tinted"
      {...(row.status === target ? { label: 'Вернуть', color: HUE.green } : { label: target, color })}
      onPress={() => onStatus(row, target)}
    />
  );
  return (
    <Row wrap>
      <Button small look="tinted" icon="add" color={C.gold} label="Штраф" onPress={() => onPenalty(row)} />
      {isOverLimit(row) ? (
        <Button
          small
          look="tinted"
          icon="timer-outline"
          color={C.red}
          label="Вне лимита → Сошёл"
          onPress={() => onStatus(row, 'DNF')}
        />
      ) : null}
      {out('DNF', C.mu2)}
      {out('DSQ', C.red)}
    </Row>
  );
}

const styles = StyleSheet.create({
  warning: {
    paddingHorizontal: 12,
    paddingTop: 10,
    borderRadius: T.radius.md,
    borderWidth: 1,
    borderColor: C.red + '66',
    backgroundColor: C.red + '0d',
  },
  missed: { minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 8 },
});
