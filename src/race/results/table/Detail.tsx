import { StyleSheet } from 'react-native';

import { type Id, listOf } from '@/core/api/record';
import { dotted } from '@/core/text/names';
import { fmtClock } from '@/core/time/clock';
import { Button } from '@/ui/controls/Button';
import { IconButton } from '@/ui/controls/IconButton';
import { Column, Row } from '@/ui/layout';
import { FadeInUp } from '@/ui/motion/FadeInUp';
import { C, HUE, M, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { MissedWarning, type OnPenalty, StatusActions } from '../editing/controls';
import { type Corrections } from '../editing/corrections';
import { type Attempt, type RaceResultRow } from '../records';
import { fmtSec } from '../times';
import { Laps } from './Laps';
import { type CpMap, missedCheckpoints } from './timeline';

export type Editing = Corrections & { openPenalty: OnPenalty };

const AttemptHead = ({ attemptNumber, startTime, totalTimeSec, zone }: Attempt & { zone?: string }) => (
  <Row>
    <Txt kind="bodySm" weight="800" grow>
      Попытка {attemptNumber}
    </Txt>
    <Txt kind="caption" color={C.mu}>
      {dotted(`старт ${fmtClock(startTime, zone)}`, totalTimeSec != null && `итог ${fmtSec(totalTimeSec)}`)}
    </Txt>
  </Row>
);

function Calculation({ row, onRemove }: { row: RaceResultRow; onRemove?: (penaltyId: Id) => void }) {
  const real = row.total_time_sec == null ? null : Number(row.total_time_sec);
  const penalties = listOf(row.penalties);
  return (
    <Column gap={6} style={styles.sum}>
      <Row>
        <Txt kind="bodySm" color={C.mu} grow>
          Реальное время
        </Txt>
        <Txt weight="700" style={T.text.num}>
          {fmtSec(real)}
        </Txt>
      </Row>
      {penalties.map(({ id, penalty_sec, reason }) => (
        <Row key={id}>
          <Txt kind="bodySm" weight="700" color={C.red} style={T.text.num}>
            +{fmtSec(penalty_sec)}
          </Txt>
          <Txt kind="bodySm" color={C.mu} lines={1} grow>
            {reason || 'штраф'}
          </Txt>
          {onRemove ? (
            <IconButton
              bare
              size={36}
              icon="close-circle"
              color={C.mu2}
              label="Убрать"
              onPress={() => onRemove(id)}
            />
          ) : null}
        </Row>
      ))}
      <Row style={styles.total}>
        <Txt kind="bodySm" weight="700" grow>
          Зачётное время
        </Txt>
        <Txt kind="h2" weight="800" color={HUE.green} style={T.text.num}>
          {fmtSec(row.effectiveTimeSec)}
        </Txt>
      </Row>
      {!row.totalPenaltySec && !penalties.length && real !== null ? (
        <Txt kind="note" style={styles.note}>
          Штрафное время не начислено
        </Txt>
      ) : null}
    </Column>
  );
}

type DetailProps = {
  row: RaceResultRow;
  cpMap: CpMap;
  isRace: boolean;
  /** Of the times of day. The phone's own, unless told. */
  zone?: string;
  /** The organiser's. */
  editing?: Editing;
};

/** What stands under the open row: the laps, and how the counted time comes about. */
export function Detail({ row, cpMap, isRace, zone, editing }: DetailProps) {
  const laps = isRace ? editing : undefined;
  return (
    <FadeInUp distance={0} duration={M.dur.base} style={styles.detail}>
      {listOf(row.all_attempts).map((attempt) => (
        <Column key={attempt.id}>
          {isRace ? null : <AttemptHead {...attempt} zone={zone} />}
          <Laps
            attempt={attempt}
            cpMap={cpMap}
            zone={zone}
            onMark={laps && ((mark, title) => laps.lapMenu(attempt, mark, title))}
          />
          {laps ? (
            <Button
              small
              look="link"
              icon="add"
              color={HUE.blue}
              label="Добавить проезд финиша"
              onPress={() => laps.lapAdd(attempt)}
            />
          ) : null}
        </Column>
      ))}
      <Calculation row={row} onRemove={editing?.delPenalty} />
      {editing ? (
        <>
          <MissedWarning
            missed={missedCheckpoints(row, cpMap)}
            onPress={(missed) => editing.openPenalty(row, missed)}
          />
          <StatusActions row={row} onPenalty={editing.openPenalty} onStatus={editing.confirmStatus} />
        </>
      ) : null}
    </FadeInUp>
  );
}

const styles = StyleSheet.create({
  detail: { gap: 10, paddingHorizontal: 12, paddingBottom: 12, backgroundColor: C.bg3 },
  sum: { padding: 12, borderRadius: T.radius.md, backgroundColor: C.bg2 },
  total: { paddingTop: 8, borderTopWidth: 1, borderTopColor: C.brd },
  note: { fontStyle: 'italic' },
});
