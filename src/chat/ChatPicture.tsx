/*
 * Names and draws a chat from the same three of its fields. A direct chat takes both from its
 * peer; the others take them from their event, whose own icon wins over a plain sign on a tinted
 * tile.
 */
import { StyleSheet, View } from 'react-native';

import { Icon } from '@/ui/Icon';
import { AVA_RADIUS, Avatar } from '@/ui/media/Avatar';
import { C } from '@/ui/theme';

import { type ChatSummary } from './records';

type Named = Pick<ChatSummary, 'kind' | 'peer' | 'event'>;

/**
 * An empty peer name is replaced as well as a missing one, because of `||`. An event's title gives
 * way only when it is missing, and then to an empty string.
 */
export const chatTitle = ({ kind, peer, event }: Named): string =>
  (kind === 'dm' ? peer?.name || 'Райдер' : event?.title) ?? '';

/** The peer's face, a group's icon, or the sign of a club or an event. */
export function ChatPicture({ chat, size }: { chat: Named; size: number }) {
  const { kind, peer, event } = chat;
  if (kind === 'dm') return <Avatar uri={peer?.avatarUrl} name={peer?.name} size={size} />;
  if (event?.iconUrl) return <Avatar uri={event.iconUrl} size={size} />;
  return (
    <View style={[styles.tile, { width: size, height: size, borderRadius: AVA_RADIUS(size) }]}>
      <Icon name={kind === 'team' ? 'people' : 'flag'} size={Math.round(size * 0.48)} color={C.accTxt} />
    </View>
  );
}

/**
 * '22' is appended as the alpha pair of a hex colour, 34 of 255 or about 13%, so `C.acc` has to
 * stay in six-digit form.
 */
const styles = StyleSheet.create({
  tile: { alignItems: 'center', justifyContent: 'center', backgroundColor: C.acc + '22' },
});
