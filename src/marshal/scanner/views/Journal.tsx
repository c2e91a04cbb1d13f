import { memo, useMemo } from 'react';
import { StyleSheet } from 'react-native';

import { fmtClock } from '@/core/time/clock';
import { classColor } from '@/events/classes';
import { IconButton } from '@/ui/controls/IconButton';
import { Dot } from '@/ui/Dot';
import { Column, Row } from '@/ui/layout';
import { Pill } from '@/ui/Pill';
import { ScreenList } from '@/ui/screen';
import { C, HUE, readable, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type CheckpointLogRow } from '../../records';
import { type JournalLine, journalOf } from '../journal';
import { flushQueue, loadLog } from '../loads';
import { askAbout } from '../passes';
import { type Kind, type Scanner } from '../state';
import { KIND_COLOR } from './BigButton';
import { QueueBars } from './QueueBars';

const keyOf = ({ row }: JournalLine) => String(row.id);

type JournalRowProps = JournalLine & { color: string; isRace: boolean };

const JournalRow = ({ row, isNewest, tag, place, time, color, isRace }: JournalRowProps) => (
  <Row accessible style={[styles.row, isNewest && { backgroundColor: color + '1f' }]}>
    {isRace ? <Dot color={classColor(row.class_name, C.mu)} /> : null}
    <Txt kind="h2" weight="900" color={isNewest ? readable(color) : C.text} style={styles.number}>
      #{row.start_number ?? '—'}
    </Txt>
    <Column grow gap={2}>
      <Txt kind="bodySm" weight="700" lines={1}>
        {row.participant_name}
      </Txt>
      <Row wrap gap={5}>
        <Txt kind="caption" color={C.mu} style={T.text.num}>
          {fmtClock(row.passed_at)}
        </Txt>
        {row.is_penalty ? <Pill small label="! ШТРАФ" color={C.red} /> : null}
        {tag ? <Pill small label={tag} /> : null}
        {place ? <Pill small label={place.text} color={place.isFirst ? C.gold : C.mu} /> : null}
      </Row>
    </Column>
    {time ? (
      <Column gap={0} style={styles.time}>
        {time.label ? (
          <Txt kind="micro" color={C.mu2}>
            {time.label}
          </Txt>
        ) : null}
        <Txt weight="800" color={time.isTotal ? HUE.green : readable(C.gold)} style={T.text.num}>
          {time.text}
        </Txt>
      </Column>
    ) : null}
  </Row>
);

type JournalProps = { scanner: Scanner; log: CheckpointLogRow[]; kind: Kind };

/** The marks that are still on the phone, and below them everything that the server holds of this place. */
export const Journal = memo(function Journal({ scanner, log, kind }: JournalProps) {
  const { mode } = scanner;
  const lines = useMemo(() => journalOf(log, kind, mode), [log, kind, mode]);
  const head = (
    <>
      <QueueBars
        eventId={scanner.eventId}
        onSend={() => flushQueue(scanner, true)}
        onAsk={(markId) => askAbout(scanner, markId)}
      />
      <Row>
        <Txt role="heading" kind="label" color={C.mu} grow>
          Журнал · {log.length}
        </Txt>
        <IconButton
          bare
          size={36}
          icon="refresh"
          label="Обновить"
          color={C.mu}
          onPress={() => void loadLog(scanner)}
        />
      </Row>
      {lines.length ? null : (
        <Txt kind="bodySm" color={C.mu2} center>
          Пока никто не проходил
        </Txt>
      )}
    </>
  );
  return (
    <ScreenList
      data={lines}
      keyExtractor={keyOf}
      ListHeaderComponent={head}
      renderItem={({ item }) => (
        <JournalRow {...item} color={KIND_COLOR[kind]} isRace={scanner.mode === 'race'} />
      )}
      estimatedItemSize={54}
      gap={4}
    />
  );
});

const styles = StyleSheet.create({
  row: { paddingHorizontal: 10, paddingVertical: 6, borderRadius: T.radius.md, backgroundColor: C.bg2 },
  number: { ...T.text.num, minWidth: 44, flexShrink: 0 },
  time: { alignItems: 'flex-end' },
});
