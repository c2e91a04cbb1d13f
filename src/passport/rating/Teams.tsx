/*
 * Draws the season's team standings as a list, one panel per team, in the order in which
 * `standings` arrives: nothing here sorts or ranks. A row shows the team's `rank` and points,
 * takes the line under the name from `teamLine`, and leads to the team's page. An empty array
 * gives way to an explanation with a button to the teams. Reloading is left to the caller's
 * `onRefresh`.
 */
import { router } from 'expo-router';
import { StyleSheet } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { scoreText } from '@/social/vocabulary';
import { Button } from '@/ui/controls/Button';
import { Panel, Row } from '@/ui/layout';
import { IconTile, ListRow } from '@/ui/ListRow';
import { LuxEmpty } from '@/ui/lux';
import { Avatar } from '@/ui/media/Avatar';
import { ScreenList } from '@/ui/screen';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { PLACE_COLOR, teamLine, type TeamStanding } from './standings';

/**
 * Keys follow the team and not its rank, so a row keeps its identity when a refresh reorders the
 * table.
 */
const keyOf = ({ teamId }: TeamStanding) => String(teamId);

/**
 * `PLACE_COLOR` has entries for 1 to 3: a rank of 4 finds undefined and falls back to `C.mu2`.
 * Absent points are drawn as 0, while `spoken` hands them to `scoreText` as they are.
 */
const renderRow = ({ item: team }: { item: TeamStanding }) => (
  <Panel flush>
    <ListRow
      title={team.name}
      sub={teamLine(team)}
      spoken={`${team.name}, ${scoreText(team.points)}`}
      left={
        <Row gap={10}>
          <Txt kind="h1" color={PLACE_COLOR[team.rank] ?? C.mu2} center style={styles.rank}>
            {team.rank}
          </Txt>
          {team.logoUrl ? <Avatar uri={team.logoUrl} size={38} /> : <IconTile icon="people" size={38} />}
        </Row>
      }
      right={
        <Txt kind="h1" style={T.text.num}>
          {team.points ?? 0}
        </Txt>
      }
      onPress={() => router.navigate(apiPath`/team/${team.teamId}`)}
    />
  </Panel>
);

export const Teams = ({
  standings,
  onRefresh,
}: {
  standings: TeamStanding[];
  onRefresh: () => Promise<void>;
}) => (
  <ScreenList
    data={standings}
    keyExtractor={keyOf}
    renderItem={renderRow}
    gap={6}
    onRefresh={onRefresh}
    ListEmptyComponent={
      <LuxEmpty
        icon="people-outline"
        title="Командный зачёт сезона"
        sub="Очки команде приносит каждый результат каждого участника — таблица откроется после первых финишей"
        action={
          <Button
            label="Клуб и команды"
            spoken="Открыть клубы и команды"
            onPress={() => router.navigate('/teams')}
            style={styles.offer}
          />
        }
      />
    }
  />
);

const styles = StyleSheet.create({ rank: { minWidth: 16 }, offer: { marginTop: 18 } });
