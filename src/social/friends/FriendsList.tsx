import { StyleSheet, View } from 'react-native';

import { firstName, riderName } from '@/people/names';
import { openPassport } from '@/people/openPassport';
import { type FriendSummary } from '@/people/records';
import { ChipRow } from '@/ui/controls/ChipRow';
import { SectionTitle } from '@/ui/layout';
import { LuxEmpty, PressScale } from '@/ui/lux';
import { Txt } from '@/ui/Txt';

import { FriendRow } from './FriendRow';
import { type FriendChip } from './friends';
import { RingedAvatar } from './RingedAvatar';
import { Rows } from './Rows';
import { Muted, Strip } from '../pieces';

type FriendRowsProps = { friends: FriendSummary[]; onChanged: () => unknown };

export const FriendRows = ({ friends, onChanged }: FriendRowsProps) => (
  <Rows items={friends}>
    {(friend, divided) => <FriendRow key={friend.id} f={friend} divided={divided} onChanged={onChanged} />}
  </Rows>
);

export function OnTrack({ friends }: { friends: FriendSummary[] }) {
  const live = friends.filter((friend) => friend.live);
  if (live.length === 0) return null;
  return (
    <>
      <SectionTitle>СЕЙЧАС НА ТРЕКЕ</SectionTitle>
      <Strip>
        {live.map((friend) => (
          <PressScale
            key={friend.id}
            accessibilityRole="button"
            accessibilityLabel={`${riderName(friend)} на треке`}
            onPress={() => openPassport(friend.id)}
          >
            <View style={styles.face}>
              <RingedAvatar friend={friend} size={50} />
              <Txt kind="caption" lines={1}>
                {firstName(friend.name)}
              </Txt>
            </View>
          </PressScale>
        ))}
      </Strip>
    </>
  );
}

type FriendsListProps = FriendRowsProps & {
  chips: FriendChip[];
  chosen: FriendChip;
  onChoose: (key: string) => void;
};

export function FriendsList({ friends, chips, chosen, onChoose, onChanged }: FriendsListProps) {
  if (friends.length === 0)
    return (
      <LuxEmpty
        icon="people-outline"
        title="Друзей пока нет"
        sub="Найдите своих по имени или номеру в поиске выше или через телефонную книгу — это бесплатно"
      />
    );
  return (
    <>
      <SectionTitle>{`ДРУЗЬЯ · ${friends.length}`}</SectionTitle>
      {chips.length > 1 ? (
        <View style={styles.chips}>
          <ChipRow items={chips} value={chosen.key} onChange={onChoose} />
        </View>
      ) : null}
      <FriendRows friends={chosen.kept} onChanged={onChanged} />
      {chosen.key === 'all' && friends.length > 2 ? (
        <Muted center>Удерживайте строку — все действия · сдвиньте влево — убрать или заблокировать</Muted>
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({
  face: { width: 66, alignItems: 'center', gap: 4 },
  chips: { marginHorizontal: -16 },
});
