/*
 * A round button over the lower right corner of the list, with a badge for the messages that
 * arrived since the reader left the newest end.
 */
import { StyleSheet, View } from 'react-native';
import Animated, { ZoomIn, ZoomOut } from 'react-native-reanimated';

import { IconButton } from '@/ui/controls/IconButton';
import { CountBadge } from '@/ui/Pill';
import { C } from '@/ui/theme';

import { type Chat, usePiece } from '../conversation/chat';

type ToNewestProps = { chat: Chat; awaySinceSeq: number; onPress: () => void };

/** Leads back from the history, and counts what has come meanwhile. */
export function ToNewest({ chat, awaySinceSeq, onPress }: ToNewestProps) {
  // With `awaySinceSeq` at 40, an own 41, somebody else's 42 and a deleted 43 give 1. A message
  // deleted later leaves the count again.
  const count = usePiece(
    chat.thread,
    ({ messages }) =>
      messages.filter(({ seq, mine, deleted }) => seq > awaySinceSeq && !mine && !deleted).length,
  );
  // `Rows` mounts and unmounts this view, which is what starts the two zoom animations.
  return (
    <Animated.View entering={ZoomIn.duration(160)} exiting={ZoomOut.duration(140)} style={styles.place}>
      <IconButton
        icon="arrow-down"
        label={count ? `К последнему сообщению, новых: ${count}` : 'К последнему сообщению'}
        size={44}
        onPress={onPress}
        style={styles.button}
      />
      <View style={styles.badge}>
        <CountBadge count={count} />
      </View>
    </Animated.View>
  );
}

/**
 * The badge's box is 8 wider than the button on both sides, so its content is centred and has room
 * to grow. It lets presses through to the button.
 */
const styles = StyleSheet.create({
  place: { position: 'absolute', right: 12, bottom: 12 },
  button: { borderRadius: 22, borderColor: C.brd2, backgroundColor: C.bg3 },
  badge: { position: 'absolute', top: -10, left: -8, right: -8, alignItems: 'center', pointerEvents: 'none' },
});
