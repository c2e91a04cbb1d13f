import { StyleSheet } from 'react-native';

import { listOf } from '@/core/api/record';
import { FaceStack } from '@/people/FaceStack';
import { riderName } from '@/people/names';
import { Button } from '@/ui/controls/Button';
import { Panel, Row, SectionTitle } from '@/ui/layout';
import { PressScale } from '@/ui/lux';
import { C, readable } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { Chevron } from '../pieces';
import { type TeamRecord, type TeamStandings } from '../records';
import { canOpenManagement, isOn, openTeamScreen } from '../team';
import { membersText } from '../vocabulary';

type RosterProps = { id: string; team: TeamRecord };

/** The first few faces, which lead to the whole list. */
export function AvatarStack({ id, team }: RosterProps) {
  const members = listOf(team.members);
  const analytics =
    team.myRole && isOn(team, 'analytics') ? (
      <Button
        small
        iconLast
        look="link"
        icon="chevron-forward"
        label="Аналитика"
        spoken="Аналитика команды"
        onPress={() => openTeamScreen('analytics', id)}
      />
    ) : null;
  return (
    <>
      <SectionTitle right={analytics}>{`СОСТАВ · ${team.memberCount ?? 0}`}</SectionTitle>
      <PressScale
        role="button"
        aria-label={`Весь состав: ${membersText(team.memberCount)}`}
        onPress={() => openTeamScreen('roster', id)}
      >
        <Panel style={styles.faces}>
          <FaceStack circle people={members} size={30} overlap={9} max={5} total={members.length} />
          <Chevron />
        </Panel>
      </PressScale>
    </>
  );
}

export function RosterTab({ id, team, standings }: RosterProps & { standings: TeamStandings }) {
  const table = isOn(team, 'standings') ? listOf(standings.table).slice(0, 10) : [];
  return (
    <>
      <AvatarStack id={id} team={team} />
      {table.length ? (
        <>
          <SectionTitle>ЗАЧЁТ СЕЗОНА</SectionTitle>
          <Panel gap={14}>
            {table.map((row, i) => (
              <Row key={i} gap={10}>
                <Txt weight="800" color={C.mu2} style={styles.place}>
                  #{i + 1}
                </Txt>
                <Txt weight="700" lines={1} grow>
                  {riderName(row)}
                </Txt>
                <Txt weight="800" color={readable(C.gold)}>
                  {row.points ?? 0} очк.
                </Txt>
              </Row>
            ))}
          </Panel>
        </>
      ) : null}
      {team.myRole && canOpenManagement(team) ? (
        <Button
          look="tinted"
          icon="settings-outline"
          label="Управление командой"
          onPress={() => openTeamScreen('manage', id)}
        />
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({
  faces: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  place: { minWidth: 28 },
});
