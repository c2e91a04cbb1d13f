/*
 * Shows the reactions to a message as a wrapping row of chips, and reports the emoji of a pressed
 * chip to its owner, which decides what the press does.
 */
import { type StyleProp, StyleSheet, Text, type ViewStyle } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { Row } from '@/ui/layout';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type Reaction } from '../records';

type ReactionsProps = {
  reactions: Reaction[];
  /**
   * May also be `false`, which `MessageRow` passes when there is neither an own message nor a face
   * to align with.
   */
  style: StyleProp<ViewStyle>;
  onReact: (emoji: string) => void;
};

/**
 * The emoji is the key, so it must occur once per message. A count of 1 is not drawn but is still
 * spoken. The touch area reaches 4 above and 8 below, which makes a chip 28 high at least 40 high
 * to the finger.
 */
export const Reactions = ({ reactions, style, onReact }: ReactionsProps) => (
  <Row wrap gap={4} style={[styles.chips, style]}>
    {reactions.map(({ emoji, count, mine }) => (
      <Pressable
        key={emoji}
        role="button"
        aria-label={`Реакция ${emoji}, ${count}${mine ? ', ваша — снять' : ''}`}
        hitSlop={{ top: 4, bottom: 8 }}
        onPress={() => onReact(emoji)}
        style={[styles.chip, mine && styles.mine]}
      >
        <Text style={styles.emoji}>{emoji}</Text>
        {count > 1 ? (
          <Txt kind="caption" weight="700" color={mine ? C.accTxt : C.mu}>
            {count}
          </Txt>
        ) : null}
      </Pressable>
    ))}
  </Row>
);

/**
 * `mine` follows `chip` in the style list and so replaces its border and background.
 */
const styles = StyleSheet.create({
  chips: { marginTop: 3, marginBottom: 2 },
  chip: {
    minHeight: 28,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    paddingHorizontal: 9,
    borderRadius: 14,
    borderWidth: 1,
    borderColor: C.brd,
    backgroundColor: C.bg2,
  },
  mine: { borderColor: C.acc, backgroundColor: C.acc + '22' },
  emoji: { fontSize: 14, color: C.text },
});
