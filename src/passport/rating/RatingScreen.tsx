import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { listOf, type Sent } from '@/core/api/record';
import { leavesNothing, useApi } from '@/core/load/useApi';
import { Button } from '@/ui/controls/Button';
import { HeaderActions } from '@/ui/HeaderActions';
import { Row } from '@/ui/layout';
import { Loaded, Screen } from '@/ui/screen';
import { Spinner } from '@/ui/Spinner';

import { Riders } from './Riders';
import { type SeasonLeaderboard, type TeamStanding } from './standings';
import { Teams } from './Teams';

const SEGMENTS = [
  ['riders', 'Райдеры'],
  ['teams', 'Команды'],
] as const;

/** The season's points for races. */
export function RatingScreen() {
  const [segment, setSegment] = useState<(typeof SEGMENTS)[number][0]>('riders');
  const riders = useApi<SeasonLeaderboard>('/rating/leaderboard');
  const hasSettled = Boolean(riders.data ?? riders.error);
  const teams = useApi<Sent<{ standings: TeamStanding[] }>>(hasSettled ? '/rating/teams' : null);
  const standings = leavesNothing(teams) ? [] : teams.data && listOf(teams.data.standings);
  const refresh = async () => void riders.reload().then(teams.reload);

  const spinner = <Spinner size="large" style={styles.spinner} />;
  return (
    <Screen title="Рейтинг" right={<HeaderActions />}>
      <Row style={styles.segments}>
        {SEGMENTS.map(([key, label]) => (
          <Button
            key={key}
            grow
            small
            label={label}
            spoken={`Зачёт: ${label}`}
            look={key === segment ? 'tinted' : 'plain'}
            selected={key === segment}
            onPress={() => setSegment(key)}
          />
        ))}
      </Row>
      {segment === 'riders' ? (
        // An empty board in place of a failure would tell the rider that their points are gone.
        <Loaded query={{ ...riders, reload: refresh }} placeholder={spinner}>
          {(board) => <Riders board={board} onRefresh={refresh} />}
        </Loaded>
      ) : standings ? (
        <Teams standings={standings} onRefresh={refresh} />
      ) : (
        spinner
      )}
    </Screen>
  );
}

const styles = StyleSheet.create({
  segments: { paddingHorizontal: 16, paddingTop: 2, paddingBottom: 8 },
  spinner: { marginTop: 80 },
});
