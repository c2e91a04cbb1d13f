/*
 * Draws a row of emoji buttons and reports the one pressed, with the rider's present reaction
 * marked. It keeps no state: pressing the marked one reports it like the others, and only its
 * label tells that this takes it off.
 */
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { C } from '@/ui/theme';

type ReactionChoiceProps = {
  /**
   * Each emoji is its own React key, so the list must not repeat one.
   */
  reactions: string[];
  mine?: string;
  onReact: (emoji: string) => void;
  style: StyleProp<ViewStyle>;
};

export const ReactionChoice = ({ reactions, mine, onReact, style }: ReactionChoiceProps) => (
  <View style={[styles.row, style]}>
    {reactions.map((emoji) => (
      <Pressable
        key={emoji}
        role="button"
        aria-label={emoji === mine ? `Снять реакцию ${emoji}` : `Реакция ${emoji}`}
        onPress={() => onReact(emoji)}
        style={({ pressed }) => [styles.button, (emoji === mine || pressed) && styles.mine]}
      >
        <Text allowFontScaling={false} style={styles.emoji}>
          {emoji}
        </Text>
      </Pressable>
    ))}
  </View>
);

/**
 * Buttons may shrink in a narrow row: eight of 44 need 352, so in 320 they become 40 wide. The
 * transparent border holds its place, so that marking a button does not shift the emoji.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  button: {
    width: 44,
    height: 44,
    flexShrink: 1,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 22,
    borderWidth: 1,
    borderColor: 'transparent',
  },
  mine: { borderColor: C.acc, backgroundColor: C.acc + '2e' },
  emoji: { fontSize: 25, color: C.text },
});
