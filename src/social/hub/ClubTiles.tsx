import { router } from 'expo-router';
import { StyleSheet, useWindowDimensions, View } from 'react-native';

import { type CommunitySummary } from '@/people/records';
import { Icon } from '@/ui/Icon';
import { Column } from '@/ui/layout';
import { PressScale } from '@/ui/lux';
import { AVA_RADIUS } from '@/ui/media/Avatar';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { ClubLogo } from '../ClubLogo';
import { Strip } from '../pieces';
import { openTeam } from '../team';
import { friendsText, roleWord, spokenName, starredName } from '../vocabulary';

const LOGO = 60;
const TILE = 76;

export const FIND_A_CLUB = 'Найти клуб или создать свою команду';
export const openCatalogue = (): void => router.navigate('/clubs');

function ClubTile({ t }: { t: CommunitySummary }) {
  const friends = t.friends?.count ?? 0;
  // It grows with the font, or a name breaks in the middle of a word.
  const width = TILE * Math.max(1, useWindowDimensions().fontScale);
  const spoken = [spokenName(t), roleWord(t.role), friends > 0 && `друзей: ${friends}`]
    .filter(Boolean)
    .join(', ');
  return (
    <PressScale role="button" aria-label={spoken} onPress={() => openTeam(t.id)}>
      <Column gap={4} style={[styles.tile, { width }]}>
        <ClubLogo url={t.logoUrl} size={LOGO} rim={Boolean(t.role && t.role !== 'MEMBER')} badge={t.badge} />
        <Txt kind="caption" center lines={2}>
          {starredName(t)}
        </Txt>
        {friends > 0 ? (
          <Txt kind="micro" color={C.accTxt} center>
            {friendsText(friends)} здесь
          </Txt>
        ) : null}
      </Column>
    </PressScale>
  );
}

const FindTile = () => (
  <PressScale role="button" aria-label={FIND_A_CLUB} onPress={openCatalogue}>
    <Column gap={4} style={styles.tile}>
      <View style={styles.find}>
        <Icon name="add" size={26} color={C.acc} />
      </View>
      <Txt kind="caption" color={C.accTxt} center>
        Найти клуб
      </Txt>
    </Column>
  </PressScale>
);

/** Communities to discover, and the way to all the others. */
export const ClubTiles = ({ teams }: { teams: readonly CommunitySummary[] }) => (
  <Strip>
    {teams.map((t) => (
      <ClubTile key={t.id} t={t} />
    ))}
    <FindTile />
  </Strip>
);

const styles = StyleSheet.create({
  tile: { width: TILE, alignItems: 'center' },
  find: {
    width: LOGO,
    height: LOGO,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: AVA_RADIUS(LOGO),
    borderWidth: 1.5,
    borderStyle: 'dashed',
    borderColor: C.acc,
  },
});
