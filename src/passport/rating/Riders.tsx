import { StyleSheet, View } from 'react-native';

import { listOf } from '@/core/api/record';
import { goToTab } from '@/core/links/goBack';
import { plural } from '@/core/text/numbers';
import { Button } from '@/ui/controls/Button';
import { Column, Row } from '@/ui/layout';
import { LuxCard, LuxEmpty } from '@/ui/lux';
import { AVA_RADIUS } from '@/ui/media/Avatar';
import { FadeInUp } from '@/ui/motion/FadeInUp';
import { Pill } from '@/ui/Pill';
import { ScreenList } from '@/ui/screen';
import { C, readable, T, tone } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { RiderPicture } from '../RiderPicture';
import { PLACE_COLOR, podiumOf, type RatingLeader, type SeasonLeaderboard } from './standings';

const GOLD = readable(C.gold);
/** Rows that are in sight at first come in with the podium; those that are scrolled to are simply there. */
const ENTERING_ROWS = 8;

const keyOf = ({ id }: RatingLeader) => String(id);
const renderRow = ({ item, index }: { item: RatingLeader; index: number }) => (
  <FadeInUp delay={120} skip={index >= ENTERING_ROWS}>
    <LeaderRow leader={item} />
  </FadeInUp>
);

export function Riders({ board, onRefresh }: { board: SeasonLeaderboard; onRefresh: () => Promise<void> }) {
  const leaders = listOf(board.leaders);
  return (
    <ScreenList
      data={leaders.slice(3)}
      keyExtractor={keyOf}
      renderItem={renderRow}
      estimatedItemSize={56}
      gap={6}
      onRefresh={onRefresh}
      ListHeaderComponent={
        <>
          <FadeInUp>
            <MyCard board={board} />
          </FadeInUp>
          {leaders.length ? (
            <FadeInUp delay={60} style={styles.podium}>
              {podiumOf(leaders).map((leader) => (
                <Step key={leader.id} leader={leader} />
              ))}
            </FadeInUp>
          ) : (
            <FadeInUp delay={70}>
              <NoRating />
            </FadeInUp>
          )}
        </>
      }
    />
  );
}

const MyCard = ({ board: { myRating, myPlace, total } }: { board: SeasonLeaderboard }) => (
  <LuxCard tone="gold">
    <Row style={styles.mine}>
      <Column grow gap={2}>
        <Txt kind="label" color={C.mu}>
          МОЙ РЕЙТИНГ
        </Txt>
        <Txt kind="display">
          {myRating ?? 0} <Txt color={C.mu}>{plural(myRating ?? 0, 'очко', 'очка', 'очков')}</Txt>
        </Txt>
      </Column>
      {myPlace ? (
        <Pill outlined icon="podium" color={C.gold} label={`#${myPlace} из ${total ?? 0}`} />
      ) : (
        <Txt kind="caption" color={C.mu2} style={styles.unranked}>
          {'пока вне\nзачёта'}
        </Txt>
      )}
    </Row>
  </LuxCard>
);

const NoRating = () => (
  <LuxEmpty
    icon="trophy-outline"
    tone="gold"
    title="Зачёт сезона впереди"
    sub="Очки начисляются за результаты гонок — первый финиш откроет таблицу лидеров"
    action={
      <Button
        label="Календарь гонок"
        spoken="Открыть календарь гонок"
        onPress={() => goToTab('/calendar')}
        style={styles.offer}
      />
    }
  />
);

const Face = ({ leader, size }: { leader: RatingLeader; size: number }) => (
  <RiderPicture uri={leader.avatarUrl} name={leader.name || 'Р'} size={size} />
);

function Step({ leader }: { leader: RatingLeader }) {
  const isWinner = leader.place === 1;
  const size = isWinner ? 64 : 52;
  const color = PLACE_COLOR[leader.place] ?? C.mu2;
  return (
    <Column grow gap={2} style={[styles.step, !isWinner && styles.lower]}>
      <View style={[styles.ring, { borderColor: color, borderRadius: AVA_RADIUS(size) + 5 }]}>
        <Face leader={leader} size={size} />
      </View>
      <View style={[styles.medal, { backgroundColor: color }]}>
        <Txt
          kind="caption"
          weight="900"
          allowFontScaling={false}
          color={leader.place === 2 ? tone(C.onAcc, '#fff') : C.onAcc}
        >
          {leader.place}
        </Txt>
      </View>
      <Txt kind="bodySm" weight="800" lines={1}>
        {leader.name}
      </Txt>
      {leader.team ? (
        <Txt kind="micro" weight="500" color={C.mu2} lines={1}>
          {leader.team}
        </Txt>
      ) : null}
      <Txt kind="h1" color={isWinner ? GOLD : C.text}>
        {leader.rating ?? 0}
      </Txt>
    </Column>
  );
}

function LeaderRow({ leader }: { leader: RatingLeader }) {
  const { place, name, team, city, rating, me } = leader;
  return (
    <Row gap={10} style={[styles.row, me && styles.own]}>
      <Txt kind="h2" color={me ? GOLD : C.mu2} center style={styles.place}>
        {place}
      </Txt>
      <Face leader={leader} size={34} />
      <Column grow gap={0}>
        <Txt kind="h2" color={me ? GOLD : C.text} lines={1}>
          {name}
        </Txt>
        {team || city ? (
          <Txt kind="note" lines={1}>
            {team || city}
          </Txt>
        ) : null}
      </Column>
      <Txt kind="h1" style={T.text.num}>
        {rating ?? 0}
      </Txt>
    </Row>
  );
}

const styles = StyleSheet.create({
  mine: { padding: 16 },
  unranked: { textAlign: 'right' },
  offer: { marginTop: 18 },
  podium: { flexDirection: 'row', gap: 8, paddingTop: 20, paddingBottom: 16 },
  step: { alignItems: 'center' },
  lower: { marginTop: 30 },
  ring: { padding: 3, borderWidth: 2 },
  medal: {
    width: 22,
    height: 22,
    marginTop: -14,
    marginBottom: 2,
    borderRadius: 11,
    alignItems: 'center',
    justifyContent: 'center',
  },
  row: {
    minHeight: 56,
    paddingLeft: 8,
    paddingRight: 14,
    borderRadius: T.radius.md,
    borderWidth: 1,
    borderColor: C.brd,
    backgroundColor: C.bg2,
  },
  own: { borderColor: C.gold + '55', backgroundColor: C.gold + '14' },
  place: { minWidth: 28, flexShrink: 0 },
});
