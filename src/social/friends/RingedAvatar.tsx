import { View } from 'react-native';

import { type FriendSummary } from '@/people/records';
import { Avatar, AVA_RADIUS } from '@/ui/media/Avatar';
import { C } from '@/ui/theme';

/** The ring lights up while the friend is on the track. */
export const RingedAvatar = ({ friend, size }: { friend: FriendSummary; size: number }) => (
  <View
    style={{
      padding: 2,
      borderWidth: 2,
      borderRadius: AVA_RADIUS(size) + 4,
      borderColor: friend.live ? C.acc : 'transparent',
    }}
  >
    <Avatar uri={friend.avatarUrl} name={friend.name} size={size} />
  </View>
);
