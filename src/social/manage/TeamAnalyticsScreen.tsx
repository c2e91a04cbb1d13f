import { StyleSheet } from 'react-native';

import { type Sent } from '@/core/api/record';
import { leavesNothing } from '@/core/load/useApi';
import { dotted } from '@/core/text/names';
import { openEvent } from '@/events/cards/openEvent';
import { Column, Row, SectionTitle } from '@/ui/layout';
import { LuxCard, LuxEmpty, PressScale, ShimmerList } from '@/ui/lux';
import { Loaded, Screen, ScreenScroll } from '@/ui/screen';
import { C, readable } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { dayOf, monthOf } from '../dates';
import { Chevron, DateTile } from '../pieces';
import { type TeamStandings } from '../records';
import { listOrEmpty, teamRoute, useOfTeam, useTeam, useTeamId } from '../team';
import { type ActivityTotals, eventLine, kindOf, type RosterEvent } from './analytics';
import { Standings } from './Standings';

const TOTALS = [
  ['motoHours', 'Моточасы'],
  ['distanceKm', 'Дистанция, км'],
  ['rides', 'Поездки'],
  ['tracks', 'Треки'],
] as const;

const Totals = ({ totals }: { totals: ActivityTotals }) => (
  <Row wrap gap={10}>
    {TOTALS.map(([key, label]) => (
      <LuxCard key={key} style={styles.total}>
        <Txt kind="title" lines={1}>
          {totals[key] ?? 0}
        </Txt>
        <Txt kind="note">{label}</Txt>
      </LuxCard>
    ))}
  </Row>
);

function EventRow({ event, divided }: { event: RosterEvent; divided: boolean }) {
  const { label, color } = kindOf(event);
  const line = eventLine(event);
  return (
    <PressScale
      role="button"
      aria-label={`${label} ${event.title}, своих ${event.riders ?? 0}`}
      onPress={() => openEvent(event.id)}
    >
      <Row gap={12} style={[styles.event, divided && styles.divided]}>
        <DateTile top={dayOf(event.date)} bottom={monthOf(event.date)} color={color} />
        <Column grow gap={1}>
          <Txt kind="label" color={readable(color)}>
            {dotted(label, event.own && 'наш выезд')}
          </Txt>
          <Txt kind="h2" lines={1}>
            {event.title}
          </Txt>
          {line ? (
            <Txt kind="note" lines={2}>
              {line}
            </Txt>
          ) : null}
        </Column>
        <Chevron />
      </Row>
    </PressScale>
  );
}

function Events({ events }: { events?: RosterEvent[] }) {
  if (!events) return <ShimmerList count={3} height={64} />;
  if (events.length === 0) {
    return (
      <LuxEmpty
        icon="calendar-outline"
        title="Событий пока нет"
        sub="Гонки, туры и выезды, в которых участвовал состав, появятся здесь"
      />
    );
  }
  return (
    <LuxCard>
      {events.map((event, i) => (
        <EventRow key={event.id} event={event} divided={i > 0} />
      ))}
    </LuxCard>
  );
}

export function TeamAnalyticsScreen() {
  const id = useTeamId();
  const team = useTeam(id);
  const isMember = Boolean(team.data?.myRole);
  const season = useOfTeam<TeamStandings>(id, '/standings');
  const totals = useOfTeam<ActivityTotals>(id, '/stats');
  const events = useOfTeam<Sent<{ events: RosterEvent[] }>>(isMember ? id : '', '/events');
  const standings = leavesNothing(season) ? {} : season.data;

  function pull() {
    for (const query of [season, totals, events]) void query.reload();
    return team.reload();
  }
  return (
    <Screen title="Аналитика" subtitle={team.data?.name} fallback={teamRoute(id)}>
      <ScreenScroll gap={10} onRefresh={pull}>
        <SectionTitle>Зачёт сезона</SectionTitle>
        {standings ? <Standings id={id} standings={standings} /> : <ShimmerList count={1} height={92} />}
        <SectionTitle>Активность</SectionTitle>
        <Loaded query={{ ...totals, reload: pull }} placeholder={<ShimmerList count={2} height={82} />}>
          {(figures) => <Totals totals={figures} />}
        </Loaded>
        <SectionTitle>Выезды и гонки</SectionTitle>
        {isMember ? (
          <Events events={listOrEmpty(events, (reply) => reply.events)} />
        ) : (
          <LuxEmpty icon="calendar-outline" title="Только своим" sub="Календарь состава виден участникам" />
        )}
      </ScreenScroll>
    </Screen>
  );
}

const styles = StyleSheet.create({
  total: { flexBasis: '40%', flexGrow: 1, gap: 2, padding: 16 },
  event: { paddingHorizontal: 14, paddingVertical: 10 },
  divided: { borderTopWidth: 1, borderTopColor: C.brd },
});
