/*
 * Draws what goes with the list of friends: a strip of those on the track now, and a head with the
 * count and the filter chips. Both parts work only from the props they are given, and the choice
 * of a chip is held by the caller. Without any friends the head turns into an invitation to find
 * some.
 */
import { StyleSheet, View } from 'react-native';

import { firstName, riderName } from '@/people/names';
import { openPassport } from '@/people/openPassport';
import { type FriendSummary } from '@/people/records';
import { ChipRow } from '@/ui/controls/ChipRow';
import { SectionTitle } from '@/ui/layout';
import { LuxEmpty, PressScale } from '@/ui/lux';
import { Txt } from '@/ui/Txt';

import { Strip } from '../pieces';
import { type FriendChip } from './friends';
import { RingedAvatar } from './RingedAvatar';

export function OnTrack({ friends }: { friends: FriendSummary[] }) {
  const live = friends.filter((friend) => friend.live);
  // Leaves out the heading as well, so that it never stands over an empty strip.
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

type FriendsHeadProps = {
  /**
   * Should be the full list, not the one narrowed by the chip: its length is the count in the
   * heading, and an empty list brings up the "no friends yet" state.
   */
  friends: FriendSummary[];
  chips: FriendChip[];
  chosen: FriendChip;
  /**
   * Gets the key of the chip, not the chip itself.
   */
  onChoose: (key: string) => void;
};

/** What stands over the friends, or in their place. */
export function FriendsHead({ friends, chips, chosen, onChoose }: FriendsHeadProps) {
  if (friends.length === 0)
    return (
      <LuxEmpty
        icon="people-outline"
        title="Друзей пока нет"
        sub="Найдите своих по имени или номеру в поиске выше или через телефонную книгу — это бесплатно"
      />
    );
  // A single chip offers no choice, so the chips appear from two upwards.
  return (
    <>
      <SectionTitle>{`ДРУЗЬЯ · ${friends.length}`}</SectionTitle>
      {chips.length > 1 ? (
        <View style={styles.chips}>
          <ChipRow items={chips} value={chosen.key} onChange={onChoose} />
        </View>
      ) : null}
    </>
  );
}

/**
 * The fixed width keeps the faces evenly spaced whatever the name's length. The negative margins
 * let the chips run 16 past the container on both sides.
 */
const styles = StyleSheet.create({
  face: { width: 66, alignItems: 'center', gap: 4 },
  chips: { marginHorizontal: -16 },
});
