import { StyleSheet, View } from 'react-native';

import { listOf, sameId } from '@/core/api/record';
import { openEvent } from '@/events/cards/openEvent';
import { classLabel } from '@/events/classes';
import { Icon } from '@/ui/Icon';
import { Column, Row, SectionTitle } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { LuxCard, LuxEmpty } from '@/ui/lux';
import { FadeInUp } from '@/ui/motion/FadeInUp';
import { C, readable, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { dayAndFullMonth } from '../dates';
import { type Stage, type StandingsRow, type TeamStandings } from '../records';
import { openTeam } from '../team';
import { scoreText } from '../vocabulary';
import { seasonLine } from './analytics';

const Gold = ({ children }: { children: string }) => (
  <Txt kind="h1" color={readable(C.gold)}>
    {children}
  </Txt>
);

function OwnPlace({ standings }: { standings: TeamStandings }) {
  const { me } = standings;
  if (!me) {
    return (
      <LuxEmpty
        tone="gold"
        icon="trophy-outline"
        title="Очков пока нет"
        sub="Каждый финиш каждого участника приносит сообществу очки"
      />
    );
  }
  return (
    <FadeInUp>
      <LuxCard tone="gold" strong style={styles.own}>
        <Column style={styles.rank}>
          <Gold>{`#${me.rank}`}</Gold>
        </Column>
        <Column grow gap={2}>
          <Txt kind="title">{scoreText(me.points)}</Txt>
          <Txt kind="note">{seasonLine(standings)}</Txt>
        </Column>
        <Icon name="trophy" size={26} color={C.gold} />
      </LuxCard>
    </FadeInUp>
  );
}

const StageCard = ({ stage }: { stage: Stage }) => (
  <LuxCard>
    <ListRow
      oneLine
      title={stage.title ?? ''}
      sub={dayAndFullMonth(stage.date)}
      right={<Gold>{`+${stage.points ?? 0}`}</Gold>}
      spoken={`Гонка ${stage.title}`}
      onPress={() => openEvent(stage.eventId)}
    />
    {listOf(stage.riders).map(({ userId, place, name, className, points }) => (
      <Row key={`${userId} ${className}`} style={styles.rider}>
        <Txt kind="caption" color={C.mu2} style={styles.place}>
          {place} место
        </Txt>
        <Txt kind="bodySm" weight="700" lines={1} grow>
          {name}
        </Txt>
        {className ? <Txt kind="note">{classLabel(className)}</Txt> : null}
        <Txt kind="bodySm" weight="800" style={styles.points}>
          +{points ?? 0}
        </Txt>
      </Row>
    ))}
  </LuxCard>
);

const TableRow = ({ row, isOwn, divided }: { row: StandingsRow; isOwn: boolean; divided: boolean }) => (
  <View style={isOwn && styles.ownRow}>
    <ListRow
      oneLine
      divided={divided}
      left={
        <Txt kind="h2" color={C.mu2} style={styles.number}>
          {row.rank}
        </Txt>
      }
      title={row.name ?? ''}
      sub={`${row.riders ?? 0} в зачёте · ${row.events ?? 0} эт.`}
      right={<Gold>{String(row.points ?? 0)}</Gold>}
      spoken={`${row.name}, ${scoreText(row.points)}`}
      onPress={isOwn ? undefined : () => openTeam(row.teamId)}
    />
  </View>
);

/** The community's place in the season, the stages that earned it, and who else is in the table. */
export function Standings({ id, standings }: { id: string; standings: TeamStandings }) {
  const table = listOf(standings.table);
  return (
    <>
      <OwnPlace standings={standings} />
      {listOf(standings.stages).map((stage) => (
        <StageCard key={stage.eventId} stage={stage} />
      ))}
      {table.length > 1 ? (
        <>
          <SectionTitle>Таблица сезона</SectionTitle>
          <LuxCard>
            {table.map((row, i) => (
              <TableRow key={row.teamId} row={row} isOwn={sameId(row.teamId, id)} divided={i > 0} />
            ))}
          </LuxCard>
        </>
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({
  own: { flexDirection: 'row', alignItems: 'center', gap: 12, padding: 16 },
  rank: {
    minWidth: 52,
    height: 52,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: T.radius.md,
    backgroundColor: C.gold + '22',
  },
  rider: { paddingHorizontal: 14, paddingVertical: 8, borderTopWidth: 1, borderTopColor: C.brd },
  place: { minWidth: 56 },
  points: { minWidth: 30, textAlign: 'right' },
  ownRow: { backgroundColor: C.gold + '1a' },
  number: { minWidth: 18 },
});
