import { memo } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { C } from '@/ui/theme';

import { DISPLAY, fitSize, widthOf } from './fit';

type BigTimeProps = { value: string; most: number; room: number };

/** The large timer. Each digit has a cell of its own, so a running second moves nothing beside it. */
export const BigTime = memo(function BigTime({ value, most, room }: BigTimeProps) {
  const fontSize = fitSize(value, DISPLAY, most, room);
  const chars = [...value];
  return (
    <View accessible accessibilityRole="timer" accessibilityLabel={value} style={styles.row}>
      {chars.map((char, n) => (
        <Text
          // Counted from the right: an hour that is added leaves the seconds where they were.
          key={chars.length - n}
          aria-hidden
          allowFontScaling={false}
          style={[
            styles.digit,
            { fontSize, lineHeight: most * 1.12, width: fontSize * widthOf(char, DISPLAY) },
          ]}
        >
          {char}
        </Text>
      ))}
    </View>
  );
});

const styles = StyleSheet.create({
  row: { flexDirection: 'row' },
  digit: { fontFamily: 'BlackOpsOne_400Regular', textAlign: 'center', color: C.text },
});
