/*
 * Chooses what stands in the chat for a round video: a still while the rider records or the row is
 * unseen, a player otherwise, and a still with a retry button once that player has failed.
 */
import { useState } from 'react';
import { View } from 'react-native';

import { useStore } from '@/core/state/store';
import { Pressable } from '@/platform/screen/Pressable';
import { Icon } from '@/ui/Icon';

import { addressOf } from '../attachments/drafts';
import { LONG_PRESS_MS } from '../bubbleLook';
import { chatRecording } from './chatRecording';
import { Circle, Still, styles, Veil } from './Circle';
import { diagKey, roundDiag } from './diagnostics';
import { type RoundProps, RoundPlayer } from './RoundPlayer';

/** A row of the list may be handed another message: nothing of one video is kept for the next. */
export const RoundBubble = (props: RoundProps & { isSeen: boolean }) => (
  <Round key={addressOf(props.m)} {...props} />
);

function Round({ isSeen, ...props }: RoundProps & { isSeen: boolean }) {
  const { m, progress, onLongPress } = props;
  const isRecording = useStore(chatRecording);
  // Kept here and not in the player, so a failure outlasts a pause for recording. Pressing retry
  // clears it, which mounts a fresh `RoundPlayer`.
  const [hasFailed, setFailed] = useState(false);

  // A numeric `progress`, 0 included, means an upload: such a bubble keeps its player even while
  // recording or unseen, because the still has no ring to show the progress.
  if ((isRecording || !isSeen) && typeof progress !== 'number') {
    return (
      <View style={styles.area} onTouchStart={() => roundDiag('touch_paused', { key: diagKey(m) })}>
        <Circle>
          <Still m={m} />
        </Circle>
      </View>
    );
  }
  if (!hasFailed) return <RoundPlayer {...props} onFailed={() => setFailed(true)} />;
  return (
    <Pressable
      role="button"
      aria-label="Видеосообщение не загрузилось. Повторить"
      onPress={() => setFailed(false)}
      delayLongPress={LONG_PRESS_MS}
      onLongPress={() => onLongPress?.()}
      style={styles.area}
    >
      <Circle>
        <Still m={m} />
        <Veil>
          <Icon name="refresh" size={34} color="#fff" />
        </Veil>
      </Circle>
    </Pressable>
  );
}
