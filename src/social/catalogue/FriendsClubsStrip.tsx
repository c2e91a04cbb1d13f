import { StyleSheet, View } from 'react-native';

import { FaceStack } from '@/people/FaceStack';
import { type CommunitySummary, type Person } from '@/people/records';
import { Panel, Row, SectionTitle } from '@/ui/layout';
import { PressScale } from '@/ui/lux';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { ClubLogo } from '../ClubLogo';
import { Strip } from '../pieces';
import { openTeam } from '../team';
import { friendsText, spokenName } from '../vocabulary';

export const FriendStack = ({ sample, size = 18 }: { sample?: Person[] | null; size?: number }) => (
  <FaceStack people={sample} size={size} overlap={6} max={3} />
);

function Card({ team }: { team: CommunitySummary }) {
  const friends = friendsText(team.friends?.count ?? 0);
  return (
    <PressScale
      role="button"
      aria-label={`${spokenName(team)}: ${friends}`}
      onPress={() => openTeam(team.id)}
    >
      <Panel gap={6} style={styles.card}>
        <Row>
          <ClubLogo url={team.logoUrl} size={40} />
        </Row>
        <Txt kind="bodySm" weight="800" lines={2}>
          {team.name}
        </Txt>
        <Row gap={6} style={styles.friends}>
          <FriendStack sample={team.friends?.sample} size={20} />
          <Txt kind="caption" color={C.accTxt} lines={1}>
            {friends}
          </Txt>
        </Row>
      </Panel>
    </PressScale>
  );
}

export const FriendsClubsStrip = ({ teams }: { teams: readonly CommunitySummary[] }) =>
  teams.length ? (
    <View>
      <SectionTitle>Где ваши друзья</SectionTitle>
      <Strip>
        {teams.map((team) => (
          <Card key={team.id} team={team} />
        ))}
      </Strip>
    </View>
  ) : null;

const styles = StyleSheet.create({
  card: { width: 150, minHeight: 138, padding: 12 },
  friends: { marginTop: 'auto' },
});
